import { textTable } from '../textTable';

/** The fixed labels of the shared screen pieces. */
export const screenKitTexts = textTable({
  canDo: ['이 화면에서 할 수 있는 일', 'What you can do here'],
  next: ['다음에 할 일', 'Next step'],
  recommended: ['추천', 'Suggested'],
  foldOpen: ['안내 펼치기', 'Show guide'],
  foldClose: ['안내 접기', 'Hide guide'],
  where: ['현재 위치', 'You are here'],
  home: ['홈', 'Home'],
  aiPoints: ['AI 사용', 'Uses AI'],
  allFeatures: ['모든 기능 한눈에', 'All features at a glance'],
});

/** What the tones of a badge mean. */
export const badgeToneTexts = textTable({
  ok: ['좋음', 'Good'],
  warn: ['확인 필요', 'Check'],
  bad: ['문제 있음', 'Problem'],
  info: ['안내', 'Note'],
  idle: ['아직 없음', 'Not yet'],
  wait: ['진행 중', 'Working'],
});

/** Where a sermon stands, by its `completion_status`. */
export const sermonStageTexts = textTable({
  preparing: ['원고 단계', 'Writing'],
  ready: ['검토 단계', 'Reviewing'],
  preached: ['설교함', 'Preached'],
});
