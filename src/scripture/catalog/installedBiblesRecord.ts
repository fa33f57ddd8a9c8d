import { isPlainObject, jsonReader } from '../../platform';
import { isPdfDocCode, isUntitledUserImportResource } from '../../storage';
import { getInstantBundledCatalog, isCoreBibleCode } from '../bundles/coreBibles';
import { getRegistryModule } from '../registry/moduleRegistry';
import type { DeviceModule } from '../resources/deviceModules';
import type { ImportReports } from '../resources/importReports';
import { moduleBible, type ReadVersionOption } from './installedBible';

/** A module that the user manages. */
export interface BibleRegistryEntry {
  moduleId: string;
  code: string;
  title: string;
  language: string;
  category: string;
  importedAt: number;
  /** As the report of its import tells; 0 without one. */
  verseCount: number;
  installed: boolean;
  trashed: boolean;
  trashedAt?: number;
  fileName: string | null;
}

/** What the databases held when they were last asked. */
export interface BibleRegistrySnapshot {
  version: 5;
  /** 0 before they were asked for the first time. */
  updatedAt: number;
  /** The built-in Bibles, then the user's own. */
  catalog: readonly ReadVersionOption[];
  /** The newest first. */
  registryActive: readonly BibleRegistryEntry[];
  registryTrash: readonly BibleRegistryEntry[];
  knownModuleIds: readonly string[];
  /** By module id: a text that changes whenever the module does. */
  fingerprints: Readonly<Record<string, string>>;
  /** The Bibles that were installed from the module registry. */
  installedCatalogCodes: readonly string[];
}

/** What takes longer to read than the first screen can wait is left to the refresh. */
const MOST_STORED_BIBLES = 40;

/** A translation may join or leave out some of the 31,102. The Old Testament alone has 23,145. */
const WHOLE_BIBLE_VERSES = 30_000;

const listOf = (list: unknown) => (Array.isArray(list) ? list : []);
const isUserBible = ({ source }: ReadVersionOption) => source === 'user-module';

function readStoredBible(stored: unknown): ReadVersionOption[] {
  if (!isPlainObject(stored) || stored.source !== 'user-module' || stored.available === false) return [];
  const { code, title = code, language = 'ko' } = stored;
  return isCoreBibleCode(String(code)) ? [] : [moduleBible(String(code), String(title), String(language))];
}

/** The titles of the built-in Bibles follow the language, and the KJV the region. */
export const withCurrentBuiltIns = (snapshot: BibleRegistrySnapshot): BibleRegistrySnapshot => ({
  ...snapshot,
  catalog: [...getInstantBundledCatalog(), ...snapshot.catalog.filter(isUserBible)],
});

export const parseBibleRegistrySnapshot = jsonReader((value): BibleRegistrySnapshot | undefined => {
  if (!isPlainObject(value) || (value.version !== 4 && value.version !== 5) || !Array.isArray(value.catalog)) return;
  const catalog = value.catalog.flatMap(readStoredBible);
  if (catalog.length > MOST_STORED_BIBLES) return;
  const fingerprints = Object.entries(isPlainObject(value.fingerprints) ? value.fingerprints : {});
  return withCurrentBuiltIns({
    ...value,
    version: 5,
    updatedAt: Number(value.updatedAt) || 0,
    catalog,
    registryActive: listOf(value.registryActive),
    registryTrash: listOf(value.registryTrash),
    knownModuleIds: listOf(value.knownModuleIds),
    fingerprints: Object.fromEntries(fingerprints.map(([moduleId, text]) => [moduleId, String(text)])),
    installedCatalogCodes: listOf(value.installedCatalogCodes).flatMap((code) => String(code).trim() || []),
  });
});

/** Earlier releases, which may read it again, ask whether a Bible is available; its key follows from the rest. */
export const writeBibleRegistrySnapshot = (snapshot: BibleRegistrySnapshot | null): string =>
  JSON.stringify(
    snapshot && {
      ...snapshot,
      catalog: snapshot.catalog.map(({ key, ...bible }) => ({ ...bible, available: true })),
    },
  );

const isRegistryBible = (code: string): boolean => getRegistryModule(code)?.category === 'bible';

const byCode = (a: { code: string }, b: { code: string }) => (a.code < b.code ? -1 : 1);

