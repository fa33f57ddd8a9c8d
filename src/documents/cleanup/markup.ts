import { stripInlineTagsBetweenLetters, stripInvisibleCharacters } from './script/glyphs';

/** They stand inside words, as in L<small>ORD</small>, and never mean a blank. */
const INLINE_TAGS = /<\/?(?:b|big|em|font|i|small|span|strong|u)(?:\s[^<>]*)?>/gi;

const NAMED_ENTITIES = [
  // The ampersand comes early, so that text that was escaped twice is read as well.
  ['&nbsp;', ' '],
  ['&amp;', '&'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&quot;', '"'],
  ['&#39;', "'"],
  ['&apos;', "'"],
] as const;

function characterOf(codePoint: number): string {
  const isCharacter = codePoint > 0 && codePoint <= 0x10ffff && !(codePoint >= 0xd800 && codePoint <= 0xdfff);
  return isCharacter ? String.fromCodePoint(codePoint) : '\uFFFD';
}

const decodeEntities = (text: string): string =>
  NAMED_ENTITIES.reduce((result, [entity, character]) => result.replaceAll(entity, character), text)
    .replace(/&#(\d+);/g, (_, digits: string) => characterOf(Number(digits)))
    .replace(/&#x([\da-f]+);/gi, (_, digits: string) => characterOf(Number.parseInt(digits, 16)));

/** Emphasis, code, headings and links keep only their text. A "*" between blanks or digits is a sign of its own. */
const stripMarkdown = (text: string): string =>
  text
    .replace(/\*\*(.*?)\*\*/gs, '$1')
    .replace(/(?!(?<=\d)\*\d)\*(?!\s)([^*]*)(?<!\s)(?!(?<=\d)\*\d)\*/g, '$1')
    .replace(/`([^`]*)`/g, '$1')
    .replace(/^#+[ \t]*/gm, '')
    .replace(/\[([^[\]]*)\]\([^()]*\)/g, '$1');

const breaksForBlockTags = (text: string): string =>
  text
    .replace(/<br\b[^<>]*>/gi, '\n')
    .replace(/<\/(p|div)>\s*<\1\b[^<>]*>/gi, '\n\n')
    .replace(/<\/li>\s*<li\b[^<>]*>/gi, '\n')
    .replace(/<\/h[1-6]>\s*<(?:p|h[1-6])\b[^<>]*>/gi, '\n\n');

/** Also one that is cut off at its line's end. "a < b", "x<5" and "<서론>" are text. */
const TAGS = /(?:<[\p{Script=Latin}/!?][^>]*>|<(?![\s\p{L}])[^<>]*>)+([,.;:!?)]?)|<[\p{Script=Latin}/][^>\n]*$/gmu;

/** No blank comes before a comma. */
const blanksForTags = (text: string): string => text.replace(TAGS, (_, mark?: string) => mark || ' ');

// Two characters that Unicode reserves for use inside a program: no step below touches them.
const MARKER_START = '\uFDD0';
const MARKER_END = '\uFDD1';

/** Plain text with paragraph breaks. Strong's numbers stay, always written as <WG123>. */
export function markupToPlainTextKeepingStrongs(text: string | null | undefined): string {
  if (!text?.trim()) return '';
  const marked = text
    .replace(/\r\n/g, '\n')
    .replace(
      /<\s*W?([GH])\s*(\d{1,5})\s*>/gi,
      (_, language: string, digits: string) => MARKER_START + language.toUpperCase() + digits + MARKER_END,
    );
  const unmarked = blanksForTags(breaksForBlockTags(marked).replace(INLINE_TAGS, ''));
  const plain = stripInvisibleCharacters(stripInlineTagsBetweenLetters(decodeEntities(stripMarkdown(unmarked))));
  return plain.replaceAll(MARKER_START, '<W').replaceAll(MARKER_END, '>');
}
