/*
 * Supplies the Korean and English text of a welcome screen: two feature highlights, a support
 * notice, a Bible verse, a short introduction and the buttons. Each highlight has a title and a
 * lead sentence, followed by title and description pairs for its individual points. Entries are
 * Korean first, English second, and none contains a runtime slot, so the strings can be shown
 * exactly as written. Nothing is computed here; a reader picks a key and then one side of the
 * pair.
 */
import type { TextTree } from '../../textTable';

export const welcome = {
  research_highlight_title: ['자료 검색 — 로컬 우선 + AI 선택', 'Research Hub — Local First + Optional AI'],
  research_highlight_lead: [
    '성경 사전·원어·질문 검색을 한 탭에서 합니다. 설치된 성경·사전·주제·주석을 먼저 확인하고, 필요할 때만 AI에 요청하세요.',
    'Encyclopedia, original-language, and Q&A searches share one tab. Check installed Bibles, dictionaries, topics, and commentaries first; ask for AI only when you need it.',
  ],
  research_local_title: ['로컬 DB 즉시 검색', 'Instant local DB search'],
  research_local_desc: [
    '돋보기 검색은 API Key 없이도 설치된 자료의 결과를 바로 보여 줍니다.',
    'Magnifier search shows hits from installed resources immediately, without an API Key.',
  ],
  research_library_title: ['성경 자료실', 'Reference Library'],
  research_library_desc: [
    '떠 있는 패널과 전체 화면 통합 검색, 필터, 음성 읽기, 자료 검색 탭으로 보내기를 제공합니다.',
    'A floating panel and a full-screen unified search with filters, read-aloud, and a hand-over to the Research tab.',
  ],
  research_modules_title: ['자료 설치', 'Module store'],
  research_modules_desc: [
    '다양한 번역본(한국어·영어·원어 등)을 골라 설치하면 본문 읽기·자료 검색·성경 자료실에 바로 반영됩니다.',
    'Choose and install many Bible translations (Korean, English, original languages, and more); they feed passage reading, research, and the Reference Library at once.',
  ],
  research_ai_title: ['필요할 때만 AI', 'AI when you need it'],
  research_ai_desc: [
    '로컬 결과를 본 뒤 보라색 「AI … 받기」 버튼으로 성경 사전·원어·성경적 답변을 받으세요.',
    'After local results, use the purple “Get AI …” button for encyclopedia, original, or biblical answers.',
  ],
  voice_highlight_title: ['음성 문서작성', 'Voice Document'],
  voice_highlight_lead: [
    '마이크로 말하면 워드프로세서 같은 편집기에 문서가 실시간으로 작성됩니다.',
    'Speak into the microphone and write documents live in a word-processor-style editor.',
  ],
  voice_mic_title: ['말로 쓰는 문서', 'Speak to write'],
  voice_mic_desc: [
    '음성 문서작성 탭에서 말하면 워드프로세서 같은 편집기에 글이 실시간으로 나타나, 타자 없이 설교 메모·묵상 일기·질문 초안을 쓰기 좋습니다.',
    'On the Voice Document tab, your speech appears as live text in a word-processor-style editor, good for sermon notes, devotional journals, and rough questions without typing.',
  ],
  voice_file_title: ['음성 · 영상 → 텍스트', 'Audio · Video → Text'],
  voice_file_desc: [
    'MP3, WAV, M4A, MP4 등의 파일을 놓거나 선택하면 전체 내용을 텍스트로 바꿉니다. 강의·설교·인터뷰 녹음에 좋습니다.',
    'Drop or select MP3, WAV, M4A, MP4, and similar files to transcribe the full content to text. Great for lectures, sermons, and interview recordings.',
  ],
  voice_search_title: ['검색창 음성 입력', 'Voice input in search boxes'],
  voice_search_desc: [
    '말씀 탐구와 자료 검색(성경 사전·원어·질문)의 검색창에서 마이크로 질문이나 검색어를 말하세요.',
    'Use the microphone in the Study and Research search boxes (Encyclopedia, Original, Q&A) to speak your question or keyword.',
  ],
  scroll_hint: [
    '아래로 스크롤하면 API Key, 후원 안내, 전체 시작 안내를 볼 수 있습니다.',
    'Scroll down for the API key, support information, and the full welcome guide.',
  ],
  donation_title: ['자발적 후원 안내', 'Voluntary support'],
  donation_body: [
    '앱 개선을 위한 자발적 후원은 기능 사용과 관계가 없습니다.',
    'Voluntary support for improving the app has nothing to do with access to its features.',
  ],
  donation_free_upgrade: [
    '이 앱은 앞으로도 무료로 업그레이드됩니다.',
    'This app will continue to receive free upgrades.',
  ],
  dont_show_again: ['다음부터 안 보기', "Don't show again"],
  tagline: ['당신의 성경 연구를 위한 가장 믿음직한 동반자', 'Your most trusted companion for Bible study'],
  scripture_line1: ['너희 마음에 그리스도를 주로 삼아 거룩하게 하고', 'But sanctify the Lord God in your hearts:'],
  scripture_line2: [
    '너희 속에 있는 소망에 관한 이유를 묻는 자에게는 대답할 것을 항상 예비하되',
    'and be ready always to give an answer to every man that asketh you',
  ],
  scripture_line3: ['온유와 두려움으로 하고', 'a reason of the hope that is in you with meekness and fear.'],
  scripture_ref: ['- 베드로전서 3장 15절 -', '- 1 Peter 3:15 -'],
  about_title: ['프로그램 소개', 'About this program'],
  about_body: [
    'Halvenmoor는 성경 연구를 위한 동반자입니다. 자료 검색은 로컬 DB 결과를 먼저 보여 주고, 말씀 탐구·성경 자료실·성경자료·음성 문서작성이 깊은 탐구와 기록을 돕습니다.',
    'Halvenmoor is your Bible study companion. Research shows local DB hits first; Study, the Reference Library, Modules, and the Voice Document support deep exploration and note-taking.',
  ],
  api_key_required_title: ['API Key 필요', 'API Key Required'],
  api_key_help_button: ['API Key 만들기와 설정 방법', 'How to Create & Configure API Key'],
  get_started: ['시작하기', 'Get Started'],
} satisfies TextTree;
