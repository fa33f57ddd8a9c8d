import { fieldsOf } from '../../platform';
import {
  BLACK,
  contrastRatio,
  DARK_BACKGROUND_MAX_LUMINANCE,
  ensureContrast,
  firstStepToward,
  LIGHT_BACKGROUND_MIN_LUMINANCE,
  mixHex,
  normalizeHexColor,
  relativeLuminance,
  SLATE,
  WHITE,
} from '../scene/colors';
import type { TemplateColors, ThemeVariant } from './palettes';

/** A church's own look. Its logo and background picture are kept beside it. */
export interface BrandKit {
  v: 1;
  enabled: boolean;
  churchName: string;
  primary: string | null;
  /** Used on the deep faces. */
  accent: string | null;
  tintHeadings: boolean;
  font: 'default' | 'malgun';
  logoPosition: 'top-left' | 'top-right';
  churchNameOnTitle: boolean;
  churchNameAsFooter: boolean;
  background: { color: string | null; image: 'none' | 'titleSection' };
  source: { kind: 'manual' | 'potx'; fileName?: string; importedAt?: string };
}

export const BRAND_FONT_FACES: Record<BrandKit['font'], string | undefined> = {
  default: undefined,
  malgun: 'Malgun Gothic',
};

export function sanitizeChurchName(value: unknown): string {
  if (typeof value !== 'string') return '';
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is removed
  const oneLine = value.replace(/[\u0000-\u001F\u007F\s]+/g, ' ');
  return oneLine.trim().slice(0, 40);
}

const flag = (value: unknown, otherwise: boolean): boolean => (typeof value === 'boolean' ? value : otherwise);

/** Makes a valid kit of anything, field by field. */
export function normalizeBrandKit(value: unknown): BrandKit {
  const kit = fieldsOf(value);
  const background = fieldsOf(kit.background);
  const { kind, fileName, importedAt } = fieldsOf(kit.source);
  return {
    v: 1,
    enabled: flag(kit.enabled, false),
    churchName: sanitizeChurchName(kit.churchName),
    primary: normalizeHexColor(kit.primary),
    accent: normalizeHexColor(kit.accent),
    tintHeadings: flag(kit.tintHeadings, true),
    font: kit.font === 'malgun' ? 'malgun' : 'default',
    logoPosition: kit.logoPosition === 'top-right' ? 'top-right' : 'top-left',
    churchNameOnTitle: flag(kit.churchNameOnTitle, true),
    churchNameAsFooter: flag(kit.churchNameAsFooter, true),
    background: {
      color: normalizeHexColor(background.color),
      image: background.image === 'titleSection' ? 'titleSection' : 'none',
    },
    source: {
      kind: kind === 'potx' ? 'potx' : 'manual',
      ...(typeof fileName === 'string' && { fileName: fileName.slice(0, 120) }),
      ...(typeof importedAt === 'string' && { importedAt: importedAt.slice(0, 40) }),
    },
  };
}

/** @public */
export const DEFAULT_BRAND_KIT: Readonly<BrandKit> = Object.freeze(normalizeBrandKit({}));

/** The variant that a background of this luminance can carry; a mid tone carries none. */
export function variantForLuminance(luminance: number): ThemeVariant | null {
  if (luminance <= DARK_BACKGROUND_MAX_LUMINANCE) return 'dark';
  return luminance >= LIGHT_BACKGROUND_MIN_LUMINANCE ? 'light' : null;
}

export const brandTint = (background: string, accent: string, dark: boolean): string =>
  dark ? mixHex(background, WHITE, 0.1) : mixHex(background, accent, 0.14);

/** The six base colours with the church's own, changed as far as it takes to keep them readable. */
export function applyBrandColors(base: TemplateColors, kit: BrandKit, dark: boolean) {
  const wanted = kit.background.color;
  const takesBackground =
    wanted !== null && variantForLuminance(relativeLuminance(wanted)) === (dark ? 'dark' : 'light');
  const background = takesBackground ? wanted : base.background;
  const target = dark ? WHITE : BLACK;
  const reads = (ink: string) =>
    contrastRatio(ink, background) >= 4.5 && contrastRatio(ink, brandTint(background, ink, dark)) >= 4.5;
  const accent =
    kit.primary || takesBackground
      ? (firstStepToward(kit.primary ?? base.accent, target, reads)?.color ?? target)
      : base.accent;
  const heading = kit.tintHeadings && kit.primary ? mixHex(accent, dark ? WHITE : SLATE, 0.55) : base.heading;
  return {
    background,
    heading: ensureContrast(heading, background, 7),
    body: ensureContrast(base.body, background, 4.5),
    accent,
    footer: ensureContrast(base.footer, background, 4.5),
    overlay: base.overlay,
  };
}
