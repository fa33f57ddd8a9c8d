import type { CoreFeatureIcon, InfoCardIcon } from '../icons';
import { type Both, both } from './both';
import { CONTROLS, SCREENS } from './names';
import type { HelpTabId, MenuId } from './shapes';

export const HELP_TABS: readonly { id: HelpTabId; label: Both }[] = [
  { id: 'system', label: both('핵심 기능', 'Features') },
  { id: 'faq', label: both('궁금해요', 'FAQ') },
  { id: 'manual', label: both('메뉴 안내', 'Menus') },
  { id: 'costs', label: both('비용·저장', 'Costs · storage') },
  { id: 'start', label: both('시작하기', 'Start') },
  { id: 'contact', label: both('문의', 'Contact') },
];

export const SYSTEM_HERO = {
  badge: both('말씀에서 설교까지', 'From Scripture to the sermon'),
  title: both('연구하고, 쓰고, 간직하는 한 자리', 'One place to study, write and keep sermons'),
};

export const OVERVIEW_LABELS = {
  intro: both(
    '본문 연구, 설교 작성, 자료 보관, 백업까지 한곳에서 이어집니다.',
    'Passage study, sermon writing, the library and backup in one place.',
  ),
  quotation: both('“말씀이 더 가까워지는 도구가 되기를…”', '“Bringing the Word closer to life…”'),
  news: {
    kicker: both('새로 바뀐 점', 'What is new'),
    title: both(
      '새 화면, 자료 보관함, 나의 AI 서버, 암호화 백업',
      'New screens, library, your own AI server and encrypted backup',
    ),
  },
  traits: {
    kicker: both('프로그램의 특징', 'How this app works'),
    title: both('내 기기에 먼저, 안전하게', 'Safe and local first'),
  },
  openGuide: both('관련 도움말 열기', 'Open related guide'),
  openGuideHint: both('관련 도움말을 엽니다.', 'Open the related guide.'),
  banner: both(
    '“말씀이 삶이 되는 그날까지, Halvenmoor가 함께합니다.”',
    '“Until the Word becomes life, Halvenmoor is with you.”',
  ),
  details: both('시스템 상세 안내 · 데이터 저장, 백업, 찾기', 'System details · storage, backup and search'),
};

interface NewsCard {
  icon: InfoCardIcon;
  title: Both;
  desc: Both;
  menu: MenuId;
}

export const HELP_NEW_FEATURES: readonly NewsCard[] = [
  {
    icon: 'layers',
    title: both('새 설교 작업실', 'The new sermon workspace'),
    desc: both(
      '직접 작성, AI 작성, 설교 자료를 한 줄에서 고릅니다. 왼쪽에서 연구하고 오른쪽에 원고를 씁니다.',
      '“Write”, “AI write” and “My sermons” stand in one row. Study on the left, write on the right.',
    ),
    menu: 'sermon',
  },
  {
    icon: 'folder',
    title: both('정돈된 자료 보관함', 'A tidier library'),
    desc: both(
      '등록 자료와 휴지통을 나누었습니다. 목록, 카드, 시간순으로 보고 ⋯ 메뉴로 정리합니다.',
      'The library and its trash are separate. See items as a list, as cards or by time, and tidy them with the ⋯ menu.',
    ),
    menu: 'library',
  },
  {
    icon: 'notebook',
    title: both('내가 정하는 AI 서버', 'An AI server of your choice'),
    desc: both(
      'AI는 원할 때만 씁니다. 내 컴퓨터의 모델이든 빌려 쓰는 서버든, 한 번 정해 두면 됩니다.',
      'AI is used only when you ask. Name a model on your own computer or a hosted server, once.',
    ),
    menu: 'settings',
  },
  {
    icon: 'database',
    title: both('암호화 백업', 'Encrypted backup'),
    desc: both(
      '백업은 이 기기에서 잠근 뒤 내 NAS나 Google Drive로 보냅니다.',
      'Backups are locked on this device and then go to your own NAS or Google Drive.',
    ),
    menu: 'settings',
  },
];

