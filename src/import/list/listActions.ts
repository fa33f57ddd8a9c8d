// What the user can do with imports. Each asks where it must, and answers with what to tell; with nothing when turned down.
import { importListTexts } from '../../i18n';
import {
  deleteStoreUserImport,
  type FailedCleanup,
  type UserImportManageItem as Item,
  permanentlyDeleteRegisteredModules,
  purgeBrokenUserImports,
  restoreRegisteredModules,
  savePortableModuleFile,
  trashRegisteredModules,
  type UserImportDeleteResult,
} from '../../modules';
import { fillTextPlaceholders as fill, hasErrorCode, pickTexts, showConfirmDialog } from '../../platform';
import type { ImportOutcome } from '../useImportScreen';

type Told = Promise<ImportOutcome>;

const NAMED_TITLES = 5;
const texts = () => pickTexts(importListTexts);
const agrees = (message: string, confirmLabel: string) => showConfirmDialog({ message, confirmLabel, tone: 'danger' });
/** Only when all of them are gone: the others are in the list still. */
const goneOf = (items: readonly Item[], count: number) =>
  count === items.length ? items.map(({ code }) => code) : undefined;
const only = (items: readonly Item[]) => (items.length === 1 ? items[0] : undefined);
const named = (failures: readonly FailedCleanup[]) =>
  failures.map(({ title, code, error }) => `${title} (${code})${error ? ` — ${error}` : ''}`).join('; ');

export async function trashImports(items: readonly Item[]): Told {
  const { ask, moveToTrash } = texts();
  const title = only(items)?.title;
  if (!(await agrees(fill(title ? ask.trashOne : ask.trashMany, { title, count: items.length }), moveToTrash)))
    return {};
  const count = await trashRegisteredModules(items);
  return count
    ? {
        message: () => fill(texts().told[title ? 'trashedOne' : 'trashedMany'], { title, count }),
        gone: goneOf(items, count),
      }
    : { error: () => texts().told.notTrashed };
}

export async function restoreImports(items: readonly Item[]): Told {
  const [title, count] = [only(items)?.title, await restoreRegisteredModules(items)];
  return count
    ? {
        message: () => fill(texts().told[title ? 'restoredOne' : 'restoredMany'], { title, count }),
        gone: goneOf(items, count),
      }
    : { error: () => texts().told.notRestored };
}

function describeImportRemoval({ title, code, removed }: UserImportDeleteResult): string {
  const { pieces, told } = texts();
  const gone = [
    removed.resourceRecord && pieces.registration,
    (removed.moduleDb || removed.bundleCache) && pieces.database,
    removed.mainIndex && pieces.index,
    removed.importReports && fill(pieces.reports, { count: removed.importReports }),
  ];
  return fill(told.deletedOne, { title: title || code, pieces: gone.filter(Boolean).join(', ') || pieces.other });
}

async function deleteOne(item: Item): Told {
  const t = texts();
  if (!(await agrees(`${fill(t.ask.deleteOne, { title: item.title })}\n\n${t.ask.forGood}`, t.delete))) return {};
  const result = await deleteStoreUserImport(item);
  if (result.ok) return { message: () => describeImportRemoval(result) };
  const { error, residual, warnings } = result;
  return {
    error: () =>
      [
        error || texts().told.notDeleted,
        residual?.length && `[${residual.join(', ')}]`,
        warnings.length && `(${warnings.join(' · ')})`,
      ]
        .filter(Boolean)
        .join(' '),
  };
}

export async function deleteImports(items: readonly Item[]): Told {
  const one = only(items);
  if (one) return deleteOne(one);
  const { ask, delete: confirmLabel } = texts();
  const titles = items.slice(0, NAMED_TITLES).map(({ title }) => title);
  if (items.length > NAMED_TITLES) titles.push(fill(ask.more, { count: items.length - NAMED_TITLES }));
  if (
    !(await agrees(
      [fill(ask.deleteMany, { count: items.length }), titles.join('\n'), ask.forGood].join('\n\n'),
      confirmLabel,
    ))
  )
    return {};
  const failures: FailedCleanup[] = [];
  for (const item of items) {
    const { ok, error = '' } = await deleteStoreUserImport(item);
    if (!ok) failures.push({ ...item, error });
  }
  const count = items.length - failures.length;
  if (!failures.length) return { message: () => fill(texts().told.deletedMany, { count }) };
  const failed = { count, failed: failures.length, failures: named(failures) };
  return { error: () => fill(texts().told[count ? 'deletedSome' : 'deletedNone'], failed) };
}

export async function emptyImportTrash(items: readonly Item[]): Told {
  const { ask, emptyTrash } = texts();
  if (!(await agrees(fill(ask.emptyTrash, { count: items.length }), emptyTrash))) return {};
  const { removed: count, failed } = await permanentlyDeleteRegisteredModules(items);
  return failed.length
    ? { error: () => fill(texts().told.emptiedSome, { count, failures: failed.join(', ') }) }
    : { message: () => fill(texts().told.emptied, { count }) };
}

export async function cleanUpImports(broken: number): Told {
  const { ask, cleanUp } = texts();
  if (!(await agrees(fill(ask.cleanUp, { count: broken }), cleanUp))) return {};
  const { ok, removed: count, failed } = await purgeBrokenUserImports();
  return ok
    ? { message: () => fill(texts().told[count ? 'cleaned' : 'allReadable'], { count }) }
    : { error: () => fill(texts().told[count ? 'cleanedSome' : 'cleanedNone'], { count, failures: named(failed) }) };
}

export const exportImport = ({ moduleId, code, title }: Item): Told =>
  savePortableModuleFile(moduleId.trim() || code).then(
    ({ filename }) => ({ message: () => fill(texts().told.exportedOne, { title, filename }) }),
    (error) => (hasErrorCode(error, 'EXPORT_CANCELED') ? {} : Promise.reject(error)),
  );
