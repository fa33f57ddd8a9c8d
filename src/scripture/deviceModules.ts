import {
  invalidateModuleDbCachesForCode,
  isCatalogImportPlaceholder,
  isUserImportResource,
  isVirtualCommentaryResource,
  moduleDbCountBibleVerses,
  moduleDbHas,
  type ResourceRecord,
  sqliteListResources,
} from '../storage';
import { BUILT_IN_RESOURCE_LIST } from './builtInResourceList';
import { forgetResourceBundleCache } from './bundleMemory';
import { isCoreBibleCode } from './coreBibles';
import { getRegistryModule } from './moduleRegistry';
import { hasReadableBibleModuleContent, type ResourceKind } from './resourceBundles';
import { readTrashedModuleTimes } from './trashedModules';

/** A module with a row in the database: one of the user's own, or one of the module registry. */
export interface DeviceModule {
  code: string;
  /** Under which the user manages it; empty for one that the user can't rename or delete. */
  moduleId: string;
  name: string;
  language: string;
  kind: ResourceKind;
  category: string;
  isUserImport: boolean;
  /** Whether its content is on this device. */
  isInstalled: boolean;
  verseCount: number;
  trashedAt?: number;
  importedAt: number;
  fileName: string | null;
}

const KINDS = new Map<string, ResourceKind>([
  ['bible', 'bible'],
  ['original', 'bible'],
  ['commentary', 'commentary'],
  ['encyclopedia', 'topical'],
  ['topical', 'topical'],
  ['cross_reference', 'topical'],
]);

/** The registry calls some topical indexes dictionaries. Everything else with entries is looked up like one. */
const kindOf = ({ code, category }: ResourceRecord): ResourceKind =>
  BUILT_IN_RESOURCE_LIST.find((known) => known.code === code)?.category ?? KINDS.get(category) ?? 'dictionary';

async function contentOf(code: string, kind: ResourceKind): Promise<Pick<DeviceModule, 'isInstalled' | 'verseCount'>> {
  if (kind !== 'bible') return { isInstalled: await moduleDbHas(code), verseCount: 0 };
  try {
    const verseCount = await moduleDbCountBibleVerses(code);
    return { isInstalled: verseCount > 0 || (await hasReadableBibleModuleContent(code)), verseCount };
  } catch (error) {
    // One damaged Bible must not hide the others.
    console.warn(`[modules] "${code}" can't be read`, error);
    return { isInstalled: false, verseCount: 0 };
  }
}

function managedIdOf(row: ResourceRecord, kind: ResourceKind): string {
  const isManaged = isUserImportResource(row) || (kind === 'topical' && !isCatalogImportPlaceholder(row));
  return isManaged ? row.module_id?.trim() || (kind === 'topical' ? row.code : '') : '';
}

/** Forgets what is remembered of a module, or of all: the next list asks its database. */
export function invalidateRegisteredReferenceCache(code?: string): void {
  forgetResourceBundleCache(code);
  invalidateModuleDbCachesForCode(code);
}

/** Every module but the built-in Bibles, ordered by code. */
export async function listDeviceModules(): Promise<DeviceModule[]> {
  const trashed = await readTrashedModuleTimes();
  const rows = (await sqliteListResources()).filter(
    // Commentaries of the registry are read from a service; only imported ones have a text here.
    (row) => !isCoreBibleCode(row.code) && !(row.category === 'commentary' && isVirtualCommentaryResource(row)),
  );
  const modules = rows.map(async (row): Promise<DeviceModule> => {
    const { code } = row;
    const kind = kindOf(row);
    const known = getRegistryModule(code);
    const moduleId = managedIdOf(row, kind);
    return {
      code,
      moduleId,
      name: row.title.trim() || known?.name || code,
      language: row.language_code?.trim() || known?.language || 'ko',
      kind,
      category: row.category,
      isUserImport: isUserImportResource(row),
      ...(await contentOf(code, kind)),
      trashedAt: trashed.get(moduleId || code),
      importedAt: row.last_checked_at ?? 0,
      fileName: row.local_path ?? null,
    };
  });
  return (await Promise.all(modules)).sort((a, b) => (a.code < b.code ? -1 : 1));
}