export const HELP_TRAITS: readonly { icon: InfoCardIcon; title: Both; desc: Both }[] = [
  {
    icon: 'phone',
    title: both('이 기기에 먼저 저장합니다', 'Saved on this device first'),
    desc: both(
      '읽기, 쓰기, 내보내기, 파일 백업은 인터넷 없이도 됩니다.',
      'Reading, writing, exporting and backing up to a file work without a connection.',
    ),
  },
  {
    icon: 'layers',
    title: both('넓은 창과 좁은 창이 같은 흐름입니다', 'The same flow in wide and narrow windows'),
    desc: both(
      '넓은 창의 왼쪽 메뉴와 좁은 창의 아래 메뉴가 같은 화면으로 이어집니다.',
      'The menu on the left of a wide window and the one at the bottom of a narrow window lead to the same screens.',
    ),
  },
  {
    icon: 'shield',
    title: both('휴지통은 저절로 비워지지 않습니다', 'The trash never empties itself'),
    desc: both(
      '지운 설교와 자료는 직접 비울 때까지 되살릴 수 있습니다.',
      'Deleted sermons and materials can be restored until you empty the trash.',
    ),
  },
  {
    icon: 'hand',
    title: both('키보드로도 어디든 갑니다', 'The keyboard takes you anywhere'),
    desc: both(
      '키보드가 있으면 Ctrl K를 누르고 화면 이름을 쓰세요. 손가락으로 단추를 1.5초 누르면 설명이 나옵니다.',
      'With a keyboard, press Ctrl K and type the name of a screen. On a touch screen, hold a button for 1.5 seconds to see what it does.',
    ),
  },
];

/** The help's eight main doors, each with the menu guide that it opens. */
export const SYSTEM_CORE_FEATURES: readonly { icon: CoreFeatureIcon; title: Both; desc: Both; menu: MenuId }[] = [
  {
    icon: 'file-text',
    title: SCREENS.home,
    desc: both(
      '이어서 쓸 설교, 이번 주 일정, 최근 설교, 모든 기능을 한 화면에서 봅니다.',
      'The sermon to continue, this week, recent sermons and every feature on one screen.',
    ),
    menu: 'dashboard',
  },
  {
    icon: 'clipboard-check',
    title: SCREENS.sermon,
    desc: both(
      '직접 쓰거나 AI와 초안을 쓰고, 있던 원고를 가져옵니다.',
      'Write yourself, draft with AI, or bring in a manuscript you have.',
    ),
    menu: 'sermon',
  },
  {
    icon: 'library',
    title: SCREENS.analysis,
    desc: both(
      '내 원고를 분석·평가하고 원포인트나 대지 설교로 다시 짭니다.',
      'Have your own manuscript analyzed and rebuilt as a one-point or multi-point sermon.',
    ),
    menu: 'sermon-analysis',
  },
  {
    icon: 'messages',
    title: SCREENS.bible,
    desc: both(
      '성경을 읽고 역본, 주석, 사전, 백과를 나란히 보며 원어까지 살핍니다.',
      'Read Scripture with translations, commentaries, dictionaries, encyclopedias and the original words.',
    ),
    menu: 'bible',
  },
  {
    icon: 'languages',
    title: SCREENS.library,
    desc: both(
      '저장한 연구와 그림을 찾고 즐겨찾기로 모읍니다.',
      'Find saved studies and pictures, and mark your favorites.',
    ),
    menu: 'library',
  },
  {
    icon: 'search',
    title: both(`${SCREENS.series.ko} · ${SCREENS.schedule.ko}`, `${SCREENS.series.en} · ${SCREENS.schedule.en}`),
    desc: both(
      '설교를 시리즈로 묶고 월간, 주간, 일간, 목록, 연간 달력으로 봅니다.',
      'Group sermons into series, and see them by month, week, day, list and year.',
    ),
    menu: 'schedule',
  },
  {
    icon: 'database',
    title: both(`${SCREENS.images.ko} · ${SCREENS.slides.ko}`, `${SCREENS.images.en} · ${SCREENS.slides.en}`),
    desc: both(
      '설교에 쓸 그림을 만들고, 설교를 슬라이드로 바꾸어 발표하거나 PPTX로 저장합니다.',
      'Draw pictures for a sermon, and turn it into slides to present or save as PPTX.',
    ),
    menu: 'ppt',
  },
  {
    icon: 'sparkles',
    title: both(`${SCREENS.settings.ko} · ${SCREENS.backup.ko}`, `${SCREENS.settings.en} · ${SCREENS.backup.en}`),
    desc: both(
      '설정에서는 화면 표시와 업데이트를 다룹니다. 백업과 연결은 위쪽 구름 단추로 엽니다.',
      'Settings holds the display and updates. Backup and connections open with the cloud button at the top.',
    ),
    menu: 'settings',
  },
];

