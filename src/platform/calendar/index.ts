export { DOUBLE_TAP_MS, dragToDay, useCanDrag } from './dayGestures';
export { type Calendar, useCalendar } from './useCalendar';
