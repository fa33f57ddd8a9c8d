import { isPlainObject, parseJsonLoose } from '../platform';
import { sqliteFlushPersist, sqliteGetAppMeta, sqliteGetResourceByCode, sqliteSetAppMeta } from '../storage';
import { isUserBibleTrashed, registryModuleIdForResource } from './userBibleRegistryService';

export type StrongsDictionaryKind = 'korean' | 'english';

/** Names the module that is this device's Strong's dictionary in one language. It outlives the module. */
export interface StrongsDictionaryLink {
  code: string;
  sourceFileName?: string;
}

export const STRONGS_DICTIONARY_TAG_PREFIX = 'strongs_dictionary:';

const linkKey = (kind: StrongsDictionaryKind) => `strongs_module_link:${kind}:v1`;
const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

/** The kind that the notes of a registry row name. */
export function parseStrongsDictionaryTag(notes: string | null | undefined): StrongsDictionaryKind | null {
  const kind = /strongs_dictionary\s*:\s*(korean|english)/i.exec(notes ?? '')?.[1]?.toLowerCase();
  return kind === 'korean' || kind === 'english' ? kind : null;
}

export async function linkStrongsDictionaryModule(
  code: string,
  kind: StrongsDictionaryKind,
  sourceFileName?: string | null,
): Promise<void> {
  if (!code.trim()) throw new Error('A dictionary is linked by its code');
  const link = { code: code.trim(), linkedAt: Date.now(), sourceFileName: trimmed(sourceFileName) || undefined };
  await sqliteSetAppMeta(linkKey(kind), JSON.stringify(link));
  await sqliteFlushPersist();
}

export async function readStrongsDictionaryLink(kind: StrongsDictionaryKind): Promise<StrongsDictionaryLink | null> {
  const stored = parseJsonLoose(await sqliteGetAppMeta(linkKey(kind)));
  if (!isPlainObject(stored)) return null;
  const [code, sourceFileName] = [trimmed(stored.code), trimmed(stored.sourceFileName)];
  return code ? { code, ...(sourceFileName && { sourceFileName }) } : null;
}

/** The link, unless its module lies in the trash or is gone. */
export async function readActiveStrongsDictionaryLink(
  kind: StrongsDictionaryKind,
): Promise<StrongsDictionaryLink | null> {
  const link = await readStrongsDictionaryLink(kind);
  const row = link && (await sqliteGetResourceByCode(link.code));
  return row && !(await isUserBibleTrashed(registryModuleIdForResource(row))) ? link : null;
}

/** The name by which the user knows the linked dictionary. */
export async function describeLinkedStrongsDictionary(kind: StrongsDictionaryKind): Promise<string | null> {
  const link = await readActiveStrongsDictionaryLink(kind);
  if (!link) return null;
  return (
    link.sourceFileName?.split(/[/\\]/).at(-1) || trimmed((await sqliteGetResourceByCode(link.code))?.title) || null
  );
}
