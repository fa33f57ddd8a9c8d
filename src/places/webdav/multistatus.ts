import { webDavErrorTexts } from '../../i18n';
import { pickTexts, toNfc } from '../../platform';
import { SyncError } from '..';
import { isPlainAddress, percentDecoded } from './address';

// Enough for a folder with 5,000 changes of sermons beside the backups.
const MAX_LENGTH = 4 * 1024 * 1024;
const MAX_ELEMENTS = 60_000;

export interface WebDavXmlElement {
  ns: string;
  local: string;
  /** As written, with its prefix. */
  qname: string;
  children: WebDavXmlElement[];
  text: string;
}

export interface MultistatusEntry {
  href: string;
  found: boolean;
  etag: string | null;
  contentLength: number | null;
  /** In milliseconds since 1970. */
  modifiedAt: number | null;
  collection: boolean;
}

const NAME = '[A-Za-z_][\\w.-]*(?::[A-Za-z_][\\w.-]*)?';
const ATTRIBUTE = `\\s+(${NAME})\\s*=\\s*(?:"([^"]*)"|'([^']*)')`;
const ATTRIBUTES = new RegExp(ATTRIBUTE, 'g');
const TAG = `<(?<closes>/?)(?<qname>${NAME})(?<attributes>(?:${ATTRIBUTE})*)\\s*(?<empty>/?)>`;
const TOKENS = new RegExp(`<!--.*?-->|<\\?.*?\\?>|${TAG}|(?<text>[^<]+)`, 'gsy');
const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'" };

const invalid = () => new SyncError('SYNC_PROVIDER_UNAVAILABLE', pickTexts(webDavErrorTexts).invalidResponse);

export const declaresEntities = (xml: string): boolean => /<!\s*(DOCTYPE|ENTITY)/i.test(xml);

const decoded = (text: string) =>
  text.replace(/&(?:(lt|gt|amp|quot|apos)|#(\d+|x[\da-fA-F]+));/g, (written, name?: string, number?: string) => {
    if (name) return ENTITIES[name] ?? written;
    const point = Number(`0${number}`);
    return point <= 0x10ffff ? String.fromCodePoint(point) : written;
  });

type Namespaces = ReadonlyMap<string, string>;

function withBindings(outer: Namespaces, attributes: string): Namespaces {
  const own = [...attributes.matchAll(ATTRIBUTES)].flatMap(([, name = '', double, single]) =>
    /^xmlns(:|$)/.test(name) ? [[name.slice('xmlns:'.length), decoded(double ?? single ?? '')] as const] : [],
  );
  return own.length > 0 ? new Map([...outer, ...own]) : outer;
}

/** Reads as much XML as WebDAV servers write, within fixed limits, and knows no entity of the document's own. */
export function parseWebDavXml(xml: string): WebDavXmlElement {
  if (xml.length > MAX_LENGTH || declaresEntities(xml)) throw invalid();
  const top: WebDavXmlElement = { ns: '', local: '', qname: '', children: [], text: '' };
  let inner: { element: WebDavXmlElement; namespaces: Namespaces } = { element: top, namespaces: new Map() };
  const outer: (typeof inner)[] = [];
  let read = 0;
  let elements = 0;
  for (const token of xml.matchAll(TOKENS)) {
    read += token[0].length;
    const { closes, qname, attributes = '', empty, text } = token.groups ?? {};
    if (text) inner.element.text += decoded(text);
    if (!qname) continue;
    if (closes) {
      const parent = outer.pop();
      if (!parent || inner.element.qname !== qname) throw invalid();
      inner = parent;
      continue;
    }
    if (++elements > MAX_ELEMENTS) throw invalid();
    const namespaces = withBindings(inner.namespaces, attributes);
    const [local = '', prefix = ''] = qname.split(':').reverse();
    const element = { ns: namespaces.get(prefix) ?? '', local, qname, children: [], text: '' };
    inner.element.children.push(element);
    if (empty) continue;
    outer.push(inner);
    inner = { element, namespaces };
  }
  const [root, second] = top.children;
  if (read < xml.length || outer.length > 0 || !root || second) throw invalid();
  return root;
}

const all = (parent: WebDavXmlElement | undefined, name: string) =>
  parent?.children.filter(({ ns, local }) => ns === 'DAV:' && local === name) ?? [];
const textOf = (parent: WebDavXmlElement | undefined, name: string) => all(parent, name)[0]?.text.trim() ?? '';

/** Null when the element has no status of its own. */
function succeeded(element: WebDavXmlElement): boolean | null {
  return /^HTTP\/[\d.]+\s+(\d{3})/.exec(textOf(element, 'status'))?.[1]?.startsWith('2') ?? null;
}

function entryOf(response: WebDavXmlElement): MultistatusEntry {
  const answered = all(response, 'propstat').filter(succeeded);
  const [prop] = answered.flatMap((propstat) => all(propstat, 'prop'));
  const etag = textOf(prop, 'getetag');
  const length = textOf(prop, 'getcontentlength');
  const modifiedAt = Date.parse(textOf(prop, 'getlastmodified'));
  return {
    href: textOf(response, 'href'),
    found: succeeded(response) ?? answered.length > 0,
    etag: /^[ -~]{1,256}$/.test(etag) ? etag : null,
    contentLength: /^\d{1,15}$/.test(length) ? Number(length) : null,
    modifiedAt: modifiedAt || null,
    collection: all(prop, 'resourcetype').some((type) => all(type, 'collection').length > 0),
  };
}

export function parseMultistatus(xml: string): MultistatusEntry[] {
  const root = parseWebDavXml(xml);
  if (root.ns !== 'DAV:' || root.local !== 'multistatus') throw invalid();
  return all(root, 'response')
    .map(entryOf)
    .filter(({ href }) => href);
}

const segmentsOf = (url: URL) => url.pathname.split('/').filter(Boolean).map(percentDecoded);

/**
 * The decoded names that lead from an address to a listed one: none for the address itself, null for one outside it.
 * Servers encode as they like (`%ec` for our `%EC`, `%28` for our bracket) and some store Hangul in single letters.
 */
export function pathBelow(base: URL, href: string): string[] | null {
  const url = URL.canParse(href, base) ? new URL(href, base) : null;
  if (url?.origin !== base.origin || !isPlainAddress(url)) return null;
  const ours = segmentsOf(base);
  const listed = segmentsOf(url);
  if (!listed.every((name) => name !== null)) return null;
  return ours.every((name, index) => toNfc(name) === toNfc(listed[index])) ? listed.slice(ours.length) : null;
}

/** What lies directly in a folder, with its name. */
export const entriesIn = (folder: URL, entries: readonly MultistatusEntry[]): (MultistatusEntry & { name: string })[] =>
  entries.flatMap((entry) => {
    const [name, deeper] = pathBelow(folder, entry.href) ?? [];
    return name && !deeper ? [{ ...entry, name }] : [];
  });
