import type { DeckFonts } from '../model/deckFonts';
import type { SlideSize } from '../model/slideSpec';
import type { FontScale } from '../scene/tokens';
import type { TextMeasurer } from '../text/textMeasurer';
import type { BrandKit } from '../themes/brandKit';
import type { DeckTheme } from '../themes/deckTheme';
import type { ThemeVariant } from '../themes/palettes';

// Pictures that belong to the deck rather than to a slide.
export const LOGO_IMAGE_ID = '__logo__';
export const DARK_LOGO_IMAGE_ID = '__logo_dark__';
export const BRAND_BACKGROUND_IMAGE_ID = '__brand_bg__';
export const SCRIM_IMAGE_ID = '__scrim__';

/** Those of the studio's preferences that shape a slide. */
export interface DeckPrefs {
  templateId: string;
  theme: ThemeVariant;
  fontScale: FontScale;
  showLogo: boolean;
  footerText: string;
  showSlideNumber: boolean;
  slideSize?: SlideSize;
  /** Checks are on unless this is false. */
  qaEnabled?: boolean;
}

/** All that a slide's look depends on besides the slide. Make a new one when anything in it changes. */
export interface DeckContext {
  readonly theme: DeckTheme;
  readonly measurer: TextMeasurer;
  readonly prefs: Readonly<DeckPrefs>;
  readonly brand?: BrandKit & { hasLogoDark?: boolean; hasBackgroundImage?: boolean };
  /** There is a logo for light backgrounds. */
  readonly hasLogo: boolean;
  /** Its width by its height; 1 when that isn't known. */
  readonly logoRatio?: number;
  /** The colour of a logo without a ground of its own. */
  readonly logoInk?: string;
  /** Holds over the preference. */
  readonly slideSize?: SlideSize;
  readonly deckFonts?: DeckFonts;
  /** Of the slides' fixed captions; when absent, the app's. */
  readonly locale?: string;
}

export const enabledBrand = ({ brand }: DeckContext): DeckContext['brand'] => (brand?.enabled ? brand : undefined);
