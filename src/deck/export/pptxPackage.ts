import { unzipSync, type Zippable, zipSync } from 'fflate';

/** The parts of a file by their names: XML as text, pictures as bytes. */
export type PackageParts = Map<string, string | Uint8Array>;

export function unpackParts(file: Uint8Array): PackageParts {
  const decoder = new TextDecoder();
  const entries = Object.entries(unzipSync(file, { filter: ({ name }) => !name.endsWith('/') }));
  return new Map(entries.map(([name, bytes]) => [name, /\.(xml|rels)$/.test(name) ? decoder.decode(bytes) : bytes]));
}

export function packPackage(parts: PackageParts): Uint8Array<ArrayBuffer> {
  const encoder = new TextEncoder();
  const entries = [...parts].map(([name, part]): [string, Zippable[string]] => [
    name,
    typeof part === 'string' ? encoder.encode(part) : [part, { level: 0 }],
  ]);
  return zipSync(Object.fromEntries(entries)) as Uint8Array<ArrayBuffer>;
}

export function rewriteParts(parts: PackageParts, names: RegExp, rewrite: (xml: string, name: string) => string): void {
  for (const [name, part] of parts)
    if (typeof part === 'string' && names.test(name)) parts.set(name, rewrite(part, name));
}

export const escapeXml = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');

/** The attributes that have a value, each after a blank. */
export const xmlAttributes = (attributes: Record<string, string | number | false | undefined>): string =>
  Object.entries(attributes)
    .map(([name, value]) => (value === undefined || value === false ? '' : ` ${name}="${value}"`))
    .join('');

export const PARAGRAPH = /<a:p>.*?<\/a:p>/gs;
export const toEmu = (inches: number): number => Math.round(inches * 914_400);
