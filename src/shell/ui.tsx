export { startApp } from './boot';
export { BIBLE_HERO_FOLD_ID, BibleHeroFoldButton, SermonDbTopToggle } from './guides/FoldButton';
export { ScreenGuidePanel } from './guides/ScreenGuidePanel';
export { ScreenHead } from './guides/ScreenHead';
export { StillBeingBuilt } from './NotBuiltYet';
