import { both } from '../both';

/** Where a control stands on its screen. */
export const WHERE = {
  menu: both('왼쪽 메뉴', 'Menu on the left'),
  menuFoot: both('왼쪽 메뉴 아래', 'Foot of the menu'),
  topBar: both('맨 위 막대', 'Top bar'),
  head: both('화면 위쪽', 'Top of the screen'),
  left: both('화면 왼쪽', 'Left side'),
  right: both('화면 오른쪽', 'Right side'),
  foot: both('화면 아래쪽', 'Foot of the screen'),
  middle: both('화면 가운데', 'Middle of the screen'),
  list: both('목록 위', 'Above the list'),
  row: both('목록의 각 줄', 'Each row of the list'),
  more: both('⋯ 메뉴', '⋯ menu'),
  aboveText: both('본문 위', 'Above the text'),
  aboveManuscript: both('원고 위', 'Above the manuscript'),
  tabs: both('위쪽 탭', 'Tabs at the top'),
  terminal: both('명령 창', 'Terminal'),
};
