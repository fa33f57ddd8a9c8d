import type { TextTree } from '../../textTable';
import { onScreen } from '../onScreen';

// The namespaces of fewer than twenty texts.

export const app_title = ['Halvenmoor', 'Halvenmoor'] as const;

export const bible_verse_quote = [
  '"너희 속에 있는 소망에 관한 이유를 묻는 자에게는 대답할 것을 항상 예비하되\n온유와 두려움으로 하고... [벧전 3:15]"',
  '"But sanctify the Lord God in your hearts. Always be ready to give an answer to everyone\nwho asks you a reason concerning the hope that is in you, with humility and fear... [1 Peter 3:15]"',
] as const;

export const tabs = {
  study: ['말씀 탐구', 'Bible Study'],
  ...onScreen.tabs,
  encyclopedia: ['성경 사전', 'Encyclopedia'],
  original_dict: ['원어 사전', 'Original Dictionary'],
  curious: ['궁금해', 'Worldview Explorer'],
  voice_doc: ['음성 문서작성', 'Voice Document'],
  modules: ['성경자료', 'Scripture Library'],
  import: ['자료 만들기', 'Create Modules'],
} satisfies TextTree;

export const panel_chrome = {
  click_to_expand: ['클릭하시면 패널이 펼쳐집니다', 'Click to expand the panel'],
} satisfies TextTree;

export const messages = {
  stored: ['보관함에 저장되었습니다.', 'Saved to library.'],
  save_error: ['저장 중 오류가 발생했습니다.', 'Error occurred during saving.'],
  data_corrupted: ['데이터가 손상되었습니다.', 'Data is corrupted.'],
  load_error: ['불러오기 실패', 'Loading failed'],
  input_passage: ['본문을 입력해주세요.', 'Please input a passage.'],
  input_query: ['질문을 입력해주세요.', 'Please input a query.'],
  unsupported_browser: ['지원하지 않는 브라우저입니다.', 'Browser not supported.'],
  done: ['완료', 'Done'],
  print_failed: ['인쇄를 준비하는 중 오류가 발생했습니다.', 'An error occurred while preparing to print.'],
  pdf_export_failed: ['PDF를 저장하는 중 오류가 발생했습니다.', 'An error occurred while saving the PDF.'],
} satisfies TextTree;

export const header = {
  db_default: ['기본 저장소', 'Default Storage'],
  home_tooltip: ['홈 · 사용량 대시보드', 'Home · Usage dashboard'],
  lock_tooltip: ['화면 잠금', 'Lock the screen'],
  library_tooltip: ['보관함 열기', 'Open library'],
  settings_tooltip: ['설정 열기', 'Open settings'],
  help_tooltip: ['도움말 열기', 'Open Help'],
  notifications_tooltip: ['알림 및 업데이트', 'Notifications & updates'],
  exit_tooltip: ['프로그램 종료', 'Exit the program'],
  quillmere_youtube_tooltip: ['Halvenmoor', 'Halvenmoor'],
  drag_guide: ['창의 상단 바를 드래그하여 이동할 수 있습니다', 'Drag the top bar of the window to move it'],
} satisfies TextTree;

export const original_dict = {
  label: ['단어 입력', 'Word Input'],
  placeholder: ['예: 헤세드, 아가페...', 'e.g., Hesed, Agape...'],
  meaning_literal: ['문자적 의미 (Literal)', 'Literal Meaning'],
  etymology: ['어원 (Etymology)', 'Etymology'],
  usage: ['용법 (Usage)', 'Usage'],
  nuance: ['뉘앙스 (Nuance)', 'Nuance'],
  imagery: ['이미지 (Imagery)', 'Imagery'],
  biblical_examples: ['성경 용례', 'Biblical Examples'],
  phonetic_title: ['한글 발음', 'Phonetic'],
  transliteration_title: ['영어 음역', 'Transliteration'],
  dict_suffix: ['원어 사전', 'Dictionary'],
  search_term_label: ['검색어', 'Search term'],
  ai_pronunciation_key: ['AI 발음은 로그인한 뒤 들을 수 있습니다.', 'AI pronunciation is available after you sign in.'],
  stop_btn: ['정지', 'Stop'],
} satisfies TextTree;

