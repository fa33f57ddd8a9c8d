import { announce, storedValue } from '../platform';
import { dispatchBibleCatalogChanged, rememberExtraCatalogEntry, resolveCatalogEntry } from './bibleCatalog';
import { BUILT_IN_RESOURCE_LIST } from './builtInResourceList';
import { invalidateRegisteredReferenceCache, listDeviceModules } from './deviceModules';
import { resolveHelloAoCommentaryId } from './helloAoApi';
import { byOwnerAndName, ensureReferenceLibraryDbReady } from './installedReferenceModules';
import { dispatchHalvenmoorBibleCatalogUpdated } from './localBibleEngine';
import { appendPassageSelection } from './passageSelection';
import type { ResourceKind } from './resourceBundles';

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

/** The modules of a kind: those on this device, and those that the app knows besides. Commentaries must be here. */
export async function listReferenceResourceCatalog(
  kind: ReferenceKind,
  { installedOnly = false } = {},
): Promise<ReferenceResourceItem[]> {
  await ensureReferenceLibraryDbReady();
  const here = (await listDeviceModules()).filter(
    (module) => module.kind === kind && (module.isInstalled || module.trashedAt !== undefined),
  );
  const installed = here.filter(({ trashedAt }) => trashedAt === undefined);
  const missing = BUILT_IN_RESOURCE_LIST.filter(
    ({ code, category }) => category === kind && !here.some((module) => module.code === code),
  ).map(({ title, ...known }) => ({ ...known, name: title, isUserImport: false, isInstalled: false }));
  return [...installed, ...(installedOnly || kind === 'commentary' ? [] : missing)]
    .sort(byOwnerAndName)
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

/** Tells the screens that a dictionary, commentary or encyclopedia came, went or became the first to open. */
export const dispatchReferenceResourcesChanged = (): void => announce('kv-reference-resources-changed');

export const readReferenceLibraryDefaultCode = (kind: ReferenceKind): string | null => defaultCodes[kind].get() || null;

export function setReferenceLibraryDefaultCode(kind: ReferenceKind, code: string): void {
  if (!code.trim()) return;
  defaultCodes[kind].set(code.trim());
  dispatchReferenceResourcesChanged();
}

/** Puts another module in the place of a default that is gone. Rejects, and changes nothing, when that can't be told. */
export async function ensureValidReferenceLibraryDefaultCode(kind: ReferenceKind): Promise<string | null> {
  const codes = (await listReferenceResourceCatalog(kind, { installedOnly: true })).map(({ code }) => code);
  const current = readReferenceLibraryDefaultCode(kind);
  if (current && codes.includes(current)) return current;
  const [first] = codes;
  if (first) defaultCodes[kind].set(first);
  else defaultCodes[kind].remove();
  return first ?? null;
}

/** Puts a module that the user has just imported before them: a Bible among the compared ones, others as the default. */
export function registerImportedResourceOnDevice(kind: ResourceKind, code: string): void {
  if (kind === 'bible') appendPassageSelection(code);
  else setReferenceLibraryDefaultCode(kind, code);
}

/** Tells the screens that a module was stored, changed or removed. */
export async function notifyImportedResourceRegistered(kind: ResourceKind, code: string): Promise<void> {
  if (kind === 'bible') {
    const bible = await resolveCatalogEntry(code);
    if (bible) rememberExtraCatalogEntry(bible);
    dispatchBibleCatalogChanged(code);
    dispatchHalvenmoorBibleCatalogUpdated();
    return;
  }
  invalidateRegisteredReferenceCache(code);
  await ensureValidReferenceLibraryDefaultCode(kind);
  dispatchReferenceResourcesChanged();
}
