export { saveEverything } from './exit';
export { type Feature, features, type OverlayProps, type ScreenProps } from './features';
export {
  formatGreetingWithName,
  readDashboardUserName,
  readGreetingMix,
  writeDashboardUserName,
  writeGreetingMix,
} from './greeting';
export { useBibleHeroFolded, useSermonDbCollapsed } from './guides/folds';
export {
  requestGuideNavigation,
  useScreenGuideAction,
  useScreenGuideContext,
} from './guides/guideContexts';
export { pendingCreateSermonDate, pendingOpenSermon, pendingOpenSermonArchive, type SermonAddress } from './handOvers';
export { isCompactShell, useCompactShell } from './layout';
export {
  bibleModeOf,
  finishPendingLoad,
  navigate,
  navigateBibleMode,
  openRecord,
  openSermonInWorkspace,
  openSettings,
  reportSermonSection,
  searchSermons,
  useNavigation,
  usePendingLoad,
} from './navigation';
export { getNavigationLock, setNavigationLock, subscribeNavigationLock } from './navigationLock';
