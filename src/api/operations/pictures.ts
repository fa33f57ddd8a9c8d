import { isStandaloneMode, storedValue } from '../../platform';
import { notSavedError } from '../../storage';
import { API_BASE } from '../backend/address';
import { del, get, onDeviceOr, post } from '../backend/client';
import * as images from './imageStore';

/** Its key is one that backups carry. */
const logo = storedValue({ key: 'halvenmoor.mobile.pptLogo', read: String, fallback: '' });

async function saveLogo(imageBase64: string) {
  if (!logo.set(imageBase64)) throw notSavedError();
  return { data: { ok: true } };
}

async function deleteLogo() {
  logo.remove();
  return { data: { ok: true } };
}

/** Generated pictures, and the logo on slides. */
export const pictureOperations = {
  getGeneratedImages: onDeviceOr(images.getGeneratedImages, () => get('/generated-images')),
  getGeneratedImageTrash: onDeviceOr(images.getGeneratedImageTrash, () => get('/generated-images/trash')),
  saveGeneratedImage: onDeviceOr(images.saveGeneratedImage, (image) => post('/generated-images', image)),
  deleteGeneratedImage: onDeviceOr(images.deleteGeneratedImage, (id) => del(`/generated-images/${id}`)),
  restoreGeneratedImages: onDeviceOr(images.restoreGeneratedImages, (ids) =>
    post('/generated-images/restore', { ids }),
  ),
  permanentlyDeleteGeneratedImages: onDeviceOr(images.permanentlyDeleteGeneratedImages, (ids) =>
    del('/generated-images/permanent', { ids }),
  ),
  /** The address as far as it is known at once; empty for a picture that has to be read first. */
  generatedImageUrl: (id: string): string =>
    isStandaloneMode() ? images.generatedImageUrl(id) : `${API_BASE}/generated-images/${id}/file`,
  resolveGeneratedImageSrc: async (id: string): Promise<string> =>
    isStandaloneMode() ? images.resolveGeneratedImageUrl(id) : `${API_BASE}/generated-images/${id}/file`,

  getPptLogo: onDeviceOr(
    async () => ({ data: { ok: logo.get() !== '', imageBase64: logo.get() } }),
    () => get('/ppt-assets/logo'),
  ),
  savePptLogo: onDeviceOr(saveLogo, (imageBase64) => post('/ppt-assets/logo', { imageBase64 })),
  deletePptLogo: onDeviceOr(deleteLogo, () => del('/ppt-assets/logo')),
  pptLogoUrl: (): string => (isStandaloneMode() ? logo.get() : `${API_BASE}/ppt-assets/logo/file`),
};
