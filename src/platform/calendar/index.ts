export { dragSermon } from './dayGestures';
export { type Calendar, useCalendar } from './useCalendar';
