export {
  closeResearchFullReader,
  openResearchFullReader,
  setResearchFullFontSize,
  setResearchFullTab,
  setSermonFocusActive,
  setSermonFocusFontSize,
  useResearchFullReader,
  useSermonFocus,
} from './fullViews';
export {
  bibleModeOf,
  finishPendingLoad,
  navigate,
  navigateBibleMode,
  openAccount,
  openPassage,
  openRecord,
  openSermonFromDashboard,
  openSettings,
  reportSermonSection,
  searchSermonsFromShell,
  takeRequest,
  useNavigation,
  usePendingLoad,
  writeSermonOn,
  writeSermonOnDate,
} from './navigation';
export { getNavigationLock, setNavigationLock } from './navigationLock';
export type { SermonAddress } from './requests';
export { handedOverDate, openScheduleOn } from './scheduleDay';
export {
  findScreen,
  SCREEN_REGISTRY,
  SCREEN_SECTIONS,
  SECTION_DESCRIPTIONS,
} from './screenRegistry';