/** Readers know a Bible by its title alone. The second file of a translation may be the better one. */
function withOwnTitles(bibles: readonly ReadVersionOption[]): ReadVersionOption[] {
  const taken = new Set<string>();
  const form = (title: string) => title.trim().toLowerCase();
  return bibles.map((bible) => {
    let { title } = bible;
    for (let number = 2; taken.has(form(title)); number++) title = `${bible.title} (${number})`;
    taken.add(form(title));
    return { ...bible, title };
  });
}

/** Every Bible of a snapshot that isn't built in, by code: what a user installs is read like what they import. */
export function installedBiblesOf(snapshot: BibleRegistrySnapshot): ReadVersionOption[] {
  const { catalog, installedCatalogCodes, registryActive } = snapshot;
  const whole = registryActive.filter(({ verseCount }) => verseCount >= WHOLE_BIBLE_VERSES).map(({ code }) => code);
  const own = catalog
    .filter(isUserBible)
    .map((bible) => (whole.includes(bible.code) ? { ...bible, isWhole: true } : bible));
  const fromRegistry = installedCatalogCodes
    .filter((code) => !catalog.some((entry) => entry.code === code))
    .map((code) => {
      const { name = code, language = 'ko' } = getRegistryModule(code) ?? {};
      return moduleBible(code, name, language);
    });
  return withOwnTitles([...own, ...fromRegistry].sort(byCode));
}

export const readableBiblesOf = (snapshot: BibleRegistrySnapshot): ReadVersionOption[] => [
  ...getInstantBundledCatalog(),
  ...installedBiblesOf(snapshot),
];

const isReadableBible = ({ row, kind, isInstalled, trashedAt }: DeviceModule) =>
  kind === 'bible' && isInstalled && trashedAt === undefined && !isUntitledUserImportResource(row);
const isFromRegistry = ({ code, isUserImport }: DeviceModule) => !isUserImport && isRegistryBible(code);

export function buildBibleRegistrySnapshot(
  modules: readonly DeviceModule[],
  reports: ImportReports,
): BibleRegistrySnapshot {
  const managed = modules.filter(({ moduleId }) => moduleId);
  const since = ({ trashedAt, importedAt }: BibleRegistryEntry) => trashedAt ?? importedAt;
  const entries = managed.map((module) => buildRegistryEntry(module, reports)).sort((a, b) => since(b) - since(a));
  const bibles = modules.filter(isReadableBible).sort(byCode);
  const own = bibles.filter((bible) => !isFromRegistry(bible));
  return {
    version: 5,
    updatedAt: Date.now(),
    catalog: [
      ...getInstantBundledCatalog(),
      ...own.map(({ code, name, language }) => moduleBible(code, name, language)),
    ],
    registryActive: entries.filter(({ trashed }) => !trashed),
    registryTrash: entries.filter(({ trashed }) => trashed),
    knownModuleIds: managed.map(({ moduleId }) => moduleId),
    fingerprints: Object.fromEntries(managed.map((module) => [module.moduleId, registryFingerprint(module, reports)])),
    installedCatalogCodes: bibles.filter(isFromRegistry).map(({ code }) => code),
  };
}

function buildRegistryEntry({ moduleId, row, kind, isInstalled, trashedAt }: DeviceModule, reports: ImportReports) {
  const report = reports.get(moduleId);
  return {
    moduleId,
    code: row.code.trim(),
    title: row.title,
    language: row.language_code || 'ko',
    category: kind === 'topical' && row.category === 'dictionary' ? kind : row.category || 'bible',
    importedAt: row.last_checked_at ?? report?.importedAt ?? 0,
    verseCount: report?.verseCount ?? 0,
    // A PDF book is read from the library, not from a database of its own.
    installed: isInstalled || isPdfDocCode(row.code),
    trashed: trashedAt !== undefined,
    trashedAt,
    fileName: row.local_path ?? report?.sourceFileName ?? null,
  };
}

function registryFingerprint(
  { moduleId, row, isInstalled, trashedAt = 0 }: DeviceModule,
  reports: ImportReports,
): string {
  const { importedAt = 0, installStatus = '', verseCount = 0 } = reports.get(moduleId) ?? {};
  const registered = [row.code, row.title, row.language_code ?? '', row.last_checked_at ?? 0];
  return [...registered, trashedAt, importedAt, installStatus, verseCount, Number(isInstalled)].join('|');
}
