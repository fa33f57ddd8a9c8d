export * from './exit'; // The orderly end.
export { features, type OverlayProps, type ScreenProps } from './features';
export * from './frame'; // Rail, bars and palette, and the name in the greeting.
export * from './guides'; // A screen's head, guide and folds.
export * from './navigation'; // Which view is shown, and what one screen hands to the next.
export { chooseDarkTheme } from './start/brightness';
