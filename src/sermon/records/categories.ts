import { isPhoneShellApp, isPlainObject, parseJsonLoose, trimmedTextOf } from '../../platform';
import { APP_DB, dbQuery, dbRun, moveBrowserSermonsToCategory, newLocalRecordId } from '../../storage';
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
import { SERMONS } from './sermonRow';
import { listSermons, notifyRowsChanged, notifySermonsChanged } from './sermonTables';

const TABLE = 'sermon_categories';
const PREVIOUS_NAMES_KEY = 'sermon_category_previous_names';
export const DEFAULT_SERMON_CATEGORY_NAMES = ['주일예배', '수요예배', '새벽예배', '금요예배', '절기'] as const;

/** Older sermons hold the name of their category in place of its id. */
export const isCategoryIdLike = (text: string): boolean =>
  /^(?:[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}|default-sermon-category-\d+|sermon-\d+-[\da-f]+)$/i.test(text);

interface NamedCategory {
  id: string;
  name: string;
  previous_names?: unknown;
}

/** The category that a sermon's `category` means: by id, by name, or by a name that it once had. */
export function findSermonCategory<T extends NamedCategory>(value: unknown, categories: readonly T[]): T | undefined {
  const wanted = trimmedTextOf(value);
  if (!wanted) return undefined;
  return (
    categories.find(({ id }) => id === wanted) ??
    categories.find(({ name }) => name.trim() === wanted) ??
    categories.find(({ previous_names }) => Array.isArray(previous_names) && previous_names.includes(wanted))
  );
}

export const categoryDisplayName = (value: unknown, categories: readonly NamedCategory[]): string =>
  findSermonCategory(value, categories)?.name ?? trimmedTextOf(value);

/** By category id, oldest first. */
type PreviousNames = Map<string, string[]>;

async function readCategoryPreviousNames(): Promise<PreviousNames> {
  const [row] = await dbQuery(APP_DB.ideaBank, 'SELECT value FROM meta WHERE key = ?', [PREVIOUS_NAMES_KEY]);
  const stored = parseJsonLoose(row?.value);
  return new Map(
    Object.entries(isPlainObject(stored) ? stored : {}).map(([id, names]) => [
      id,
      Array.isArray(names) ? names.filter((name) => typeof name === 'string') : [],
    ]),
  );
}

async function changePreviousNames(change: (names: PreviousNames) => void): Promise<void> {
  const names = await readCategoryPreviousNames();
  const asJson = () => JSON.stringify(Object.fromEntries([...names].filter(([, list]) => list.length)));
  const before = asJson();
  change(names);
  if (asJson() === before) return;
  await dbRun(APP_DB.ideaBank, 'INSERT OR REPLACE INTO meta (key, value) VALUES (?, ?)', [
    PREVIOUS_NAMES_KEY,
    asJson(),
  ]);
}

function forgetPreviousName(names: PreviousNames, forgotten: string): void {
  for (const [id, list] of names)
    names.set(
      id,
      list.filter((name) => name !== forgotten),
    );
}

async function moveSermons(from: readonly string[], to: string | null): Promise<void> {
  if (!isPhoneShellApp()) return moveBrowserSermonsToCategory(from, to);
  await dbRun(APP_DB.sermons, `UPDATE sermons SET category = ? WHERE category IN (${from.map(() => '?')})`, [
    to,
    ...from,
  ]);
}

export const ensureSermonCategories = createCategoryEnsurer(TABLE, {
  idPrefix: 'default-sermon-category',
  names: DEFAULT_SERMON_CATEGORY_NAMES,
  async merge(duplicateId, keptId) {
    await moveSermons([duplicateId], keptId);
    await changePreviousNames((names) => {
      names.set(keptId, [...new Set([keptId, duplicateId].flatMap((id) => names.get(id) ?? []))]);
      names.delete(duplicateId);
    });
    notifySermonsChanged();
  },
});

async function withPreviousNames<Row extends NamedCategory>(rows: readonly Row[]) {
  const names = await readCategoryPreviousNames();
  return rows.map((row) => ({ ...row, previous_names: names.get(row.id) ?? [] }));
}

/** Enough to name these values. Previous names lie in the idea bank, whose media make it slow to open. */
export async function categoriesForNaming(values: readonly unknown[]): Promise<NamedCategory[]> {
  await ensureSermonCategories();
  const rows = await readCategories(TABLE);
  const areKnown = values.every((value) => !trimmedTextOf(value) || findSermonCategory(value, rows));
  return areKnown ? rows : withPreviousNames(rows);
}

export async function getSermonCategories() {
  await ensureSermonCategories();
  const data = (await withPreviousNames(await readCategories(TABLE))).map((row) => ({ ...row, sermon_count: 0 }));
  for (const sermon of await listSermons(SERMONS, 'live')) {
    const category = findSermonCategory(sermon.category, data);
    if (category) category.sermon_count++;
  }
  return { data };
}

/** Another category is about to get this name: the sermons that hold it stay with the one that had it, by its id. */
async function keepSermonsOfPreviousName(name: string, ownId?: string): Promise<void> {
  const [holder] = [...(await readCategoryPreviousNames())].find(([, names]) => names.includes(name)) ?? [];
  if (!holder || holder === ownId) return;
  await moveSermons([name], holder);
  notifySermonsChanged();
}

export async function addSermonCategory(name: string) {
  await ensureSermonCategories();
  await keepSermonsOfPreviousName(name.trim());
  const category = await appendCategory(TABLE, newLocalRecordId('sermon'), name.trim());
  await changePreviousNames((names) => forgetPreviousName(names, category.name));
  notifyRowsChanged(SERMONS);
  return { data: category };
}

/** No sermon is rewritten: those that hold the old name find the category through its previous names. */
export async function renameSermonCategory(id: string, newName: string) {
  const category = await requireCategory(TABLE, id);
  const [oldName, name] = [category.name.trim(), newName.trim()];
  await refuseTakenName(TABLE, name, id);
  await keepSermonsOfPreviousName(name, id);
  await setCategoryName(TABLE, id, name);
  if (oldName !== name) {
    await changePreviousNames((names) => {
      forgetPreviousName(names, name);
      forgetPreviousName(names, oldName);
      names.set(id, [...(names.get(id) ?? []), oldName]);
    });
  }
  notifyRowsChanged(SERMONS);
  return { data: { ...category, name } };
}

export async function deleteSermonCategory(id: string) {
  const categories = await readCategories(TABLE);
  const previous = (await readCategoryPreviousNames()).get(id) ?? [];
  const ownNames = [categories.find((each) => each.id === id)?.name ?? '', ...previous].filter(
    (name) => name && !categories.some((other) => other.id !== id && other.name === name),
  );
  // The sermons first: when that fails, their category is still there.
  await moveSermons([id, ...ownNames], null);
  await removeCategory(TABLE, id);
  await changePreviousNames((names) => names.delete(id));
  notifySermonsChanged();
  return { data: { success: true } };
}

export const reorderSermonCategories = (ids: readonly string[]) => reorderCategories(TABLE, ids);
