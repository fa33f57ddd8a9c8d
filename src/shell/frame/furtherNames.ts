import { bibleTexts } from '../../i18n';
import type { FoundPlace } from './paletteSearch';

/** What else users call the screens. It loads with the palette, so the first script stays small. */
export const EVERYDAY_WORDS: Readonly<Record<string, readonly string[]>> = {
  dashboard: ['오늘', '할 일', '첫 화면', '처음', 'today', 'to-do', 'start'],
  sermon: ['설교 쓰기', '설교 준비', '새 원고', 'new sermon', 'writing'],
  'sermon-db': ['지난 설교', '예전 설교', 'past sermons', 'saved sermons'],
  'sermon-analysis': ['평가', '피드백', '검토', 'review', 'feedback', 'evaluate'],
  'sermon-idea-bank': ['묵상', '큐티', '생각', 'thoughts', 'journal'],
  series: ['연속 설교', '연속 강해'],
  'sermon-stats': ['횟수', '그래프', 'figures', 'graph'],
  bible: ['성경 읽기', '구절', '성구', '개역한글', 'read', 'scripture', 'verse', 'passage', 'kjv'],
  original: ['스트롱', '원문', '원전', "strong's", 'strongs', 'interlinear'],
  dictionary: ['용어', '뜻', '인물', '지명', 'meaning', 'people', 'places'],
  illustrations: ['이야기', '간증', 'story', 'stories', 'example'],
  library: ['저장한 자료', '모아 둔 자료', 'saved studies'],
  books: ['전자책', 'ebook', 'e-book'],
  'bible-versions': ['성경 추가', '내 성경', 'my bibles', 'bible versions', 'installed'],
  'bible-import': [
    '성경 가져오기',
    '한글 파일',
    '워드',
    '업로드',
    '모듈',
    'hwp',
    'word',
    'upload',
    'add file',
    'module',
  ],
  schedule: ['약속', '생일', 'planner', 'diary', 'appointment'],
  'image-studio': ['그리기', '삽화', 'draw', 'artwork'],
  ppt: ['피피티', '프레젠테이션', '자막', '프로젝터', '예배 화면', 'projector'],
  'settings-data': [
    ...['구글 드라이브', '클라우드', '내보내기', '옮기기', '새 컴퓨터'],
    ...['google drive', 'nas', 'cloud', 'export', 'new computer'],
  ],
  'settings-display': [
    ...[
      '영어',
      '한국어',
      '글씨',
      '글꼴',
      '폰트',
      '큰 글씨',
      '확대',
      '다크 모드',
      '어두운 화면',
      '어둡게',
      '밝게',
      '테마',
    ],
    ...['korean', 'english', 'font', 'bigger text', 'zoom', 'dark mode', 'theme'],
  ],
  'settings-security': ['핀 번호', 'pin'],
  'settings-update': ['최신 버전', '새 버전', 'new version', 'latest'],
  account: ['이메일', '프로필', 'email', 'profile'],
  notices: ['새 소식', 'announcements'],
  help: ['매뉴얼', '사용 방법', '도와줘', 'how to', 'instructions'],
};

const chat = { ko: bibleTexts('ko').tabs.chat, en: bibleTexts('en').tabs.chat };

/** Tabs of the Bible study that users look for as they do for a screen. */
export const BIBLE_TABS: readonly (FoundPlace & { tab: string })[] = [
  {
    id: 'bible-chat',
    tab: 'chat',
    section: 'research',
    label: chat,
    description: { ko: '본문을 두고 AI와 대화하기', en: 'Talk with AI about a passage' },
    keywords: ['대화', '챗', '채팅', '챗봇', '물어보기', '질문', 'chat', 'chatbot', 'ask', 'question'],
  },
];
