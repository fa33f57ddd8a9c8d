// Sermons that were analysed or rebuilt from a manuscript. They aren't synced, and name their category by its name.
import type { SermonRecord } from '../../api';
import { sermonRecordTexts } from '../../i18n';
import { type Fields, pickTexts, textOf } from '../../platform';
import { APP_DB, dbRun, newLocalRecordId } from '../../storage';
import {
  appendCategory,
  createCategoryEnsurer,
  readCategories,
  refuseTakenName,
  removeCategory,
  reorderCategories,
  requireCategory,
  setCategoryName,
} from './categoryTable';
import { ANALYSIS_SERMONS, mergeForSave, replaceRowStatement } from './sermonRow';
import {
  emptyTrashOf,
  forgetListItem,
  idsOf,
  inTurn,
  listSermons,
  notifyRowsChanged,
  notifySermonsChanged,
  readStored,
  setTrashTime,
} from './sermonTables';

const CATEGORIES = 'analysis_categories';
export const DEFAULT_ANALYSIS_CATEGORY_NAMES = ['강해설교', '장례', '결혼', '감사', '성탄', '부활', '기타'] as const;
/** The kinds of work that a record's `category` names. The user's own grouping is `classification`. */
export const RESERVED_ANALYSIS_CATEGORY_NAMES: readonly string[] = [
  '설교분석',
  '대지 재구성',
  '원포인트 재구성',
  '가져온 원고',
];

const newAnalysisId = () => newLocalRecordId('analysis');

const ensureAnalysisCategories = createCategoryEnsurer(CATEGORIES, {
  idPrefix: 'default-analysis-category',
  names: DEFAULT_ANALYSIS_CATEGORY_NAMES,
});

export async function getAnalysisSermons() {
  await ensureAnalysisCategories();
  return { data: await listSermons(ANALYSIS_SERMONS, 'live') };
}

export async function getAnalysisSermon(id: string) {
  const record = await readStored(ANALYSIS_SERMONS, id);
  if (!record || record.deleted_at) throw new Error(pickTexts(sermonRecordTexts).analysisNotFound);
  return { data: record };
}

/** Writes a record of a backup as it is, without a time stamp or news. */
export async function importLegacyAnalysisSermon(record: Fields): Promise<void> {
  const { sql, params } = replaceRowStatement(record, ANALYSIS_SERMONS);
  await dbRun(APP_DB.sermons, sql, params);
  forgetListItem(ANALYSIS_SERMONS, textOf(record.id));
}

export async function saveAnalysisSermon(input: Partial<SermonRecord>) {
  const id = textOf(input.id) || newAnalysisId();
  await inTurn(ANALYSIS_SERMONS, id, async () => {
    await ensureAnalysisCategories();
    const stored = await readStored(ANALYSIS_SERMONS, id);
    if (stored?.deleted_at && input.restore !== true)
      throw new Error(pickTexts(sermonRecordTexts).restoreAnalysisFirst);
    await importLegacyAnalysisSermon(mergeForSave(stored, input, id, new Date().toISOString()));
  });
  notifyRowsChanged(ANALYSIS_SERMONS, [id]);
  return { data: { success: true, id } };
}

/** Gives the number of records that moved. */
async function move(ids: readonly string[], trashTime: string | null): Promise<number> {
  const moved: string[] = [];
  for (const id of new Set(ids)) {
    if (await inTurn(ANALYSIS_SERMONS, id, () => setTrashTime(ANALYSIS_SERMONS, id, trashTime))) moved.push(id);
  }
  if (moved.length) notifyRowsChanged(ANALYSIS_SERMONS, moved);
  return moved.length;
}

export const bulkDeleteAnalysisSermons = async (ids: readonly string[]) => ({
  data: { success: true, deleted: await move(ids, new Date().toISOString()), requested: ids.length },
});
export const deleteAnalysisSermon = async (id: string) => ({
  data: { success: (await move([id], new Date().toISOString())) > 0 },
});
export const restoreAnalysisSermon = async (id: string) => ({ data: { success: (await move([id], null)) > 0 } });

export const getDeletedAnalysisSermons = async () => ({ data: await idsOf(ANALYSIS_SERMONS, 'trashed') });
export const emptyAnalysisSermonTrash = () => emptyTrashOf(ANALYSIS_SERMONS);

export async function getAnalysisSermonCategories() {
  const { data: records } = await getAnalysisSermons();
  const data = (await readCategories(CATEGORIES)).map((category) => ({
    ...category,
    sermon_count: records.filter(({ classification }) => classification === category.name).length,
  }));
  return { data };
}

function validateAnalysisCategoryName(given: string): string {
  const name = given.trim();
  if (!name || RESERVED_ANALYSIS_CATEGORY_NAMES.includes(name))
    throw new Error(pickTexts(sermonRecordTexts).categoryNameRefused);
  return name;
}

export async function addAnalysisSermonCategory(name: string) {
  await ensureAnalysisCategories();
  const wanted = validateAnalysisCategoryName(name);
  await refuseTakenName(CATEGORIES, wanted);
  const category = await appendCategory(CATEGORIES, newAnalysisId(), wanted);
  notifyRowsChanged(ANALYSIS_SERMONS);
  return { data: { success: true, ...category } };
}

const reclassify = (from: string, to: string | null) =>
  dbRun(APP_DB.sermons, 'UPDATE analysis_sermons SET classification = ? WHERE classification = ?', [to, from]);

export async function renameAnalysisSermonCategory(id: string, newName: string) {
  const category = await requireCategory(CATEGORIES, id);
  const name = validateAnalysisCategoryName(newName);
  await refuseTakenName(CATEGORIES, name, id);
  await reclassify(category.name, name);
  await setCategoryName(CATEGORIES, id, name);
  notifySermonsChanged();
  return { data: { success: true, name } };
}

export async function deleteAnalysisSermonCategory(id: string) {
  const category = (await readCategories(CATEGORIES)).find((each) => each.id === id);
  if (!category) return { data: { success: false } };
  await reclassify(category.name, null);
  await removeCategory(CATEGORIES, id);
  notifySermonsChanged();
  return { data: { success: true } };
}

export const reorderAnalysisSermonCategories = (ids: readonly string[]) => reorderCategories(CATEGORIES, ids);
