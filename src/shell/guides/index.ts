export { readGuideFoldPrefs, saveGuideFoldPrefs, useBibleHeroFolded, useSermonDbCollapsed } from './folds';
export {
  getScreenGuideContext,
  requestGuideNavigation,
  useScreenGuideAction,
  useScreenGuideContext,
} from './guideContexts';
