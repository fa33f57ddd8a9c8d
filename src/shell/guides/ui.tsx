export { BIBLE_HERO_FOLD_ID, BibleHeroFoldButton, SermonDbTopToggle } from './FoldButton';
export { ScreenGuidePanel } from './ScreenGuidePanel';
export { ScreenHead } from './ScreenHead';
