// model: what a slide says and how it is stored.

// brand: a church's look from its PowerPoint template or its pictures.
export * from './brand/onDemand';
export { POTX_LIMITS, PotxError, type PotxErrorCode } from './brand/potxError';
export type { PotxThemeImport } from './brand/potxTheme';
// compose: from a slide to its scene, with ornaments, footer and warnings.
export { backdropColorsBehind, backgroundColorBehind } from './compose/backdrop';
export * from './compose/composeDeck';
export { type ComposeOptions, composeSlideScene } from './compose/composeSlide';
export * from './compose/deckContext';
export * from './compose/decor/paperTexture';
export * from './compose/elementKeys';
export * from './compose/geometry';
export * from './compose/layoutChecks';
// layouts: the 27 ways to arrange a slide, and the choice among them. families: how seven styles draw them their own way.
export { buildLayoutElements } from './families/dispatch';
export * from './layouts/choice';
export * from './layouts/items';
export * from './layouts/registry';
export * from './layouts/splitText';
export * from './model/deckFonts';
export * from './model/slideContent';
export * from './model/slideSpec';
// render: draws a scene (`SlideSvg` in ui.tsx); where the lines of a text stand.
export * from './render/textLines';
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
