import {
  categoryOfKind,
  invalidateModuleDbCachesForCode,
  isCatalogImportPlaceholder,
  isUserImportResource,
  isVirtualCommentaryResource,
  moduleDbGetInstallState,
  moduleDbHas,
  moduleDbHasBibleVerses,
  moduleDbListAllRawKeys,
  type ResourceRecord,
  sqliteListResources,
} from '../../storage';
import { forgetResourceBundleCache } from '../bundles/bundleMemory';
import { isCoreBibleCode } from '../bundles/coreBibles';
import { hasReadableBibleModuleContent, type ResourceKind } from '../bundles/resourceBundles';
import { BUILT_IN_RESOURCE_LIST } from '../registry/builtInResourceList';
import { getRegistryModule } from '../registry/moduleRegistry';
import { readTrashedModuleTimes } from './trashedModules';

/** One of the user's own modules, or one of the module registry. */
export interface DeviceModule {
  code: string;
  /** Under which the user manages it; empty for one that the user can't rename or delete. */
  moduleId: string;
  name: string;
  language: string;
  kind: ResourceKind;
  isUserImport: boolean;
  /** Whether its content is on this device. */
  isInstalled: boolean;
  trashedAt?: number;
  row: ResourceRecord;
}

const KINDS = new Map<string, ResourceKind>([
  ['bible', 'bible'],
  ['original', 'bible'],
  ['commentary', 'commentary'],
  ['topical', 'topical'],
  ['cross_reference', 'topical'],
]);

/** The registry calls some topical indexes dictionaries. Everything else with entries is looked up like one. */
const kindOf = ({ code, category }: ResourceRecord): ResourceKind =>
  BUILT_IN_RESOURCE_LIST.find((known) => known.code === code)?.category ??
  KINDS.get(categoryOfKind(category)) ??
  'dictionary';

/**
 * Whether a Bible module has text. One that is stored as a document takes megabytes to open, so the word of its
 * installer counts, and so does that of a caller who `wasReadable` before.
 */
export async function isBibleOnDevice(code: string, wasReadable = false): Promise<boolean> {
  if (await moduleDbHasBibleVerses(code)) return true;
  if (!(await moduleDbHas(code))) return false;
  if (wasReadable) return true;
  const state = await moduleDbGetInstallState(code);
  return Boolean(state?.installed_version?.trim()) || hasReadableBibleModuleContent(code);
}

async function isOnDevice(code: string, kind: ResourceKind, wasReadable: boolean): Promise<boolean> {
  if (kind !== 'bible') return moduleDbHas(code);
  return isBibleOnDevice(code, wasReadable).catch((error) => {
    // One damaged Bible must not hide the others.
    console.warn(`[modules] "${code}" can't be read`, error);
    return false;
  });
}

function managedIdOf(row: ResourceRecord, kind: ResourceKind, isInstalled: boolean): string {
  const isHere = isInstalled || !getRegistryModule(row.code);
  const isManaged = isUserImportResource(row) || (kind === 'topical' && isHere && !isCatalogImportPlaceholder(row));
  return isManaged ? row.module_id?.trim() || (kind === 'topical' ? row.code : '') : '';
}

/** Forgets what is remembered of a module, or of all: the next list asks its database. */
export function invalidateRegisteredReferenceCache(code?: string): void {
  forgetResourceBundleCache(code);
  invalidateModuleDbCachesForCode(code);
}

/** A Bible of the module registry can be read also before the registry has its rows. */
async function withRegistryBibles(rows: readonly ResourceRecord[]): Promise<ResourceRecord[]> {
  const unlisted = (await moduleDbListAllRawKeys()).flatMap((code): ResourceRecord[] => {
    const known = getRegistryModule(code);
    if (known?.category !== 'bible' || rows.some((row) => row.code === code)) return [];
    return [{ code, title: known.name, category: 'bible', install_mode: 'download_only' }];
  });
  return [...rows, ...unlisted];
}

/** Every module but the built-in Bibles. `readable`: the Bibles that are known to have had text. */
export async function listDeviceModules({
  readable = [],
}: {
  readable?: readonly string[];
} = {}): Promise<DeviceModule[]> {
  const trashed = await readTrashedModuleTimes();
  const rows = (await withRegistryBibles(await sqliteListResources())).filter(
    // Commentaries of the registry are read from a service; only imported ones have a text here.
    (row) => !isCoreBibleCode(row.code) && !(row.category === 'commentary' && isVirtualCommentaryResource(row)),
  );
  const modules = rows.map(async (row): Promise<DeviceModule> => {
    const { code } = row;
    const kind = kindOf(row);
    const known = getRegistryModule(code);
    const isInstalled = await isOnDevice(code, kind, readable.includes(code));
    const moduleId = managedIdOf(row, kind, isInstalled);
    return {
      code,
      moduleId,
      name: row.title.trim() || known?.name || code,
      language: row.language_code?.trim() || known?.language || 'ko',
      kind,
      isUserImport: isUserImportResource(row),
      isInstalled,
      trashedAt: trashed.get(moduleId || code),
      row,
    };
  });
  return Promise.all(modules);
}
