export { useBibleHeroFolded, useSermonDbCollapsed } from './folds';
export {
  /** @public */ getScreenGuideContext,
  requestGuideNavigation,
  useScreenGuideAction,
  useScreenGuideContext,
} from './guideContexts';
