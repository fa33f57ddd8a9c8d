import { create } from 'zustand';
import type { BrandKit, PotxThemeImport } from '../../deck';
import { type BrandState, loadBrandState, saveBrandState } from './brandStore';

/** Shows each change at once, and stores it a moment after the last. */
export const useBrandKitState = create(() => ({ data: loadBrandState(), saveFailed: false }));

let stored = useBrandKitState.getState().data;
let timer: ReturnType<typeof setTimeout> | undefined;

export function writeBrand(): boolean {
  clearTimeout(timer);
  const { data } = useBrandKitState.getState();
  try {
    if (data !== stored) saveBrandState(data);
    stored = data;
  } catch (error) {
    console.warn('[pptStudio] The brand was not saved.', error);
  }
  useBrandKitState.setState({ saveFailed: data !== stored });
  return data === stored;
}

export function replaceBrand(change: (data: BrandState) => BrandState): void {
  useBrandKitState.setState(({ data }) => ({ data: change(data) }));
  clearTimeout(timer);
  timer = setTimeout(writeBrand, 400);
}

export const patchKit = (patch: Partial<BrandKit>) =>
  replaceBrand((data) => ({ ...data, kit: { ...data.kit, ...patch } }));
export const setLogoDark = (logoDark: string | null) => replaceBrand((data) => ({ ...data, logoDark }));

export const setBackgroundImage = (backgroundImage: string | null) =>
  replaceBrand(({ kit, logoDark }) => ({
    kit: { ...kit, background: { ...kit.background, image: backgroundImage ? 'titleSection' : 'none' } },
    logoDark,
    backgroundImage,
  }));

export interface BrandReview {
  result: PotxThemeImport;
  logoChoice: 'light' | 'dark' | 'none';
  removeBackground: boolean;
}

export function withImportedBrand(data: BrandState, { result, logoChoice, removeBackground }: BrandReview): BrandState {
  const { primary, accent, font, source, background } = result.kit;
  const kept = removeBackground ? null : data.backgroundImage;
  const image = result.backgroundImage ? background.image : kept ? data.kit.background.image : 'none';
  return {
    kit: { ...data.kit, enabled: true, primary, accent, font, source, background: { color: background.color, image } },
    logoDark: (logoChoice === 'dark' && result.logoDarkCandidate) || data.logoDark,
    backgroundImage: result.backgroundImage ?? kept,
  };
}