export const ai_narration = {
  select_confirm: [
    'AI 낭독(Gemini)을 선택하면 본문·원어를 읽을 때 Google Gemini API 토큰이 소비됩니다.\n\n본문 길이·재생 횟수에 따라 사용량이 달라지며, 발생하는 사용료는 등록하신 API Key 계정(Google)에 부과됩니다. Halvenmoor는 API 비용을 대납하지 않습니다.\n\nAI 낭독 모드로 전환하시겠습니까?',
    'Choosing AI narration (Gemini) uses Google Gemini API tokens whenever passages or original-language words are read.\n\nUsage depends on text length and how often you play it. Charges go to the Google account of your registered API key. Halvenmoor pays no API fees for you.\n\nSwitch to AI narration mode?',
  ],
  play_confirm: [
    'Gemini AI로 낭독을 시작합니다.\n\n본문 길이에 따라 API 토큰이 소비되며, 사용료가 Google 계정에 부과될 수 있습니다.\n\n낭독을 시작하시겠습니까?',
    'Start Gemini AI narration?\n\nTokens are used according to the length of the passage, and charges may go to your Google account.\n\nContinue?',
  ],
  active_hint: [
    'AI 낭독이 사용 중입니다. 시스템 음성 읽기는 별도로 이용할 수 있습니다.',
    'AI narration is active. System speech is available separately.',
  ],
} satisfies TextTree;

export const tts_attribution = {
  section_title: ['본문 읽기(TTS) · 음성 출처 및 라이선스', 'Passage TTS · Voice credits & licenses'],
  section_hint: [
    '아래 라이선스 표기는 음성 엔진 제공처가 명시한 내용을 따릅니다.',
    'License labels below follow the terms published by the voice engine providers.',
  ],
  noncommercial_notice: ['', ''],
  source_link: ['공식 출처', 'Official source'],
  items: {
    sapi: {
      title: ['Windows SAPI (시스템 TTS)', 'Windows SAPI (system TTS)'],
      license: ['Windows / Microsoft', 'Windows / Microsoft'],
      lines: [
        [
          'Windows에 내장된 음성 인터페이스로, 따로 설치할 필요가 없습니다.',
          '자연스러운 음성(Natural·Neural)은 Windows 설정에서 추가합니다.',
          '음성 라이선스는 Microsoft와 음성 제공처의 약관을 따릅니다.',
        ],
        [
          'The speech interface built into Windows needs no separate installation.',
          'Add Natural and Neural voices in the Windows settings.',
          'Voice licenses follow the terms of Microsoft and the voice provider.',
        ],
      ],
    },
    webspeech: {
      title: ['Web Speech API (브라우저·OS TTS)', 'Web Speech API (browser/OS TTS)'],
      license: ['Platform / vendor', 'Platform / vendor'],
      lines: [
        [
          'Chrome·Edge 등의 브라우저가 운영체제나 브라우저의 음성을 사용합니다.',
          '클라우드 음성은 인터넷 연결이 필요할 수 있습니다.',
          '음질·라이선스·약관은 운영체제와 브라우저 제공처에 따라 다릅니다.',
        ],
        [
          'Chrome, Edge, and other browsers use the voices of the operating system or the browser.',
          'Cloud voices may need an internet connection.',
          'Quality, licenses, and terms depend on the operating system and the browser vendor.',
        ],
      ],
    },
  },
} satisfies TextTree;

export const content_tts = {
  ...onScreen.content_tts,
  ai_key_required: [
    'AI 낭독을 사용할 수 없습니다. 인터넷 연결과 계정 권한을 확인하거나 시스템 음성을 이용해 주세요.',
    'AI narration is unavailable. Check your connection and account access, or use system speech.',
  ],
} satisfies TextTree;

