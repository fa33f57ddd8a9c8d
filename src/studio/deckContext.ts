import {
  BRAND_FONT_FACES,
  createTextMeasurer,
  type DeckContext,
  portableFontFace,
  resolveDeckTheme,
  type TextMeasurer,
} from '../deck';
import type { StudioPrefs } from './studioPrefs';

let sharedTextMeasurer: TextMeasurer | undefined;

export function createDeckContext(prefs: StudioPrefs, hasLogo: boolean, kit?: DeckContext['brand']): DeckContext {
  const brand = kit?.enabled ? kit : undefined;
  const face = (brand && BRAND_FONT_FACES[brand.font]) ?? portableFontFace();
  const titleStyle = prefs.titleStyle === 'center' ? 'center' : undefined;
  sharedTextMeasurer ??= createTextMeasurer();
  return {
    theme: resolveDeckTheme(prefs.templateId, prefs.theme, face, {
      titleStyle,
      serifScripture: prefs.serifScripture,
      brand,
    }),
    measurer: sharedTextMeasurer,
    prefs,
    hasLogo,
    ...(brand && { brand }),
  };
}
