import { textTable } from '../textTable';

/** Looking a Strong's number up in the study screen. */
export const strongsTabTexts = textTable({
  searchTitle: ['원어 번호로 찾기', 'Find by original-word number'],
  searchGuide: [
    '본문의 단어를 누르거나 번호(예: H430, G26)를 넣으세요.',
    'Tap a word in the passage or enter a number (e.g. H430, G26).',
  ],
  ready: ['원어 사전 준비됨', 'Lexicon ready'],
  checking: ['확인 중', 'Checking'],
  missing: ['원어 사전 없음', 'No lexicon'],
  cameraTitle: ['원어 촬영 · 이미지 분석', 'Photo of original text'],
  aiUse: ['AI 사용', 'Uses AI'],
  aiUseBesideSearch: ['AI 사용 — 이 칸만 검색과 달리 AI를 씁니다', 'Uses AI — unlike search, this box calls AI'],
  resultTitle: ['뜻 보기', 'Meaning'],
  resultPick: ['찾은 번호가 여럿이면 하나를 고르세요', 'Several matches — pick one'],
  word: ['원어', 'Word'],
  number: ['번호', 'Number'],
  language: ['언어', 'Language'],
  gloss: ['짧은 뜻', 'Short meaning'],
  definition: ['설명', 'Definition'],
  refsNote: ['앞의 12곳까지', 'Up to 12'],
  openPopover: ['자세히', 'Details'],
});
