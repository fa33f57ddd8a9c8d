export * from './dialogs/ui'; // Ask, tell and wait.
export * from './help/ui'; // Tooltips and the help on buttons.
export * from './language/ui'; // Texts, dates and terms in the user's language.
export * from './panels/ui'; // Floating panels and gestures: drag, resize, remember.
export * from './progress/ui'; // Bars and cards for long work.
export * from './screenKit/ui'; // What screens are made of: tiles, steps, badges, trails.
export * from './widgets/ui'; // Buttons, fields, menus and tabs.
