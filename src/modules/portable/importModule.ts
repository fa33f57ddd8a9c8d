/*
 * Installs the content of a portable file as a module of the user's own. The file is decoded into
 * a payload, a place is chosen for it (a free code, an existing module to replace, or a skip), and
 * the database bytes are checked in a worker. Then database, row and report are written as one
 * unit that is rolled back on failure. The code and module id are settled before the first write,
 * because the backup is taken under them. The announcement comes after that unit, so trouble there
 * undoes nothing.
 */
import { inWorker, startWorker } from '../../platform';
import { invalidateRegisteredReferenceCache, isCoreBibleCode, unmarkModuleTrashed } from '../../scripture';
import {
  ensureSqliteStorageReady,
  isUserImportResource,
  type ModuleDbStoragePath,
  moduleDbDelete,
  moduleDbExportRawBytes,
  moduleDbHas,
  moduleDbImportRawBytes,
  moduleDbStorageKey,
  type ResourceRecord,
  resolveModuleDbStoragePath,
  sqliteDeleteResource,
  sqliteFlushPersist,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../../storage';
import type { ModuleDbContent } from '../engine/sqlite/outsideModule';
import {
  type DuplicateImportHandler,
  freeImportCode,
  getModuleDuplicatePrompt,
  ownerOfCode,
} from '../intake/importCodes';
import { titleFromFileName } from '../intake/importNaming';
import { presentModule } from '../moduleChanges';
import {
  linkStrongsDictionaryModule,
  parseStrongsDictionaryTag,
  type StrongsDictionaryKind,
} from '../strongsDictionaryLink';
import { attempt } from '../userImportPurge';
import {
  createModuleId,
  isModuleId,
  loadUserImportReportByModuleId,
  menuCategoryLabels,
  purgeUserImportReportsByModuleId,
  saveUserImportReport,
  type UserImportReport,
} from '../userImportReport';
import type { AdoptionJob } from './moduleCheck';
import {
  decodePortableModuleFile,
  explainReadingFailure,
  isPortableModuleName,
  PORTABLE_WORKER_TIMEOUT_MS,
  portableModuleFileName,
} from './portableModuleFile';
import type { PortableModulePayload } from './portablePayload';
import { portableError } from './portableSeal';

/**
 * The first two stages come from importPortableModuleFile; a payload registered directly starts at
 * 'saving-db'.
 */
export type PortableImportStage = 'reading' | 'decrypting' | 'saving-db' | 'saving-metadata' | 'finalizing';

export interface PortableImportResult {
  ok: true;
  moduleId: string;
  code: string;
  title: string;
  category: string;
  format: string | null;
  /**
   * False for a skipped import too.
   */
  replacedExisting: boolean;
  /** The user chose to keep what was there. */
  skipped?: true;
  strongsDictionaryKind?: StrongsDictionaryKind;
}

export interface PortableImportOptions {
  /** Replaces what stands under this code, without asking. */
  replaceCode?: string;
  sourceFileName?: string;
  /** For batches, which flush and notify once at their end. */
  skipFlush?: boolean;
  skipNotify?: boolean;
  /**
   * Awaited, so a slow handler holds the import back. A throw at 'saving-metadata' or 'finalizing'
   * falls inside the write and rolls it back.
   */
  onProgress?(stage: PortableImportStage): unknown;
  onDuplicate?: DuplicateImportHandler;
}

/**
 * The same check in two forms, in a worker or on the page; the page form loads the checker only
 * when it is called.
 */
const adoption = {
  start: () => startWorker('modules/portable/moduleCheck'),
  onPage: async (job: AdoptionJob) => (await import('./moduleCheck')).checkModule(job),
};

/**
 * Where the module will go. For 'replace' the code is that of the module being replaced, which can
 * differ from the code in the file.
 */
interface Place {
  code: string;
  /** For a module that brings none. */
  title: string;
  action: 'add' | 'replace' | 'skip';
}

/** The user's own module that the file would double: under its code, or under its id. */
async function findDouble({
  moduleId,
  resource,
}: PortableModulePayload): Promise<Pick<Place, 'code' | 'title'> | null> {
  const key = moduleDbStorageKey(resource.code);
  const owner = await ownerOfCode(key);
  const byId = await sqliteGetResourceByModuleId(moduleId);
  // The holder of the code goes first: if module A has the file's code and module B its id, A is
  // the double. A match by id counts only for a user import that is not a core Bible.
  const row =
    (owner.kind === 'user' && owner.row) || (byId && isUserImportResource(byId) && !isCoreBibleCode(byId.code) && byId);
  if (row) return { code: row.code, title: row.title.trim() || row.code };
  // The code can be the user's without a row to describe it; the key then serves as title as well.
  return owner.kind === 'user' ? { code: key, title: key } : null;
}

async function placeFor(
  payload: PortableModulePayload,
  { replaceCode, onDuplicate, sourceFileName }: PortableImportOptions,
): Promise<Place> {
  const { code, title } = payload.resource;
  // A replacement code that belongs to the app is passed over, and the file goes through the usual
  // choice below.
  if (replaceCode?.trim() && (await ownerOfCode(replaceCode)).kind !== 'app')
    return { code: moduleDbStorageKey(replaceCode), title: code, action: 'replace' };
  const ask = onDuplicate ?? getModuleDuplicatePrompt();
  // With nobody to ask, no double is looked for and the module gets a free code, so nothing is
  // replaced unasked.
  const double = ask && (await findDouble(payload));
  if (!double) return { code: await freeImportCode(code), title: titleFromFileName(code), action: 'add' };
  const answer = await ask({
    incomingCode: code,
    incomingTitle: title || code,
    existingCode: double.code,
    existingTitle: double.title,
    sourceFileName,
  });
  // Any answer but 'skip' means replace.
  return { ...double, action: answer === 'skip' ? 'skip' : 'replace' };
}

const isFreeModuleId = async (id: string) => isModuleId(id) && !(await sqliteGetResourceByModuleId(id));

function reportOf(
  { moduleId, resource, report }: PortableModulePayload,
  row: ResourceRecord,
  storage: ModuleDbStoragePath,
  content: ModuleDbContent,
) {
  const { category } = row;
  const labels = menuCategoryLabels(category);
  // The file's report describes the origin only if it carries the payload's own id. Otherwise the
  // origin is put together from the resource, though counts in that report still go before the
  // checked ones.
  const origin =
    report?.moduleId === moduleId
      ? report
      : {
          sourceFileName: portableModuleFileName(resource.code),
          menuCategory: category,
          menuCategoryLabelKo: labels.ko,
          menuCategoryLabelEn: labels.en,
          detectedFormat: resource.format ?? 'portable',
          detectedCategory: category,
          verseCount: report?.verseCount ?? content.verseCount,
          entryCount: report?.entryCount ?? content.entryCount,
        };
  // Fields after the spread win over the origin, so id, code, title and storage place are those of
  // this device.
  return {
    ...origin,
    version: 1,
    // Whatever the other device said of it.
    indexedVerseCount: content.verseCount,
    indexedEntryCount: content.entryCount,
    moduleId: row.module_id ?? '',
    status: 'success',
    importedAt: Date.now(),
    registeredCode: row.code,
    registeredTitle: row.title,
    storagePath: storage.path,
    storageKind: storage.kind,
    // It lies on the other computer.
    portableFilePath: undefined,
    portableExportedAt: undefined,
  } satisfies UserImportReport;
}

/** Runs the writes of one module; when one fails, its database, row and report are as they were. */
async function allOrNothing(code: string, moduleId: string, write: () => Promise<void>): Promise<void> {
  // The backup is read before the try block: if reading it fails, nothing has been written and
  // there is nothing to restore. The old database is held in memory until the write is over.
  const row = await sqliteGetResourceByCode(code);
  const report = await loadUserImportReportByModuleId(moduleId);
  const bytes = (await moduleDbHas(code)) ? await moduleDbExportRawBytes(code) : null;
  try {
    await write();
  } catch (error) {
    // What was there is written back, and what was not is deleted. A database without a row has no
    // known category and is restored as 'bible'.
    await attempt('database restore', code, () =>
      bytes ? moduleDbImportRawBytes(code, row?.category ?? 'bible', bytes) : moduleDbDelete(code),
    );
    await attempt('row restore', code, () => (row ? sqliteUpsertResource(row) : sqliteDeleteResource(code)));
    await attempt('report restore', code, () =>
      report ? saveUserImportReport(report) : purgeUserImportReportsByModuleId(moduleId),
    );
    // The caller gets the error that stopped the write, after the restore steps have run.
    throw error;
  } finally {
    // Needed on both paths, since a rollback changes the stored data again.
    invalidateRegisteredReferenceCache(code);
  }
}

/** Installs the module of an opened file as one of the user's own. */
export async function registerPortablePayload(
  payload: PortableModulePayload,
  options: PortableImportOptions = {},
): Promise<PortableImportResult> {
  const { resource, exportedAt } = payload;
  const { onProgress, sourceFileName } = options;
  // Must come first, as choosing a place already looks up rows.
  await ensureSqliteStorageReady();
  const { code, title: spareTitle, action } = await placeFor(payload, options);
  const presentId = (await sqliteGetResourceByCode(code))?.module_id;
  const result = {
    ok: true,
    code,
    category: resource.category,
    format: resource.format ?? null,
    replacedExisting: action === 'replace',
  } as const;
  // Leaves before any write; id and title are those of the module that stays, with the file's id
  // standing in when it has no stored one.
  if (action === 'skip')
    return { ...result, moduleId: presentId ?? payload.moduleId, title: spareTitle, skipped: true };

  // A replaced module keeps its present id. Otherwise the file's id is used if it is well formed
  // and no row holds it, and a new one is made if not.
  const moduleId = presentId || ((await isFreeModuleId(payload.moduleId)) ? payload.moduleId : createModuleId());
  await onProgress?.('saving-db');
  const job = { bytes: payload.moduleDbData, code, category: resource.category };
  // Runs before the backup and the writes, so a database that fails the check or times out leaves
  // the present module untouched. The bytes stored later are those the check returns, not those of
  // the file.
  const checked = await inWorker(adoption, job, { signal: AbortSignal.timeout(PORTABLE_WORKER_TIMEOUT_MS) }).catch(
    explainReadingFailure,
  );
  const storage = await resolveModuleDbStoragePath(code);
  // The sender's row with this device's facts laid over it. Earlier notes are kept: "a" with an
  // export stamp of 5 becomes "a; portable_import:5", and empty notes leave just the second part.
  const row: ResourceRecord = {
    ...resource,
    module_id: moduleId,
    code,
    title: resource.title || spareTitle,
    // The registry calls its topical indexes dictionaries; their databases know better.
    category: resource.category === 'dictionary' && checked.category === 'topical' ? 'topical' : resource.category,
    install_mode: 'import_only',
    source_provider: resource.source_provider ?? USER_IMPORT_PROVIDER,
    last_checked_at: Date.now(),
    local_path: storage.path,
    notes: [resource.notes, `portable_import:${exportedAt}`].filter(Boolean).join('; '),
  };
  // Read from the notes, which still hold what the sender's row said, so a dictionary tag survives
  // the move.
  const strongsDictionaryKind = parseStrongsDictionaryTag(row.notes);
  await allOrNothing(code, moduleId, async () => {
    await moduleDbImportRawBytes(code, row.category, checked.bytes);
    // References cached from a replaced database must go before the steps below run.
    invalidateRegisteredReferenceCache(code);
    // Throwing here starts the rollback, so no row is written for a database that did not arrive.
    if (!(await moduleDbHas(code)))
      throw portableError('자료를 이 기기에 저장하지 못했습니다.', 'Could not save the resource on this device.');
    await onProgress?.('saving-metadata');
    await sqliteUpsertResource(row);
    await saveUserImportReport(reportOf(payload, row, storage, checked));
    if (strongsDictionaryKind) await linkStrongsDictionaryModule(code, strongsDictionaryKind, sourceFileName);
    await unmarkModuleTrashed(moduleId);
    await onProgress?.('finalizing');
    // Inside the unit on purpose of order: a failed flush also undoes the writes.
    if (!options.skipFlush) await sqliteFlushPersist();
  });
  // The module is installed, whether or not the screens hear of it.
  await attempt('announcement', code, () => presentModule(row, { notify: !options.skipNotify }));
  // The row's category replaces the file's here, as the check may have turned 'dictionary' into
  // 'topical'.
  return {
    ...result,
    moduleId,
    title: row.title,
    category: row.category,
    ...(strongsDictionaryKind && { strongsDictionaryKind }),
  };
}

/**
 * The options leave out replaceCode, so a file opened this way replaces a module only after the
 * duplicate handler has answered.
 */
export async function importPortableModuleFile(
  file: File,
  options: Omit<PortableImportOptions, 'replaceCode' | 'sourceFileName'> = {},
): Promise<PortableImportResult> {
  if (!isPortableModuleName(file.name))
    throw portableError('자료 파일(.kvmodule)을 골라 주세요.', 'Please choose a resource file (.kvmodule).');
  await options.onProgress?.('reading');
  // Announced right after 'reading' because the decoding below is a single call with no point in
  // between to report from.
  await options.onProgress?.('decrypting');
  return registerPortablePayload(await decodePortableModuleFile(file), { ...options, sourceFileName: file.name });
}
