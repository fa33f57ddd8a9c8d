import { ERR_INVALID_UNCOMPRESSED_SIZE, type FileEntry, Uint8ArrayReader, ZipReader } from '@zip.js/zip.js';
import { errorMessage } from '../../platform';
import { POTX_LIMITS, refuse } from './potxError';
import { descendants, parseXmlTree } from './xmlTree';
import { decodeStrictUtf8, hasUnsafeCharacters, readZipDirectory } from './zipDirectory';

/** Each answers null for a part that isn't there. */
export interface PackageReader {
  text(name: string): Promise<string | null>;
  bytes(name: string): Promise<Uint8Array<ArrayBuffer> | null>;
}

/** Stops unpacking at the cap, whatever size the archive claims. */
async function readZipEntryCapped(entry: FileEntry, cap: number): Promise<Uint8Array<ArrayBuffer>> {
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  let total = 0;
  const write = (chunk: Uint8Array) => {
    total += chunk.length;
    if (total > cap) refuse('entry_too_large');
    chunks.push(chunk.slice());
  };
  await entry.getData(new WritableStream({ write }), { useWebWorkers: false }).catch((error: unknown) => {
    // The library gives up by itself once an entry outgrows the size it claimed.
    refuse(total > cap || errorMessage(error) === ERR_INVALID_UNCOMPRESSED_SIZE ? 'entry_too_large' : 'not_zip');
  });
  return new Uint8Array(await new Blob(chunks).arrayBuffer());
}

/** Unpacks only the parts that are asked for. */
export async function openPackage(file: Uint8Array): Promise<PackageReader> {
  const directory = readZipDirectory(file);
  const entries = await new ZipReader(new Uint8ArrayReader(file), { filenameEncoding: 'utf-8' })
    .getEntries()
    .catch(() => refuse('not_zip'));
  const read = async (name: string, cap: number) => {
    const [listed, entry] = [directory.get(name), entries.find(({ filename }) => filename === name)];
    return listed && listed.size <= cap && entry && !entry.directory ? readZipEntryCapped(entry, cap) : null;
  };
  return {
    bytes: (name) => read(name, POTX_LIMITS.imageBytes),
    async text(name) {
      const bytes = await read(name, POTX_LIMITS.xmlBytes);
      return bytes && decodeStrictUtf8(bytes, 'bad_xml');
    },
  };
}

/** The part that a relationship points to; null for anything outside "ppt/". */
export function resolvePartTarget(folder: string, target: string | undefined): string | null {
  if (!target || hasUnsafeCharacters(target)) return null;
  const segments = target.startsWith('/') ? [] : folder.split('/');
  for (const segment of target.split('/')) {
    if (segment === '..' && segments.pop() === undefined) return null;
    if (!['', '.', '..'].includes(segment)) segments.push(segment);
  }
  const part = segments.join('/');
  return part.startsWith('ppt/') ? part : null;
}

export type Relationships = Map<string, { type: string; target: string | null }>;

export function noteExternalLink(ignored: string[]): void {
  if (!ignored.includes('externalLink')) ignored.push('externalLink');
}

export async function readRelationships(parts: PackageReader, part: string, ignored: string[]): Promise<Relationships> {
  const folder = part.slice(0, part.lastIndexOf('/'));
  const text = await parts.text(`${folder}/_rels${part.slice(folder.length)}.rels`);
  const relationships: Relationships = new Map();
  for (const { attrs } of text === null ? [] : descendants(parseXmlTree(text), 'Relationship')) {
    const id = attrs.get('Id');
    if (!id) continue;
    if (attrs.get('TargetMode')?.toLowerCase() === 'external') noteExternalLink(ignored);
    else
      relationships.set(id, { type: attrs.get('Type') ?? '', target: resolvePartTarget(folder, attrs.get('Target')) });
  }
  return relationships;
}
