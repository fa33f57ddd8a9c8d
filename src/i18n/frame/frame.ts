import { textTable } from '../textTable';

/** The top bar, the classic side menu and the notices of the frame. */
export const frameTexts = textTable({
  topbar: {
    searchPlaceholder: ['설교 제목이나 본문 찾기', 'Find a sermon by title or passage'],
    searchShortcut: ['Ctrl K', 'Ctrl K'],
    theme: ['밝기 바꾸기', 'Change brightness'],
    cloud: ['보관·불러오기', 'Backup & restore'],
    settings: ['설정', 'Settings'],
    userNameLabel: ['표시 이름', 'Display name'],
    defaultUser: ['담임목사님', 'Pastor'],
  },
  menu: {
    navigationLabel: ['주 메뉴', 'Main menu'],
    dashboard: ['홈', 'Home'],
    sermonWrite: ['설교 작성', 'Sermon writing'],
    sermonAnalysis: ['설교 분석', 'Sermon analysis'],
    ideaBank: ['설교 아이디어 뱅크', 'Idea Bank'],
    series: ['시리즈', 'Series'],
    bibleStudy: ['말씀 탐구', 'Bible study'],
    originalLanguage: ['원어 & 주석', 'Original & commentary'],
    illustrations: ['예화', 'Illustrations'],
    resourceLibrary: ['자료 보관함', 'Resource library'],
    books: ['도서', 'Books'],
    bibleVersions: ['등록된 자료', 'Registered resources'],
    bibleImport: ['자료 가져오기', 'Import resources'],
    schedule: ['일정', 'Schedule'],
    scheduleShort: ['일정', 'Schedule'],
    imageStudio: ['이미지', 'Image studio'],
    pptStudio: ['PPT', 'PPT'],
    help: ['도움말', 'Help'],
    settings: ['설정', 'Settings'],
    groups: {
      writing: ['설교 작성', 'Writing'],
      research: ['연구', 'Research'],
      materials: ['성경 자료', 'Bible materials'],
      planning: ['계획·제작', 'Planning'],
      system: ['시스템', 'System'],
    },
    tooltips: {
      originalLanguage: [
        '히브리어·헬라어 원문과 주석을 함께 봅니다.',
        'Read the Hebrew and Greek text with commentaries.',
      ],
    },
  },
  brand: {
    tagline: ['말씀을 준비하는 책상', 'A desk for the Word'],
    footerTitle: ['오늘의 말씀', 'Word for today'],
    footerVerse: [
      '주의 말씀은 내 발에 등이요 내 길에 빛이니이다',
      'Thy word is a lamp unto my feet, and a light unto my path.',
    ],
    footerRef: ['시편 119:105', 'Psalm 119:105'],
  },
  stayOnScreen: {
    title: ['이 화면에 머물러 주세요', 'Please stay on this screen'],
    body: [
      '설교를 쓰는 중입니다. 끝나면 다른 화면으로 갈 수 있습니다.',
      'A sermon is being written. You can go to another screen when it is done.',
    ],
    confirm: ['확인', 'OK'],
  },
});
