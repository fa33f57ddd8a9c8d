import { api } from '../api';
import {
  collapseSpaces,
  fitFileName,
  imageSaveFailedText,
  type SaveResult,
  saveBlobWithPathPicker,
  showAlertDialog,
} from '../platform';
import { resolveLibraryImageSrc } from './imageSource';

const LONGEST_NAME = 100;

function extensionOf(type: string): string {
  if (/image\/jpe?g/i.test(type)) return 'jpg';
  return /image\/(webp|gif)/i.exec(type)?.[1]?.toLowerCase() ?? 'png';
}

/** Saves a picture where the user chooses, with the ending of its type. A dismissed dialog is no error. */
export async function saveImageWithPicker(
  source: string,
  baseName: string,
  defaultName = 'image',
): Promise<SaveResult> {
  const picture = await api.fetchImageBlob(resolveLibraryImageSrc(source));
  if (!picture.size || !picture.type.startsWith('image/')) throw new Error('Invalid image');
  const name = [...collapseSpaces(baseName).replace(/[\\/:*?"<>|\p{Cc}]+/gu, '_')].slice(0, LONGEST_NAME).join('');
  return saveBlobWithPathPicker(picture, fitFileName(name || defaultName, `.${extensionOf(picture.type)}`));
}

/** The same for a button: the name gets the time, and a failure is told. */
export async function saveLibraryImage(source: string, baseName: string): Promise<void> {
  try {
    await saveImageWithPicker(source, `${baseName}_${Date.now()}`);
  } catch (error) {
    console.warn('[library] the picture was not saved', error);
    await showAlertDialog(imageSaveFailedText());
  }
}
