// The user's pictures and the logo.
import { api } from '../../api';
import { inkOfPicture, reencodeBrandImageFile } from '../../deck';
import { pptTexts } from '../../i18n';
import { errorMessage, pickTexts } from '../../platform';
import { replaceBrand } from '../create/useBrandKitState';
import { changeSettings } from './openDeck';
import { setStudio, shownDeck } from './studioState';

/** While they can't be read, the pictures stay as they were last. */
export async function reloadLibrary(): Promise<void> {
  const answer = await api.getGeneratedImages().catch(() => null);
  if (answer) setStudio({ library: answer.data });
}

/** The studio is busy meanwhile, and its error line tells a failure. */
export async function whileBusy(work: () => Promise<void>): Promise<void> {
  setStudio({ busy: true, error: null, notice: null });
  try {
    await work();
  } catch (error) {
    setStudio({ error: errorMessage(error) || pickTexts(pptTexts).failed });
  } finally {
    setStudio({ busy: false });
  }
}

export const uploadLogoFile = (file: File) =>
  whileBusy(async () => {
    const open = shownDeck();
    const small = await reencodeBrandImageFile(file, 'logo');
    if (!small) throw new Error(pickTexts(pptTexts).brand.imageFailed);
    const logoInk = await inkOfPicture(small);
    // Another sermon's deck has its own.
    if (shownDeck() !== open) return;
    replaceBrand((brand) => ({ ...brand, logo: small, logoInk }));
    changeSettings({ showLogo: true });
  });

export const removeLogo = (): void => replaceBrand((brand) => ({ ...brand, logo: null, logoInk: undefined }));
