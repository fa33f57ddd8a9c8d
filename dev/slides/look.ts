import {
  BRAND_BACKGROUND_IMAGE_ID,
  composeDeckScenes,
  createTextMeasurer,
  DARK_LOGO_IMAGE_ID,
  type DeckContext,
  type FontScale,
  LOGO_IMAGE_ID,
  normalizeBrandKit,
  type PotxThemeImport,
  resolveDeckTheme,
  type SlideLocale,
  type SlideScene,
  type SlideSpec,
  TEMPLATE_IDS,
  type ThemeVariant,
} from '../../src/deck';
import { sampleSermon } from './sermon';

export const BRAND_COLORS = { gold: 'FFD700', black: '000000', paleBlue: 'BBE0F3' };

/** What the sheet shows. */
export interface Look {
  template: string;
  /** One slide in all templates, in place of all slides in one. */
  slide: string;
  variant: ThemeVariant;
  locale: SlideLocale;
  fontScale: FontScale;
  logo: 'none' | 'top-left' | 'top-right';
  picture: 'none' | 'background' | 'right';
  brand: 'none' | keyof typeof BRAND_COLORS;
  imported?: PotxThemeImport;
}

export const PLAIN_LOOK: Look = {
  template: 'classic',
  slide: 'all',
  variant: 'light',
  locale: 'ko',
  fontScale: 'normal',
  logo: 'none',
  picture: 'none',
  brand: 'none',
};

const svg = (size: string, body: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" ${size}>${body}</svg>`)}`;
const logo = (ink: string) =>
  svg(
    'viewBox="0 0 48 48"',
    `<g fill="none" stroke="${ink}" stroke-width="4"><circle cx="24" cy="24" r="21"/><path d="M24 10v28M14 20h20"/></g>`,
  );
/** A bright sky is the hardest ground for light text. */
const LANDSCAPE = svg(
  'width="1600" height="900" viewBox="0 0 1600 900"',
  `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#8ec5f0"/><stop offset=".6" stop-color="#fff8e0"/></linearGradient>
  <path d="M0 0h1600v900H0z" fill="url(#sky)"/><circle cx="900" cy="330" r="120" fill="#fff"/>
  <path d="M0 560Q350 380 760 560T1600 500V900H0z" fill="#9cbf7a"/><path d="M0 760Q500 560 1000 720T1600 660V900H0z" fill="#4f7d45"/>`,
);

export function pictureUrl({ imported }: Look, imageId: string): string | null | undefined {
  if (imageId === LOGO_IMAGE_ID) return imported?.logoLightCandidate ?? logo('#1d3557');
  if (imageId === DARK_LOGO_IMAGE_ID) return imported?.logoDarkCandidate ?? logo('#fff');
  return imageId === BRAND_BACKGROUND_IMAGE_ID ? imported?.backgroundImage : LANDSCAPE;
}

export function deckContextOf({ template, variant, locale, fontScale, logo, brand, imported }: Look): DeckContext {
  const church = locale === 'ko' ? '푸른초장교회' : 'Green Pastures Church';
  const kit =
    imported?.kit ?? normalizeBrandKit({ enabled: brand !== 'none', primary: brand !== 'none' && BRAND_COLORS[brand] });
  return {
    theme: resolveDeckTheme(template, variant, undefined, { brand: kit }),
    measurer: createTextMeasurer(),
    prefs: {
      templateId: template,
      theme: variant,
      fontScale,
      showLogo: logo !== 'none' || !!imported?.logoLightCandidate,
      footerText: church,
      showSlideNumber: true,
    },
    // Switched on for its logos alone: the colours are the theme's.
    brand: {
      ...kit,
      enabled: true,
      churchName: church,
      logoPosition: logo === 'top-right' ? logo : 'top-left',
      hasLogoDark: true,
      hasBackgroundImage: !!imported?.backgroundImage,
    },
    hasLogo: true,
    locale,
  };
}

/** The slides of the sheet, each with its name. */
export function scenesOf(look: Look): { name: string; scene: SlideScene }[] {
  const { picture } = look;
  const specs = sampleSermon(look.locale).map(
    (spec): SlideSpec => (picture === 'none' ? spec : { ...spec, imageId: 'landscape', imagePlacement: picture }),
  );
  if (look.slide === 'all')
    return composeDeckScenes(specs, deckContextOf(look)).map((scene) => ({ name: scene.slideId, scene }));
  const one = specs.filter(({ id }) => id === look.slide);
  return TEMPLATE_IDS.map((template) => ({
    name: template,
    scene: composeDeckScenes(one, deckContextOf({ ...look, template }))[0]!,
  }));
}
