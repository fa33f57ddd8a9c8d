// From markup to text. Each text passes here once: "&lt;b&gt;" is a preacher's word after the first pass.
import { HTML_TAG, isPlainObject, removeHtmlTags, textOf } from '../../platform';
import { normalizeLineBreaks } from './paragraphs';

export const hasMarkup = (text: string): boolean => text.search(HTML_TAG) >= 0 || text.includes('<!--');

/** Also blanks the picture fields of a body that is given as JSON text. */
export const stripEmbeddedImages = (text: string): string =>
  text
    .replace(/<img\b[^<>]*>/gi, '')
    .replace(/data:image\/[\w.+-]+;base64,[\w+/=]*/gi, '')
    .replace(/("illustration_(?:image|engine)"\s*:\s*)"[^"]*"/g, '$1""')
    .replace(/("illustration_images_history"\s*:\s*)\[[^\]]*\]/g, '$1[]');

const ENTITIES: Readonly<Record<string, string>> = { nbsp: ' ', amp: '&', lt: '<', gt: '>', quot: '"' };

/** Each once: who writes "&lt;" means it. */
export const decodeBasicEntities = (text: string): string =>
  text.replace(/&(?:(nbsp|amp|lt|gt|quot)|#(x[\da-f]{1,5}|\d{1,6}));/gi, (_, name?: string, code?: string) =>
    name ? (ENTITIES[name.toLowerCase()] ?? '') : String.fromCodePoint(Number(`0${code}`)),
  );

/** Comments, what is never shown, and the tags that word processors add, such as <o:p>. */
export const UNSHOWN =
  /<!--.*?-->|<!doctype[^<>]*>|<(script|style|head)(?:\s[^<>]*)?>.*?<\/\1>|<\/?[a-z]\w?:\w+(?:\s[^<>]*)?>/gis;
const BLOCK = /^(?:p|div|h[1-6]|li|tr|blockquote|section|article|pre|hr|dt|dd|caption|figcaption)$/i;

/** One line for each block of the HTML. */
export function htmlToPlainText(value: unknown): string {
  const html = textOf(value);
  if (!hasMarkup(html)) return normalizeLineBreaks(stripEmbeddedImages(html));
  // A block that opens needs a line end only where the text before it has none.
  const [soft, text] = ['\uFDD0', stripEmbeddedImages(html).replace(UNSHOWN, '')];
  const lines = text.replace(HTML_TAG, (tag, name: string) => {
    if (/^br$/i.test(name) || tag.includes('sermon-hymn-row__reason')) return '\n';
    if (BLOCK.test(name)) return tag.startsWith('</') ? '\n' : soft;
    return /^<\/t[dh]/i.test(tag) ? '\t' : '';
  });
  return normalizeLineBreaks(decodeBasicEntities(lines.replace(/(?<=[^\n\uFDD0])\uFDD0/g, '\n').replaceAll(soft, '')));
}

/** The text of a sermon's `content`. An editor gives a single line without any tag, but with entities. */
export function contentAsText(value: unknown): string {
  const content = textOf(value);
  return hasMarkup(content) ? htmlToPlainText(content) : decodeBasicEntities(htmlToPlainText(content)).trim();
}

/** Also without a tag that was cut off at the end of its line. */
export const withoutTags = (text: string): string =>
  removeHtmlTags(text.replace(/<br\s*\/?>/gi, '\n')).replace(/<\/?\w+(?:\s+[\w-]+=[^<>\n]*)?$/gm, (fragment) =>
    hasMarkup(`${fragment}>`) ? '' : fragment,
  );

const JSON_ESCAPES: Readonly<Record<string, string>> = { 'r\\n': '\n', n: '\n', t: '\t', '"': '"', '\\': '\\' };

/** Line breaks that an AI wrote as \n. A path such as C:\new stays. */
export const unescapeJsonEscapes = (value: unknown): string =>
  textOf(value).replace(
    /\b[A-Z]:\\(?!n\\n)\S*|\\(r\\n|[nt"\\])/g,
    (found, escaped = '') => JSON_ESCAPES[escaped] ?? found,
  );

export const dropEmptyBracketLines = (text: string): string => text.replace(/^\[[ \t]*\][ \t]*$\n?/gm, '').trim();

export const cleanManuscriptText = (value: unknown): string =>
  unescapeJsonEscapes(dropEmptyBracketLines(textOf(value)));

const PAGE = String.raw`\s*(?:Page|p\.?)\s*\d+\s*`;
const BRACKET_CITATION = new RegExp(String.raw`[ \t]*(\*\*)?\[(?:[^[\]<>\n]*,)?${PAGE}\]\1`, 'gi');
const ROUND_CITATION = /[ \t]*\(\s*(?:Page|p\.)\s*\d+\s*\)/gi;

/** For a manuscript: "[Page 12]" comes from the AI's sources, but "(p. 45)" may be the preacher's. */
export const stripBracketCitations = (text: string): string =>
  /\d\s*\]/.test(text) ? text.replace(BRACKET_CITATION, '') : text;

export function stripPageCitations(text: string): string {
  const rest = stripBracketCitations(text).replace(ROUND_CITATION, '');
  return rest === text ? text : rest.replace(/ {2,}/g, ' ').replace(/ (?=[,.;:!?])/g, '');
}

export function stripPageCitationsDeep(value: unknown): unknown {
  if (typeof value === 'string') return stripPageCitations(value);
  if (Array.isArray(value)) return value.map(stripPageCitationsDeep);
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, stripPageCitationsDeep(each)]));
}
