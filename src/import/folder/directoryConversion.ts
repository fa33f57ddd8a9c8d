/*
 * Imports the scanned items in order and reports how each went. A resource file goes to
 * `convertPortableFile`, any other source to `importModule` with the values of its row. Each
 * outcome, thrown errors included, lands in one list, from which the codes and counts are worked
 * out at the end.
 */
import { isPortableModuleName } from '../../modules';
import { isImportModuleKind, type UserImportProgress } from '../../modules/engine';
import { errorMessage } from '../../platform';
import { convertPortableFile } from '../exchange/portableFile';
import { importModule, type ModuleImportOptions, type ModuleImportResult } from '../pipeline';
import type { DirectoryImportItem } from './directoryScan';

interface BatchOptions extends Pick<ModuleImportOptions, 'language' | 'license_name' | 'signal'> {
  /** `percent` is that of the whole batch. */
  onProgress?(progress: { current: number; title: string; percent: number; file: UserImportProgress }): void;
}

/** One after another, each under the code in its row. One that fails doesn't stop the others; cancelling does. */
export async function convertDirectoryItems(
  items: readonly DirectoryImportItem[],
  { onProgress, ...shared }: BatchOptions = {},
) {
  const results: { item: DirectoryImportItem; result: ModuleImportResult }[] = [];
  for (const [index, item] of items.entries()) {
    // Cancelling keeps what was finished: the results so far are still returned, and items not
    // reached appear in no count.
    if (shared.signal?.aborted) break;
    const { code, title, category, description } = item;
    try {
      // Neither the row's values, the signal nor the progress callback are passed on here, so such
      // an item reports no progress.
      if (isPortableModuleName(item.unit.source.label)) {
        results.push({ item, result: await convertPortableFile(item.unit.source) });
        continue;
      }
      const result = await importModule(item.unit.source, {
        ...shared,
        code,
        title,
        category: isImportModuleKind(category) ? category : undefined,
        description: description.trim(),
        // Every item has an equal share of the batch. The third of four at 50 percent gives (2 *
        // 100 + 50) / 4 = 62.5, shown as 63.
        onProgress: (file) =>
          onProgress?.({
            current: index + 1,
            title,
            file,
            percent: Math.round((index * 100 + file.percent) / items.length),
          }),
      });
      results.push({ item, result });
    } catch (error) {
      // An error after cancelling isn't a failure of the item, so it is dropped; the check at the
      // top then ends the loop.
      if (!shared.signal?.aborted) results.push({ item, result: { ok: false, code, error: errorMessage(error) } });
    }
  }
  // A skipped import is `ok` but adds no code. With five results, three codes and one failure, one
  // remains as skipped.
  const codes = results.flatMap(({ result }) => (result.ok && !result.skipped ? result.code : []));
  const failCount = results.filter(({ result }) => !result.ok).length;
  return {
    results,
    codes,
    successCount: codes.length,
    skippedCount: results.length - codes.length - failCount,
    failCount,
  };
}
