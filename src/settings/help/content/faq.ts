import {
  AI_QUESTION,
  appLockTexts,
  bibleTexts,
  calendarTexts,
  dashboardTexts,
  helpUiTexts,
  libraryTexts,
  START,
  START_WITH,
  sermonAnalysisTexts,
  sermonListTexts,
  sermonStudyTexts,
  sermonTexts,
  studioTexts,
} from '../../../i18n';
import { fillTextPlaceholders } from '../../../platform';
import { type Both, both, named } from './both';
import { AI_COMMAND, CONTROLS, SCREENS } from './names';
import type { FaqItem, FaqShot, FaqTopicId, HelpAccent } from './shapes';

export const FAQ_HERO = {
  badge: both('궁금해요 Q&A', 'FAQ'),
  title: both('궁금한 것부터 찾아보세요', 'Start from your question'),
  desc: both(
    '분야를 고르거나 낱말로 찾으세요. 질문을 누르면 답과 순서, 여는 곳이 나옵니다.',
    'Pick a topic or search. A question opens its answer, the steps and the place.',
  ),
  searchPlaceholder: both(
    '궁금한 내용을 검색하세요 (예: 백업, 원어, PPT)',
    'Search your question (e.g. backup, original, PPT)',
  ),
  allLabel: both('전체', 'All'),
  whenLabel: both('이럴 때', 'When'),
  stepsLabel: both('이렇게 하세요', 'Do this'),
  pathLabel: both('여는 곳', 'Where'),
  tipLabel: both('알아두면 좋아요', 'Good to know'),
  manualButton: both('메뉴 안내에서 자세히 보기', 'See details in Menus'),
  empty: both(
    '찾는 질문이 없습니다. 다른 낱말로 검색하거나 「전체」를 눌러 보세요.',
    'No matching question. Try other words or tap “All”.',
  ),
  countSuffix: both('개 질문', ' questions'),
  shotsLabel: both('실제 화면으로 익히기', 'Learn with real screens'),
  shotsHint: both('그림을 누르면 크게 볼 수 있습니다', 'Tap a picture to view it larger'),
  shotsAllHint: both(
    '위에서 분야를 고르면 실제 화면에 번호를 단 설명이 함께 나옵니다.',
    'Pick a topic above to also see real screens with numbered callouts.',
  ),
  questionsLabel: both('자주 묻는 질문', 'Frequently asked questions'),
  leftScreen: both('왼쪽 화면', 'Left screen'),
  rightScreen: both('오른쪽 화면', 'Right screen'),
  zoomIn: both('확대', 'Zoom in'),
  zoomOut: both('축소', 'Zoom out'),
  close: both('닫기', 'Close'),
  clear: both('지우기', 'Clear'),
};

interface Topic {
  id: FaqTopicId;
  label: Both;
  desc: Both;
  accent: HelpAccent;
}

export const FAQ_CATEGORIES: readonly Topic[] = [
  {
    id: 'start',
    label: both('처음 시작', 'Getting started'),
    desc: both('화면 이동 · 찾기 · 도움말', 'Navigation · Search · Help'),
    accent: 'sky',
  },
  {
    id: 'write',
    label: both('설교 작성', 'Writing sermons'),
    desc: both('직접 작성 · AI 작성 · 내보내기', 'Write manually · Write with AI · export'),
    accent: 'indigo',
  },
  {
    id: 'manage',
    label: both('설교 자료 · 일정', 'My sermons · schedule'),
    desc: both('설교 자료 · 휴지통 · 일정', 'My sermons · trash · schedule'),
    accent: 'teal',
  },
  {
    id: 'analysis',
    label: both('설교 분석', 'Sermon analysis'),
    desc: both('원고 분석 · 재구성', 'Analyze · restructure'),
    accent: 'violet',
  },
  {
    id: 'study',
    label: both('본문 연구', 'Passage study'),
    desc: both('성경 · 원어 · 사전', 'Bible · original · dictionary'),
    accent: 'emerald',
  },
  {
    id: 'ai',
    label: both('AI · 로그인', 'AI · sign-in'),
    desc: both('AI 서버 · 계정', 'AI server · account'),
    accent: 'violet',
  },
  {
    id: 'materials',
    label: both('자료 · 발표', 'Materials · slides'),
    desc: both('PPT · 이미지 · 예화', 'PPT · images · illustrations'),
    accent: 'amber',
  },
  {
    id: 'data',
    label: both('백업 · 설정', 'Backup · settings'),
    desc: both('백업 · 종료 · 업데이트', 'Backup · exit · updates'),
    accent: 'rose',
  },
  {
    id: 'trouble',
    label: both('문제 해결', 'Troubleshooting'),
    desc: both('안 될 때', 'When it fails'),
    accent: 'rose',
  },
];

