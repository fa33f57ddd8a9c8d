import { readAloudTree } from '../study/readAloud';
import { textTable } from '../textTable';

/** Reading and hearing a passage, Strong's entries, and the credits of the data. */
export const readingCatalog = textTable({
  content_tts: readAloudTree,
  third_party_attribution: {
    section_title: ['데이터 출처 및 라이선스 안내', 'Data sources & third-party licenses'],
    section_hint: [
      '아래는 성경 역본·원어·사전 등 외부 데이터·모듈 제공처가 명시한 라이선스 표기입니다. Halvenmoor의 이용 약관과는 별개입니다.',
      'License labels below are as stated by the providers of the Bible texts, original-language data, and lexicons.',
    ],
    source_link: ['공식 출처', 'Official source'],
  },
  passage_ui: {
    font_smaller: ['글자 크기 축소', 'Decrease font size'],
    font_larger: ['글자 크기 확대', 'Increase font size'],
    resize_hint: ['창 크기 조절 (가장자리·모서리를 드래그)', 'Resize window (drag edges or corner)'],
  },
  passage_translation: {
    group_original: ['원어', 'Original languages'],
    group_korean: ['한글성경', 'Korean Bibles'],
    group_english: ['영문성경', 'English Bibles'],
    group_other: ['기타', 'Other'],
  },
  strongs_ui: {
    modal_title: ["Strong's 사전", "Strong's Dictionary"],
    loading: ['사전 항목 불러오는 중…', 'Loading dictionary entry…'],
    meaning: ['뜻', 'Meaning'],
    definition: ['정의 · 설명', 'Definition & notes'],
    not_found: ['사전 항목을 찾을 수 없습니다.', 'Dictionary entry not found.'],
    no_number: ["Strong's 번호 없음 (접두사·품사 등)", "No Strong's number (prefix/part of speech, etc.)"],
    close: ['닫기', 'Close'],
    listen_original: ['원어 듣기', 'Listen (original)'],
    korean_phonetic: ['한글 발음', 'Korean phonetic'],
    transliteration: ['표기음', 'Transliteration'],
    not_found_strong: ["Strong's {{strong}} 항목을 찾을 수 없습니다.", "Strong's {{strong}} entry not found."],
    listen_ai: ['원어 듣기 (AI)', 'Listen (AI)'],
    listen_tts: ['원어 듣기 (TTS)', 'Listen (TTS)'],
    loading_translit: ['표기음 불러오는 중…', 'Loading transliteration…'],
    loading_entry: ['사전 정의 불러오는 중…', 'Loading dictionary entry…'],
    word_count: ['{{count}}단어', '{{count}} words'],
    drag_hint: ['헤더를 드래그하여 팝업 위치를 옮길 수 있습니다.', 'Drag the header to move this popup.'],
    resize_hint: [
      '가장자리·모서리를 드래그하여 크기를 조절할 수 있습니다.',
      'Drag edges or the corner to resize this popup.',
    ],
    pin: ['이 위치에 고정 (최상위 표시)', 'Pin at this position (keep on top)'],
    unpin: ['고정 해제', 'Unpin'],
    pinned_badge: ['고정', 'Pinned'],
    toggle_korean: ['한국어 보기 (Chrome 번역)', 'Korean view (Chrome translate)'],
    toggle_english: ['영어 원문 보기', 'English source view'],
  },
});
