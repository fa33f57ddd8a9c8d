import type { BrandKit, PotxThemeImport } from '../../deck';
import { changeSettings } from '../session/openDeck';
import { studio, useStudio } from '../session/studioState';
import { usePrefs } from '../session/useDeck';
import type { DeckBrand } from './brandStore';

/** Of the open deck. The next new one begins with what is changed here. */
export function useBrandKitState() {
  const saveFailed = useStudio((state) => state.brandSaveFailed);
  return { data: usePrefs().brand, saveFailed };
}

/** Quick changes are one step. */
export function replaceBrand(change: (data: DeckBrand) => DeckBrand): void {
  const { brand } = studio().open?.getState().deck.settings ?? studio().prefs;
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
}

export function withImportedBrand(data: DeckBrand, { result, logoChoice, removeBackground }: BrandReview): DeckBrand {
  const { primary, accent, font, source, background } = result.kit;
  const kept = removeBackground ? null : data.backgroundImage;
  const image = result.backgroundImage ? background.image : kept ? data.kit.background.image : 'none';
  return {
    logo: (logoChoice === 'light' && result.logoLightCandidate) || data.logo,
    kit: { ...data.kit, enabled: true, primary, accent, font, source, background: { color: background.color, image } },
    logoDark: (logoChoice === 'dark' && result.logoDarkCandidate) || data.logoDark,
    backgroundImage: result.backgroundImage ?? kept,
  };
}
