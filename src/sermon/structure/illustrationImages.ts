import { create } from 'zustand';
import { api, getVellicordApiErrorMessage, type SermonRecord } from '../../api';
import { sermonOutlineTexts } from '../../i18n';
import {
  type Fields,
  imageSaveFailedText,
  isSaveCanceled,
  listOf,
  notify,
  pickTexts,
  sanitizeFilename,
  saveFile,
  showAlertDialog,
  showConfirmDialog,
  textOf,
} from '../../platform';
import { isCancellation } from '../drafting/aiJob';
import { pictureBlob, storablePicture } from '../editor/pictures';
import { displayReference } from '../open/displayForm';
import { withMethodFields } from '../open/methodFields';
import { changeSermon } from '../open/openSermon';
import type { Workspace } from '../open/saveQueue';
import { isPointNamed } from '../outline/pericope';
import { readMainPoints } from '../text/jsonFields';
import { outlinePoints, updateMainPoint } from './mainPoints';

export const DEFAULT_ILLUSTRATION_ENGINE = 'imagen-4.0-generate-001';

/** One picture is drawn at a time. */
export const useIllustrationDrawing = create<{
  drawing: { sermonId: string; pointIndex: number; controller: AbortController } | null;
}>(() => ({ drawing: null }));

export function illustrationImagePrompt(title: string, scene: string, correction = ''): string {
  const prompt = `Ultra-high-definition professional 16:9 cinematic photography of: ${title || 'Biblical sermon illustration'}. Visual Scene Description (Strictly Followed): ${scene}. Style: Biblical historical realism, set strictly in ancient biblical times (ancient Middle East/Israel). Absolutely no modern elements, no modern clothing, no modern architecture or technology. Raw photo, highly detailed textures, 8k resolution, volumetric sacred lighting, sharp focus, comforting atmosphere, cinematic widescreen.`;
  return correction.trim() ? `${prompt}, modified strictly as requested: ${correction.trim()}` : prompt;
}

/** Without a story the picture shows what its passage and the point tell. Empty while there is neither. */
const sceneOf = (sermon: SermonRecord, { illustration, point }: Fields): string =>
  textOf(illustration).trim() ||
  [displayReference(sermon, 'en'), isPointNamed(point) && textOf(point)].filter(Boolean).join(', ');

/** The picture goes to the sermon that asked for it, also when that was closed meanwhile. */
export async function generateIllustrationImage(
  sermon: SermonRecord,
  pointIndex: number,
  { correction, workspace }: { correction?: string; workspace?: Workspace } = {},
): Promise<void> {
  const t = pickTexts(sermonOutlineTexts).image;
  if (useIllustrationDrawing.getState().drawing) return;
  const scene = sceneOf(sermon, outlinePoints(sermon)[pointIndex] ?? {});
  if (!scene) return void showAlertDialog(t.noScene);
  const controller = new AbortController();
  useIllustrationDrawing.setState({ drawing: { sermonId: sermon.id, pointIndex, controller } });
  try {
    const { data } = await api.visualizeTerm(illustrationImagePrompt(sermon.title, scene, correction), controller);
    const picture = await storablePicture(
      data.imageData.startsWith('data:') ? data.imageData : `data:image/png;base64,${data.imageData}`,
    );
    let isTaken = false;
    const take = (now: SermonRecord) => {
      // An outline that was only looked at isn't stored yet.
      const outlined = readMainPoints(now)[pointIndex] ? now : withMethodFields(now);
      const target = outlinePoints(outlined)[pointIndex];
      isTaken = target !== undefined;
      if (!target) return {};
      return updateMainPoint(outlined, pointIndex, {
        illustration_image: picture,
        illustration_images_history: [...listOf(target.illustration_images_history), picture],
        illustration_engine: data.engine || DEFAULT_ILLUSTRATION_ENGINE,
      });
    };
    await changeSermon(sermon.id, take, { workspace });
    // The sermon may be in the trash by now, or have another outline.
    if (isTaken) notify({ type: 'success', message: t.drawn });
  } catch (error) {
    if (!isCancellation(error)) void showAlertDialog(getVellicordApiErrorMessage(error, t.failed));
  } finally {
    useIllustrationDrawing.setState({ drawing: null });
  }
}

export const chooseIllustrationImage = (
  sermonId: string,
  pointIndex: number,
  picture: string | undefined,
): Promise<void> => changeSermon(sermonId, (now) => updateMainPoint(now, pointIndex, { illustration_image: picture }));

export async function deleteIllustrationImage(sermonId: string, pointIndex: number, title: string): Promise<void> {
  const t = pickTexts(sermonOutlineTexts).image;
  if (await showConfirmDialog({ title, message: t.confirmDelete, confirmLabel: t.delete, tone: 'danger' }))
    await chooseIllustrationImage(sermonId, pointIndex, undefined);
}

export async function downloadIllustrationImage(source: string, name: string): Promise<void> {
  try {
    const picture = pictureBlob(source);
    const extension = picture.type === 'image/jpeg' ? 'jpg' : picture.type.replace('image/', '');
    await saveFile(picture, `${sanitizeFilename(`illustration_${name || 'image'}`, 'illustration')}.${extension}`);
  } catch (error) {
    if (!isSaveCanceled(error)) await showAlertDialog(imageSaveFailedText());
  }
}
