import { importExchangeTexts, importListTexts } from '../../i18n';
import {
  BROWSER_SAVE_DIALOG_DIRECTORY,
  pickPortableExportDirectory,
  type UserImportManageItem,
  writePortableModuleToDirectory,
} from '../../modules';
import { errorMessage, fillTextPlaceholders as fill, pickTexts } from '../../platform';
import type { ImportOutcome } from '../useImportScreen';

export interface ExportProgress {
  /** With the share of the file that is being written. */
  current: number;
  total: number;
  title: string;
}

const texts = () => pickTexts(importListTexts).told;

/** Writes a module file for each item into a folder that the user chooses. */
export async function exportImports(
  items: readonly UserImportManageItem[],
  show: (progress: ExportProgress) => void,
): Promise<ImportOutcome> {
  const { choosingFolder } = pickTexts(importListTexts);
  const { exportStages } = pickTexts(importExchangeTexts);
  const total = items.length;
  show({ current: 0, total, title: choosingFolder });
  const folder = await pickPortableExportDirectory();
  if (!folder) return { message: () => texts().noFolder };
  const failures: string[] = [];
  for (const [index, { moduleId, code, title }] of items.entries()) {
    show({ current: index, total, title });
    await writePortableModuleToDirectory(moduleId.trim() || code, folder, {
      onProgress: ({ percent, stage }) =>
        show({ current: index + percent / 100, total, title: `${title} · ${exportStages[stage]}` }),
    }).catch((error) => failures.push(`${title}: ${errorMessage(error)}`));
  }
  const count = total - failures.length;
  const failed = { count, failed: failures.length, failures: failures.join(' / ') };
  if (failures.length) return { error: () => fill(texts().exportedSome, failed) };
  const place = () => (folder === BROWSER_SAVE_DIALOG_DIRECTORY ? '' : ` ${fill(texts().exportedTo, { folder })}`);
  return { message: () => fill(texts().exportedMany, { count }) + place() };
}
