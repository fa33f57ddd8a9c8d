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
    schedule: ['일정', 'Schedule'],
    scheduleShort: ['일정', 'Schedule'],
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
