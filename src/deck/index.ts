// model: what a slide says and how it is stored.
export * from './model/deckFonts';
export * from './model/slideContent';
export * from './model/slideSpec';

// scene: what a slide is drawn from: elements, colours, icons, sizes.
export * from './scene/colors';
export * from './scene/icons';
export * from './scene/imageSize';
export * from './scene/layoutContext';
export * from './scene/primitives';
export * from './scene/sceneNode';
export * from './scene/slideScene';
export * from './scene/tokens';
export * from './scene/topicIcons';

// text: measuring, breaking and fitting.
export * from './text/fit';
export * from './text/measureFont';
export * from './text/slideFaces';
export * from './text/textMeasurer';
export * from './text/textNode';
export * from './text/verseNumbers';
export * from './text/wrap';

// themes: the templates, and the church's own colours over them.
export * from './themes/brandKit';
export * from './themes/catalogue';
export * from './themes/deckTheme';
export type { PointColors, TemplateColors, ThemeVariant } from './themes/palettes';
export type * from './themes/template';
