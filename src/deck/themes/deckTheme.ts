import { BLACK, contrastRatio, ensureContrast, mixHex, SLATE, WHITE } from '../scene/colors';
import { DEFAULT_FIT_SAFETY, DESIGN_TOKENS, type DesignTokens, SANS_FONT_STACK, SERIF_FACE } from '../scene/tokens';
import { applyBrandColors, type BrandKit, brandTint } from './brandKit';
import { effectiveTemplateTheme, templateOrClassic } from './catalogue';
import type { PointColors, TemplateColors, ThemeVariant } from './palettes';
import type { MotifName, TemplateDecor, TemplateStyle } from './template';

export interface ThemeColors {
  background: string;
  heading: string;
  body: string;
  primary: string;
  muted: string;
  overlay: string;
  onPrimary: string;
  onOverlay: string;
  surface: string;
  surfaceAlt: string;
  paper: string;
  border: string;
  deep: string;
  onDeep: string;
  onDeepMuted: string;
  deepAccent: string;
  points?: PointColors[];
  pop?: string[];
}

export type ThemeStyle = Partial<Omit<TemplateStyle, 'preferredLayouts' | 'marginX' | 'elevation'>> & {
  motif: MotifName;
  numberShape: 'circle' | 'square';
};

/** All that a template, a variant and a brand kit decide about the look of a deck. */
export interface DeckTheme extends DesignTokens {
  id: string;
  colors: ThemeColors;
  fonts: { heading: string; body: string; pptxFace: string; measureFace: string; scriptureFace?: string };
  decor: TemplateDecor;
  style: ThemeStyle;
  /** Cards may cast shadows. */
  elevation?: 'soft';
  footer: { pt: number; show: 'notTitle' | 'all' };
  fitSafety: number;
}

export interface DeckThemeOptions {
  brand?: BrandKit;
  titleStyle?: 'center' | 'bleed';
  serifScripture?: boolean;
}

export const PHOTO_INK = 'F8FAFC';

const inkOn = (primary: string): string => (contrastRatio(WHITE, primary) >= 4.5 ? WHITE : SLATE);

function ownColors({
  accent,
  footer,
  panel,
  accentSoft,
  hairline,
  paper,
  onPrimary,
  onOverlay,
  ...sameNames
}: TemplateColors): ThemeColors {
  return {
    ...sameNames,
    primary: accent,
    muted: footer,
    onPrimary: onPrimary ?? inkOn(accent),
    onOverlay: onOverlay ?? PHOTO_INK,
    surface: panel,
    surfaceAlt: accentSoft,
    paper: paper ?? panel,
    border: hairline,
  };
}

function brandedColors(base: TemplateColors, kit: BrandKit, dark: boolean): ThemeColors {
  const { background, heading, body, accent: primary, footer: muted, overlay } = applyBrandColors(base, kit, dark);
  let deep = dark ? mixHex(background, primary, 0.24) : mixHex(primary, BLACK, 0.42);
  for (let round = 0; round < 12 && contrastRatio(WHITE, deep) < 4.5; round++) deep = mixHex(deep, BLACK, 0.08);
  const accentOnDeep = ensureContrast(kit.accent ?? (dark ? primary : mixHex(primary, WHITE, 0.62)), deep, 3);
  return {
    background,
    heading,
    body,
    primary,
    muted,
    overlay,
    onPrimary: inkOn(primary),
    onOverlay: PHOTO_INK,
    surface: dark ? mixHex(background, WHITE, 0.06) : mixHex(background, primary, 0.08),
    surfaceAlt: brandTint(background, primary, dark),
    paper: dark ? mixHex(background, WHITE, 0.07) : WHITE,
    border: mixHex(background, heading, dark ? 0.2 : 0.14),
    deep,
    onDeep: WHITE,
    onDeepMuted: mixHex(deep, WHITE, 0.78),
    // It is also the accent on photos, whose worst case is white under the thinnest part of the veil.
    deepAccent: ensureContrast(accentOnDeep, mixHex(WHITE, overlay, 0.66), 4.5),
  };
}

/** Never fails: an unknown template is classic. */
export function resolveDeckTheme(
  templateId: string,
  variant: ThemeVariant,
  measureFace = 'Malgun Gothic',
  options: DeckThemeOptions = {},
): DeckTheme {
  const template = templateOrClassic(templateId);
  const effective = effectiveTemplateTheme(templateId, variant);
  const kit = options.brand?.enabled ? options.brand : undefined;
  const colors = kit
    ? brandedColors(template.colors(effective), kit, effective === 'dark')
    : ownColors(template.colors(effective));
  const { preferredLayouts: _, marginX, elevation, ...style } = template.style;
  const isBright = contrastRatio(BLACK, colors.background) >= 12;
  if (kit && !isBright) delete style.texture;
  return {
    ...DESIGN_TOKENS,
    id: `${template.id}-${effective}${kit ? '-brand' : ''}`,
    colors,
    fonts: {
      heading: SANS_FONT_STACK,
      body: SANS_FONT_STACK,
      pptxFace: measureFace,
      measureFace,
      ...((options.serifScripture || style.headingFace) && { scriptureFace: SERIF_FACE }),
    },
    decor: options.titleStyle === 'center' ? { ...template.decor, titleStyle: 'center' } : template.decor,
    style: { motif: 'none', numberShape: 'circle', ...style },
    ...(!elevation && effective === 'light' && template.id !== 'minimal' && isBright && { elevation: 'soft' }),
    footer: { pt: 13, show: 'notTitle' },
    fitSafety: DEFAULT_FIT_SAFETY,
    grid: { ...DESIGN_TOKENS.grid, marginX: marginX ?? DESIGN_TOKENS.grid.marginX },
    radius: { ...DESIGN_TOKENS.radius, card: style.cardRadius ?? DESIGN_TOKENS.radius.card },
  };
}

/** The colours of the sermon's point number `index`, counted from 0 and round and round. */
export function pointColors({ points, surfaceAlt, primary }: ThemeColors, index: number): PointColors {
  return points?.at(index % points.length) ?? { soft: surfaceAlt, deep: primary };
}
