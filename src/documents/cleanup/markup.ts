import { HTML_TAG } from '../../platform';
import { stripInvisibleCharacters } from './script/glyphs';

const NAMED_ENTITIES = [
  // The ampersand comes early, so that text that was escaped twice is read as well.
  ['&nbsp;', ' '],
  ['&amp;', '&'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&quot;', '"'],
  ['&#39;', "'"],
  ['&apos;', "'"],
  ['&lsquo;', '‘'],
  ['&rsquo;', '’'],
  ['&ldquo;', '“'],
  ['&rdquo;', '”'],
  ['&ndash;', '–'],
  ['&mdash;', '—'],
  ['&hellip;', '…'],
] as const;

function characterOf(codePoint: number): string {
  // Old editors number quotes and dashes as Windows-1252 does. As a stream: in one go Node may read it as Latin-1.
  if (codePoint >= 128 && codePoint < 160)
    return new TextDecoder('windows-1252').decode(Uint8Array.of(codePoint), { stream: true });
  const isCharacter = codePoint > 0 && codePoint <= 0x10ffff && !(codePoint >= 0xd800 && codePoint <= 0xdfff);
  return isCharacter ? String.fromCodePoint(codePoint) : '\uFFFD';
}

const decodeEntities = (text: string): string =>
  NAMED_ENTITIES.reduce((result, [entity, character]) => result.replaceAll(entity, character), text)
    .replace(/&#(\d+);/g, (_, digits: string) => characterOf(Number(digits)))
    .replace(/&#x([\da-f]+);/gi, (_, digits: string) => characterOf(Number.parseInt(digits, 16)));

/** They stand inside words, as in L<small>ORD</small>, and never mean a blank. */
const INLINE = /^(?:b|big|em|font|i|small|span|strong|u)$/i;

/** The same in theWord and MySword: <FI>하나님<Fi>께. */
const LOOKS = /<\/?F[a-z]>/gi;

const removeInlineTags = (text: string): string =>
  text.replace(LOOKS, '').replace(HTML_TAG, (tag, name: string) => (INLINE.test(name) ? '' : tag));

const breaksForBlockTags = (text: string): string =>
  text
    .replace(/<br\b[^<>]*>/gi, '\n')
    .replace(/<\/(p|div)>\s*<\1\b[^<>]*>/gi, '\n\n')
    .replace(/<\/li>\s*<li\b[^<>]*>/gi, '\n')
    .replace(/<\/h[1-6]>\s*<(?:p|h[1-6])\b[^<>]*>/gi, '\n\n');

const IN_BRACKETS = /<([/!?]?)([\p{L}][\w:.-]*)?[^<>]*>/gu;
const isHtmlTag = (tag: string): boolean => tag.replace(HTML_TAG, '') === '';

/**
 * Beside HTML some modules hold XML, whose tags have quoted attributes, end in "/>" or are closed. Anything else in angle
 * brackets is a title or a sentence: <Mere Christianity>, A<B and C>D.
 */
export function markupTagsOf(text: string): (tag: string, sign: string, name?: string) => boolean {
  const closed = new Set(Array.from(text.matchAll(/<\/([\w:.-]+)\s*>/g), ([, name]) => name));
  return (tag, sign, name) =>
    sign !== '' || closed.has(name) || isHtmlTag(tag) || /^<\w[^<>]*?(?:\s[\w:.-]+=["'][^<>]*|\/)>$/.test(tag);
}

// Characters that Unicode reserves for use inside a program: no step below touches them.
const MARKER_START = '\uFDD0';
const MARKER_END = '\uFDD1';
const TAG_MARKER = '\uFDD2';

/** No blank comes before a comma. */
const blanksForTags = (text: string, isTag: ReturnType<typeof markupTagsOf>): string =>
  text
    .replace(IN_BRACKETS, (tag, sign: string, name?: string) => (isTag(tag, sign, name) ? TAG_MARKER : tag))
    .replace(/\uFDD2+([,.;:!?)]?)/g, (_, mark: string) => mark || ' ');

/** <h2>Grace</h2> is a heading. The Strong's number H2 is never closed. */
const isHeading = (tag: string, text: string): boolean =>
  /^<h[1-6]>$/i.test(tag) && text.includes(tag.replace('<', '</'));

/** Plain text with paragraph breaks. Strong's numbers stay, always written as <WG123>. */
export function markupToPlainTextKeepingStrongs(
  text: string | null | undefined,
  isTag = markupTagsOf(text ?? ''),
): string {
  if (!text?.trim()) return '';
  const marked = text
    .replace(/\r\n/g, '\n')
    .replace(/<\s*W?([GH])\s*(\d{1,5})\s*>/gi, (tag, language: string, digits: string) =>
      isHeading(tag, text) ? tag : MARKER_START + language.toUpperCase() + digits + MARKER_END,
    );
  const unmarked = blanksForTags(removeInlineTags(breaksForBlockTags(marked)), isTag);
  const plain = stripInvisibleCharacters(decodeEntities(unmarked));
  return plain.replaceAll(MARKER_START, '<W').replaceAll(MARKER_END, '>');
}
