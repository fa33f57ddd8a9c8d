export { Companions } from './frame/Companions'; // What features add to a place.
export * from './guides/ui'; // A screen's head, guide and folds.
export * from './navigation/ui'; // Which view is shown, and what one screen hands to the next.
export * from './start/ui'; // From the empty page to the first screen.
