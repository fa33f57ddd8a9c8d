import { getImageUrl } from '../api';

const LONGEST_PATH = 80;

/** Any way in which records name a picture, as a source that `LibraryImage` shows and `fetchImageBlob` reads. */
export function resolveLibraryImageSrc(reference: string): string {
  const text = reference.trim();
  if (/^(?:local-dictionary-image|record-picture|data|blob|https?):/i.test(text)) return text;
  if (/^\/?media\//.test(text)) return getImageUrl(text.startsWith('/') ? text : `/${text}`);
  // The base64 of a JPEG begins with a slash, as a path does.
  if (text.length > LONGEST_PATH && !/[^A-Za-z0-9+/=\s]/.test(text))
    return `data:image/${text.startsWith('/9j/') ? 'jpeg' : 'png'};base64,${text.replace(/\s/g, '')}`;
  return getImageUrl(text);
}