const { write, writeWithAi, save, find, signIn, signUp, exit, bibleTabs } = CONTROLS;
const { advanced, saveBackup, restoreBackup, restoreAny, confirmRestore, recoveryKey, deviceSync, updates } = CONTROLS;

const stepsOf = (type: 'one-point' | 'multi-point') => sermonTexts('ko').sermonTypes[type].structure.length;
const showAllSteps = named(sermonTexts, (t) => fillTextPlaceholders(t.setup.showAllSteps, { n: stepsOf('one-point') }));
const summary = named(sermonTexts, (t) => t.buttons.summary);
const assistant = named(sermonTexts, (t) => t.buttons.assistant);
const exportMenu = named(sermonTexts, (t) => t.exports.name);
const saveWord = named(sermonTexts, (t) => t.exports.word);
const keyVerses = named(sermonStudyTexts, (t) => t.tabs.coreVerses.label);
const manageCategories = named(sermonListTexts, (t) => t.categories.manage);
const sermonDetails = named(sermonTexts, (t) => t.meta.title);
const sermonList = named(sermonListTexts, (t) => t.tabs.history);
const trash = named(libraryTexts, (t) => t.scopes.trash);
const cardView = named(libraryTexts, (t) => t.viewModes.card);
const yearView = named(calendarTexts, (t) => t.views.year);
const newOnDate = named(calendarTexts, (t) => t.createOnDate);
const analyzeTile = named(sermonTexts, (t) => t.start.tiles.analysis.title);
const importDocument = named(sermonAnalysisTexts, (t) => t.source.import);
const analyze = named(sermonAnalysisTexts, (t) => t.analyze.run);
const readTab = named(bibleTexts, (t) => t.tabs.read);
const presentStep = named(studioTexts, (t) => t.steps.export.name);
const refineStep = named(studioTexts, (t) => t.steps.refine.name);
const createStep = named(studioTexts, (t) => t.steps.create.name);
const featureMap = named(dashboardTexts, (t) => t.featureMap.title);
const useLock = named(appLockTexts, (t) => t.useLock);
const lockNow = named(appLockTexts, (t) => t.lockNow);
const checkNow = named(helpUiTexts, (t) => t.appUpdate.checkNow);

