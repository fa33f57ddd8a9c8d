// brand: a church's look from its PowerPoint template or its pictures.
export * from './brand/onDemand';
export { PotxError } from './brand/potxError';
export type { PotxThemeImport } from './brand/potxTheme';
// compose: from a slide to its scene, with ornaments, footer, the user's styles and warnings.
export { backgroundColorBehind } from './compose/backdrop';
export * from './compose/composeDeck';
export * from './compose/continuations';
export * from './compose/deckContext';
export * from './compose/decor/paperTexture';
export * from './compose/elementKeys';
export * from './compose/elementStyles';
export * from './compose/geometry';
export * from './compose/layoutChecks';
export * from './compose/retries';
export * from './compose/rewrapText';
// content: from a manuscript to slides, and from a changed one into the user's deck.
export * from './content/conflicts';
export * from './content/mergeSlides';
export * from './content/planning/analyzeSermon';
export * from './content/planning/answerFormats';
export * from './content/planning/manuscript';
export * from './content/planning/planDrafts';
export * from './content/planning/planErrors';
export * from './content/planning/planSlides';
export * from './content/planning/pptLocalVerseLookup';
export * from './content/planning/shortenTexts';
export * from './content/planning/verseRange';
// export: the deck as a PowerPoint file.
export * from './export/exportDeck';
export { imageOptions } from './export/imageOptions';
// layouts: the ways to arrange a slide, and the choice among them. families: how seven styles draw them their own way.
export * from './layouts/choice';
export * from './layouts/items';
export * from './layouts/layoutContext';
export * from './layouts/registry';
export * from './layouts/splitText';
export * from './layouts/textNode';
// model: what a deck says and how it is stored.
export * from './model/deckFonts';
export { findPictures, storePictures } from './model/deckPictures';
export * from './model/deckRecords';
export * from './model/deckStore';
export * from './model/elementStyle';
export { clamp, fnv1a32Hex, present, roundTo, unlessEmpty } from './model/fields';
export * from './model/itemKeys';
export * from './model/legacySlide';
export * from './model/motionRecord';
export * from './model/slideBases';
export * from './model/slideContent';
export * from './model/slideScene';
export * from './model/slideSpec';
// motion: how slides come in and build up.
export * from './motion/autoSteps';
export * from './motion/library/loadLibrary';
export * from './motion/library/lookup';
export * from './motion/motionDefaults';
export * from './motion/motionPlan';
export { playSceneAnimations } from './motion/play/stepPlayer';
export * from './motion/sceneMotion';
export * from './motion/schedule';
export * from './motion/stylePresets';
// render: draws a scene (`SlideSvg` in ui.tsx); where the lines of a text stand.
export { imageUrlToDataUrl, inkOfPicture, type ResolveImageUrl } from './render/imageData';
// scene: what a slide is drawn from: elements, colours, icons, sizes.
export * from './scene/colors';
export * from './scene/icons';
export * from './scene/imageSize';
export * from './scene/primitives';
export * from './scene/sceneNode';
export * from './scene/tokens';
export * from './scene/topicIcons';
// show: the slideshow on one screen or two; its players are in ui.tsx.
export { inlineSceneImages, listSlideshowMonitors } from './show/showBridge';
export * from './show/showTexts';
// text: measuring, breaking and fitting.
export * from './text/deviceFonts';
export * from './text/fit';
export * from './text/measureFont';
export * from './text/portableFonts';
export * from './text/slideFaces';
export * from './text/textLines';
export * from './text/textMeasurer';
export * from './text/verseNumbers';
export * from './text/wrap';
// themes: the templates, and the church's own colours over them.
export * from './themes/brandKit';
export * from './themes/catalogue';
export * from './themes/deckTheme';
export type { TemplateColors, ThemeVariant } from './themes/palettes';
export type * from './themes/template';
