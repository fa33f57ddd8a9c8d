import type { Cancelable } from '../../platform';
import { backendOnly, del, get, onDeviceOr, patch, post, put } from '../backend/client';
import { answersOf } from '../localAnswers';
import { ostrelDrafts, pellisandDrafts } from './draftStores';

const sermons = answersOf('sermons');
const analysed = answersOf('analysisSermons');
const writing = answersOf('sermonWriting');
const aiTasks = answersOf('aiTasks');
const methods = answersOf('preachingMethods');

/** The name of the running sermon generation among the backend's tasks. */
export const SERMON_GENERATION_TASK = 'Sermon Generation';

/** The sermons that the user writes. */
const ownSermons = {
  getSermons: onDeviceOr(sermons.getSermons, () => get('/sermons')),
  getSermonsForStats: onDeviceOr(sermons.getSermonsForStats, () => get('/sermons')),
  searchSermons: onDeviceOr(sermons.searchSermons, (q, field = 'all') => get('/sermons/search', { q, field })),
  getSermon: onDeviceOr(sermons.getSermon, (id) => get(`/sermons/${id}`)),
  saveSermon: onDeviceOr(sermons.saveSermon, (sermon) => post('/sermons', sermon)),
  deleteSermon: onDeviceOr(sermons.deleteSermon, (id) => del(`/sermons/${id}`)),
  bulkDeleteSermons: onDeviceOr(sermons.bulkDeleteSermons, (ids) => post('/sermons/bulk-delete', { ids })),
  restoreSermon: onDeviceOr(sermons.restoreSermon, (id) => post(`/sermons/${id}/restore`)),
  getSermonCategories: onDeviceOr(sermons.getSermonCategories, () => get('/sermons/categories')),
  addSermonCategory: onDeviceOr(sermons.addSermonCategory, (name) => post('/sermons/categories', { name })),
  reorderSermonCategories: onDeviceOr(sermons.reorderSermonCategories, (orderedIds) =>
    put('/sermons/categories/reorder', { orderedIds }),
  ),
  renameSermonCategory: onDeviceOr(sermons.renameSermonCategory, (id, name) =>
    patch(`/sermons/categories/${id}`, { name }),
  ),
  deleteSermonCategory: onDeviceOr(sermons.deleteSermonCategory, (id) => del(`/sermons/categories/${id}`)),
  importHwpxPaths: backendOnly((paths: readonly string[]) => post('/sermons/import-hwpx-paths', { paths })),
  importHwpxDirectory: backendOnly((directoryPath: string, { signal }: Cancelable = {}) =>
    post('/sermons/import-hwpx-directory', { directoryPath }, { signal }),
  ),
};

/** Finished manuscripts that were analysed. */
const analysedSermons = {
  getAnalysisSermons: onDeviceOr(analysed.getAnalysisSermons, () => get('/sermon-analysis')),
  getAnalysisSermon: onDeviceOr(analysed.getAnalysisSermon, (id) => get(`/sermon-analysis/${id}`)),
  saveAnalysisSermon: onDeviceOr(analysed.saveAnalysisSermon, (sermon) => post('/sermon-analysis', sermon)),
  deleteAnalysisSermon: onDeviceOr(analysed.deleteAnalysisSermon, (id) => del(`/sermon-analysis/${id}`)),
  bulkDeleteAnalysisSermons: onDeviceOr(analysed.bulkDeleteAnalysisSermons, (ids) =>
    post('/sermon-analysis/bulk-delete', { ids }),
  ),
  restoreAnalysisSermon: onDeviceOr(analysed.restoreAnalysisSermon, (id) => post(`/sermon-analysis/${id}/restore`)),
  getDeletedAnalysisSermons: onDeviceOr(analysed.getDeletedAnalysisSermons, () => get('/trash/sermon-analysis')),
  getAnalysisSermonCategories: onDeviceOr(analysed.getAnalysisSermonCategories, () =>
    get('/sermon-analysis/categories'),
  ),
  addAnalysisSermonCategory: onDeviceOr(analysed.addAnalysisSermonCategory, (name) =>
    post('/sermon-analysis/categories', { name }),
  ),
  reorderAnalysisSermonCategories: onDeviceOr(analysed.reorderAnalysisSermonCategories, (orderedIds) =>
    put('/sermon-analysis/categories/reorder', { orderedIds }),
  ),
  renameAnalysisSermonCategory: onDeviceOr(analysed.renameAnalysisSermonCategory, (id, name) =>
    patch(`/sermon-analysis/categories/${id}`, { name }),
  ),
  deleteAnalysisSermonCategory: onDeviceOr(analysed.deleteAnalysisSermonCategory, (id) =>
    del(`/sermon-analysis/categories/${id}`),
  ),
  importAnalysisHwpxDirectory: backendOnly((directoryPath: string, { signal }: Cancelable = {}) =>
    post('/sermon-analysis/import-hwpx-directory', { directoryPath }, { signal }),
  ),
};

