export { dragToDay, useCanDrag } from './dayGestures';
export { type Calendar, useCalendar } from './useCalendar';
