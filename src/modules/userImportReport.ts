import { isPlainObject, normalizeLookupKey } from '../platform';
import { readImportReports } from '../scripture';
import {
  kindOfCategory,
  type ModuleDbStoragePath,
  moduleDbStorageKey,
  sqliteGetAppMeta,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
  sqliteListAppMetaKeys,
  sqliteRemoveAppMeta,
  sqliteSetAppMeta,
} from '../storage';
import type { LeftOut } from './engine/account';
import type { DroppedVerseCounts } from './engine/payload';
import type { BibleValidation } from './intake/bibleStructure';

/** Where a module of the user's own came from and how its import went; stored beside the registry. */
export interface UserImportReport {
  version: 1;
  moduleId: string;
  status: 'success' | 'failed';
  importedAt: number;
  registeredCode: string;
  registeredTitle?: string;
  sourceFileName?: string;
  menuCategory?: string;
  menuCategoryLabelKo?: string;
  menuCategoryLabelEn?: string;
  storagePath?: string;
  storageKind?: ModuleDbStoragePath['kind'];
  detectedFormat?: string;
  detectedCategory?: string;
  /** What was found in the file, and what of it was written to the module's database. */
  verseCount?: number;
  entryCount?: number;
  indexedVerseCount?: number;
  indexedEntryCount?: number;
  droppedVerseCount?: number;
  droppedVerseReasons?: DroppedVerseCounts;
  /** What the file held and the module doesn't. */
  leftOut?: LeftOut[];
  repairs?: string[];
  structureHints?: string[];
  bibleValidation?: BibleValidation;
  /** "pending": a Bible that is registered, but whose verses aren't written yet. */
  installStatus?: 'installed' | 'pending';
  error?: string;
  /** The last file that the module was exported to. */
  portableFilePath?: string;
  portableExportedAt?: number;
  repairStatus?: 'ok' | 'repair_required';
  repairNote?: string;
  [field: string]: unknown;
}

