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
  type NewSermonOnDate,
  pendingCreateSermonDate,
  pendingOpenDeck,
  pendingOpenSermon,
  pendingOpenSermonArchive,
  pendingSermonPassage,
  pendingSermonSearch,
  type SermonAddress,
} from './handOvers';
export {
  bibleModeOf,
  finishPendingLoad,
  navigate,
  navigateBibleMode,
  openRecord,
  openSermonFromDashboard,
  openSettings,
  reportSermonSection,
  searchSermonsFromShell,
  useNavigation,
  usePendingLoad,
  writeSermonOn,
} from './navigation';
export { getNavigationLock, setNavigationLock, subscribeNavigationLock } from './navigationLock';
export {
  findScreen,
  SCREEN_REGISTRY,
  SCREEN_SECTIONS,
  SECTION_DESCRIPTIONS,
} from './screenRegistry';
