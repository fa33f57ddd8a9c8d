import {
  BellRing,
  BookA,
  BookMarked,
  BookOpen,
  CalendarDays,
  ChartNoAxesCombined,
  CircleQuestionMark,
  DatabaseBackup,
  FileInput,
  FolderOpen,
  House,
  Image,
  Languages,
  Layers,
  Library,
  LibraryBig,
  Lightbulb,
  type LucideIcon,
  MessageCircleHeart,
  Monitor,
  PenLine,
  Presentation,
  RefreshCw,
  Settings,
  ShieldCheck,
  SquareMenu,
} from 'lucide-react';
import { storedValue } from '../../platform';

export interface TextPair {
  ko: string;
  en: string;
}

export const SCREEN_SECTIONS = [
  { id: 'home', label: { ko: '홈', en: 'Home' } },
  { id: 'writing', label: { ko: '설교 작성', en: 'Writing' } },
  { id: 'research', label: { ko: '연구', en: 'Research' } },
  { id: 'materials', label: { ko: '성경 자료', en: 'Bible materials' } },
  { id: 'planning', label: { ko: '계획·제작', en: 'Planning' } },
  { id: 'system', label: { ko: '시스템', en: 'System' } },
] as const satisfies readonly { id: string; label: TextPair }[];

export interface ScreenRegistryEntry {
  /** The view it opens. */
  id: string;
  section: (typeof SCREEN_SECTIONS)[number]['id'];
  label: TextPair;
  /** What it is for, in a few words. */
  description: TextPair;
  icon: LucideIcon;
  keywords: readonly string[];
  primary?: boolean;
  /** Further views that count as this screen. */
  aliases?: readonly string[];
  railFoot?: boolean;
}

