import { importExchangeTexts } from '../../i18n';
import { importPortableModuleFile, type PortableImportResult, portableModulesInArchive } from '../../modules';
import { hasEnding } from '../../modules/engine';
import {
  errorMessage,
  fillTextPlaceholders as fill,
  hasWorkers,
  type PickedModuleSource,
  pickTexts,
  readPickedPortableModuleFile,
  type Words,
  waitUntilAppUnlocked,
} from '../../platform';
import { kindLabel } from '../fieldHelp';

export type PortableSource = File | PickedModuleSource;
/** Without a percent the length of the step is unknown. */
type Show = (status: string, percent?: number) => void;

export const PORTABLE_IMPORT_FILE_PATTERN = /\.(kvmodule|zip)$/i;
const WATCHDOG_MS = 600_000;
const NAMED_DUPLICATES = 3;

/** The module files in a ZIP. Its worker may be silent for ten minutes; the time that a module takes to register doesn't count. */
async function* watchedModules(archive: File, show: Show): AsyncGenerator<File> {
  const t = pickTexts(importExchangeTexts);
  if (!hasWorkers()) throw new Error(t.noWorker);
  const stop = new AbortController();
  let watchdog: ReturnType<typeof setTimeout> | undefined;
  const rearm = () => {
    clearTimeout(watchdog);
    watchdog = setTimeout(() => stop.abort(new Error(t.stalled)), WATCHDOG_MS);
  };
  const modules = portableModulesInArchive(archive, {
    signal: stop.signal,
    onProgress(progress) {
      rearm();
      show(
        fill(t.archive[progress.stage], { ...progress }),
        progress.stage === 'extracting' ? progress.percent : undefined,
      );
    },
  });
  try {
    rearm();
    for await (const file of modules) {
      clearTimeout(watchdog);
      yield file;
      rearm();
    }
  } finally {
    clearTimeout(watchdog);
  }
}

const texts = () => pickTexts(importExchangeTexts);

function summaryOf(imported: PortableImportResult[], duplicates: string[]): string {
  const t = texts();
  const [first] = imported;
  const names = duplicates.length <= NAMED_DUPLICATES ? ` · ${duplicates.join(', ')}` : '';
  return [
    imported.length > 1
      ? fill(t.importedMany, { count: imported.length })
      : first &&
        fill(t.importedOne, {
          title: first.title,
          label: kindLabel(first.category),
          format: first.format ? ` · ${first.format.toUpperCase()}` : '',
        }),
    duplicates.length && fill(t.duplicates, { count: duplicates.length, names }),
  ]
    .filter(Boolean)
    .join(' ');
}

/** Installs module files and ZIPs of them, one after another. One that fails never stops the others. */
export async function importPortableSources(
  given: readonly PortableSource[],
  show: Show,
): Promise<{ imported: PortableImportResult[]; message?: Words; error?: Words }> {
  const t = pickTexts(importExchangeTexts);
  const sources = given.filter(({ name }) => PORTABLE_IMPORT_FILE_PATTERN.test(name));
  if (!sources.length) return { imported: [], error: () => texts().none };
  await waitUntilAppUnlocked();
  const [imported, duplicates, failures]: [PortableImportResult[], string[], string[]] = [[], [], []];
  const failing = (name: string) => (error: unknown) =>
    void failures.push(`${name.normalize()}: ${errorMessage(error)}`);
  const install = (file: File) =>
    importPortableModuleFile(file, { onProgress: (stage) => show(`${t.stages[stage]} · ${file.name}`) }).then(
      (result) => (result.skipped ? duplicates.push(file.name.normalize()) : imported.push(result)),
      failing(file.name),
    );
  async function open(source: PortableSource) {
    const file = source instanceof File ? source : await readPickedPortableModuleFile(source);
    for await (const module of hasEnding(file.name, '.zip') ? watchedModules(file, show) : [file])
      await install(module);
  }
  for (const [index, source] of sources.entries()) {
    show(fill(t.preparing, { position: index + 1, total: sources.length, name: source.name }));
    await open(source).catch(failing(source.name));
  }
  const failed = { count: failures.length, failures: failures.join(', ') };
  return {
    imported,
    message: imported.length || duplicates.length ? () => summaryOf(imported, duplicates) : undefined,
    error: failures.length ? () => fill(texts().failed, failed) : undefined,
  };
}
