// Making a backup of this device.
import { backupTexts } from '../../i18n';
import { type Cancelable, getDeviceLabel, pickTexts } from '../../platform';
import { saveEverything } from '../../shell';
import { inArchiveWorker } from '../archive/archiveWorker';
import type { BuiltArchive } from '../archive/buildArchive';
import { BACKUP_RECORD_STORES, BIBLE_EDIT_LISTS, type Gathered, type LeftOutOfBackup } from '../archive/content';
import { type BackupReport, REPORT_HEADER } from '../archive/report';
import { requireRecoveryKey } from '../archive/sealedFile';
import { type CountedContent, isBackupSummaryEmpty, summarizeContent } from '../archive/summary';
import { runExclusiveBackupTask } from './guard';
import type { BackupOptions } from './section';
import { SECTIONS } from './sections';
import { decks } from './settings';

export async function gatherContent(options: BackupOptions = {}, leftOut: LeftOutOfBackup = {}): Promise<Gathered> {
  const gathered: Gathered = {
    databases: {},
    stores: {},
    pictureTimes: [],
    dictionaryImages: [],
    local: {},
    extras: { settings: {}, tables: {} },
    bibleEdits: { 'bible-overrides': [], 'bible-text-edits': [], 'bible-edit-tombs': [] },
    modules: [],
    books: [],
    leftOut,
  };
  for (const [done, section] of SECTIONS.entries()) {
    options.signal?.throwIfAborted();
    // Sealing the whole comes after them.
    options.onProgress?.(done / (SECTIONS.length + 1));
    await section.read(gathered, options);
  }
  options.onProgress?.(SECTIONS.length / (SECTIONS.length + 1));
  return gathered;
}

function build(gathered: Gathered, key: string | null, { signal, withMac }: Cancelable & { withMac?: boolean }) {
  const order = { gathered, key, withMac, deviceLabel: getDeviceLabel().trim().slice(0, 80) };
  const transfer = Object.values(gathered.databases).map(({ buffer }) => buffer as ArrayBuffer);
  return inArchiveWorker('build', order, { signal, transfer });
}

function reportOf({ modules, books }: Gathered, built: BuiltArchive, isSealed: boolean): BackupReport {
  const { leftOut, hasDesktopCopy, summary } = built;
  const names = [
    // Nothing writes the two other databases; to call "library" included would promise the books.
    'sermons',
    'idea-bank',
    ...BACKUP_RECORD_STORES,
    ...BIBLE_EDIT_LISTS,
    ...(modules.length ? ['imported-modules'] : []),
    ...(books.length ? ['books'] : []),
    ...(hasDesktopCopy ? ['sermons.db', 'sermon_analysis.db', 'research.db', 'illustration.db'] : []),
  ];
  const noCopy = isSealed || hasDesktopCopy ? [] : [{ name: 'desktop-compat', included: false, missing: true }];
  const isIncluded = (name: string) => !(name === 'generated-images' && leftOut.generatedImages && !summary.images);
  return {
    databases: [...names.map((name) => ({ name, included: isIncluded(name) })), ...noCopy],
    vaults: [],
    mediaIncluded: isIncluded('generated-images'),
    warnings: [pickTexts(backupTexts).noSecrets],
    leftOut,
  };
}

const backUpByHand = (key: string | null, options: BackupOptions) =>
  runExclusiveBackupTask(async () => {
    const unsaved = await saveEverything().then(
      () => ({}),
      () => ({ unsavedInput: 1 }),
    );
    const gathered = await gatherContent(options, unsaved);
    const built = await build(gathered, key, options);
    const report = reportOf(gathered, built, key !== null);
    return { ...built, headers: { [REPORT_HEADER]: encodeURIComponent(JSON.stringify(report)) } };
  });

export const createPlainBackup = (options: BackupOptions = {}) => backUpByHand(null, options);

export const exportEncryptedBackup = async (key: string, options: BackupOptions = {}) =>
  backUpByHand(requireRecoveryKey(key), options);

/** For automatic backups: with the MAC by which unchanged content is known. */
export const prepareEncryptedBackup = (key: string, { signal }: Cancelable = {}): Promise<BuiltArchive> =>
  runExclusiveBackupTask(async () =>
    build(await gatherContent({ signal }), requireRecoveryKey(key), { signal, withMac: true }),
  );

/** Ends at the first kind of work that is found: the slides, whose keys are the quickest to read, or another. */
export async function isDeviceEmpty(): Promise<boolean> {
  for (const section of [decks, ...SECTIONS]) {
    const counted: CountedContent = { sqlite: {}, stores: {}, bibleEdits: [], local: {}, books: 0 };
    try {
      await section.count?.(counted);
    } catch {
      // What can't be read may be work.
      return false;
    }
    if (!isBackupSummaryEmpty(summarizeContent(counted))) return false;
  }
  return true;
}
