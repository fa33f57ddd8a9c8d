import type { TextTree } from '../../textTable';

export const curious = {
  title: [
    '세상 이슈나 신앙 고민에 성경적 답변을 제공합니다.',
    'Provides biblical answers to secular issues or faith concerns.',
  ],
  label: ['질문 내용', 'Question Content'],
  placeholder: ['예: AI와 영혼...', 'e.g., AI and the soul...'],
  fact_check: ['사실적 요약 (Fact Check)', 'Fact Check'],
  biblical_response: ['성경적 통합 답변', 'Biblical Integrated Response'],
  key_verses: ['핵심 성경 구절', 'Key Bible Verses'],
  related_keywords: ['관련 일반 키워드', 'Related General Keywords'],
  biblical_keywords: ['관련 성경 키워드', 'Related Biblical Keywords'],
  person: ['인물', 'Person'],
  institution: ['제도', 'Institution'],
  phenomenon: ['현상', 'Phenomenon'],
  event: ['사건', 'Event'],
  summary: ['핵심 요약', 'Key Summary'],
  faith_attitude: ['하나님을 향한 신앙 태도', 'Attitude of Faith Toward God'],
  history_context: ['역사적 배경과 상황', 'Historical Background & Context'],
  role_attributes: ['성경에서의 역할과 속성', 'Role & Attributes in the Bible'],
  theo_meaning_symbol: ['신학적 의미와 상징', 'Theological Meaning & Symbolism'],
  related_verses: ['관련 성경 구절', 'Related Bible Verses'],
  no_image: ['이미지 없음', 'No Image'],
  download_image: ['이미지 저장', 'Download Image'],
  click_to_view: ['클릭하면 성경 구절을 볼 수 있습니다', 'Click to view Bible verse'],
} satisfies TextTree;
