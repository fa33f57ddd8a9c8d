// The user's pictures and the logo.
import { api } from '../../api';
import { BRAND_BACKGROUND_IMAGE_ID, DARK_LOGO_IMAGE_ID, LOGO_IMAGE_ID, reencodeBrandImageFile } from '../../deck';
import { pptTexts } from '../../i18n';
import { errorMessage, pickTexts } from '../../platform';
import { useBrandKitState } from '../create/useBrandKitState';
import { changeSettings } from './openDeck';
import { setStudio, studio } from './studioState';

export function resolveImageUrl(id: string): string | Promise<string> {
  const { logoDark, backgroundImage } = useBrandKitState.getState().data;
  if (id === LOGO_IMAGE_ID) return studio().logoUrl ?? '';
  if (id === DARK_LOGO_IMAGE_ID) return logoDark ?? '';
  if (id === BRAND_BACKGROUND_IMAGE_ID) return backgroundImage ?? '';
  return api.generatedImageUrl(id) || api.resolveGeneratedImageSrc(id);
}

/** While they can't be read, the pictures and the logo stay as they were last. */
export async function reloadLibrary(): Promise<void> {
  const answer = await api.getGeneratedImages().catch(() => null);
  if (answer) setStudio({ library: answer.data });
}

export async function reloadLogo(): Promise<void> {
  const answer = await api.getPptLogo().catch(() => null);
  if (!answer) return;
  const url = answer.data.ok ? api.pptLogoUrl() : null;
  const logoUrl = !url || url.startsWith('data:') ? url : `${url}?t=${Date.now()}`;
  const logo = logoUrl ? await loadImage(logoUrl).catch(() => null) : null;
  setStudio({ logoUrl, logoRatio: logo ? logo.width / logo.height : 1 });
}

async function loadImage(src: string): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { src });
  await image.decode();
  return image;
}

export async function saveLightLogo(dataUrl: string): Promise<void> {
  await api.savePptLogo(dataUrl);
  await reloadLogo();
  changeSettings({ showLogo: true });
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
    const small = await reencodeBrandImageFile(file, 'logo');
    if (!small) throw new Error(pickTexts(pptTexts).brand.imageFailed);
    await saveLightLogo(small);
  });

export const removeLogo = () =>
  whileBusy(async () => {
    await api.deletePptLogo();
    setStudio({ logoUrl: null });
  });