/** Every screen that the rail, the palette and the menus reach; the palette lists them in this order. */
export const SCREEN_REGISTRY: readonly ScreenRegistryEntry[] = [
  {
    id: 'dashboard',
    section: 'home',
    label: { ko: '홈', en: 'Home' },
    description: { ko: '오늘 할 일과 최근 설교', en: "Today's tasks and recent sermons" },
    icon: House,
    keywords: ['홈', '대시보드', 'home', 'dashboard'],
    primary: true,
  },
  {
    id: 'sermon',
    section: 'writing',
    label: { ko: '설교 작업실', en: 'Sermon workspace' },
    description: { ko: '새로 쓰고 이어 쓰기', en: 'Write a new sermon or continue one' },
    icon: PenLine,
    keywords: ['설교', '작성', '설교 작성', '설교 작업실', 'sermon', 'write', 'ㅅㄱ'],
    primary: true,
  },
  {
    id: 'sermon-db',
    section: 'writing',
    label: { ko: '설교 자료', en: 'My sermons' },
    description: { ko: '저장한 설교 찾기', en: 'Find saved sermons' },
    icon: Library,
    keywords: ['설교 자료', '내 설교', '설교', '보관함', '목록', '설교 목록', '설교 DB', 'sermons', 'archive', 'list'],
    primary: true,
  },
  {
    id: 'sermon-analysis',
    section: 'writing',
    label: { ko: '설교 분석', en: 'Sermon analysis' },
    description: { ko: '설교 구조 살펴보기', en: 'Review sermon structure' },
    icon: ChartNoAxesCombined,
    keywords: ['분석', '설교 분석', 'analysis'],
  },
  {
    id: 'sermon-idea-bank',
    section: 'writing',
    label: { ko: '아이디어 뱅크', en: 'Idea bank' },
    description: { ko: '떠오른 생각 모아 두기', en: 'Keep ideas in one place' },
    icon: Lightbulb,
    keywords: ['아이디어', '메모', 'idea', 'bank'],
  },
  {
    id: 'series',
    section: 'writing',
    label: { ko: '시리즈', en: 'Series' },
    description: { ko: '여러 편을 한 흐름으로', en: 'Group several sermons into one flow' },
    icon: Layers,
    keywords: ['시리즈', 'series'],
  },
  {
    id: 'bible',
    section: 'research',
    label: { ko: '말씀 탐구', en: 'Bible study' },
    description: { ko: '성경 읽기와 원어·분석', en: 'Read scripture, original language, analysis' },
    icon: BookOpen,
    keywords: ['성경', '본문', '연구', '본문 연구', '말씀', '말씀 탐구', 'bible', 'study'],
    primary: true,
  },
  {
    id: 'original',
    section: 'research',
    label: { ko: '원어 & 주석', en: 'Original & commentary' },
    description: { ko: '히브리어·헬라어 원문', en: 'Hebrew and Greek original text' },
    icon: Languages,
    keywords: ['원어', '주석', '헬라어', '히브리어', 'original', 'greek', 'hebrew'],
  },
  {
    id: 'dictionary',
    section: 'research',
    label: { ko: 'AI 사전', en: 'AI dictionary' },
    description: { ko: '낱말 뜻을 AI로 찾기', en: 'Look up word meanings with AI' },
    icon: BookA,
    keywords: ['AI 사전', 'ai', '사전', '단어', 'dictionary', 'word'],
    primary: true,
  },
  {
    id: 'illustrations',
    section: 'research',
    label: { ko: '예화', en: 'Illustrations' },
    description: { ko: '설교 예화 찾기', en: 'Find sermon illustrations' },
    icon: MessageCircleHeart,
    keywords: ['예화', '예증', 'illustration'],
  },
  {
    id: 'library',
    section: 'research',
    label: { ko: '자료 보관함', en: 'Resource library' },
    description: { ko: '모아 둔 자료 찾기', en: 'Find saved materials' },
    icon: FolderOpen,
    keywords: ['자료 보관함', '자료', '자료실', '보관함', 'library', 'resource'],
    primary: true,
  },
  {
    id: 'bible-versions',
    section: 'materials',
    label: { ko: '등록된 자료', en: 'Registered resources' },
    description: { ko: '넣은 성경·주석 관리', en: 'Manage imported Bibles and commentaries' },
    icon: LibraryBig,
    keywords: [
      '등록된 자료',
      '성경 버전',
      '역본',
      '버전',
      '설치 자료',
      '띄어쓰기',
      '교정 사전',
      'versions',
      'resources',
    ],
  },
  {
    id: 'bible-import',
    section: 'materials',
    label: { ko: '자료 가져오기', en: 'Import resources' },
    description: { ko: '내 파일을 자료로 넣기', en: 'Add your files as materials' },
    icon: FileInput,
    keywords: ['자료 가져오기', '가져오기', '불러오기', '모듈', '성경 가져오기', 'import', 'module'],
    primary: true,
  },
  {
    id: 'schedule',
    section: 'planning',
    label: { ko: '일정 관리', en: 'Schedule' },
    description: { ko: '설교 날짜와 일정', en: 'Sermon dates and schedule' },
    icon: CalendarDays,
    keywords: ['일정', '달력', '캘린더', 'schedule', 'calendar'],
    primary: true,
  },
  {
    id: 'image-studio',
    section: 'planning',
    label: { ko: '이미지', en: 'Image studio' },
    description: { ko: '설교 그림 만들기', en: 'Make sermon images' },
    icon: Image,
    keywords: ['이미지', '그림', 'image'],
  },
  {
    id: 'ppt',
    section: 'planning',
    label: { ko: 'PPT', en: 'PPT' },
    description: { ko: '설교를 슬라이드로', en: 'Turn a sermon into slides' },
    icon: Presentation,
    keywords: ['ppt', '슬라이드', '발표', 'slides'],
    primary: true,
  },
  {
    id: 'settings-data',
    section: 'system',
    label: { ko: '보관·불러오기', en: 'Backup & restore' },
    description: { ko: '내 자료 보관·불러오기', en: 'Back up and restore my data' },
    icon: DatabaseBackup,
    keywords: ['백업', '복원', '보관', '불러오기', '데이터', 'backup', 'restore'],
    aliases: ['data'],
  },
  {
    id: 'help',
    section: 'system',
    label: { ko: '도움말', en: 'Help' },
    description: { ko: '사용 방법 보기', en: 'See how to use the app' },
    icon: CircleQuestionMark,
    keywords: ['도움말', '안내', 'help'],
    railFoot: true,
  },
  {
    id: 'settings-security',
    section: 'system',
    label: { ko: '보안 잠금', en: 'Security lock' },
    description: { ko: '설교를 암호로 잠그기', en: 'Lock sermons with a password' },
    icon: ShieldCheck,
    keywords: ['보안', '잠금', '암호', 'security', 'lock'],
  },
  {
    id: 'settings',
    section: 'system',
    label: { ko: '설정', en: 'Settings' },
    description: { ko: '화면·업데이트 설정', en: 'Display and update settings' },
    icon: Settings,
    keywords: ['설정', 'settings', 'preferences'],
    aliases: ['settings-open'],
    railFoot: true,
  },
];

