import { create } from 'zustand';
import { saveLibraryImage } from '../../ai';
import { api, getVellicordApiErrorMessage } from '../../api';
import { bibleTexts, libraryTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  isAbortError,
  isPlainObject,
  notify,
  pickTexts,
  showAlertDialog,
  showConfirmDialog,
  textOf,
} from '../../platform';
import { type ResearchRecord, saveDictionaryImageLocally } from '../../storage';
import { candidatesOf, parseContentJson, readRecord, recordImage } from './storedRecords';

const STYLE =
  'Style: Biblical historical realism, set strictly in ancient biblical times (ancient Middle East/Israel). Absolutely no modern elements, no modern clothing, no modern architecture or technology. Raw photo, highly detailed textures, 8k resolution, volumetric sacred lighting, sharp focus, comforting atmosphere, strictly no humans';

export function visualExplanationOf({ content, visual_explanation }: ResearchRecord): string {
  const saved = parseContentJson(content);
  return textOf(visual_explanation) || (isPlainObject(saved) ? textOf(saved.visualExplanation) : '');
}

/** One picture is drawn at a time, also while its record is closed. */
export const useRecordDrawing = create<{ drawing: { id: string; controller: AbortController } | null }>()(() => ({
  drawing: null,
}));

/** Draws a picture and stores it in the record that it was made for. */
export async function visualizeRecord(record: ResearchRecord): Promise<void> {
  if (useRecordDrawing.getState().drawing) return;
  const { id, query, type } = record;
  const t = pickTexts(libraryTexts);
  const controller = new AbortController();
  useRecordDrawing.setState({ drawing: { id, controller } });
  let drawn = '';
  try {
    const prompt = `Ultra-high-definition professional 16:9 cinematic photography of: ${query}. Visual Description: ${visualExplanationOf(record)}. ${STYLE}`;
    const { data } = await api.visualizeTerm(prompt, controller);
    drawn = data.imageData;
    const image = type === 'dictionary' ? await saveDictionaryImageLocally(data.imageData) : data.imageData;
    const history = [...new Set([...candidatesOf(await readRecord(id)), image])];
    await api.updateRecord(id, {
      visual_image: image,
      visual_images_history: JSON.stringify(history),
      visual_engine: data.engine,
    });
    notify({ type: 'success', message: fillTextPlaceholders(t.image.done, { query }) });
  } catch (error) {
    if (!controller.signal.aborted && !isAbortError(error))
      notify({
        type: 'error',
        title: t.errors.imageFailed,
        message: getVellicordApiErrorMessage(error, errorMessage(error)),
        // It was paid for, and the record may be gone or the disk full.
        ...(drawn && { actionText: t.actions.saveImage, onAction: () => void saveLibraryImage(drawn, query) }),
      });
  } finally {
    useRecordDrawing.setState({ drawing: null });
  }
}

export async function chooseRecordImage({ id }: ResearchRecord, visual_image: string): Promise<void> {
  try {
    await readRecord(id);
    await api.updateRecord(id, { visual_image });
  } catch (error) {
    notify({ type: 'error', title: pickTexts(libraryTexts).errors.imageChoiceFailed, message: errorMessage(error) });
  }
}

/** The fields of a record without one picture, wherever it is named; another candidate takes its place. */
function withoutImage(record: ResearchRecord, image: string): Partial<ResearchRecord> {
  const rest = candidatesOf(record).filter((other) => other !== image);
  const saved = parseContentJson(record.content);
  const entries = isPlainObject(saved) ? Object.entries(saved) : [];
  // The content's picture shows as soon as the record has none of its own.
  const kept = entries.filter(
    ([name, value]) => !/^(?:visual_?image|generatedImageUrl)$/i.test(name) || (value !== image && rest.length > 0),
  );
  return {
    visual_image: rest.at(-1) ?? null,
    visual_images_history: rest.length ? JSON.stringify(rest) : null,
    ...(!rest.length && { visual_engine: null }),
    ...(kept.length < entries.length && { content: JSON.stringify(Object.fromEntries(kept)) }),
  };
}

export async function deleteRecordImage(record: ResearchRecord): Promise<void> {
  const t = pickTexts(libraryTexts);
  if (
    !(await showConfirmDialog({
      title: record.query,
      message: t.image.deleteConfirm,
      confirmLabel: pickTexts(bibleTexts).image.delete,
      tone: 'danger',
    }))
  )
    return;
  try {
    await api.updateRecord(record.id, withoutImage(await readRecord(record.id), recordImage(record)));
    notify({ type: 'success', message: fillTextPlaceholders(t.image.deleted, { query: record.query }) });
  } catch (error) {
    await showAlertDialog(`${t.errors.imageDeleteFailed}\n${errorMessage(error)}`);
  }
}