/** Writing with the AI, which runs in the app whether there is a backend or not. */
const sermonWriting = {
  SERMON_GENERATION_TASK,
  generateSermon: writing.generateSermon,
  getSermonGenerationEnginePlan: async () => ({ data: {} }),
  getSermonGenerationEngineStatus: onDeviceOr(
    async () => ({ data: await writing.readGenerationProgress() }),
    () => get('/sermons/generate/engine-status'),
  ),
  /** A generation on this device is ended by the signal that it was started with. */
  cancelSermonGeneration: onDeviceOr(
    async () => ({ data: { success: true } }),
    () => post('/sermons/generate/cancel'),
  ),
  summarizeSermon: aiTasks.summarizeSermon,
  chatSermons: aiTasks.chatSermons,
  chatAnalysisSermons: aiTasks.chatSermons,
  analyzeSermonManuscript: writing.analyzeSermonManuscript,
  reviseAnalysisSermon: writing.reviseAnalysisSermon,
  convertAnalysisSermon: writing.convertAnalysisSermon,
};

/** The two preaching methods with their drafts. */
const preachingMethods = {
  analyzeOstrelBigIdea: methods.analyzeOstrelBigIdea,
  validateOstrelBigIdea: methods.validateOstrelBigIdea,
  approveOstrelBigIdea: methods.approveOstrelBigIdea,
  evaluateOstrelSermon: methods.evaluateOstrelSermon,
  listOstrelResearchDrafts: onDeviceOr(ostrelDrafts.list, (filter) => get('/sermons/ostrel/drafts', filter)),
  getOstrelResearchDraft: onDeviceOr(ostrelDrafts.get, (id) => get(`/sermons/ostrel/drafts/${id}`)),
  saveOstrelResearchDraft: onDeviceOr(ostrelDrafts.save, (draft) => post('/sermons/ostrel/drafts', draft)),
  deleteOstrelResearchDraft: onDeviceOr(ostrelDrafts.delete, (id) => del(`/sermons/ostrel/drafts/${id}`)),

  analyzePellisandPericope: methods.analyzePellisandPericope,
  validatePellisandPericope: methods.validatePellisandPericope,
  approvePellisandPericope: methods.approvePellisandPericope,
  evaluatePellisandSermon: methods.evaluatePellisandSermon,
  listPellisandResearchDrafts: onDeviceOr(pellisandDrafts.list, (filter) => get('/sermons/pellisand/drafts', filter)),
  getPellisandResearchDraft: onDeviceOr(pellisandDrafts.get, (id) => get(`/sermons/pellisand/drafts/${id}`)),
  savePellisandResearchDraft: onDeviceOr(pellisandDrafts.save, (draft) => post('/sermons/pellisand/drafts', draft)),
  deletePellisandResearchDraft: onDeviceOr(pellisandDrafts.delete, (id) => del(`/sermons/pellisand/drafts/${id}`)),
  getPellisandTestPericopes: onDeviceOr(methods.getPellisandTestPericopes, () =>
    get('/sermons/pellisand/test-pericopes'),
  ),
  validatePellisandAnalysis: onDeviceOr(methods.validatePellisandAnalysis, (request) =>
    post('/sermons/pellisand/validate-analysis', request),
  ),
};

export const sermonOperations = { ...ownSermons, ...analysedSermons, ...sermonWriting, ...preachingMethods };