export const browser_shell = {
  titlebar_label: ['Halvenmoor 웹 앱', 'Halvenmoor web app'],
  window_title: ['Halvenmoor v{{version}} - Halvenmoor', 'Halvenmoor v{{version}}'],
  web_badge: ['Web', 'Web'],
} satisfies TextTree;

export const { third_party_attribution } = onScreen;

export const background_jobs = {
  header: ['백그라운드 작업 {{count}}건', '{{count}} background job(s)'],
  expand: ['펼치기', 'Expand'],
  collapse: ['접기', 'Collapse'],
  cancel_all_tooltip: ['모든 서버 요청을 즉시 중지합니다', 'Stop all server requests immediately'],
  cancel_all: ['모두 중지', 'Stop all'],
  stop_tooltip: ['이 작업 중지 (서버 요청이 즉시 취소됩니다)', 'Stop this job (cancels server request immediately)'],
  stop_aria: ['이 작업 중지', 'Stop this job'],
  footer_hint: [
    '메뉴를 옮겨도 작업은 계속됩니다. 중지하면 서버 통신이 즉시 끊깁니다.',
    'Jobs continue when you switch menus. Stopping cuts off server communication immediately.',
  ],
  scene_image: ['장면 이미지 생성', 'Scene image generation'],
  ai_tts: ['AI 낭독', 'AI narration'],
  ai_tts_background: ['백그라운드 AI 낭독', 'Background AI narration'],
  kind: {
    encyclopedia: ['성경 백과', 'Encyclopedia'],
    dictionary: ['원어 사전', 'Original dictionary'],
    curious: ['호기심 탐구', 'Q&A'],
    exploration: ['AI 탐색', 'AI exploration'],
    deep_analysis: ['심층 분석', 'Deep analysis'],
    book_analysis: ['권별 분석', 'Book analysis'],
    passage_view: ['구절 보기', 'Passage view'],
  },
} satisfies TextTree;

export const toasts = {
  view_result: ['결과 보기', 'View result'],
  searching_aria: ['백그라운드 검색 중', 'Background search in progress'],
} satisfies TextTree;

export const imagery = {
  generate: ['장면 이미지 생성', 'Generate scene image'],
  cancel: ['취소', 'Cancel'],
  zoom: ['크게 보기', 'Enlarge'],
  save_external: ['이미지 저장', 'Save image'],
  background_progress: [
    '이미지는 백그라운드에서 계속 생성됩니다. 그동안 메뉴를 옮겨도 됩니다.',
    'Image generation continues in the background. You can switch menus while it runs.',
  ],
  preview_title: ['{{term}} · 이미지 미리보기', '{{term}} · image preview'],
  maximize: ['최대화', 'Maximize'],
  restore: ['원래 크기로', 'Restore size'],
  dblclick_hint: ['더블클릭하여 최대화/복원', 'Double-click to maximize/restore'],
  cancelled: ['이미지 생성이 취소되었습니다.', 'Image generation was canceled.'],
  error: ['이미지 생성 중 오류가 발생했습니다.', 'An error occurred during image generation.'],
  prompt_dict_intro: [
    '원어 사전 항목 "{{term}}"의 imagery 설명을 바탕으로 장면 이미지를 생성해줘.',
    'Generate a scene image from the imagery description for original-language dictionary entry "{{term}}".',
  ],
  prompt_dict_word: ['핵심 원어: {{word}} ({{translit}})', 'Key original word: {{word}} ({{translit}})'],
  prompt_dict_desc: ['설명: {{description}}', 'Description: {{description}}'],
  prompt_dict_style: [
    '스타일: 사실적이고 차분한 성경 시대 장면, 지나친 글자·워터마크·로고 없음',
    'Style: realistic, calm biblical-era scene, no excessive text, watermarks, or logos',
  ],
  prompt_enc_intro: [
    '성경 사전 항목 "{{term}}"의 상징·의미 설명을 바탕으로 장면 이미지를 생성해줘.',
    'Generate a scene image from the symbolic/meaning description for encyclopedia entry "{{term}}".',
  ],
  prompt_enc_category: ['카테고리: {{category}}', 'Category: {{category}}'],
  prompt_enc_desc: ['설명: {{description}}', 'Description: {{description}}'],
  prompt_enc_style: [
    '스타일: 사실적이고 차분한 성경 시대 분위기, 지나친 글자·워터마크·로고 없음',
    'Style: realistic, calm biblical-era atmosphere, no excessive text, watermarks, or logos',
  ],
} satisfies TextTree;

