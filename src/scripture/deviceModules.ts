import {
  isUserImportResource,
  isVirtualCommentaryResource,
  moduleDbHas,
  type ResourceRecord,
  sqliteListResources,
} from '../storage';
import { BUILT_IN_RESOURCE_LIST } from './builtInResourceList';
import { isCoreBibleCode } from './coreBibles';
import { getRegistryModule } from './moduleRegistry';
import { hasReadableBibleModuleContent, type ResourceKind } from './resourceBundles';
import { readTrashedModuleTimes } from './trashedModules';

/** A module with a row in the database: one of the user's own, or one of the module registry. */
export interface DeviceModule {
  code: string;
  moduleId: string;
  name: string;
  language: string;
  kind: ResourceKind;
  isUserImport: boolean;
  /** Whether its content is on this device. */
  isInstalled: boolean;
  trashedAt?: number;
  importedAt: number;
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

/** One damaged Bible must not hide the others. */
const isReadable = (code: string) =>
  hasReadableBibleModuleContent(code).catch((error) => {
    console.warn(`[modules] "${code}" can't be read`, error);
    return false;
  });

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
    const moduleId = row.module_id?.trim() ?? '';
    return {
      code,
      moduleId,
      name: row.title.trim() || known?.name || code,
      language: row.language_code?.trim() || known?.language || 'ko',
      kind,
      isUserImport: isUserImportResource(row),
      isInstalled: await (kind === 'bible' ? isReadable(code) : moduleDbHas(code)),
      trashedAt: trashed.get(moduleId),
      importedAt: row.last_checked_at ?? 0,
    };
  });
  return (await Promise.all(modules)).sort((a, b) => (a.code < b.code ? -1 : 1));
}
