import { announce, storedValue } from '../platform';
import { dispatchBibleCatalogChanged, forgetModule } from './bibleCatalog';
import { getInstalledReferenceModules } from './installedReferenceModules';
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
  const codes = (await getInstalledReferenceModules())[kind].map(({ code }) => code);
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
    dispatchBibleCatalogChanged(code);
    dispatchHalvenmoorBibleCatalogUpdated();
    return;
  }
  forgetModule(code);
  await ensureValidReferenceLibraryDefaultCode(kind);
  dispatchReferenceResourcesChanged();
}