export const FAQ_ITEMS: readonly FaqItem[] = [
  {
    id: 'start-01',
    category: 'start',
    q: both('다른 화면으로 어떻게 가나요?', 'How do I move around?'),
    when: both('처음 켰을 때', 'You have just started'),
    a: both(
      '넓은 창은 왼쪽 메뉴, 좁은 창은 아래 메뉴를 씁니다. 홈의 맨 아래에는 모든 기능이 묶음별로 있습니다.',
      'Use the menu on the left, or at the bottom of a narrow window. The foot of the home screen lists every feature.',
    ),
    steps: [
      both('왼쪽 메뉴에서 화면 이름을 누르세요.', 'Press a screen’s name in the menu on the left.'),
      both(
        `좁은 창에서는 아래 메뉴를 쓰고, 나머지는 「${CONTROLS.more.ko}」에서 찾으세요.`,
        `In a narrow window use the menu at the bottom; “${CONTROLS.more.en}” holds the rest.`,
      ),
      both(
        `메뉴에 없는 화면은 홈의 「${featureMap.ko}」에서 누르세요.`,
        `Screens that the menu lacks stand under “${featureMap.en}” on the home screen.`,
      ),
    ],
    path: [SCREENS.home, featureMap],
    tip: both(
      '키보드가 있으면 Ctrl K를 누르고 화면 이름을 쓰는 것이 더 빠릅니다.',
      'With a keyboard, pressing Ctrl K and typing a screen’s name is quicker.',
    ),
  },
  {
    id: 'start-02',
    category: 'start',
    q: both('찾기(Ctrl K)는 무엇인가요?', 'What is Find (Ctrl K)?'),
    when: both('화면 이름은 아는데 어디 있는지 모를 때', 'You know a screen’s name but not its place'),
    a: both('화면 이름을 쓰면 바로 그 화면으로 갑니다.', 'Type the name of a screen to go there.'),
    steps: [
      both(
        `왼쪽 메뉴 아래의 「${find.ko}」을(를) 누르거나 Ctrl K를 누르세요.`,
        `Press “${find.en}” at the foot of the menu, or Ctrl K.`,
      ),
      both(
        '화면 이름을 쓰세요. “백업”처럼 하려는 일을 써도 됩니다.',
        'Type a name, or what you want to do, such as “backup”.',
      ),
      both('목록에서 고르거나 Enter를 누르세요.', 'Pick it from the list, or press Enter.'),
    ],
    path: [find],
  },
  {
    id: 'start-03',
    category: 'start',
    q: both('도움말은 어디에서 다시 여나요?', 'Where do I open this help again?'),
    when: both('쓰다가 막혔을 때', 'You are stuck'),
    a: both('왼쪽 메뉴의 맨 아래에 있습니다.', 'At the foot of the menu on the left.'),
    steps: [
      both(
        `넓은 창에서는 왼쪽 아래 「${SCREENS.help.ko}」을(를) 누르세요.`,
        `In a wide window press “${SCREENS.help.en}” at the lower left.`,
      ),
      both(
        `좁은 창에서는 아래 「${CONTROLS.phone.home.ko}」을(를) 누르고 「${SCREENS.help.ko}」을(를) 고르세요.`,
        `In a narrow window press “${CONTROLS.phone.home.en}” at the bottom, then “${SCREENS.help.en}”.`,
      ),
    ],
    path: [SCREENS.help],
    tip: both(
      '손가락으로 단추를 1.5초 누르면 그 단추의 설명이 나옵니다.',
      'On a touch screen, hold a button for 1.5 seconds to see what it does.',
    ),
  },
  {
    id: 'write-01',
    category: 'write',
    q: both('설교는 어떻게 시작하나요?', 'How do I start a sermon?'),
    when: both('새 설교를 쓸 때', 'You begin a new sermon'),
    a: both(
      '직접 쓸지 AI와 초안을 쓸지 고르고, 성경 본문과 설교 형식을 정합니다.',
      'Choose to write yourself or to draft with AI, then the passage and the type of sermon.',
    ),
    steps: [
      both(`${SCREENS.sermon.ko}을(를) 여세요.`, `Open ${SCREENS.sermon.en}.`),
      both(
        `「${write.ko}」(이)나 「${writeWithAi.ko}」을(를) 누르세요.`,
        `Press “${write.en}” or “${writeWithAi.en}”.`,
      ),
      both(
        '성경 책, 장, 절을 고르고 원포인트나 대지 설교를 고르세요.',
        'Choose book, chapter and verses, then one-point or multi-point.',
      ),
      both(
        `제목과 원고를 쓰세요. 저절로 저장되며, 「${save.ko}」(으)로 바로 저장할 수도 있습니다.`,
        `Write the title and the manuscript. It is saved by itself; “${save.en}” saves at once.`,
      ),
    ],
    path: [SCREENS.sermon, write, save],
  },
  {
    id: 'write-02',
    category: 'write',
    q: both(`「${showAllSteps.ko}」은(는) 무엇인가요?`, `What does “${showAllSteps.en}” do?`),
    when: both('설교의 뼈대가 궁금할 때', 'You want to see the frame of a sermon'),
    a: both(
      '고른 설교 형식이 어떤 순서로 나아가는지 모두 보여 줍니다. 한 번 더 누르면 접힙니다.',
      'It shows every step of the chosen type. Press it again to fold them.',
    ),
    steps: [
      both('설교 형식을 고르세요.', 'Choose the type of sermon.'),
      both(`구조 옆의 「${showAllSteps.ko}」을(를) 누르세요.`, `Press “${showAllSteps.en}” beside the structure.`),
    ],
    path: [SCREENS.sermon, write, showAllSteps],
    tip: both(
      `원포인트 설교는 ${stepsOf('one-point')}단계, 대지 설교는 ${stepsOf('multi-point')}단계입니다.`,
      `One-point sermons have ${stepsOf('one-point')} steps, multi-point sermons ${stepsOf('multi-point')}.`,
    ),
  },
  {
    id: 'write-03',
    category: 'write',
    q: both('원고 왼쪽의 연구 칸은 어떻게 쓰나요?', 'How do I use the study pane?'),
    when: both('본문을 보면서 쓰고 싶을 때', 'You want to study while you write'),
    a: both(
      '핵심 구절, 배경 연구, 원어 연구를 원고 옆에서 봅니다. 내용은 AI가 분석했을 때 채워집니다.',
      'Key verses, background and word study stand beside the manuscript. The AI fills them when you ask it.',
    ),
    steps: [
      both('먼저 성경 본문을 고르세요.', 'First choose a passage.'),
      both('위의 탭에서 볼 것을 고르세요.', 'Choose what to see with the tabs.'),
      both(
        '로그인했다면 분석 단추를 눌러 AI에 맡기세요.',
        'If you are signed in, press the analyze button to ask the AI.',
      ),
    ],
    path: [SCREENS.sermon, write, keyVerses],
    tip: both(
      '가운데 손잡이를 끌거나 화살표 키로 너비를 바꿉니다.',
      'Drag the handle in the middle, or use the arrow keys, to change the width.',
    ),
  },
  {
    id: 'write-04',
    category: 'write',
    q: both(
      `「${summary.ko}」과(와) 「${assistant.ko}」은(는) 무엇인가요?`,
      `What do “${summary.en}” and “${assistant.en}” do?`,
    ),
    when: both('원고를 짧게 줄이거나 생각을 나누고 싶을 때', 'You want a summary, or someone to think with'),
    a: both(
      `「${summary.ko}」은(는) 원고를 원하는 길이로 줄입니다. 「${assistant.ko}」은(는) 본문의 뜻과 배경, 설교 생각을 AI와 나누는 대화입니다. 둘 다 AI 서버와 로그인이 필요합니다.`,
      `“${summary.en}” shortens the manuscript to the length you choose. “${assistant.en}” is a chat about the passage, its background and your ideas. Both need an AI server and sign-in.`,
    ),
    steps: [
      both('원고 위의 도구 줄에서 누르세요.', 'Press them in the row of tools above the manuscript.'),
      both('좁은 창에서는 위쪽 ⋯ 메뉴에 있습니다.', 'In a narrow window they are in the ⋯ menu at the top.'),
    ],
    path: [SCREENS.sermon, write, summary],
  },
  {
    id: 'write-05',
    category: 'write',
    q: both('설교를 인쇄하거나 파일로 저장하려면?', 'How do I print a sermon or save it as a file?'),
    when: both('강단에 가져갈 원고가 필요할 때', 'You need it for the pulpit'),
    a: both('인쇄하거나 Word, PDF, TXT로 저장합니다.', 'Print it, or save it as Word, PDF or TXT.'),
    steps: [
      both('설교를 여세요.', 'Open the sermon.'),
      both(
        `원고 위의 「${exportMenu.ko}」을(를) 누르세요. 좁은 창에서는 위쪽 ⋯ 메뉴를 여세요.`,
        `Press “${exportMenu.en}” above the manuscript. In a narrow window open the ⋯ menu at the top.`,
      ),
      both('원하는 형식을 고르세요.', 'Choose a format.'),
    ],
    path: [SCREENS.sermon, write, exportMenu, saveWord],
  },
  {
    id: 'write-06',
    category: 'write',
    q: both('설교 분류는 어떻게 바꾸나요?', 'How do I change the categories of sermons?'),
    when: both('내 방식대로 설교를 나누고 싶을 때', 'You sort sermons your own way'),
    a: both(
      '분류를 더하고, 이름을 바꾸고, 지우고, 끌어서 순서를 바꿉니다.',
      'Add, rename and delete categories, and drag them into order.',
    ),
    steps: [
      both(
        `원고 위의 「${sermonDetails.ko}」에서 분류를 찾으세요.`,
        `Find the category in “${sermonDetails.en}” above the manuscript.`,
      ),
      both(`옆의 「${manageCategories.ko}」을(를) 누르세요.`, `Press “${manageCategories.en}” beside it.`),
    ],
    path: [SCREENS.sermon, write, manageCategories],
  },
  {
    id: 'manage-01',
    category: 'manage',
    q: both('저장한 설교는 어디에 있나요?', 'Where are my saved sermons?'),
    when: both('전에 쓴 설교를 다시 볼 때', 'You look for an earlier sermon'),
    a: both(`${SCREENS.sermons.ko}에 모두 있습니다.`, `All of them are in ${SCREENS.sermons.en}.`),
    steps: [
      both(`왼쪽 메뉴에서 ${SCREENS.sermons.ko}을(를) 여세요.`, `Open ${SCREENS.sermons.en} in the menu.`),
      both('제목이나 본문으로 찾고, 설교를 눌러 여세요.', 'Search by title or passage, and press a sermon to open it.'),
    ],
    path: [SCREENS.sermons, sermonList],
  },
  {
    id: 'manage-02',
    category: 'manage',
    q: both('지운 자료를 되살릴 수 있나요?', 'Can I restore what I deleted?'),
    when: both('실수로 지웠을 때', 'You deleted something by mistake'),
    a: both(
      '설교, 메모, 책, 자료는 휴지통을 비우기 전에는 언제든 되살릴 수 있습니다.',
      'Sermons, notes, books and materials: yes, at any time before you empty the trash.',
    ),
    steps: [
      both(
        `${SCREENS.library.ko}에서 「${trash.ko}」을(를) 누르세요.`,
        `In ${SCREENS.library.en}, press “${trash.en}”.`,
      ),
      both('자료의 ⋯ 메뉴를 여세요.', 'Open the ⋯ menu of the item.'),
      both(`「${CONTROLS.restore.ko}」을(를) 누르세요.`, `Press “${CONTROLS.restore.en}”.`),
    ],
    path: [SCREENS.library, trash],
    tip: both(
      `완전히 지우면 되돌릴 수 없습니다. 지운 설교는 ${SCREENS.sermons.ko}의 「${CONTROLS.undoDelete.ko}」 단추로 되살립니다.`,
      `What is deleted for good can’t be brought back. For sermons, press “${CONTROLS.undoDelete.en}” in ${SCREENS.sermons.en}.`,
    ),
  },
  {
    id: 'manage-03',
    category: 'manage',
    q: both('목록, 카드, 시간순 보기는 무엇이 다른가요?', 'How do the list, card and timeline views differ?'),
    when: both('자료가 많아졌을 때', 'You have collected a lot'),
    a: both('같은 자료를 세 가지 모양으로 보여 줍니다.', 'They show the same items in three shapes.'),
    steps: [
      both(`${SCREENS.library.ko}을(를) 여세요.`, `Open ${SCREENS.library.en}.`),
      both('찾기 칸 옆에서 모양을 고르세요.', 'Choose a shape beside the search field.'),
    ],
    path: [SCREENS.library, cardView],
  },
  {
    id: 'manage-04',
    category: 'manage',
    q: both('설교 일정은 어디에서 보나요?', 'Where do I see my preaching schedule?'),
    when: both('언제 무엇을 설교하는지 볼 때', 'You plan ahead'),
    a: both(
      '월간, 주간, 일간, 목록, 연간으로 봅니다. 날짜를 누르면 그날 설교를 새로 쓸 수 있습니다.',
      'By month, week, day, list or year. Press a day to start a sermon for it.',
    ),
    steps: [
      both(`${SCREENS.schedule.ko}을(를) 여세요.`, `Open ${SCREENS.schedule.en}.`),
      both('달력 위에서 보기를 고르세요.', 'Choose a view above the calendar.'),
      both(`날짜를 누르고 「${newOnDate.ko}」을(를) 누르세요.`, `Press a day, then “${newOnDate.en}”.`),
    ],
    path: [SCREENS.schedule, yearView],
  },
  {
    id: 'analysis-01',
    category: 'analysis',
    q: both('내 설교를 분석하고 다시 짤 수 있나요?', 'Can I have my own sermon analyzed and rebuilt?'),
    when: both('써 둔 원고를 다듬고 싶을 때', 'You want to improve a manuscript'),
    a: both(
      'AI가 원고를 살펴 고칠 점을 알려 주고, 원포인트나 대지 설교로 새 초안을 씁니다. 원본은 그대로 남습니다.',
      'The AI tells what to mend and writes a new one-point or multi-point draft. Your manuscript stays as it is.',
    ),
    steps: [
      both(
        `원고를 붙여 넣거나 「${importDocument.ko}」(으)로 불러오세요.`,
        `Paste your manuscript, or use “${importDocument.en}”.`,
      ),
      both(`「${analyze.ko}」을(를) 누르세요.`, `Press “${analyze.en}”.`),
      both('결과를 읽고, 원하면 새 초안을 만드세요.', 'Read the result and, if you like, have a new draft written.'),
    ],
    path: [SCREENS.sermon, analyzeTile, importDocument],
    tip: both('분석에는 AI 서버와 로그인이 필요합니다.', 'The analysis needs an AI server and sign-in.'),
  },
  {
    id: 'study-01',
    category: 'study',
    q: both(`${SCREENS.bible.ko}에서는 무엇을 할 수 있나요?`, `What can I do in ${SCREENS.bible.en}?`),
    when: both('설교 본문을 깊이 볼 때', 'You study a passage'),
    a: both(
      '성경을 읽고 역본을 견주며 원어, 주석, 사전, 백과를 찾습니다. AI 분석과 대화도 있습니다.',
      'Read and compare translations, and look up original words, commentaries, dictionaries and encyclopedias. The AI can analyze and answer, too.',
    ),
    steps: [
      both('“요 3:16”처럼 쓰거나 책을 고르세요.', 'Type “John 3:16”, or choose a book.'),
      both(
        '위에서 역본, 주석, 사전, 백과를 고르세요.',
        'Choose translations, commentaries, dictionaries and encyclopedias above the text.',
      ),
      both(
        `위쪽 탭에서 원어는 「${bibleTabs.strongs.ko}」, 자료 찾기는 「${bibleTabs.search.ko}」, 지난 연구는 「${bibleTabs.history.ko}」, AI 분석은 「${bibleTabs.deep.ko}」을(를) 누르세요.`,
        `Of the tabs at the top, “${bibleTabs.strongs.en}” finds original words, “${bibleTabs.search.en}” searches your resources, “${bibleTabs.history.en}” holds earlier studies and “${bibleTabs.deep.en}” asks the AI.`,
      ),
    ],
    path: [SCREENS.bible, readTab],
  },
  {
    id: 'ai-01',
    category: 'ai',
    q: AI_QUESTION,
    when: both('AI 기능을 처음 쓸 때', 'You use the AI for the first time'),
    a: both(
      '프로그램에는 AI가 들어 있지 않습니다. 내 컴퓨터에서 도는 모델이나 빌려 쓰는 서버를 한 번 정하고, 계정을 만들어 로그인하면 됩니다. 비용이 있다면 그 서버의 주인에게 냅니다.',
      'The program brings no AI. Name a model server on your computer or a hosted one, once, then make an account and sign in. If it costs anything, you pay the server’s owner.',
    ),
    steps: [
      both(`「${exit.ko}」을(를) 눌러 프로그램을 끝내세요.`, `Press “${exit.en}” to quit the program.`),
      both(
        `프로그램 폴더의 명령 창에서 이렇게 시작하세요: ${AI_COMMAND.ko} 주소는 http://127.0.0.1:11434/v1 같은 모양입니다.`,
        `Start it in a terminal, in the program’s folder: ${AI_COMMAND.en} An address looks like http://127.0.0.1:11434/v1.`,
      ),
      both(
        '서버에 키가 필요하면 끝에 --ai-key를 붙이세요. AI 서버의 키를 물어봅니다.',
        'If the server wants a key, add --ai-key. You are asked for the AI server’s key.',
      ),
      both(
        `위쪽 「${signIn.ko}」을(를) 누르고 「${signUp.ko}」(으)로 계정을 만드세요.`,
        `Press “${signIn.en}” at the top, and make an account with “${signUp.en}”.`,
      ),
    ],
    path: [signIn],
    tip: both(
      '다음부터는 그냥 시작해도 그 서버를 씁니다. 그림, 음성, 사진 읽기는 그 일을 할 수 있는 서버에서만 됩니다.',
      'Later starts remember the server. Pictures, voices and reading photos work only with a server that can do them.',
    ),
  },
  {
    id: 'ai-02',
    category: 'ai',
    q: both('왜 켤 때마다 로그인해야 하나요?', 'Why do I sign in at each start?'),
    when: both('어제 로그인했는데 다시 물을 때', 'You signed in yesterday and are asked again'),
    a: both(
      '로그인은 프로그램을 끝낼 때 함께 끝납니다. 같은 컴퓨터를 쓰는 다른 사람이 내 계정으로 AI를 쓰지 못하게 하려는 것입니다. 읽고 쓰는 일은 로그인 없이 됩니다.',
      'Signing in ends with the program, so that nobody else at this computer uses the AI in your name. Reading and writing need no sign-in.',
    ),
    steps: [
      both(`위쪽 「${signIn.ko}」을(를) 누르세요.`, `Press “${signIn.en}” at the top.`),
      both(
        '이메일을 기억해 두면 비밀번호만 쓰면 됩니다.',
        'If the email is remembered, only the password is left to type.',
      ),
    ],
    path: [signIn],
  },
  {
    id: 'materials-01',
    category: 'materials',
    q: both('설교로 PPT를 어떻게 만드나요?', 'How do I make slides from a sermon?'),
    when: both('예배에서 화면에 띄울 때', 'You need slides for the service'),
    a: both(
      '설교를 고르면 슬라이드가 저절로 만들어집니다. 다듬은 뒤 바로 발표하거나 PPTX 파일로 저장합니다.',
      'Choose a sermon and its slides are made. Refine them, then present or save a PPTX file.',
    ),
    steps: [
      both(
        `「${createStep.ko}」에서 설교와 템플릿을 고르세요.`,
        `Choose the sermon and a template under “${createStep.en}”.`,
      ),
      both(
        `「${refineStep.ko}」에서 글과 색, 순서를 고치세요.`,
        `Change words, colors and order under “${refineStep.en}”.`,
      ),
      both(`「${presentStep.ko}」에서 발표하거나 저장하세요.`, `Present or save under “${presentStep.en}”.`),
    ],
    path: [SCREENS.slides, presentStep],
  },
  {
    id: 'data-01',
    category: 'data',
    q: both('백업은 어떻게 하나요?', 'How do I back up?'),
    when: both('설교를 잃고 싶지 않을 때', 'You don’t want to lose a sermon'),
    a: both(
      '위쪽 구름 단추를 누르세요. 파일로 바로 저장하거나, 다섯 단계를 거쳐 NAS나 Google Drive에 저절로 백업되게 합니다.',
      'Press the cloud button at the top. Save a file at once, or take five steps to automatic backups on a NAS or Google Drive.',
    ),
    steps: [
      both(
        `위쪽 구름 단추, 「${SCREENS.backup.ko}」을(를) 누르세요. 좁은 창에서는 아래 「${CONTROLS.more.ko}」에 있습니다.`,
        `Press the cloud button at the top, “${SCREENS.backup.en}”. In a narrow window it is under “${CONTROLS.more.en}” at the bottom.`,
      ),
      both(
        `「${advanced.ko}」을(를) 펼치고 「${saveBackup.ko}」을(를) 누르세요.`,
        `Open “${advanced.en}” and press “${saveBackup.en}”.`,
      ),
      both(
        '파일을 다른 디스크에 저장하세요. 복구 키가 없으면, 암호화하지 않은 ZIP 파일로 저장할지 먼저 묻습니다.',
        'Save the file on another disk. Without a recovery key you are first asked whether an unencrypted ZIP file will do.',
      ),
      both(
        `되돌릴 때는 그 옆의 「${restoreBackup.ko}」(으)로 파일을 고르고 「${confirmRestore.ko}」을(를) 누르세요.`,
        `To go back to it, choose the file with “${restoreBackup.en}” beside it and press “${confirmRestore.en}”.`,
      ),
      both(
        `새 컴퓨터에서는 같은 창의 「${restoreAny.ko}」을(를) 누르고, 백업이 있는 곳과 그때의 계정 비밀번호를 넣으세요.`,
        `On a new computer, press “${restoreAny.en}” in the same window. Say where the backup is, and enter the account password of that time.`,
      ),
    ],
    path: [SCREENS.backup, advanced, saveBackup],
    tip: both(
      '복구 키로 암호화한 백업은 그 키나 계정 비밀번호로만 열립니다. 키를 백업과 다른 곳에 두세요.',
      'An encrypted backup opens only with its recovery key or your account’s password. Keep the key apart from the backup.',
    ),
  },
  {
    id: 'data-03',
    category: 'data',
    q: both('프로그램은 어떻게 끝내나요?', 'How do I quit the program?'),
    when: both('일을 마쳤을 때', 'You are done'),
    a: both(
      `위쪽 「${exit.ko}」을(를) 누르면 한 번 묻고, 저장을 마친 뒤 닫힙니다. 자료는 그대로 남습니다.`,
      `“${exit.en}” at the top asks once, finishes saving and closes. Your work stays.`,
    ),
    steps: [
      both(
        `위쪽 「${exit.ko}」을(를) 누르세요. 좁은 창에서는 먼저 창을 넓히세요.`,
        `Press “${exit.en}” at the top. Widen a narrow window first.`,
      ),
      both('한 번 더 확인하세요.', 'Confirm.'),
    ],
    path: [exit],
  },
  {
    id: 'data-04',
    category: 'data',
    q: both('새 버전으로 어떻게 바꾸나요?', 'How do I update the program?'),
    when: both('새 버전 소식을 들었을 때', 'You hear of a new version'),
    a: both(
      '프로그램은 스스로 설치하지 않습니다. 새 파일을 옛 파일 위에 덮어쓰고 다시 시작하면 되고, 자료는 그대로 남습니다.',
      'The program installs nothing by itself. Put the new files over the old ones and start it again; your work stays.',
    ),
    steps: [
      both(
        `설정의 「${updates.ko}」에서 「${checkNow.ko}」을(를) 누르세요. 좁은 창에서는 「${CONTROLS.updatesOnPhone.ko}」에 있습니다.`,
        `Press “${checkNow.en}” under “${updates.en}” in Settings. In a narrow window it is under “${CONTROLS.updatesOnPhone.en}”.`,
      ),
      both(
        '새 버전이 있으면 프로그램을 끝내고, 새 파일을 받아 옛 파일 위에 덮어쓰세요.',
        'If there is one, quit the program, get the new files and put them over the old ones.',
      ),
      both(`${START}을(를) 다시 실행하세요.`, `Run ${START} again.`),
    ],
    path: [SCREENS.settings, updates, checkNow],
  },
  {
    id: 'data-05',
    category: 'data',
    q: both('다른 컴퓨터에서도 이어서 쓸 수 있나요?', 'Can I go on writing on another computer?'),
    when: both('서재와 노트북을 오갈 때', 'You use a computer at home and a laptop'),
    a: both(
      '두 컴퓨터가 같은 계정 서비스를 쓰면 설교가 내 NAS나 Google Drive를 거쳐 오갑니다. 한 번만 옮긴다면 백업 파일로 충분합니다.',
      'If both use one account service, sermons travel through your own NAS or Google Drive. To move once, a backup file will do.',
    ),
    steps: [
      both(
        '늘 켜 둔 컴퓨터에서 npm run service를 실행하세요. 인증서가 없으면 그 컴퓨터에서만 쓸 수 있으니, 먼저 프로그램 폴더의 docs/backup-and-sync.md를 보세요.',
        'Run npm run service on a computer that stays on. Without a certificate only that computer reaches it, so see docs/backup-and-sync.md in the program’s folder first.',
      ),
      both(
        `두 컴퓨터를 ${START_WITH} --service=<주소>로 시작하고 같은 계정으로 로그인하세요.`,
        `Start both with ${START_WITH} --service=<address> and sign in with the same account.`,
      ),
      both(
        `「${SCREENS.backup.ko}」의 다섯 단계를 두 컴퓨터에서 마치세요.`,
        `Finish the five steps of “${SCREENS.backup.en}” on both.`,
      ),
    ],
    path: [SCREENS.backup, deviceSync],
    tip: both(
      '일정, 시리즈, 슬라이드, PDF 책은 오가지 않습니다.',
      'Schedule, series, slides and PDF books don’t travel.',
    ),
  },
  {
    id: 'data-06',
    category: 'data',
    q: both('비밀번호나 복구 키를 잃어버렸어요', 'I have lost a password or the recovery key'),
    when: both('로그인이 안 되거나 백업이 열리지 않을 때', 'You can’t sign in or restore'),
    a: both(
      '이 컴퓨터의 설교는 계정과 관계없이 열립니다. 암호화한 백업은 비밀번호와 복구 키 가운데 하나만 있으면 열립니다. 둘 다 잃으면 그 백업은 아무도 열 수 없습니다.',
      'The sermons on this computer open without any account. An encrypted backup needs either the password or the recovery key. Without both, nobody can open it.',
    ),
    steps: [
      both(
        `계정 비밀번호를 잊었다면 다른 이메일로 「${signUp.ko}」을(를) 하세요.`,
        `If you forgot the account’s password, use “${signUp.en}” with another email.`,
      ),
      both(
        `「${advanced.ko}」의 「${recoveryKey.ko}」에서 이 기기의 키를 파일로 저장해 두세요.`,
        `Save this device’s key as a file under “${advanced.en}”, “${recoveryKey.en}”.`,
      ),
      both(
        '키가 이 기기에도 없으면 새 키를 만들고 바로 새 백업을 하세요.',
        'If this device has no key either, make a new one and back up anew at once.',
      ),
    ],
    path: [SCREENS.backup, advanced, recoveryKey],
    tip: both(
      '두 컴퓨터가 함께 쓰는 계정 서비스는 --open-registration을 붙여 다시 시작해야 새 계정을 받습니다.',
      'A service that two computers share takes a new account only after a start with --open-registration.',
    ),
  },
  {
    id: 'data-07',
    category: 'data',
    q: both('다른 사람이 내 설교를 보지 못하게 하려면?', 'How do I keep others from reading my sermons?'),
    when: both('여럿이 쓰는 컴퓨터일 때', 'Others use this computer'),
    a: both(
      '비밀번호나 패턴으로 프로그램을 잠급니다. 화면을 가리는 잠금이며, 저장된 파일을 암호화하지는 않습니다.',
      'Lock the program with a password or a pattern. The lock covers the screen; it does not encrypt the stored files.',
    ),
    steps: [
      both(
        `홈의 「${featureMap.ko}」에서 「${SCREENS.lock.ko}」을(를) 누르세요.`,
        `On the home screen press “${SCREENS.lock.en}” under “${featureMap.en}”.`,
      ),
      both('비밀번호나 패턴을 정하세요.', 'Set a password or a pattern.'),
      both(
        `「${useLock.ko}」이(가) 저절로 켜집니다. 자리를 비울 때는 「${lockNow.ko}」을(를) 누르세요.`,
        `“${useLock.en}” is now on. Press “${lockNow.en}” when you leave your desk.`,
      ),
    ],
    path: [SCREENS.home, SCREENS.lock, useLock],
    tip: both(
      '잊어버리면 풀 방법이 없으니 비밀번호와 패턴을 모두 정해 두고, 백업도 해 두세요.',
      'There is no way around a forgotten lock, so set both a password and a pattern, and keep a backup.',
    ),
  },
  {
    id: 'trouble-01',
    category: 'trouble',
    q: both('AI가 답하지 않아요', 'The AI doesn’t answer'),
    when: both('결과가 나오지 않을 때', 'No result comes'),
    a: both(
      '로그인했는지, AI 서버가 켜져 있는지 차례로 확인하세요. 쓴 글은 그대로 남습니다.',
      'Check that you are signed in and that the AI server is running. What you typed stays.',
    ),
    steps: [
      both(
        `위쪽에 「${signIn.ko}」이(가) 보이면 눌러서 로그인하세요.`,
        `If “${signIn.en}” stands at the top, press it and sign in.`,
      ),
      both(
        'AI 서버가 켜져 있고 인터넷이나 네트워크가 되는지 보세요.',
        'See whether the AI server runs and the network works.',
      ),
      both('그래도 안 되면 이 도움말의 「문의」를 여세요.', 'If it still fails, open “Contact” in this help.'),
    ],
    path: [signIn],
  },
];

/** Pictures of real screens, by topic; there are none yet. `src` is the address of the built picture. */
export const FAQ_SHOTS: Partial<Record<FaqTopicId, readonly FaqShot[]>> = {};
