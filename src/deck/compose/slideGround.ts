import type { SlideSpec } from '../model/slideSpec';
import { contrastRatio, WHITE } from '../scene/colors';
import type { NodeIds } from '../scene/primitives';
import type { Box, SceneNode } from '../scene/sceneNode';
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../scene/tokens';
import { type DeckTheme, PHOTO_INK } from '../themes/deckTheme';
import { BRAND_BACKGROUND_IMAGE_ID, type DeckContext, enabledBrand, SCRIM_IMAGE_ID } from './deckContext';
import { buildGlassGlow } from './decor/cardGlass';
import { buildAccentShapes, buildMotifDecor, motifOptions } from './decor/motifs';
import { scrimGradientDataUrl } from './decor/scrim';
import { buildSymbolOrnament } from './decor/symbols';
import { imageNode } from './slideChrome';

const SCRIM_ALPHAS = { a0: 0.66, a1: 0.9 };
const COVER_SYMBOL_BOX: Box = { x: 7.6, y: 0.6, w: 5.2, h: 5.6 };
const EMBLEM_SYMBOL_BOX: Box = { x: SLIDE_WIDTH - 3.3, y: 0.6, w: 2.5, h: 2.3 };
const SYMBOL_GAP = 0.3;
const MIN_CONTENT_WIDTH = 4.5;

/** The slide's own picture; else the church's, on the slides that open something. */
export function pictureOf({ imageId, imagePlacement, intent }: SlideSpec, deck: DeckContext) {
  if (imageId) return { imageId, placement: imagePlacement };
  const brand = enabledBrand(deck);
  const takesBrandPicture =
    brand?.hasBackgroundImage &&
    brand.background.image === 'titleSection' &&
    ['title', 'section', 'divider'].includes(intent);
  return takesBrandPicture ? { imageId: BRAND_BACKGROUND_IMAGE_ID, placement: 'background' } : undefined;
}

export function themeOnPhoto(theme: DeckTheme): DeckTheme {
  const { deep, onDeep, deepAccent, onOverlay } = theme.colors;
  // An accent made for a light "deep" would sink into the veil.
  const [primary, onPrimary] = contrastRatio(WHITE, deep) < 3 ? [onOverlay, onDeep] : [deepAccent, deep];
  return {
    ...theme,
    colors: { ...theme.colors, heading: PHOTO_INK, body: PHOTO_INK, muted: 'E2E8F0', primary, onPrimary },
  };
}

export function themeOnDeep(theme: DeckTheme): DeckTheme {
  const { deep, onDeep, onDeepMuted: quiet, deepAccent } = theme.colors;
  return {
    ...theme,
    colors: {
      ...theme.colors,
      background: deep,
      heading: onDeep,
      body: quiet,
      muted: quiet,
      border: quiet,
      primary: deepAccent,
      onPrimary: deep,
    },
  };
}

export function photoLayer(ids: NodeIds, imageId: string, { colors }: DeckTheme): SceneNode[] {
  const slide = [0, 0, SLIDE_WIDTH, SLIDE_HEIGHT] as const;
  const scrim = { color: colors.overlay, ...SCRIM_ALPHAS };
  const src = scrimGradientDataUrl(scrim.color, scrim.a0, scrim.a1);
  return [
    imageNode(ids, slide, { key: 'background.image', role: 'background', imageId, sizing: 'cover' }),
    imageNode(ids, slide, {
      key: 'background.scrim',
      role: 'decor',
      imageId: SCRIM_IMAGE_ID,
      sizing: 'stretch',
      src,
      scrim,
    }),
  ];
}

const keyed = (prefix: string, nodes: SceneNode[]): SceneNode[] =>
  nodes.map((node, i) => ({ ...node, key: `${prefix}.${i}` }));

export interface Ground {
  intent: SlideSpec['intent'];
  onDeep: boolean;
  /** A picture, the logo or the ornament stands where the template's corner icon would. */
  cornerTaken: boolean;
}

export function decorLayer(ids: NodeIds, theme: DeckTheme, { intent, onDeep, cornerTaken }: Ground): SceneNode[] {
  // The page's ink would vanish on the deep colour, and its tints would glare.
  const options = {
    ...motifOptions(theme),
    ...(onDeep && { ink: theme.colors.onDeep, soft: undefined }),
    ...(cornerTaken && { markIcon: undefined }),
  };
  const look = { color: onDeep ? theme.colors.deepAccent : theme.colors.primary, isTitle: intent === 'title' };
  return [
    ...keyed('decor.bg.glow', buildGlassGlow(theme, ids)),
    ...keyed(
      'decor.motif',
      buildMotifDecor(theme.style.motif, ids, {
        ...look,
        ...options,
      }),
    ),
    ...keyed('decor.accent', buildAccentShapes(theme.style.accentShape, ids, look)),
  ];
}

export const hasPlaceForSymbol = ({ style }: DeckTheme, intent: SlideSpec['intent']): boolean =>
  !!style.symbol && ['title', 'section', 'divider', 'prayer'].includes(intent);

/** The template's ornament, where the slide has a place for one, with the width that it leaves to the content. */
export function symbolLayer(ids: NodeIds, theme: DeckTheme, { intent, onDeep }: Ground) {
  if (!theme.style.symbol || !hasPlaceForSymbol(theme, intent)) return undefined;
  const [box, variant] =
    intent === 'title' ? [COVER_SYMBOL_BOX, 'cover' as const] : [EMBLEM_SYMBOL_BOX, 'emblem' as const];
  const nodes = keyed('decor.symbol', buildSymbolOrnament(theme.style.symbol, ids, { box, onDeep, theme, variant }));
  const widthLeft = Math.min(box.x, ...nodes.map((node) => node.box.x)) - SYMBOL_GAP - theme.grid.marginX;
  return widthLeft < MIN_CONTENT_WIDTH ? undefined : { box, nodes, widthLeft };
}