const { phone } = CONTROLS;

export const HELP_PLATFORM_SPECS = [
  {
    id: 'android',
    label: both('폰·좁은 창', 'Phone · narrow window'),
    subtitle: both('창이 좁으면 메뉴가 아래로 내려갑니다.', 'In a narrow window the menu moves to the bottom.'),
    items: [
      both(
        `아래 메뉴에는 ${phone.home.ko}, ${phone.sermon.ko}, ${phone.study.ko}, ${phone.sermons.ko}, ${phone.schedule.ko}, ${CONTROLS.more.ko}이(가) 있습니다.`,
        `The bottom menu holds ${phone.home.en}, ${phone.sermon.en}, ${phone.study.en}, ${phone.sermons.en}, ${phone.schedule.en} and ${CONTROLS.more.en}.`,
      ),
      both(
        `「${CONTROLS.more.ko}」에는 설정, 자료, 보관·불러오기, 예화, 이미지, PPT가 있습니다.`,
        `“${CONTROLS.more.en}” holds settings, materials, backup, illustrations, images and slides.`,
      ),
      both(
        `「${phone.home.ko}」을(를) 누르면 ${phone.home.ko}, ${phone.notices.ko}, 도움말이 나옵니다.`,
        `“${phone.home.en}” lists ${phone.home.en}, ${phone.notices.en} and Help.`,
      ),
      both(
        '단추를 1.5초 누르고 있으면 짧은 설명이 나옵니다.',
        'Hold a button for 1.5 seconds for a short explanation.',
      ),
    ],
  },
  {
    id: 'mac',
    label: both('macOS', 'macOS'),
    subtitle: both('프로그램이 자기 창을 엽니다.', 'The program opens a window of its own.'),
    items: [
      both('왼쪽 메뉴로 화면을 옮겨 다닙니다.', 'Move around with the menu on the left.'),
      both('찾기는 Cmd+K로 엽니다.', 'Find opens with Cmd+K.'),
      both('찾기, 도움말, 설정은 왼쪽 메뉴 아래에 있습니다.', 'Find, Help and Settings stand at the foot of the menu.'),
    ],
  },
  {
    id: 'windows',
    label: both('Windows·Linux', 'Windows · Linux'),
    subtitle: both('프로그램이 자기 창을 엽니다.', 'The program opens a window of its own.'),
    items: [
      both(
        `왼쪽 메뉴에서 ${SCREENS.home.ko}, ${SCREENS.sermon.ko}, ${SCREENS.bible.ko}, ${SCREENS.library.ko}, ${SCREENS.slides.ko}, ${SCREENS.schedule.ko} 화면으로 갑니다.`,
        `The menu on the left leads to ${SCREENS.home.en}, ${SCREENS.sermon.en}, ${SCREENS.bible.en}, ${SCREENS.library.en}, ${SCREENS.slides.en} and ${SCREENS.schedule.en}.`,
      ),
      both('찾기는 Ctrl+K로 엽니다.', 'Find opens with Ctrl+K.'),
      both('찾기, 도움말, 설정은 왼쪽 메뉴 아래에 있습니다.', 'Find, Help and Settings stand at the foot of the menu.'),
    ],
  },
];

export const HELP_USER_DATA_GUIDE = {
  title: both('내 자료는 어디에 있나요', 'Where your work is'),
  intro: both(
    '설교, 연구 기록, 자료는 먼저 이 기기에 저장됩니다. 인터넷이 없어도 읽고, 쓰고, 내보내고, 파일로 백업할 수 있습니다.',
    'Sermons, studies and materials are saved on this device first. Without a connection you can still read, write, export and back up to a file.',
  ),
  note: both(
    `백업하고 불러오는 일은 위쪽 구름 단추, 「${SCREENS.backup.ko}」에서 합니다. 암호화한 백업은 내 NAS나 Google Drive로 바로 보낼 수 있습니다.`,
    `Back up and restore with the cloud button at the top, “${SCREENS.backup.en}”. An encrypted backup can go straight to your own NAS or Google Drive.`,
  ),
};
