import { startOfText } from '../../../ai';
import { api, getVellicordApiErrorMessage } from '../../../api';
import { bibleTexts, studyGuideTexts } from '../../../i18n';
import { parseContentJson, readRecord } from '../../../library/records';
import {
  collapseSpaces,
  errorMessage,
  fillTextPlaceholders,
  isAbortError,
  isPlainObject,
  notify,
  pickTexts,
  removeHtmlTags,
  showConfirmDialog,
  taskQueue,
} from '../../../platform';
import { isGeneralTitle } from '../../../reader';
import { formatPassageReferenceForLanguage } from '../../../scripture/references';
import { readPassage } from '../passageReading';
import { type Analysis, type AnalysisIllustration, parseSavedAnalysis } from '../savedStudies';
import { changeAnalysis, followRecord, type OpenAnalysis, useDeepAnalysis } from './deepAnalysis';

const { getState, setState } = useDeepAnalysis;

const STYLE =
  'Style: Biblical historical realism, set strictly in ancient biblical times (ancient Middle East/Israel). Absolutely no modern elements, no modern clothing, no modern architecture. Strictly photo-only, raw photography, highly detailed textures, 8k resolution, volumetric sacred lighting, sharp focus, cinematic widescreen. CRITICAL REQUIREMENT: The image must be purely pictorial and artistic. Absolutely no text, no words, no letters, no characters, no symbols, no labels, no speech bubbles, no diagrams, no watermarks, no signatures, and no overlay UI elements are allowed in the image.';

/** Some services draw nothing for more than 4,000 characters, of which the rest of the prompt takes a part. */
const MOST_CONTEXT = 3000;

function picturePrompt({ range }: Analysis, { title, content }: AnalysisIllustration, correction: string): string {
  const passage = readPassage(range);
  const reference = passage ? formatPassageReferenceForLanguage(passage, 'en') : range;
  const scene = isGeneralTitle(title) ? reference : `${title} (${reference})`;
  const context = startOfText(collapseSpaces(removeHtmlTags(content, ' ')), MOST_CONTEXT);
  return `Ultra-high-definition professional 16:9 cinematic photography of the biblical scene: "${scene}". Detailed context: "${context}". ${STYLE}${correction && `, modified strictly as requested: ${correction}`}`;
}

type Change = (illustration: AnalysisIllustration) => AnalysisIllustration;

const withChange = (result: Analysis, index: number, change: Change): Analysis => ({
  ...result,
  illustrations: result.illustrations.map((each, at) => (at === index ? change(each) : each)),
});

const showChange = (id: string, index: number, change: Change) =>
  changeAnalysis(id, ({ result }) => ({ result: withChange(result, index, change) }));

const oneChangeAtATime = taskQueue();

/**
 * Changes an illustration in the record as it is stored now, whatever the screen shows by then; the record keeps its
 * passage and its type. False for an analysis that has no record: then only the screen has the change.
 */
const changeIllustration = ({ id, isStored }: OpenAnalysis, index: number, change: Change): Promise<boolean> =>
  oneChangeAtATime(async () => {
    if (!isStored && !getState().open.some((each) => each.id === id && each.isStored)) {
      showChange(id, index, change);
      return false;
    }
    const record = await readRecord(id);
    const [stored, result] = [parseContentJson(record.content), parseSavedAnalysis(record)];
    if (!result || !isPlainObject(stored)) throw new Error(pickTexts(studyGuideTexts).history.nothingSaved);
    // Older records carry the first picture themselves. It is in the content from now on, or gone.
    const hasHandedOver =
      Boolean(record.visual_image) && (index === 0 || record.visual_image === result.illustrations[0]?.visual_image);
    await api.updateRecord(id, {
      content: JSON.stringify({ ...stored, ...withChange(result, index, change) }),
      ...(hasHandedOver && { visual_image: null, visual_images_history: null, visual_engine: null }),
    });
    await followRecord(id);
    return true;
  });

export async function generateIllustrationImage(analysis: OpenAnalysis, index: number, correction = ''): Promise<void> {
  const illustration = analysis.result.illustrations[index];
  if (!illustration || getState().drawing) return;
  const { notify: news, image } = pickTexts(bibleTexts);
  const drawing = { id: analysis.id, index, controller: new AbortController() };
  const { signal } = drawing.controller;
  setState({ drawing });
  try {
    const { data } = await api.visualizeTerm(picturePrompt(analysis.result, illustration, correction.trim()), {
      signal,
    });
    const addPicture: Change = (before) => {
      const earlier = [...(before.visual_images_history ?? []), before.visual_image ?? ''].filter(Boolean);
      return {
        ...before,
        visual_image: data.imageData,
        visual_images_history: [...new Set([...earlier, ...data.images])],
        visual_engine: data.engine,
      };
    };
    const isStored = await changeIllustration(analysis, index, addPicture).catch((error) => {
      console.warn('[bible] the picture was not stored', error);
      showChange(analysis.id, index, addPicture);
      return false;
    });
    if (isStored)
      notify({
        type: 'success',
        title: news.imageDone,
        message: fillTextPlaceholders(news.imageDoneMessage, { title: illustration.title }),
      });
    else notify({ type: 'warning', message: pickTexts(studyGuideTexts).analysis.pictureNotStored });
  } catch (error) {
    if (!signal.aborted && !isAbortError(error))
      notify({
        type: 'error',
        title: news.imageFailed,
        message: getVellicordApiErrorMessage(error, image.generateFailed),
      });
  } finally {
    if (getState().drawing === drawing) setState({ drawing: null });
  }
}

export async function chooseIllustrationImage(
  analysis: OpenAnalysis,
  index: number,
  visual_image: string,
): Promise<void> {
  await changeIllustration(analysis, index, (before) => ({ ...before, visual_image })).catch((error) =>
    notify({ type: 'error', message: errorMessage(error) }),
  );
}

export const typeCorrection = (id: string, index: number, text: string): void =>
  changeAnalysis(id, ({ corrections }) => ({ corrections: { ...corrections, [index]: text } }));

/** The picture goes for good, with all its candidates. */
export async function deleteIllustrationImage(analysis: OpenAnalysis, index: number): Promise<void> {
  const { notify: news, image } = pickTexts(bibleTexts);
  const { title, visual_images_history = [] } = analysis.result.illustrations[index] ?? {};
  const count = visual_images_history.length;
  const message = count > 1 ? fillTextPlaceholders(image.deleteAllConfirm, { count }) : image.deleteConfirm;
  if (!(await showConfirmDialog({ title, message, confirmLabel: image.delete, tone: 'danger' }))) return;
  try {
    await changeIllustration(
      analysis,
      index,
      ({ visual_image, visual_images_history, visual_engine, image_resolution, ...rest }) => rest,
    );
    typeCorrection(analysis.id, index, '');
    notify({ type: 'success', title: news.imageDeleted, message: news.imageDeletedMessage });
  } catch (error) {
    notify({
      type: 'error',
      title: pickTexts(studyGuideTexts).analysis.pictureNotDeleted,
      message: errorMessage(error),
    });
  }
}
