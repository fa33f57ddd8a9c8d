import type { TextTree } from '../../textTable';

export const guide = {
  study_title: ['말씀 탐구 (Bible Study)', 'Bible Study'],
  study_desc: [
    '성경 본문을 깊이 연구하고 분석하는 핵심 도구입니다. 왼쪽에 본문을 입력하고 기능을 선택하세요.',
    'The main tool for deep research and analysis of Bible passages. Enter a passage on the left and choose a function.',
  ],
  analyze_book: ['책 분석', 'Analyze book'],
  analyze_book_desc: [
    '선택한 책의 개요·저자·배경·신학적 특징을 살펴봅니다.',
    'Overview, author, background, and theological traits of the chosen book.',
  ],
  read_passage: ['본문 읽기', 'Read Passage'],
  read_passage_desc: [
    '여러 번역본(NIV, KJV 등)을 나란히 비교합니다.',
    'Compare several translations (NIV, KJV, and more) side by side.',
  ],
  deep_analysis: ['심층 분석', 'Deep Analysis'],
  deep_analysis_desc: [
    '핵심 메시지, 역사적 상황, 3중 의도, 원어의 뜻을 풀이합니다.',
    'The core message, historical context, threefold intention, and meanings of the original words.',
  ],
  ai_exploration: ['AI 탐구', 'AI Exploration'],
  ai_exploration_desc: [
    '본문에 대한 질문에 AI가 전문 주석가처럼 답합니다.',
    'AI answers your questions on the passage like an expert commentator.',
  ],
  encyclopedia_title: ['성경 사전 (Encyclopedia)', 'Bible Encyclopedia'],
  encyclopedia_desc: [
    '인물·장소·사건·사물을 살펴봅니다. AI가 자세한 해설과 그림을 더해 줍니다.',
    'Explore people, places, events, and objects. AI adds detailed commentary and pictures.',
  ],
  history_bg: ['역사적 배경', 'Historical background'],
  history_bg_desc: ['역사·문화·신학적 배경을 알려 줍니다.', 'The historical, cultural, and theological background.'],
  ai_image: ['AI 이미지 생성', 'AI image generation'],
  ai_image_desc: [
    '검증된 설명으로 만든 그림이 장면을 이해하도록 돕습니다.',
    'Pictures made from verified descriptions help you see the scene.',
  ],
  theo_meaning: ['신학적 의미', 'Theological meaning'],
  theo_meaning_desc: [
    '구속사적 의미와 신학적 상징을 풀이합니다.',
    'The place in redemptive history and the theological symbolism.',
  ],
  person_analysis: ['인물 분석', 'Character analysis'],
  person_analysis_desc: [
    '인물의 신앙 태도와 영적 성품을 살펴봅니다.',
    "A person's attitude of faith and spiritual character.",
  ],
  original_dict_title: ['원어 사전 (Original Dictionary)', 'Original Dictionary'],
  original_dict_desc: [
    '원어의 깊은 뜻을 발음만으로도 찾을 수 있습니다.',
    'Deep meanings of original words, found even by their sound.',
  ],
  easy_search: ['쉬운 검색', 'Easy search'],
  search_desc: [
    '소리 나는 대로 입력해도 정확한 단어를 찾습니다.',
    'Finds the exact word even when you type it by ear.',
  ],
  etymology: ['어원', 'Etymology'],
  etymology_desc: ['단어의 뿌리와 파생 과정을 알려 줍니다.', 'The root of a word and how it was formed.'],
  usage_nuance: ['용법과 뉘앙스', 'Usage and nuance'],
  usage_nuance_desc: [
    '성경의 문맥에 따른 쓰임과 미묘한 차이를 풀이합니다.',
    'How a word is used and how its sense shifts across the Bible.',
  ],
  curious_title: ['궁금해 (Worldview Explorer)', 'Worldview Explorer'],
  curious_desc: [
    '세상 이슈와 신앙의 질문에 사실과 성경적 답변을 함께 드립니다.',
    'Facts and biblical answers to world issues and questions of faith.',
  ],
  research_library_title: ['성경 자료실', 'Reference Library'],
  research_library_infographic_desc: [
    '설치된 성경·사전·주제·주석을 한 번에 검색합니다. 왼쪽 검색창과 함께 움직입니다.',
    'One search across installed Bibles, dictionaries, topical indexes, and commentaries. It follows the search bar on the left.',
  ],
  research_title: ['자료 검색 (Research Hub)', 'Research Hub'],
  research_desc: [
    '성경 사전·원어·질문 모드를 한곳에서 사용합니다. 로컬 DB 결과가 먼저 나오고, AI는 버튼을 눌러 요청합니다.',
    'Encyclopedia, original-language, and question modes in one place. Local DB results first; AI on button press.',
  ],
  research_translate_notice: [
    '영어 결과: 영역을 마우스 오른쪽 버튼으로 클릭 → “번역”을 선택하면 한국어로 볼 수 있습니다.',
    'English results: right-click the area → “Translate” for your language.',
  ],
  voice_doc_title: ['음성 문서작성 (Voice Document)', 'Voice Document'],
  voice_doc_title_short: ['실시간 편집기', 'Live editor'],
  voice_doc_desc: [
    '마이크로 말한 내용을 편집할 수 있는 문서로 바꿉니다.',
    'Turns live speech from the microphone into editable text documents.',
  ],
  voice_doc_mic_desc: [
    '말하는 동안 워드프로세서 같은 편집기에 글이 나타납니다.',
    'The text appears in a word-processor-style editor while you speak.',
  ],
  voice_doc_file_desc: [
    '음성·영상 파일을 선택하거나 끌어다 놓으면 변환 결과가 별도 창에 열립니다.',
    'Choose or drag in audio and video files; the transcription opens in a separate result window.',
  ],
  voice_doc_editor_desc: [
    '인식된 글을 편집기에서 고치고 복사합니다.',
    'Edit and copy the recognized text in the editor.',
  ],
  free_question: ['자유 질문', 'Ask anything'],
  fact_faith: ['Fact & Faith', 'Fact & Faith'],
  fact_faith_desc: [
    '객관적인 사실 요약과 성경적 세계관의 답변을 나누어 보여 줍니다.',
    'An objective summary of the facts and an answer from a biblical worldview, kept apart.',
  ],
  biblical_theo: ['성경적 복음주의', 'Biblical Evangelicalism'],
  biblical_theo_desc: [
    '철저히 성경적 복음주의 관점에서 통합한 답변입니다.',
    'Answers drawn together strictly from a biblical, evangelical perspective.',
  ],
  api_key_policy: ['API Key 정책', 'API Key Policy'],
  new_ai_searches: ['새 AI 검색', 'New AI searches'],
  require_a_google_gemini_api_key_the_key_is_encry: [
    '에는 Google Gemini API Key가 필요합니다. 키는 암호화되어 이 PC에 저장되며 외부 서버로 전송되지 않습니다.',
    'require a Google Gemini API Key. The key is encrypted and stored on this PC and is not sent to external servers.',
  ],
  library_browse_restore_word_print: [' 보관함 열람·복원·Word·인쇄', ' Library browse/restore/Word/print'],
  work_without_an_api_key: ['는 API Key 없이 사용할 수 있습니다.', 'work without an API Key.'],
  how_to_register_key: ['키 등록 방법', 'How to Register Key'],
  click_header: ['헤더', 'Click header'],
  settings: ['설정', 'Settings'],
  opens_settings_in_the_right_main_area: ['클릭 (우측 메인에 설정 표시)', '(opens settings in the right main area)'],
  enter_google_gemini_api_key: ['Google Gemini API Key 입력', 'Enter Google Gemini API Key'],
  use_load_engines_to_view_supported_models: [
    '「엔진 불러오기」로 지원 모델 확인',
    'Use "Load Engines" to view supported models',
  ],
  select_text_image_engines: ['텍스트·이미지 엔진 선택', 'Select text/image engines'],
  click_save_to_browser: ['「브라우저에 저장」 클릭', 'Click "Save to Browser"'],
  engine_selection_guide: ['엔진 선택 안내', 'Engine selection guide'],
  text_engine: ['텍스트 엔진', 'Text engine'],
  used_for_all_ai_text_generation_study_encycloped: [
    '모든 AI 글 생성에 사용 (말씀 탐구·성경 사전·원어 사전·궁금해 등)',
    'Used for all AI text generation (study, encyclopedia, original dictionary, curious, etc.)',
  ],
  default: ['기본', 'Default'],
  image_engine: ['이미지 엔진', 'Image engine'],
  used_for_image_features_default: ['향후 이미지 기능용 (기본:', 'Used for image features (default:'],
  use_on_each_engine_card_to_review_capabilities_a: [
    '각 엔진 카드의 ▼를 눌러 기능과 특징 확인',
    'Use ▼ on each engine card to review capabilities and behavior',
  ],
  saved: ['저장됨', 'Saved'],
  create_key_in_ai_studio: ['AI Studio에서 키 만들기', 'Create key in AI Studio'],
  korvane_korvane_biblical_evangelical_research_to: [
    'Halvenmoor · Halvenmoor · Biblical Evangelical Research Tool',
    'Halvenmoor · Halvenmoor · Biblical Evangelical Research Tool',
  ],
} satisfies TextTree;
