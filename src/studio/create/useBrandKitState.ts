import type { BrandKit, PotxThemeImport } from '../../deck';
import { changeSettings } from '../session/openDeck';
import { shownDeck, studio, useStudio } from '../session/studioState';
import { usePrefs } from '../session/useDeck';
import type { DeckBrand } from './brandStore';

/** Of the open deck. The next new one begins with what is changed here. */
export function useBrandKitState() {
  const saveFailed = useStudio((state) => state.brandSaveFailed);
  return { data: usePrefs().brand, saveFailed };
}

/** Quick changes are one step. */
export function replaceBrand(change: (data: DeckBrand) => DeckBrand): void {
  const { brand } = shownDeck()?.getState().deck.settings ?? studio().prefs;
  changeSettings({ brand: change(brand) }, { coalesce: 'brand' });
}

export const patchKit = (patch: Partial<BrandKit>) =>
  replaceBrand((data) => ({ ...data, kit: { ...data.kit, ...patch } }));
export const setLogoDark = (logoDark: string | null) => replaceBrand((data) => ({ ...data, logoDark }));

export const setBackgroundImage = (backgroundImage: string | null) =>
  replaceBrand(({ kit, ...data }) => ({
    ...data,
    kit: { ...kit, background: { ...kit.background, image: backgroundImage ? 'titleSection' : 'none' } },
    backgroundImage,
  }));

export interface BrandReview {
  result: PotxThemeImport;
  logoChoice: 'light' | 'dark' | 'none';
  removeBackground: boolean;
  /** Of the logo for light slides. */
  logoInk?: string;
}

export function withImportedBrand(data: DeckBrand, review: BrandReview): DeckBrand {
  const { result, logoChoice, removeBackground } = review;
  const { primary, accent, font, source, background } = result.kit;
  const kept = removeBackground ? null : data.backgroundImage;
  const image = result.backgroundImage ? background.image : kept ? data.kit.background.image : 'none';
  const logo = logoChoice === 'light' && result.logoLightCandidate;
  return {
    ...(logo ? { logo, logoInk: review.logoInk } : { logo: data.logo, logoInk: data.logoInk }),
    kit: { ...data.kit, enabled: true, primary, accent, font, source, background: { color: background.color, image } },
    logoDark: (logoChoice === 'dark' && result.logoDarkCandidate) || data.logoDark,
    backgroundImage: result.backgroundImage ?? kept,
  };
}
