import {
  linkStrongsDictionaryModule,
  loadUserImportReportByModuleId,
  notifyUserImportChanged,
  purgeUserImportReportsByModuleId,
  readStrongsDictionaryLink,
  saveUserImportReport,
  type UserImportReport,
} from '../../modules';
import { adoptModuleDatabase } from '../../modules/engine';
import { isPlainObject } from '../../platform';
import { markModuleTrashed, readTrashedModuleTimes, unmarkModuleTrashed } from '../../scripture';
import {
  isUserImportResource,
  moduleDbDelete,
  moduleDbExportRawBytes,
  moduleDbHas,
  moduleDbImportRawBytes,
  type ResourceRecord,
  sqliteDeleteResource,
  sqliteFlushPersist,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
  sqliteListResources,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../../storage';
import { type Bytes, MOST_ARCHIVE_BYTES, type ModuleEntry, parsedJson } from '../archive/content';
import { refusal } from '../archive/refusal';
import type { Section } from './section';

const MIB = 1024 * 1024;
/** The rest is for what the user wrote. */
const MOST_MODULE_BYTES = MOST_ARCHIVE_BYTES - 24 * MIB;
const CATEGORIES = ['bible', 'original', 'dictionary', 'commentary', 'encyclopedia', 'topical'];
const STRONGS_KINDS = ['korean', 'english'] as const;

const isStaging = (code: string) => /-stg-[a-z\d]{1,10}$/.test(code);
const isModuleCode = (code: string) => /^[a-z\d_-]{1,64}$/.test(code) && !isStaging(code);
const isImported = (row: ResourceRecord) =>
  row.source_provider === USER_IMPORT_PROVIDER && row.install_mode === 'import_only';

const isRestorableImportedModuleRecord = (row: ResourceRecord): boolean =>
  isModuleCode(row.code) && isImported(row) && CATEGORIES.includes(row.category);

const formatMegabytes = (bytes: number): string =>
  `${bytes >= 10 * MIB ? Math.round(bytes / MIB) : Math.round((bytes / MIB) * 10) / 10}MB`;

async function listModules() {
  const installed: ResourceRecord[] = [];
  for (const row of await sqliteListResources())
    if (!isStaging(row.code) && (await moduleDbHas(row.code))) installed.push(row);
  const own = installed.filter((row) => row.install_mode === 'import_only' && isUserImportResource(row));
  const restorable = own.filter(isRestorableImportedModuleRecord).sort((a, b) => a.code.localeCompare(b.code));
  const ofRegistry = installed.filter((row) => !own.includes(row) && row.install_mode !== 'bundled');
  return { restorable, excluded: own.length - restorable.length, ofRegistry: ofRegistry.length };
}

export async function estimateImportedModulesSize() {
  const { restorable, excluded } = await listModules();
  const estimate = { count: 0, bytes: 0, missing: 0, excluded };
  for (const { code } of restorable) {
    const file = await moduleDbExportRawBytes(code).catch(() => null);
    estimate[file ? 'count' : 'missing']++;
    estimate.bytes += file?.length ?? 0;
  }
  return estimate;
}

async function entryOf({ id: _, ...record }: ResourceRecord, number: number, bytes: number): Promise<ModuleEntry> {
  const { code, module_id: moduleId } = record;
  const strongs: Record<string, string> = {};
  for (const kind of STRONGS_KINDS) {
    const link = await readStrongsDictionaryLink(kind);
    if (link?.code === code) strongs[kind] = link.sourceFileName ?? '';
  }
  const report = moduleId ? await loadUserImportReportByModuleId(moduleId) : null;
  const trashed = (await readTrashedModuleTimes()).has(moduleId || code);
  return { path: `modules/${number}.sqlite`, code, bytes, record, report: report && { ...report }, trashed, strongs };
}

export function parseImportedModulesIndex(text: string): ModuleEntry[] {
  const index = parsedJson(text);
  if (index === undefined) throw refusal('MODULES_UNREADABLE');
  if (!isPlainObject(index) || index.kind !== 'halvenmoor-imported-modules') throw refusal('MODULES_FORMAT');
  if (index.version !== 1) throw refusal('MODULES_VERSION');
  if (!Array.isArray(index.modules)) throw refusal('MODULES_FORMAT');
  const taken = new Set<string>();
  return index.modules.map((given: unknown) => {
    if (!isPlainObject(given) || !isPlainObject(given.record)) throw refusal('MODULE_ENTRY');
    const entry = given as unknown as ModuleEntry;
    const { code, record, path, bytes, report } = entry;
    if (typeof code !== 'string' || !isModuleCode(code) || code !== record.code || taken.has(code))
      throw refusal('MODULE_CODE');
    if (!isImported(record)) throw refusal('MODULE_NOT_IMPORTED');
    if (!CATEGORIES.includes(record.category)) throw refusal('MODULE_CATEGORY');
    // One file under many codes would fill the memory many times over.
    if (!/^modules\/\d{1,5}\.sqlite$/.test(path) || taken.has(path)) throw refusal('MODULE_PATH');
    if (!Number.isInteger(bytes) || bytes <= 0) throw refusal('MODULE_SIZE');
    taken.add(code).add(path);
    return { ...entry, report: isPlainObject(report) ? report : null };
  });
}

const announce = (record: ResourceRecord) =>
  notifyUserImportChanged(record).catch((error) => console.warn('[importedModuleBackup] announce failed', error));

async function addModule({ code, record, report, trashed, strongs }: ModuleEntry, bytes: Uint8Array): Promise<void> {
  const moduleId = record.module_id;
  await moduleDbImportRawBytes(code, record.category, bytes);
  if (!(await moduleDbHas(code))) throw refusal('MODULE_NOT_SAVED', { code });
  await sqliteUpsertResource(record);
  if (report && moduleId) await saveUserImportReport({ ...report, moduleId } as UserImportReport);
  if (trashed) await markModuleTrashed(moduleId || code);
  for (const kind of STRONGS_KINDS) {
    if (typeof strongs?.[kind] !== 'string') continue;
    // A dictionary that this device has linked stays the linked one.
    const link = await readStrongsDictionaryLink(kind);
    if (!link || !(await moduleDbHas(link.code))) await linkStrongsDictionaryModule(code, kind, strongs[kind]);
  }
  await sqliteFlushPersist();
  await announce(record);
}

const isPresent = async ({ code, module_id }: ResourceRecord) =>
  (await sqliteGetResourceByCode(code)) ||
  (await moduleDbHas(code)) ||
  (module_id && (await sqliteGetResourceByModuleId(module_id)));

/** A module that is there stays; the snapshot holds the rows of the new ones. */
export const importedModules: Section<ResourceRecord[]> = {
  name: 'modules',

  async read(into, { includeImportedModules, signal }) {
    const { restorable, excluded, ofRegistry } = await listModules();
    if (excluded) into.leftOut.olderModules = excluded;
    if (ofRegistry) into.leftOut.registryModules = ofRegistry;
    if (!includeImportedModules) {
      if (restorable.length) into.leftOut.importedModules = restorable.length;
      return;
    }
    let total = 0;
    for (const row of restorable) {
      signal?.throwIfAborted();
      const bytes = await moduleDbExportRawBytes(row.code);
      if (!bytes) throw refusal('BACKUP_UNREADABLE', { label: row.title });
      total += bytes.length;
      if (total > MOST_MODULE_BYTES)
        throw refusal('MODULES_TOO_LARGE', { total: formatMegabytes(total), max: formatMegabytes(MOST_MODULE_BYTES) });
      const entry = await entryOf(row, into.modules.length, bytes.length);
      into.modules.push({ entry, file: new Blob([bytes as Bytes]) });
    }
  },

  async check({ importedModules: modules = [] }) {
    for (const { entry, bytes } of modules) {
      const { code, record } = entry;
      if (bytes.length !== entry.bytes) throw refusal('MODULE_SIZE_DIFFERS', { code });
      await adoptModuleDatabase(bytes, record).catch((error) => {
        throw refusal('MODULE_NOT_DATABASE', { code }, error);
      });
    }
  },

  async snapshot({ importedModules: modules = [] }) {
    const added: ResourceRecord[] = [];
    for (const { entry } of modules) if (!(await isPresent(entry.record))) added.push(entry.record);
    return added;
  },

  async replace({ importedModules: modules = [] }, added) {
    for (const { entry, bytes } of modules)
      if (added.some(({ code }) => code === entry.code)) await addModule(entry, bytes);
  },

  async putBack(added) {
    for (const record of added) {
      await moduleDbDelete(record.code);
      await unmarkModuleTrashed(record.module_id || record.code);
      if (record.module_id) await purgeUserImportReportsByModuleId(record.module_id);
      await sqliteDeleteResource(record.code);
      await announce(record);
    }
  },
};
