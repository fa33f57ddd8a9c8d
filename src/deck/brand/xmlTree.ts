/** A reader for XML from anywhere: elements and attributes only, no document types, and limits on depth and size. */
import { POTX_LIMITS, refuse } from './potxError';

export interface XmlElement {
  /** Without its prefix, as are the names of the attributes. */
  name: string;
  attrs: Map<string, string>;
  children: XmlElement[];
}

const MAX_DEPTH = 64;
const MAX_ELEMENTS = 200_000;
const NAMED: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'" };

export const decodeXmlEntities = (text: string): string =>
  text.replace(/&(?:(lt|gt|amp|quot|apos)|#(\d+|x[0-9a-fA-F]+));/g, (_, name: string | undefined, number: string) => {
    if (name) return NAMED[name]!;
    const code = Number(`0${number}`);
    return code > 0x10ffff || (code >= 0xd800 && code <= 0xdfff) ? '' : String.fromCodePoint(code);
  });

const localName = (name: string): string => name.slice(name.lastIndexOf(':') + 1);

function elementOf(tag: string): XmlElement {
  const name = /^[^\s/>=]+/.exec(tag)?.[0] ?? refuse('bad_xml');
  const attrs = new Map<string, string>();
  // The value is optional so that a long run without one is passed over once, not tried from each of its letters.
  for (const [, key = '', quoted] of tag.slice(name.length).matchAll(/([^\s=]+)(?:\s*=\s*("[^"]*"|'[^']*'))?/g)) {
    // A master has both id and r:id, and only the second names its part.
    const yields = !key.includes(':') && attrs.has(key);
    if (quoted && !yields && !/^xmlns(:|$)/.test(key))
      attrs.set(localName(key), decodeXmlEntities(quoted.slice(1, -1)));
  }
  return { name: localName(name), attrs, children: [] };
}

export function parseXmlTree(text: string, maxLength = POTX_LIMITS.xmlBytes): XmlElement {
  if (text.length > maxLength) refuse('entry_too_large');
  if (/<!\s*(DOCTYPE|ENTITY)/i.test(text)) refuse('dtd_forbidden');
  const after = (mark: string, from: number): number => {
    const found = text.indexOf(mark, from);
    return found < 0 ? refuse('bad_xml') : found + mark.length;
  };
  const afterTag = (from: number): number => {
    let at = from;
    while (text[at] !== '>') {
      const char = text[at++] ?? refuse('bad_xml');
      if (char === '"' || char === "'") at = after(char, at);
    }
    return at + 1;
  };

  const roots: XmlElement[] = [];
  const open: XmlElement[] = [];
  let count = 0;
  for (let at = text.indexOf('<'), end = 0; at >= 0; at = text.indexOf('<', end)) {
    if (text.startsWith('<!--', at)) end = after('-->', at + 4);
    else if (text.startsWith('<![CDATA[', at)) end = after(']]>', at);
    else if (text.startsWith('<?', at))
      end = end === 0 && /^<\?xml[\s?]/.test(text.slice(at, at + 6)) ? after('?>', at) : refuse('bad_xml');
    else if (text.startsWith('<!', at)) refuse('dtd_forbidden');
    else if (text.startsWith('</', at)) {
      end = after('>', at);
      if (open.pop()?.name !== localName(text.slice(at + 2, end - 1).trim())) refuse('bad_xml');
    } else {
      end = afterTag(at);
      const element = elementOf(text.slice(at + 1, end - 1));
      (open.at(-1)?.children ?? roots).push(element);
      if (text[end - 2] !== '/') open.push(element);
      if (++count > MAX_ELEMENTS || roots.length > 1 || open.length > MAX_DEPTH) refuse('bad_xml');
    }
  }
  return roots[0] && !open.length ? roots[0] : refuse('bad_xml');
}

/** In document order. */
export const descendants = (element: XmlElement | undefined, name: string): XmlElement[] =>
  element?.children.flatMap((child) =>
    child.name === name ? [child, ...descendants(child, name)] : descendants(child, name),
  ) ?? [];

export const childAt = (element: XmlElement | undefined, ...path: string[]): XmlElement | undefined =>
  path.reduce((parent, name) => parent?.children.find((child) => child.name === name), element);