const PREFIX = 'user_import_report:';
const MODULE_ID = /^[0-9a-f]{8}-[0-9a-f]{4}-[1-8][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

export const USER_MODULE_ID_MIGRATION_KEY = 'user_module_id_migration_v1';
export const isModuleId = (text: string) => MODULE_ID.test(text.trim());

/** A new identity for a module, which stays when the module is renamed or moves to another device. */
export function createModuleId(): string {
  // Not `crypto.randomUUID`, which pages on plain HTTP lack.
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const hex = Array.from(bytes, (byte, i) => {
    const marked = i === 6 ? (byte & 0x0f) | 0x40 : i === 8 ? (byte & 0x3f) | 0x80 : byte;
    return marked.toString(16).padStart(2, '0');
  }).join('');
  return hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

/** The code and the name of its database. */
export const codeAndKey = (code: string): string[] =>
  code.trim() ? [...new Set([code.trim(), moduleDbStorageKey(code)])] : [];

/** The registry row of a code, also when it is registered under the name of its database. */
export async function registryRowOf(code: string) {
  for (const each of codeAndKey(code)) {
    const row = await sqliteGetResourceByCode(each);
    if (row) return row;
  }
  return null;
}

interface StoredReport {
  key: string;
  /** What follows the prefix: a module id, or a code in older forms. */
  suffix: string;
  text: string;
  /** What the text holds; empty when it can't be read. */
  fields: Readonly<Record<string, unknown>>;
}

export const userImportReportKeyPrefix = (suffix = '') => PREFIX + suffix;
/** @public */
export const userImportReportMetaKeyForModule = userImportReportKeyPrefix;
/** The key of older releases; only read and purged. @public */
export const userImportReportMetaKey = (code: string) => PREFIX + code.trim();
export const userImportReportKeys = () => sqliteListAppMetaKeys(PREFIX);

export async function readStoredReport(key: string): Promise<StoredReport> {
  const text = (await sqliteGetAppMeta(key)) ?? '';
  return { key, suffix: key.slice(PREFIX.length), text, fields: parseFields(text) };
}

function parseFields(text: string): StoredReport['fields'] {
  try {
    const value: unknown = JSON.parse(text);
    return isPlainObject(value) ? value : {};
  } catch {
    return {};
  }
}

const isReport = (fields: StoredReport['fields']): fields is UserImportReport =>
  fields.version === 1 && typeof fields.moduleId === 'string' && fields.moduleId !== '';

const reportUnder = async (suffix: string): Promise<UserImportReport | null> => {
  const { fields } = await readStoredReport(PREFIX + suffix);
  return isReport(fields) ? fields : null;
};

/** The first successful report that fits, else the newest failed one. */
async function findReport(fits: (report: StoredReport) => boolean): Promise<UserImportReport | null> {
  let failed: UserImportReport | null = null;
  for (const key of await userImportReportKeys()) {
    const stored = await readStoredReport(key);
    const report = stored.fields as UserImportReport;
    if (!fits(stored)) continue;
    if (report.status !== 'failed') return report;
    if (!failed || report.importedAt >= failed.importedAt) failed = report;
  }
  return failed;
}

export async function saveUserImportReport(report: UserImportReport): Promise<void> {
  if (!report.moduleId) throw new Error('UserImportReport.moduleId is required');
  await sqliteSetAppMeta(PREFIX + report.moduleId, JSON.stringify(report));
}

export const loadUserImportReportByModuleId = async (moduleId: string): Promise<UserImportReport | null> =>
  (await reportUnder(moduleId)) ?? findReport(({ fields }) => fields.moduleId === moduleId);

/** True for a key that an older release made from the code. */
const isKeyOfCode = (suffix: string, codes: readonly string[]) =>
  codes.some((code) => suffix === code || suffix.startsWith(`${code}:`));

const registeredCodeOf = ({ fields }: StoredReport) => String(fields.registeredCode ?? '').trim();

export async function loadUserImportReport(codeOrModuleId: string): Promise<UserImportReport | null> {
  const text = codeOrModuleId.trim();
  if (isModuleId(text)) return loadUserImportReportByModuleId(text);
  const codes = codeAndKey(text);
  for (const code of codes) {
    const moduleId = (await sqliteGetResourceByCode(code))?.module_id;
    const report = moduleId ? await loadUserImportReportByModuleId(moduleId) : null;
    if (report) return report;
  }
  for (const code of codes) {
    const report = await reportUnder(code);
    if (report) return report;
  }
  return findReport((stored) => {
    const registered = registeredCodeOf(stored);
    const isOwn = codes.includes(registered) || codes.includes(moduleDbStorageKey(registered));
    return isReport(stored.fields) && isKeyOfCode(stored.suffix, codes) && (isOwn || codes.includes(stored.suffix));
  });
}

/** Removes the reports that fit, and empty ones; gives their number. */
async function purgeReports(fits: (report: StoredReport) => boolean): Promise<number> {
  let removed = 0;
  for (const key of await userImportReportKeys()) {
    const stored = await readStoredReport(key);
    if (stored.text && !fits(stored)) continue;
    await sqliteRemoveAppMeta(key);
    removed++;
  }
  return removed;
}

export const purgeUserImportReportsByModuleId = (moduleId: string): Promise<number> =>
  purgeReports(({ suffix, fields }) => suffix === moduleId || fields.moduleId === moduleId);

export function purgeUserImportReportsByRegisteredCode(code: string): Promise<number> {
  const codes = codeAndKey(code);
  return purgeReports((stored) => isKeyOfCode(stored.suffix, codes) || codes.includes(registeredCodeOf(stored)));
}

/** Under which codes the data of a module may lie; none when it isn't registered. */
export async function storageCodesForModuleId(moduleId: string): Promise<string[]> {
  const row = await sqliteGetResourceByModuleId(moduleId);
  return row ? codeAndKey(row.code) : [];
}

export const purgeAllUserImportReports = purgeUserImportReportsByRegisteredCode;
/** @public */
export const deleteUserImportReport = async (code: string): Promise<void> =>
  void (await purgeAllUserImportReports(code));

/** The report that counts for each module: the newest, and a failed one only where there is no other. */
export async function buildUserImportReportByModuleIdIndex(): Promise<Map<string, UserImportReport>> {
  const index = new Map<string, UserImportReport>();
  for (const [moduleId, { stored }] of await readImportReports()) if (isReport(stored)) index.set(moduleId, stored);
  return index;
}

/** The code, and every code of a report that means the same database. @public */
export async function collectRelatedImportCodes(code: string): Promise<string[]> {
  const codes = new Set(codeAndKey(code));
  for (const key of await userImportReportKeys()) {
    const registered = registeredCodeOf(await readStoredReport(key));
    if (registered && codes.has(moduleDbStorageKey(registered))) codes.add(registered);
  }
  return [...codes];
}

/** @public */
export async function collectExpandedUserImportCodes(codeOrModuleId: string): Promise<string[]> {
  if (isModuleId(codeOrModuleId)) return storageCodesForModuleId(codeOrModuleId.trim());
  const row = await registryRowOf(codeOrModuleId);
  return codeAndKey(row?.module_id ? row.code : codeOrModuleId);
}

export const USER_IMPORT_MENU_CATEGORY_LABELS: Readonly<Record<string, { ko: string; en: string }>> = {
  bible: { ko: '성경', en: 'Bible' },
  original: { ko: '원어', en: 'Original' },
  dictionary: { ko: '사전', en: 'Dictionary' },
  commentary: { ko: '주석', en: 'Commentary' },
  cross_reference: { ko: '관주', en: 'Cross-ref' },
  map: { ko: '지도', en: 'Maps' },
  encyclopedia: { ko: '백과', en: 'Encyclopedia' },
  devotional: { ko: 'Devotional', en: 'Devotional' },
  general_book: { ko: 'General Books', en: 'General Books' },
};

export function menuCategoryLabels(category: string): { ko: string; en: string } {
  const key = kindOfCategory(category);
  return (
    Object.entries(USER_IMPORT_MENU_CATEGORY_LABELS).find(([name]) => name === key)?.[1] ?? {
      ko: category,
      en: category,
    }
  );
}

/** The `notes` of an import's registry row; "Imported:" in them marks it as the user's own. */
export const buildImportNotes = ({
  sourceFileName,
  storagePath,
  status,
  bibleValidation,
  error,
}: UserImportReport): string =>
  [
    `Imported: ${sourceFileName ?? ''}`,
    `db: ${storagePath ?? ''}`,
    `status: ${status}`,
    bibleValidation && `bible: ${bibleValidation.structureStatus} (${bibleValidation.completenessPercent}%)`,
    error && `error: ${error}`,
  ]
    .filter(Boolean)
    .join('; ');

/** @public */
export const normalizeImportTitle = normalizeLookupKey;
/** @public */
export const normalizeImportSourceName = (name: string): string =>
  name.trim().toLowerCase().split(/[/\\]/).at(-1) ?? '';
