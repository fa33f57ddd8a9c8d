type Pair = readonly [korean: string, english: string];

interface ControlHelpText {
  title: Pair;
  /** What the control is for. */
  desc: Pair;
  /** How to use it. */
  how: Pair;
}

const help = (title: Pair, desc: Pair, how: Pair): ControlHelpText => ({ title, desc, how });

const SETTINGS = help(
  ['설정', 'Settings'],
  ['글자 크기와 화면, 언어를 내게 맞게 바꿉니다.', 'Change the text size, display and language to suit you.'],
  ['짧게 누르면 설정이 열립니다.', 'Tap to open the settings.'],
);

const TEXTS = {
  'nav.home': help(
    ['홈', 'Home'],
    ['오늘 할 일과 최근에 쓰던 설교를 한눈에 봅니다.', 'See what is due today and the sermons you worked on last.'],
    ['짧게 누르면 홈, 공지, 도움말이 나옵니다.', 'Tap for Home, Notices and Help.'],
  ),
  'nav.sermon': help(
    ['설교', 'Sermons'],
    ['설교를 쓰고 다듬고 모아 두는 기능이 모여 있습니다.', 'Write, revise and keep your sermons.'],
    ['짧게 누르면 설교 메뉴가 열립니다.', 'Tap to open the sermon menu.'],
  ),
  'nav.research': help(
    ['연구', 'Study'],
    [
      '성경 본문과 원어, 사전을 찾아보며 말씀을 깊이 살핍니다.',
      'Study a passage with its original words and dictionaries.',
    ],
    ['짧게 누르면 연구 메뉴가 열립니다.', 'Tap to open the study menu.'],
  ),
  'nav.materials': help(
    ['더보기 메뉴', 'More'],
    [
      '자료와 예화, 이미지, PPT, 백업, 설정이 모여 있습니다.',
      'Holds resources, illustrations, images, PPT, backup and settings.',
    ],
    ['짧게 누르면 이 메뉴가 열립니다.', 'Tap to open this menu.'],
  ),
  'nav.settings': SETTINGS,
  'menu.dashboard': help(
    ['홈', 'Home'],
    [
      '이번 주 설교와 할 일, 최근에 쓰던 원고를 보여 줍니다.',
      'Shows this week’s sermon, what is due and your latest drafts.',
    ],
    ['짧게 누르면 홈 화면이 열립니다.', 'Tap to open the home screen.'],
  ),
  'menu.help': help(
    ['도움말', 'Help'],
    ['화면마다 무엇을 할 수 있는지 차근차근 안내합니다.', 'Explains, screen by screen, what you can do.'],
    ['짧게 누르면 도움말이 열립니다. 궁금한 항목을 고르세요.', 'Tap to open the help, then pick a topic.'],
  ),
  'menu.notices': help(
    ['공지', 'Notices'],
    ['새 소식과 업데이트 안내를 모아 보여 줍니다.', 'Collects news and notes on new versions.'],
    ['짧게 누르면 공지 목록이 열립니다.', 'Tap to open the notices.'],
  ),
  'menu.sermon': help(
    ['설교 작업실', 'Sermon workspace'],
    [
      '본문을 정하고 원고를 쓰는 작업실입니다. 쓰던 설교도 여기서 이어 씁니다.',
      'Choose a passage and write here, or go on with an earlier sermon.',
    ],
    ['짧게 누르면 설교 작업실이 열립니다.', 'Tap to open the sermon workspace.'],
  ),
  'menu.settings': SETTINGS,
  'menu.settings-display': help(
    ['화면', 'Display'],
    ['테마와 밝기, 글자 크기를 눈에 편하게 맞춥니다.', 'Set the colors, brightness and text size that suit your eyes.'],
    ['짧게 누르면 화면 설정이 열립니다.', 'Tap to open the display settings.'],
  ),
  'menu.settings-update': help(
    ['업그레이드', 'Upgrade'],
    ['새 버전이 나왔는지 확인합니다.', 'Looks for a new version.'],
    ['짧게 누르면 지금 쓰는 버전과 새 버전이 나옵니다.', 'Tap to see your version and whether there is a newer one.'],
  ),
  'menu.account': help(
    ['내 계정', 'My account'],
    ['로그인하고, 로그인한 기기를 관리합니다.', 'Sign in, and manage the devices that are signed in.'],
    ['짧게 누르면 내 계정이 열립니다.', 'Tap to open your account.'],
  ),
  'menu.settings-data': help(
    ['보관·불러오기', 'Backup & restore'],
    [
      '설교와 자료를 백업하고, 백업한 파일에서 다시 불러옵니다.',
      'Back up your sermons and resources, and restore them from a backup.',
    ],
    ['짧게 누르면 보관·불러오기 화면이 열립니다.', 'Tap to open Backup & restore.'],
  ),
  'menu.settings-security': help(
    ['보안 잠금', 'Security lock'],
    [
      '비밀번호나 패턴으로 화면을 잠급니다. 저장된 파일을 암호화하지는 않습니다.',
      'Locks the screens with a password or pattern. It doesn’t encrypt stored files.',
    ],
    ['짧게 누르면 잠금 방법을 고를 수 있습니다.', 'Tap to choose how to lock.'],
  ),
  'menu.sermon-db': help(
    ['설교 자료', 'My sermons'],
    [
      '저장한 설교를 제목과 본문, 날짜로 찾아 다시 엽니다.',
      'Find saved sermons by title, passage or date and open them again.',
    ],
    ['짧게 누르면 저장한 설교 목록이 열립니다.', 'Tap to open the list of your sermons.'],
  ),
  'menu.sermon-analysis': help(
    ['설교 분석', 'Sermon analysis'],
    [
      '내 설교의 흐름과 구조를 살펴보고 다듬을 곳을 찾습니다.',
      'Looks at the flow and structure of your sermon and finds what to improve.',
    ],
    ['짧게 누르면 설교 분석 화면이 열립니다. 살펴볼 원고를 넣으세요.', 'Tap, then choose the sermon to look at.'],
  ),
  'menu.sermon-stats': help(
    ['설교 통계', 'Sermon statistics'],
    ['지금까지 한 설교를 그림과 숫자로 보여 줍니다.', 'Shows your sermons in charts and figures.'],
    ['짧게 누르면 설교 통계가 열립니다.', 'Tap to open the statistics.'],
  ),
  'menu.sermon-idea-bank': help(
    ['아이디어 뱅크', 'Idea bank'],
    [
      '떠오른 생각과 묵상을 적어 두었다가 설교로 이어 씁니다.',
      'Keep thoughts and reflections until you turn them into sermons.',
    ],
    ['짧게 누르면 아이디어 목록이 열립니다.', 'Tap to open your ideas.'],
  ),
  'menu.series': help(
    ['시리즈', 'Series'],
    ['여러 편의 설교를 한 흐름으로 묶어 계획합니다.', 'Plan several sermons as one series.'],
    ['짧게 누르면 시리즈 목록이 열립니다.', 'Tap to open your series.'],
  ),
  'menu.schedule': help(
    ['일정 관리', 'Schedule'],
    ['설교할 날짜와 예배 일정을 달력에서 관리합니다.', 'Keep sermon dates and services in a calendar.'],
    ['짧게 누르면 달력이 열립니다.', 'Tap to open the calendar.'],
  ),
  'menu.bible': help(
    ['말씀 탐구', 'Bible study'],
    [
      '성경 본문을 여러 역본으로 나란히 읽고 주석과 함께 살핍니다.',
      'Read several translations side by side, with commentaries.',
    ],
    ['짧게 누르면 성경 본문이 열립니다.', 'Tap to open the Bible text.'],
  ),
  'menu.original': help(
    ['원어 & 주석', 'Original & commentary'],
    [
      '히브리어와 헬라어 본문을 낱말 뜻과 함께 읽습니다.',
      'Read the Hebrew and Greek text with the meaning of each word.',
    ],
    [
      '짧게 누르면 원어 본문이 열립니다. 낱말을 누르면 뜻이 나옵니다.',
      'Tap to open the original text, then tap a word for its meaning.',
    ],
  ),
  'menu.dictionary': help(
    ['AI 사전', 'AI dictionary'],
    ['인물과 지명, 동식물, 주제어의 뜻을 찾습니다.', 'Look up people, places, plants, animals and topics.'],
    ['짧게 누른 뒤 찾을 낱말을 적으세요.', 'Tap, then type the word to look up.'],
  ),
  'menu.bible-versions': help(
    ['등록된 자료', 'Registered resources'],
    [
      '이 기기에 넣은 성경과 주석, 사전을 보고 정리합니다.',
      'See and manage the Bibles, commentaries and dictionaries on this device.',
    ],
    ['짧게 누르면 등록된 자료 목록이 열립니다.', 'Tap to open the list.'],
  ),
  'menu.bible-import': help(
    ['자료 가져오기', 'Import resources'],
    [
      '가지고 있는 성경이나 주석, 사전 파일을 프로그램에 넣습니다.',
      'Add your own Bible, commentary or dictionary files.',
    ],
    ['짧게 누른 뒤 가져올 파일을 고르세요.', 'Tap, then choose the file to import.'],
  ),
  'menu.library': help(
    ['자료 보관함', 'Resource library'],
    ['모아 둔 연구 결과와 문서를 한곳에서 찾습니다.', 'Find your saved studies and documents in one place.'],
    ['짧게 누르면 자료 보관함이 열립니다.', 'Tap to open the resource library.'],
  ),
  'menu.illustrations': help(
    ['예화', 'Illustrations'],
    ['설교에 쓸 예화를 찾고 모아 둡니다.', 'Find and keep illustrations for your sermons.'],
    ['짧게 누른 뒤 주제나 성경 본문을 적으세요.', 'Tap, then type a topic or passage.'],
  ),
  'menu.books': help(
    ['책', 'Books'],
    ['등록한 책과 PDF를 읽고 그 안에서 찾습니다.', 'Read the books and PDFs you added, and search in them.'],
    ['짧게 누르면 책 목록이 열립니다.', 'Tap to open your books.'],
  ),
  'menu.image-studio': help(
    ['이미지', 'Image studio'],
    ['설교와 발표 자료에 쓸 그림을 만들고 보관합니다.', 'Make and keep pictures for sermons and slides.'],
    ['짧게 누르면 이미지 작업실이 열립니다.', 'Tap to open the image studio.'],
  ),
  'menu.ppt': help(
    ['PPT', 'PPT'],
    [
      '설교 원고와 성경 본문을 예배 화면에 띄울 슬라이드로 만듭니다.',
      'Turns a sermon or Bible passage into slides for the service.',
    ],
    ['짧게 누르면 슬라이드 만들기가 열립니다.', 'Tap to start making slides.'],
  ),
  'sermon.write': help(
    ['직접 작성', 'Write manually'],
    [
      '빈 원고에 처음부터 직접 씁니다. 본문과 연구 도구를 옆에 열어 둘 수 있습니다.',
      'Write from a blank page, with the passage and study tools beside it.',
    ],
    ['짧게 누르면 새 원고가 열립니다.', 'Tap to start a new draft.'],
  ),
  'sermon.ai': help(
    ['AI 작성', 'Write with AI'],
    [
      '본문과 설교 형식을 고르면 AI가 설교 초안을 잡아 줍니다. 초안은 마음껏 고칠 수 있습니다.',
      'AI drafts a sermon from your passage and sermon type. You can change all of it.',
    ],
    ['짧게 누른 뒤 본문과 설교 형식을 고르세요.', 'Tap, then choose a passage and a sermon type.'],
  ),
  'sermon.import': help(
    ['설교 문서 가져오기', 'Import a sermon document'],
    ['이미 써 둔 문서 파일을 설교로 불러와 저장합니다.', 'Saves a document that you have already written as a sermon.'],
    ['짧게 누른 뒤 불러올 문서를 고르세요.', 'Tap, then choose the document.'],
  ),
  'sermon.analysis': help(
    ['기존 설교 분석', 'Analyze your sermon'],
    [
      '내 설교를 읽고 구조와 표현, 본문과의 연결을 짚어 줍니다.',
      'Reviews the structure and wording of your sermon and how it follows the passage.',
    ],
    ['짧게 누른 뒤 살펴볼 원고를 넣으세요.', 'Tap, then choose the sermon to look at.'],
  ),
  'sermon.new': help(
    ['새 설교', 'New sermon'],
    [
      '새 설교를 시작합니다. 쓰던 설교는 그대로 저장되어 있습니다.',
      'Starts a new sermon. The one you were writing stays saved.',
    ],
    ['짧게 누르면 새 원고가 열립니다.', 'Tap to start a new draft.'],
  ),
  'sermon.assistant': help(
    ['AI 도우미', 'AI assistant'],
    [
      '원고를 쓰다가 막힐 때 AI에게 묻고 문장을 다듬습니다.',
      'Ask AI when you are stuck, or have it polish a sentence.',
    ],
    ['짧게 누르면 AI 도우미가 원고 옆에 열립니다.', 'Tap to open the AI assistant.'],
  ),
  'sermon.archive': help(
    ['보관함', 'Archive'],
    [
      '저장한 설교를 모아 둔 곳입니다. 언제든 다시 열어 고칠 수 있습니다.',
      'Keeps your saved sermons, ready to open and change.',
    ],
    ['짧게 누르면 보관한 설교가 나옵니다.', 'Tap to see them.'],
  ),
  'sermon.coreVerses': help(
    ['핵심 구절', 'Key verses'],
    ['본문에서 설교의 중심이 되는 구절을 뽑아 깊이 살핍니다.', 'Studies the verses that the sermon turns on.'],
    ['짧게 누르면 핵심 구절이 열립니다.', 'Tap to open the key verses.'],
  ),
  'sermon.background': help(
    ['배경 연구', 'Background study'],
    ['본문이 쓰인 시대와 지리, 문화를 살펴봅니다.', 'Shows the history, geography and culture behind the passage.'],
    ['짧게 누르면 배경 연구가 열립니다.', 'Tap to open the background study.'],
  ),
  'sermon.wordStudy': help(
    ['원어 연구', 'Word study'],
    [
      '본문의 중요한 낱말을 히브리어와 헬라어로 풀어 봅니다.',
      'Explains the important Hebrew and Greek words of the passage.',
    ],
    ['짧게 누르면 원어 연구가 열립니다.', 'Tap to open the word study.'],
  ),
  'sermon.analyze': help(
    ['분석 실행', 'Analyze'],
    ['고른 본문을 분석해 설교에 쓸 내용을 정리합니다.', 'Analyzes the chosen passage for your sermon.'],
    ['본문을 고른 뒤 짧게 누르면 분석이 시작됩니다.', 'Choose a passage, then tap to start.'],
  ),
  'sermon.analyzeCore': help(
    ['핵심 구절 분석', 'Analyze key verses'],
    [
      '본문의 핵심 구절을 찾아 뜻과 적용을 정리합니다.',
      'Finds the key verses of the passage, with their meaning and application.',
    ],
    ['본문을 고른 뒤 짧게 누르면 분석이 시작됩니다.', 'Choose a passage, then tap to start.'],
  ),
  'sermon.analyzeBackground': help(
    ['배경 연구 분석', 'Analyze background'],
    ['본문의 역사와 지리, 문화 배경을 정리합니다.', 'Sums up the history, geography and culture behind the passage.'],
    ['본문을 고른 뒤 짧게 누르면 분석이 시작됩니다.', 'Choose a passage, then tap to start.'],
  ),
  'sermon.analyzeWord': help(
    ['원어 분석', 'Analyze original words'],
    [
      '본문의 중요한 원어 낱말을 찾아 뜻을 풀이합니다.',
      'Finds the important original words of the passage and explains them.',
    ],
    ['본문을 고른 뒤 짧게 누르면 분석이 시작됩니다.', 'Choose a passage, then tap to start.'],
  ),
  'sermon.onePoint': help(
    ['원포인트 강해설교', 'One-point expository sermon'],
    [
      '본문의 한 가지 핵심을 끝까지 붙드는 강해설교의 틀을 씁니다.',
      'An outline that follows one main point of the passage to the end.',
    ],
    ['짧게 누르면 이 틀로 원고를 씁니다.', 'Tap to write with this outline.'],
  ),
  'sermon.multiPoint': help(
    ['대지 강해설교', 'Multi-point expository sermon'],
    [
      '본문을 몇 개의 대지로 나누어 풀어 가는 강해설교의 틀을 씁니다.',
      'An outline that opens up the passage in several points.',
    ],
    ['짧게 누르면 이 틀로 원고를 씁니다.', 'Tap to write with this outline.'],
  ),
  'sermon.bibleTools': help(
    ['본문 도구', 'Bible tools'],
    [
      '성경 본문으로 할 수 있는 일을 모았습니다. 원어와 다른 역본을 보거나 본문을 고칩니다.',
      'What you can do with the passage: see the original words or other translations, or correct the text.',
    ],
    ['짧게 누른 뒤 할 일을 고르세요.', 'Tap, then choose what to do.'],
  ),
  'sermon.save': help(
    ['저장', 'Save'],
    ['지금까지 쓴 내용을 이 기기에 저장합니다.', 'Saves what you have written on this device.'],
    ['짧게 누르면 바로 저장됩니다.', 'Tap to save now.'],
  ),
  'sermon.delete': help(
    ['삭제', 'Delete'],
    ['고른 내용을 지웁니다.', 'Deletes what you have chosen.'],
    ['지울 내용이 맞는지 확인한 뒤 짧게 누르세요.', 'Check what you have chosen, then tap.'],
  ),
  'sermon.voice': help(
    ['음성 입력', 'Voice input'],
    [
      '말한 내용을 글로 받아 적습니다. 조용한 곳에서 또박또박 말하면 더 정확합니다.',
      'Writes down what you say. It works best where it is quiet.',
    ],
    ['짧게 누르고 말하세요. 한 번 더 누르면 멈춥니다.', 'Tap and speak. Tap again to stop.'],
  ),
  'bar.notifications': help(
    ['알림', 'Notifications'],
    ['새 소식과 업데이트 안내를 보여 줍니다.', 'Shows news and notes on new versions.'],
    ['짧게 누르면 알림이 열립니다.', 'Tap to see them.'],
  ),
  'bar.brightness': help(
    ['밝기 바꾸기', 'Change brightness'],
    ['밝은 화면과 어두운 화면을 서로 바꿉니다.', 'Switches between the light and the dark look.'],
    ['짧게 누르면 바로 바뀝니다.', 'Tap to switch.'],
  ),
  'bar.name': help(
    ['표시 이름', 'Display name'],
    ['홈 화면이 이 이름으로 인사합니다.', 'The home screen greets you by this name.'],
    ['짧게 누르면 이름을 바꿀 수 있습니다.', 'Tap to change it.'],
  ),
  'bar.signIn': help(
    ['로그인', 'Sign in'],
    [
      'AI와 자동 백업, 기기 맞추기를 쓸 때 필요합니다. 읽고 쓰는 일은 로그인 없이 됩니다.',
      'Needed for AI, automatic backups and device sync. Reading and writing work without it.',
    ],
    ['짧게 누르면 로그인할 수 있습니다.', 'Tap to sign in.'],
  ),
  'list.trash': help(
    ['휴지통', 'Trash'],
    [
      '지운 것이 모여 있습니다. 비우기 전에는 되살릴 수 있습니다.',
      'Holds what you deleted. You can restore it until you empty the trash.',
    ],
    ['짧게 누르면 휴지통이 열립니다.', 'Tap to see it.'],
  ),
  'list.cards': help(
    ['카드 보기', 'Card view'],
    ['목록을 카드로 보여 줍니다. 내용은 그대로입니다.', 'Shows the list as cards. The items stay the same.'],
    ['짧게 누르면 바로 바뀝니다.', 'Tap to switch.'],
  ),
  'list.rows': help(
    ['목록 보기', 'List view'],
    ['한 줄에 하나씩 보여 줍니다. 내용은 그대로입니다.', 'Shows one item a line. The items stay the same.'],
    ['짧게 누르면 바로 바뀝니다.', 'Tap to switch.'],
  ),
  'bible.choose': help(
    ['본문 선택', 'Select passage'],
    ['읽거나 연구할 성경의 책과 장, 절을 고릅니다.', 'Choose the book, chapter and verses to read or study.'],
    ['짧게 누른 뒤 책과 장, 절을 차례로 고르세요.', 'Tap, then choose the book, chapter and verses.'],
  ),
  'bible.version': help(
    ['역본 선택', 'Choose translation'],
    ['함께 비교해 읽을 성경 역본을 고릅니다.', 'Choose the translations to read side by side.'],
    ['짧게 누른 뒤 볼 역본에 표시하세요.', 'Tap, then mark the translations.'],
  ),
  'bible.commentary': help(
    ['주석 선택', 'Choose commentary'],
    ['본문 옆에 함께 볼 주석을 고릅니다.', 'Choose the commentaries to read beside the passage.'],
    ['짧게 누른 뒤 볼 주석에 표시하세요.', 'Tap, then mark the commentaries.'],
  ),
  'bible.dictionary': help(
    ['사전 선택', 'Choose dictionary'],
    ['낱말을 찾을 때 쓸 사전을 고릅니다.', 'Choose the dictionaries to look words up in.'],
    ['짧게 누른 뒤 쓸 사전에 표시하세요.', 'Tap, then mark the dictionaries.'],
  ),
  'bible.encyclopedia': help(
    ['백과', 'Encyclopedia'],
    [
      '본문에 나오는 인물과 사건, 문화를 백과에서 찾아봅니다.',
      'Look up the people, events and customs of the passage.',
    ],
    ['짧게 누르면 백과가 열립니다.', 'Tap to open the encyclopedia.'],
  ),
  'bible.sermonDefault': help(
    ['기본 성경을 선택하세요', 'Select a default Bible'],
    ['설교를 쓸 때 본문으로 넣을 성경을 정합니다.', 'Choose the Bible that sermons quote from.'],
    ['짧게 누른 뒤 기본으로 쓸 성경을 고르세요.', 'Tap, then choose the Bible.'],
  ),
};

