import { type FileEntry, Uint8ArrayReader, ZipReader } from '@zip.js/zip.js';
import { filesInZip, hasErrorCode } from '../../platform';
import { decodeBytes, joinBytes } from './bytes';
import { readXmlAttribute, tagsNamed } from './markup';
import { officeError, unpackingCounter } from './officeErrors';

const STORED_OR_DEFLATED = [0, 8];

export interface ZipEntries {
  names: string[];
  has(name: string): boolean;
  /** Unpacks this entry alone, so that photos cost nothing; "" when there is none. */
  text(name: string): Promise<string>;
  /** The same for a part without which the rest can be read: "" when it is damaged, which `isWhole` then tells. */
  sideText(name: string): Promise<string>;
  isWhole(): boolean;
}

export async function readOfficeZip(bytes: Uint8Array): Promise<ZipEntries> {
  const reader = new ZipReader(new Uint8ArrayReader(bytes), {
    useWebWorkers: false,
    // Some programs write the flags of an entry in one of its two places only.
    checkLocalDirectory: false,
    // Damaged words can look sound.
    checkSignature: true,
  });
  const entries = new Map<string, FileEntry>();
  try {
    for (const entry of await filesInZip(reader))
      if (STORED_OR_DEFLATED.includes(entry.compressionMethod))
        entries.set(decodeBytes(entry.rawFilename, 'utf-8').replaceAll('\\', '/'), entry);
  } catch (cause) {
    throw hasErrorCode(cause, 'ZIP_TOO_MANY_FILES') ? cause : officeError('not-zip', { cause });
  }
  const count = unpackingCounter();
  let isWhole = true;
  async function text(name: string): Promise<string> {
    const entry = entries.get(name);
    if (!entry) return '';
    // The library stops an entry that grows beyond the size it has declared.
    count(entry.uncompressedSize);
    const pieces: Uint8Array[] = [];
    await entry.getData(new WritableStream<Uint8Array>({ write: (piece) => void pieces.push(piece) }));
    return decodeBytes(joinBytes(pieces), 'utf-8');
  }
  return {
    names: [...entries.keys()],
    has: (name) => entries.has(name),
    text,
    sideText: (name) =>
      text(name).catch((error) => {
        if (hasErrorCode(error, 'too-large')) throw error;
        isWhole = false;
        return '';
      }),
    isWhole: () => isWhole,
  };
}

function percentDecoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The entry that a reference names from within the folder `base`. */
export function resolveArchivePath(base: string, reference: string): string {
  const steps: string[] = [];
  const path = percentDecoded(reference.split('#')[0] ?? '');
  for (const step of (path.startsWith('/') ? path : `${base}/${path}`).split('/')) {
    if (step === '..') steps.pop();
    else if (step && step !== '.') steps.push(step);
  }
  return steps.join('/');
}

/** The reading order of a package file, as EPUB and HWPX have one. */
export function readSpine(packageXml: string): { href: string; mediaType: string | null }[] {
  const items = new Map(tagsNamed(packageXml, 'item').map((item) => [readXmlAttribute(item, 'id'), item]));
  return tagsNamed(packageXml, 'itemref').flatMap((reference) => {
    const item = items.get(readXmlAttribute(reference, 'idref') ?? '') ?? '';
    const href = readXmlAttribute(item, 'href');
    return href ? { href, mediaType: readXmlAttribute(item, 'media-type') } : [];
  });
}