export const passage_translation = {
  ...onScreen.passage_translation,
  title: ['성경 번역본', 'Bible translation'],
  subtitle: ['비교할 번역을 선택하세요 (2열 표시)', 'Select translations to compare (two-column layout)'],
  not_installed: ['미설치', 'Not installed'],
  not_applicable: ['해당 권 없음', 'Not in this book'],
  collapse: ['목록 접기', 'Collapse list'],
  expand: ['목록 펼치기', 'Expand list'],
  title_short: ['번역본', 'Translations'],
  selected_label: ['선택된 역본', 'Selected translations'],
  remove_selected: ['{{title}} 선택 해제', 'Remove {{title}}'],
} satisfies TextTree;

export const { progress } = onScreen;

export const error_boundary = {
  safe_reset: ['안전 초기화', 'Safe reset'],
  full_reset: ['완전 초기화', 'Full reset'],
  title: ['프로그램 보호 모드 작동', 'Protection mode active'],
  description: [
    '예기치 못한 오류로 화면 표시가 중단되었습니다. 데이터를 보호하기 위해 실행을 잠시 멈췄습니다.',
    'An unexpected error stopped the display. Execution is paused to protect your data.',
  ],
  restart: ['프로그램 다시 시작 (권장)', 'Restart program (recommended)'],
  safe_reset_confirm: [
    '안전 모드: 저장된 설정과 임시 데이터를 초기화하고 새로고침하시겠습니까?\n(API Key와 저장된 DB 파일은 유지됩니다.)',
    'Safe mode: reset saved settings and temporary data, then refresh?\n(API key and saved DB file are kept.)',
  ],
  full_reset_prompt: [
    "주의: 모든 데이터를 완전히 삭제하고 초기화합니다.\n진행하려면 '초기화'라고 입력하세요.",
    'Warning: this permanently deletes all data.\nType RESET to continue.',
  ],
  full_reset_word: ['초기화', 'RESET'],
  dom_conflict_hint: [
    '브라우저의 «페이지 번역»을 켠 채 음성 읽기·스크롤·창 이동을 하면 화면이 깨질 수 있습니다. [프로그램 다시 시작]을 누르고, 음성이 재생되는 동안에는 개역한글 같은 성경 본문은 빼고 주석만 번역하세요.',
    "The browser's page translation, together with read-aloud, scrolling, or moving the window, can break the display. Restart the program, and while audio plays translate only the commentary, not the passage text.",
  ],
} satisfies TextTree;

export const book_analysis_ui = {
  word: ['워드', 'Word'],
  overview: ['책의 개요 (Overview)', 'Overview'],
  author: ['저자 (Author)', 'Author'],
  date: ['기록 연대 (Date)', 'Date written'],
  background: ['쓰여진 배경 (Background)', 'Background'],
  characteristics: ['특징적 내용 (Key Characteristics)', 'Key characteristics'],
  people: ['인명 (People)', 'People'],
  places: ['지명 (Places)', 'Places'],
  events: ['사건 (Events)', 'Events'],
  save_title: ['성경 책 분석: {{book}}', 'Book analysis: {{book}}'],
  font_smaller: ['글자 크기 축소', 'Decrease font size'],
  font_larger: ['글자 크기 확대', 'Increase font size'],
  retry: ['다시 분석 (새로고침)', 'Re-analyze (refresh)'],
  save: ['저장', 'Save'],
  saved: ['저장됨', 'Saved'],
  close: ['닫기', 'Close'],
  theology: ['신학적 특징 (Theology)', 'Theological themes'],
} satisfies TextTree;