/** In no menu, but found by name. */
export const UNLISTED_SCREENS: readonly ScreenRegistryEntry[] = [
  {
    id: 'sermon-stats',
    section: 'writing',
    label: { ko: '설교 통계', en: 'Sermon statistics' },
    description: { ko: '설교 통계 그림', en: 'Sermon statistics charts' },
    icon: ChartNoAxesCombined,
    keywords: ['통계', '설교 통계', 'statistics', 'charts'],
  },
];

/** Views that neither the rail nor the palette lists. */
const FURTHER_VIEWS: readonly ({ id: string } & Partial<Pick<ScreenRegistryEntry, 'icon' | 'description'>>)[] = [
  { id: 'books', icon: BookMarked, description: { ko: '책 파일 찾기·요약', en: 'Find and summarize book files' } },
  { id: 'notices', icon: BellRing, description: { ko: '새 소식', en: 'New notices' } },
  { id: 'settings-display', icon: Monitor },
  { id: 'settings-update', icon: RefreshCw },
];
const VIEWS = new Map([...SCREEN_REGISTRY, ...UNLISTED_SCREENS, ...FURTHER_VIEWS].map((view) => [view.id, view]));

export const viewIcon = (view: string): LucideIcon => VIEWS.get(view)?.icon ?? SquareMenu;

export const SECTION_DESCRIPTIONS: Readonly<Record<ScreenRegistryEntry['section'], TextPair>> = {
  writing: { ko: '설교를 쓰고 모아 둡니다', en: 'Write and keep sermons' },
  research: { ko: '본문을 깊이 연구합니다', en: 'Study the passage in depth' },
  materials: { ko: '성경·주석 자료를 넣고 관리합니다', en: 'Add and manage Bible and commentary materials' },
  planning: { ko: '일정과 발표 자료를 만듭니다', en: 'Plan and make presentation materials' },
  system: { ko: '보관·도움말·설정', en: 'Backup, help and settings' },
  home: { ko: '오늘 한눈에', en: 'Today at a glance' },
};

export const isKorean = (locale: string): boolean => locale.toLowerCase().startsWith('ko');
export const pickLocalized = (pair: TextPair, locale: string): string => (isKorean(locale) ? pair.ko : pair.en);

export const screenLabel = (entry: ScreenRegistryEntry, locale: string): string => pickLocalized(entry.label, locale);
export const findScreen = (view: string): ScreenRegistryEntry | undefined =>
  SCREEN_REGISTRY.find((entry) => entry.id === view || entry.aliases?.includes(view));
export const primaryScreens = (): ScreenRegistryEntry[] => SCREEN_REGISTRY.filter((entry) => entry.primary);

/** The line under a screen's name in the menus. */
export function screenDescription(id: string, locale: string): string {
  const line = VIEWS.get(id)?.description;
  return line ? pickLocalized(line, locale) : '';
}

export const RAIL_ORDER = [
  'dashboard',
  'sermon',
  'bible',
  'sermon-db',
  'dictionary',
  'library',
  'bible-import',
  'ppt',
  'schedule',
];
/** The rail has no item of its own for these views; they light another one. */
export const RAIL_ACTIVE_ALIASES: ReadonlyMap<string, string> = new Map([['bible-versions', 'bible-import']]);

export const QUIET_WORKSPACE_SCREENS: readonly (readonly [string, TextPair])[] = [
  ['dashboard', { ko: '홈', en: 'Home' }],
  ['sermon', { ko: '설교', en: 'Sermons' }],
  ['bible', { ko: '성경 연구', en: 'Bible study' }],
  ['library', { ko: '자료실', en: 'Library' }],
  ['schedule', { ko: '일정', en: 'Schedule' }],
  ['series', { ko: '시리즈', en: 'Series' }],
  ['ppt', { ko: '발표물', en: 'Presentations' }],
];
export const QUIET_SHORTCUT_SCREENS = ['sermon-db', 'dictionary', 'bible-import'];

export const railCollapsed = storedValue({
  key: 'halvenmoor.ui.railCollapsed',
  read: (text) => text === '1',
  write: (collapsed: boolean) => (collapsed ? '1' : '0'),
  fallback: false,
});
