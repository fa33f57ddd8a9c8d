import { api, getVellicordApiErrorMessage } from '../../api';
import { bibleTexts, dictionaryEntryTexts, dictionaryTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  isSaveCanceled,
  notify,
  pickTexts,
  sanitizeFilename,
  saveBlobWithPathPicker,
  showConfirmDialog,
} from '../../platform';
import { saveDictionaryImageLocally } from '../../storage';
import { isSearchCancelled, reportFailure } from './dictionarySearch';
import { useDictionary } from './dictionaryState';
import type { Study } from './study';
import type { DictionaryStudyResult } from './studyResult';

const { getState, setState } = useDictionary;

const STYLE =
  'Style: Biblical historical realism, set strictly in ancient biblical times (ancient Middle East/Israel). Absolutely no modern elements, no modern clothing, no modern architecture or technology. Raw photo, highly detailed textures, volumetric sacred lighting, sharp focus, comforting atmosphere.';

const picturePrompt = ({ term, visualExplanation }: DictionaryStudyResult, correction: string) =>
  `Professional biblical photography of: ${term}. Visual Scene Description (Strictly Followed): ${visualExplanation}. ${STYLE}${correction && `, modified strictly as requested: ${correction}`}`;

async function drawAndSave(study: Study, correction: string, signal: AbortSignal): Promise<void> {
  const { notify: news, errors } = pickTexts(dictionaryTexts);
  const { term } = study.content.entry;
  const { data } = await api.visualizeTerm(picturePrompt(study.content.entry, correction), { signal });
  signal.throwIfAborted();
  const drawn = await Promise.all(
    data.images
      .filter(Boolean)
      .map((image) => (image.startsWith('data:image/') ? image : `data:image/png;base64,${image}`))
      // It was paid for: without room for its file it still stands in the entry, where it can be downloaded.
      .map((image) => saveDictionaryImageLocally(image).catch(() => image)),
  );
  const image = drawn.at(-1);
  if (!image) throw new Error('No picture came');
  study.change({ image, images: [...new Set([...study.content.images, ...drawn])], engine: data.engine });
  await study.save().then(
    () =>
      notify({
        type: 'success',
        title: news.imageDone,
        message: fillTextPlaceholders(news.imageDoneMessage, { term }),
      }),
    () => reportFailure(study, errors.imageSaveFailed),
  );
}

export async function generateDictionaryImage(study: Study, correction = ''): Promise<void> {
  if (getState().drawing || getState().search) return;
  const drawing = { study, controller: new AbortController() };
  const { signal } = drawing.controller;
  setState({ drawing, error: '' });
  try {
    await study.work(() => drawAndSave(study, correction.trim(), signal));
  } catch (error) {
    if (!signal.aborted && !isSearchCancelled(error))
      reportFailure(study, getVellicordApiErrorMessage(error, pickTexts(dictionaryTexts).errors.imageFailed));
  } finally {
    if (getState().drawing === drawing) setState({ drawing: null });
  }
}

export function cancelDictionaryImage(): void {
  getState().drawing?.controller.abort();
  setState({ drawing: null });
}

export async function selectDictionaryImage(study: Study, image: string): Promise<void> {
  study.change({ image });
  await study.save().catch(() => reportFailure(study, pickTexts(dictionaryTexts).errors.imageSaveFailed));
}

/** Takes the shown picture out of the entry. Its file stays, since another entry may have the same. */
export async function deleteDictionaryImage(study: Study): Promise<void> {
  const { image, entry: asked } = study.content;
  const { deleteConfirm: message, delete: confirmLabel } = pickTexts(bibleTexts).image;
  if (!image || !(await showConfirmDialog({ title: asked.term, message, confirmLabel, tone: 'danger' }))) return;
  const { notify: news, errors } = pickTexts(dictionaryTexts);
  const { images, engine, entry } = study.content;
  const rest = images.filter((other) => other !== image);
  study.change({ image: rest.at(-1) ?? null, images: rest, engine: rest.length ? engine : null });
  try {
    await study.save();
    notify({
      type: 'success',
      title: news.imageDeleted,
      message: fillTextPlaceholders(news.imageDeletedMessage, { term: entry.term }),
    });
  } catch {
    study.change({ image, images: [...new Set([...images, ...study.content.images])], engine });
    reportFailure(study, errors.deleteFailed);
  }
}

const EXTENSIONS: Readonly<Record<string, string>> = {
  'image/jpeg': '.jpg',
  'image/webp': '.webp',
  'image/gif': '.gif',
};
const extensionOf = ({ type }: Blob) => EXTENSIONS[type] ?? '.png';
const twoDigits = (index: number) => String(index + 1).padStart(2, '0');

function fileName({ content }: Study, middle: string, extension: string): string {
  const time = new Date().toISOString().replace(/[.:]/g, '-');
  return sanitizeFilename(`${content.entry.term || 'bible_visual'}${middle}_${time}`).slice(0, 100) + extension;
}

async function readPicture(reference: string, failure: string): Promise<Blob> {
  const picture = await api.fetchImageBlob(reference).catch(() => null);
  if (!picture?.size || !picture.type.startsWith('image/')) throw new Error(failure);
  return picture;
}

async function reportingSaveFailure(study: Study, save: () => Promise<void>): Promise<void> {
  try {
    await save();
  } catch (error) {
    if (isSaveCanceled(error, study.content.entry.term)) return;
    reportFailure(study, `${pickTexts(dictionaryTexts).errors.imageDownloadFailed} ${errorMessage(error)}`.trim());
  }
}

export const saveDictionaryImageFile = (study: Study, reference: string, index?: number): Promise<void> =>
  reportingSaveFailure(study, async () => {
    const picture = await readPicture(reference, pickTexts(dictionaryEntryTexts).pictures.invalid);
    const name = fileName(study, index === undefined ? '' : `_image-${twoDigits(index)}`, extensionOf(picture));
    const result = await saveBlobWithPathPicker(picture, name);
    const { imageSaved: title, imageSavedMessage } = pickTexts(dictionaryTexts).notify;
    if (result.saved)
      notify({ type: 'success', title, message: fillTextPlaceholders(imageSavedMessage, { path: result.path }) });
  });

export const saveDictionaryImagesZip = (study: Study): Promise<void> =>
  reportingSaveFailure(study, async () => {
    const texts = pickTexts(dictionaryEntryTexts).pictures;
    const { entry, images, engine } = study.content;
    const { strToU8, zipSync } = await import('fflate');
    const files: Record<string, Uint8Array> = {};
    for (const [index, reference] of images.entries()) {
      const picture = await readPicture(reference, fillTextPlaceholders(texts.unreadable, { number: index + 1 }));
      files[twoDigits(index) + extensionOf(picture)] = new Uint8Array(await picture.arrayBuffer());
    }
    const count = images.length;
    files['README.txt'] = strToU8(
      fillTextPlaceholders(texts.readme, {
        term: entry.term,
        count,
        engine: engine ?? '',
        files: Object.keys(files).join(', '),
      }),
    );
    const zip = new Blob([zipSync(files, { level: 0 }) as Uint8Array<ArrayBuffer>], { type: 'application/zip' });
    const result = await saveBlobWithPathPicker(zip, fileName(study, '_images', '.zip'));
    if (result.saved)
      notify({
        type: 'success',
        title: texts.zipSaved,
        message: fillTextPlaceholders(texts.zipSavedMessage, { count, path: result.path }),
      });
  });