/** Every screen of the menus has its `menu.` key here. */
export type HelpKey = keyof typeof TEXTS | `menu.${string}`;

declare module 'react' {
  /** What any element takes. */
  interface AriaAttributes {
    'data-help'?: HelpKey;
  }
}

/** What a long press on a control explains, by the key in its `data-help`. A label finds the first entry that it names and that leads to no screen. */
export const CONTROL_HELP: ReadonlyMap<string, ControlHelpText> = new Map(Object.entries(TEXTS));

/** Further labels of the same controls, as `normalizeHelpLabel` writes them. */
export const CONTROL_HELP_ALIASES: ReadonlyMap<string, string> = new Map(
  Object.entries({
    'sermon.coreVerses': ['핵심구절', '핵심구절심층분석연구', '핵심성경구절', 'keyverses'],
    'sermon.background': ['배경연구', '심층배경연구'],
    'sermon.wordStudy': ['원어연구', '주요원어강해'],
    'sermon.analyze': ['분석실행', '재분석', '성경본문분석하기'],
    'sermon.analyzeCore': ['핵심구절분석'],
    'sermon.analyzeBackground': ['배경연구분석'],
    'sermon.analyzeWord': ['원어분석'],
    'sermon.onePoint': ['원포인트강해설교'],
    'sermon.multiPoint': ['대지강해설교'],
    'sermon.bibleTools': ['본문도구'],
    'sermon.new': ['새설교'],
    'sermon.assistant': ['ai도우미'],
    'sermon.archive': ['보관함'],
    'sermon.write': ['직접작성'],
    'sermon.ai': ['ai작성'],
    'sermon.voice': ['음성으로본문입력', '음성입력'],
    'list.cards': ['카드형', '카드형보기', '카드로보기'],
    'list.rows': ['리스트형', '리스트형보기', '리스트보기', '목록으로보기'],
    'bible.choose': ['본문선택', 'selecttext'],
    'bible.encyclopedia': ['백과', 'encyclopedia'],
    'bible.sermonDefault': [
      '기본성경을선택하세요',
      '설교작성생성기본성경선택',
      'selectadefaultbible',
      'selectdefaultsermonbible',
    ],
  }).flatMap(([key, labels]) => labels.map((label): [string, string] => [label, key])),
);