export const dashboard = {
  title: ['사용량 대시보드', 'Usage Dashboard'],
  desc: [
    '말씀 탐구와 자료 검색을 얼마나 사용했는지, 최근에 무엇을 했는지 보여 줍니다.',
    'See how you have used Study and Research, and what you did last.',
  ],
  total_actions: ['총 실행', 'Total Runs'],
  total_saved: ['DB 저장', 'DB Saved'],
  recent_activity: ['최근 활동', 'Recent activity'],
  open_guide: ['기능 안내 보기', 'View Feature Guide'],
  interest_score: ['활용도', 'Engagement'],
  recent_curious: ['최근 궁금해 질문', 'Recent Q&A questions'],
  empty_curious: ['아직 궁금해 질문 기록이 없습니다.', 'No Q&A questions recorded yet.'],
  loading: ['사용량 불러오는 중…', 'Loading usage stats…'],
  empty: [
    '아직 사용 기록이 없습니다. 아무 탭에서나 검색을 시작하면 기록됩니다.',
    'No usage recorded yet. Start a search in any tab to begin tracking.',
  ],
} satisfies TextTree;

export const help = {
  guide_title: ['Halvenmoor 가이드', 'Halvenmoor Guide'],
  guide_subtitle: [
    '성경 연구 · 보관함 · AI 엔진 — 완전 운영 매뉴얼',
    'Bible Study · Library · AI Engines — Full Operation Manual',
  ],
  tab_features: ['핵심 기능', 'Key Features'],
  tab_manual: ['운영 매뉴얼', 'Operation Manual'],
  tab_apikey: ['API Key', 'API Key'],
  tab_donation: ['후원 안내', 'Support'],
  tab_apikey_engines: ['API Key · 엔진', 'API Key · Engines'],
  upgrade_highlights_title: ['최신 업그레이드 안내', 'Latest Upgrade Highlights'],
  quick_start_title: ['💡 빠른 시작 순서', '💡 Quick Start'],
  quick_start_body1: [
    '① 「최신 업그레이드 안내」 확인 → ② 성경자료에서 역본 설치 또는 **가져오기** → ③ 자료 검색 로컬 DB 확인 → ④ 드래그 선택 낭독 체험',
    '1) Read Latest Upgrade Highlights → 2) Install or **import** Bibles in Scripture Library → 3) Check local DB in Research → 4) Try drag-select TTS',
  ],
  quick_start_body2: [
    '⑤ 운영 매뉴얼 → 「알림」·「사용자 가져오기」 참고. 로컬 검색·가져오기·본문 읽기·선택 낭독·보관함은 키 없이 사용할 수 있습니다.',
    '5) See the Manual → Notifications & User Import sections. Local search, import, passage read, selection TTS, and library work without a key.',
  ],
  manual_how_title: ['매뉴얼 사용 방법', 'How to Use This Manual'],
  manual_how_body: [
    '항목을 클릭하면 펼쳐집니다. 처음이시면 「프로그램 특징」 → 「화면 구성」 → 「알림」 → 사용할 탭의 순서로 읽으세요.',
    'Click any section to expand. New users: Program Highlights → Layout → Notifications → your target tab for a quick start.',
  ],
  expand: ['펼치기', 'Expand'],
  collapse: ['접기', 'Collapse'],
  board_open: ['게시판 열기', 'Open board'],
  close: ['닫기', 'Close'],
} satisfies TextTree;

export const bootstrap = {
  loading: ['불러오는 중…', 'Loading…'],
} satisfies TextTree;
