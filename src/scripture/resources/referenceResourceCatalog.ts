import { announce, storedValue } from '../../platform';
import { categoryOfKind, kindOfCategory } from '../../storage';
import { isResourceBundleInstalled, type ResourceKind } from '../bundles/resourceBundles';
import { dispatchBibleCatalogChanged } from '../catalog/installedBibles';
import { appendPassageSelection } from '../passages/passageSelection';
import { BUILT_IN_RESOURCE_LIST } from '../registry/builtInResourceList';
import { resolveHelloAoCommentaryId } from '../registry/helloAoApi';
import { type DeviceModule, invalidateRegisteredReferenceCache, listDeviceModules } from './deviceModules';
import { byOwnerAndName, ensureReferenceLibraryDbReady } from './installedReferenceModules';
import { isTopicalModule } from './resourceEntries';

export type ReferenceKind = Exclude<ResourceKind, 'bible'>;

const storedCode = (key: string) => storedValue({ key, read: (text) => text.trim() || undefined, fallback: '' });

/** The module of each kind that reference screens open first. */
const defaultCodes = {
  dictionary: storedCode('kv_ref_library_dict_code'),
  commentary: storedCode('kv_ref_library_comm_code'),
  topical: storedCode('kv_ref_library_topical_code'),
} satisfies Record<ReferenceKind, unknown>;

/** A dictionary, commentary or topical index as lists offer it. */
export interface ReferenceResourceItem {
  code: string;
  title: string;
  kind: ReferenceKind;
  languageCode: string;
  isUserImport: boolean;
  installed: boolean;
  /** What a public service calls the commentary. */
  helloaoCommentaryId?: string;
}

type Listed = Pick<DeviceModule, 'code' | 'name' | 'language' | 'isUserImport' | 'isInstalled'>;

async function kindOfImport({ row: { code, category } }: DeviceModule): Promise<string> {
  if (category !== 'other') return category;
  return (await isTopicalModule(code)) ? 'topical' : 'dictionary';
}

/** Rejects when a source can't be read. */
async function readModules(kind: ReferenceKind): Promise<Listed[]> {
  await ensureReferenceLibraryDbReady();
  const listed = new Map<string, Listed>();
  for (const { code, title: name, language, category } of BUILT_IN_RESOURCE_LIST)
    if (category === kind)
      listed.set(code, {
        code,
        name,
        language,
        isUserImport: false,
        isInstalled: await isResourceBundleInstalled(code),
      });
  for (const module of await listDeviceModules()) {
    if (module.trashedAt !== undefined) listed.delete(module.code);
    else if (module.isUserImport && (await kindOfImport(module)) === kind)
      listed.set(module.code, { ...module, language: module.row.language_code?.trim() || 'en', isInstalled: true });
  }
  return [...listed.values()].sort(byOwnerAndName);
}

const readModulesOrNull = (kind: ReferenceKind): Promise<Listed[] | null> =>
  readModules(kind).catch((error) => {
    console.warn(`[reference library] the modules of the kind "${kind}" can't be listed`, error);
    return null;
  });

/** The user's own modules of a kind, and those that the app knows besides. Commentaries must be on this device. */
export async function listReferenceResourceCatalog(
  kind: ReferenceKind,
  { installedOnly = false } = {},
): Promise<ReferenceResourceItem[]> {
  return ((await readModulesOrNull(kind)) ?? [])
    .filter(({ isInstalled }) => isInstalled || !(installedOnly || kind === 'commentary'))
    .map(({ code, name, language, isUserImport, isInstalled }) => ({
      code,
      title: name,
      kind,
      languageCode: language,
      isUserImport,
      installed: isInstalled,
      helloaoCommentaryId: resolveHelloAoCommentaryId(code),
    }));
}

/** An item in the form of the module registry's rows. @public */
export function referenceItemToModuleEntry(
  item: Omit<ReferenceResourceItem, 'kind' | 'installed'> & { kind: ResourceKind },
) {
  const origin = item.isUserImport ? 'User Import' : 'Catalog';
  return {
    code: item.code,
    name: item.title,
    language: item.languageCode,
    category: kindOfCategory(item.kind),
    license: origin,
    source: origin,
    license_kind: 'other-open',
    format: 'json',
    version: '1',
    installable: !item.isUserImport,
    install_source: item.isUserImport ? 'import' : 'bundled',
    helloao_commentary_id: item.helloaoCommentaryId,
  } as const;
}

/** Tells the screens that a dictionary, commentary or encyclopedia came, went or became the first to open. */
export const dispatchReferenceResourcesChanged = (): void => announce('kv-reference-resources-changed');

export const readReferenceLibraryDefaultCode = (kind: ReferenceKind): string | null => defaultCodes[kind].get() || null;

export function setReferenceLibraryDefaultCode(kind: ReferenceKind, code: string): void {
  if (!code.trim()) return;
  defaultCodes[kind].set(code.trim());
  dispatchReferenceResourcesChanged();
}

/** Puts another module in the place of a default that is gone; nothing changes while that can't be told. */
export async function ensureValidReferenceLibraryDefaultCode(kind: ReferenceKind): Promise<string | null> {
  const codes = (await readModulesOrNull(kind))?.filter(({ isInstalled }) => isInstalled).map(({ code }) => code);
  const current = readReferenceLibraryDefaultCode(kind);
  if (!codes || (current && codes.includes(current))) return current;
  const [first] = codes;
  if (first) defaultCodes[kind].set(first);
  else defaultCodes[kind].remove();
  return first ?? null;
}

const REFERENCE_KINDS: readonly ReferenceKind[] = ['dictionary', 'commentary', 'topical'];
const referenceKindOf = (importedKind: string) => REFERENCE_KINDS.find((kind) => kind === categoryOfKind(importedKind));

/** Puts a module that the user has just imported before them: a Bible among the compared ones, others as the default. */
export function registerImportedResourceOnDevice(importedKind: string, code: string): void {
  const kind = referenceKindOf(importedKind);
  if (kind) setReferenceLibraryDefaultCode(kind, code);
  else if (importedKind === 'bible') appendPassageSelection(code);
}

/** Tells the screens that an imported module was stored. */
export async function notifyImportedResourceRegistered(importedKind: string, importedCode: string): Promise<void> {
  const code = importedCode.trim();
  if (!code) return;
  if (importedKind === 'bible') dispatchBibleCatalogChanged(code);
  else if (referenceKindOf(importedKind)) {
    invalidateRegisteredReferenceCache(code);
    await Promise.all(REFERENCE_KINDS.map(ensureValidReferenceLibraryDefaultCode));
    dispatchReferenceResourcesChanged();
  }
}
