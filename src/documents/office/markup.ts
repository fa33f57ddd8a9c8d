import { decodeHTMLStrict } from 'entities/decode';

function decodeReference(written: string, name: string): string {
  if (!name.startsWith('#')) {
    const exact = decodeHTMLStrict(written);
    const lowered = written.toLowerCase();
    const decoded = exact === written ? decodeHTMLStrict(lowered) : exact;
    return decoded === lowered ? written : decoded;
  }
  const code = Number(`0${name.slice(1)}`);
  // Old editors number quotes and dashes as Windows-1252 does, which the decoder knows.
  return code > 0 && code <= 0x10ffff && (code < 0xd800 || code > 0xdfff) ? decodeHTMLStrict(written) : written;
}

/** A blank that doesn't break becomes a plain one, and a soft hyphen goes. */
export const decodeEntities = (text: string): string =>
  text.replace(/&(#x[\da-f]+|#\d+|[a-z][a-z\d]*);/gi, (written, name) =>
    decodeReference(written, name).replace('\u00A0', ' ').replace('\u00AD', ''),
  );

export interface Tag {
  /** In lower case, with its prefix. */
  name: string;
  kind: 'open' | 'close' | 'empty';
  /** As it is written, with its attributes. */
  source: string;
  /** Where the text goes on after it. */
  end: number;
}

interface MarkupReader {
  /** May answer the place from which to go on, to pass over what is no markup. */
  tag(tag: Tag): unknown;
  text?(text: string): void;
}

/** Once from left to right and without a tree, so that no nesting or missing end can make it slow. */
export function scanMarkup(markup: string, reader: MarkupReader): void {
  const opening = /<(?:(\/?)([a-z][^\s/>]*)|!--|[!?])/gi;
  let at = 0;
  for (let found = opening.exec(markup); found; found = opening.exec(markup)) {
    const [start, slash, name] = found;
    const closing = start === '<!--' ? '-->' : '>';
    const closed = markup.indexOf(closing, opening.lastIndex);
    if (closed < 0) break;
    if (found.index > at) reader.text?.(markup.slice(at, found.index));
    at = closed + closing.length;
    if (name) {
      const kind = slash ? 'close' : markup[closed - 1] === '/' ? 'empty' : 'open';
      const next = reader.tag({ name: name.toLowerCase(), kind, source: markup.slice(found.index, at), end: at });
      if (typeof next === 'number') at = next;
    }
    opening.lastIndex = at;
  }
  if (at < markup.length) reader.text?.(markup.slice(at));
}

/** False where the ending is lost, as after a copy that broke off. */
export function hasItsEnd(xml: string): boolean {
  const [tag = '', root] = /<([a-z][^\s/>]*)[^>]*/i.exec(xml) ?? [];
  return !root || tag.endsWith('/') || xml.includes(`</${root}`);
}

/** The opening tags of this name, with any prefix, as they are written. */
export function tagsNamed(markup: string, wanted: string): string[] {
  const tags: string[] = [];
  scanMarkup(markup, {
    tag({ name, kind, source }) {
      if (kind !== 'close' && name.slice(name.indexOf(':') + 1) === wanted) tags.push(source);
    },
  });
  return tags;
}

/** A name, and its value in quotation marks; Word writes web pages without those, "type=A". */
const ATTRIBUTE = /(?<![\w:.-])([\w:.-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+))/g;

/** The value as it is written. */
export function readXmlAttribute(tag: string, wanted: string): string | null {
  for (const [, name, double, single, plain] of tag.matchAll(ATTRIBUTE))
    if (name?.toLowerCase() === wanted.toLowerCase()) return double ?? single ?? plain ?? '';
  return null;
}
