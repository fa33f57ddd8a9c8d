import { type Cancelable, CodedError, chooseImageAspectRatio, pickLocaleText } from '../../platform';
import { mobileIllustrationStore as illustrations, mobileResearchRecordStore as records } from '../../storage';
import { del, get, onDeviceOr, post, put } from '../backend/client';
import { generateImageWithVellicord } from '../cloud/ai/aiMedia';
import { type AiTaskOptions, answersOf, type IllustrationRequest } from '../localAnswers';

const aiTasks = answersOf('aiTasks');

const noPicture = { visual_image: null, visual_images_history: null, visual_engine: null };

/** Makes a picture of a term, in the shape that the user chooses. Nothing is saved. */
async function visualizeTerm(term: string, { signal }: Cancelable = {}) {
  const aspectRatio = await chooseImageAspectRatio();
  if (!aspectRatio) throw new DOMException('canceled', 'AbortError');
  const prompt = term.trim();
  if (!prompt)
    throw new CodedError(
      'IMAGE_PROMPT_EMPTY',
      pickLocaleText('이미지 설명이 비어 있습니다.', 'The image description is empty.'),
    );
  const imageData = await generateImageWithVellicord(prompt, { signal, aspectRatio });
  return { data: { imageData, images: [imageData], engine: 'vellicord', savedToRecord: false } };
}

async function generateImage(prompt: string, aspectRatio = '16:9', { signal }: Cancelable = {}) {
  const imageBase64 = await generateImageWithVellicord(prompt, { signal, aspectRatio });
  return { data: { imageBase64, images: [imageBase64], engine: 'vellicord' } };
}

/** The answer was paid for: it is given also when the history can't keep it, which `isStored` tells. */
async function searchIllustrationMaterials(request: IllustrationRequest, options?: AiTaskOptions) {
  const answer = await aiTasks.generateIllustrationMaterials(request, options);
  try {
    await illustrations.saveIllustrationSearch(request, answer.data);
    return { ...answer, isStored: true };
  } catch (error) {
    console.warn('[illustrations] the search was not stored', error);
    return { ...answer, isStored: false };
  }
}

const searches = '/illustration-materials/records';

/** What the user looked up, had written or had drawn. */
export const recordOperations = {
  getRecords: onDeviceOr(records.getRecords, (type) => get('/records', { type })),
  getRecordDetails: onDeviceOr(records.getRecordDetails, (id) => get(`/records/${id}`)),
  saveRecord: onDeviceOr(records.saveRecord, (record) => post('/research/save', record)),
  updateRecord: onDeviceOr(records.updateRecord, (id, fields) => put(`/records/${id}`, fields)),
  deleteRecord: onDeviceOr(records.deleteRecord, (id) => del(`/records/${id}`)),
  deleteRecords: onDeviceOr(records.deleteRecords, (ids) => del('/records', { ids })),
  restoreRecord: onDeviceOr(
    (id: string) => records.restoreRecords([id]),
    (id) => post(`/records/${id}/restore`),
  ),
  getLibraryRecordTrash: onDeviceOr(records.getDeletedRecords, () => get('/library/records/trash')),
  restoreLibraryRecords: onDeviceOr(records.restoreRecords, (ids) => post('/library/records/restore', { ids })),
  permanentlyDeleteLibraryRecords: onDeviceOr(records.permanentlyDeleteRecords, (ids) =>
    del('/library/records/permanent', { ids }),
  ),
  /** The record stays, without its picture. */
  deleteVisualImage: onDeviceOr(
    (id: string) => records.updateRecord(id, noPicture),
    (id) => del(`/ai/visualize/${id}`),
  ),
  visualizeTerm,
  generateImage,

  searchIllustrationMaterials,
  getIllustrationMaterialRecords: onDeviceOr(
    () => illustrations.getIllustrationRecords(),
    () => get(searches),
  ),
  getIllustrationMaterialTrash: onDeviceOr(
    () => illustrations.getIllustrationRecords(true),
    () => get(`${searches}/trash`),
  ),
  getIllustrationMaterialRecord: onDeviceOr(illustrations.getIllustrationRecord, (id) => get(`${searches}/${id}`)),
  deleteIllustrationMaterialRecord: onDeviceOr(illustrations.deleteIllustrationRecord, (id) =>
    del(`${searches}/${id}`),
  ),
  restoreIllustrationMaterialRecord: onDeviceOr(illustrations.restoreIllustrationRecord, (id) =>
    post(`${searches}/${id}/restore`),
  ),
  permanentlyDeleteIllustrationMaterialRecords: onDeviceOr(illustrations.permanentlyDeleteIllustrationRecords, (ids) =>
    del(`${searches}/permanent`, { ids }),
  ),
};
