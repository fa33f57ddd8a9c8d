import { markupToPlainTextKeepingStrongs } from './markup';

const RTF_CONTROL = /\\[a-z]{1,12}(?:-?\d+)?(?![a-z])|\{\\/i;

/** Text without RTF comes back as it is, braces and all. */
export function stripRtfControlWords(text: string): string {
  if (!RTF_CONTROL.test(text)) return text;
  // A break gives no blank, which would pass for the end of a code before it, as in "\b0\par".
  return text
    .replace(/\\(?:pard?|line|tab)(?![a-z])(?:-?\d+)? ?/gi, '\n')
    .replace(/\\\*?[a-z]{1,16}(?:-?\d+)? ?/gi, '')
    .replace(/[{}]/g, '');
}

// Anything but letters, digits and common punctuation with single blanks between them.
const MAY_NEED_CLEANING = /[^\dA-Za-zÀ-ɏ\u0370-\u03FF\u1F00-\u1FFF\u0590-\u05FF가-힣 .,;:!?'"()‘’“”·…–—-]|^ | $| {2}/;

/** Verses hold the tags of many formats, and no titles in Latin letters: <FI>, <pb/>. */
const isVerseTag = (tag: string): boolean => !/^<(?!\p{Script=Latin})\p{L}/u.test(tag);

/** Plain texts of the King James Version have the titles of psalms so: <<A Psalm of David.>> */
const DOUBLE_BRACKETS = /<<([^<>]*)>>/g;

/** One clean line without the signs of paragraphs; Strong's numbers stay. */
export function cleanVerseText(text: string | null | undefined): string {
  if (!text?.trim()) return '';
  // Whole Bibles pass through here, and nearly every verse is clean: the rules would take twenty times as long.
  if (!MAY_NEED_CLEANING.test(text)) return text;
  const written = text.replace(/\r\n/g, '\n').replace(DOUBLE_BRACKETS, '«$1»');
  return markupToPlainTextKeepingStrongs(stripRtfControlWords(written), isVerseTag)
    .replace(/[\s¶]+/g, ' ')
    .trim();
}

/** The lines of a poem may repeat a word. Rows that all say the same are one verse, met twice. */
export const joinVerseRows = (rows: readonly string[]): string =>
  (new Set(rows).size === 1 ? rows.slice(0, 1) : rows).join(' ');

/** Bundles meet the same verse twice: a part that is there already is not added again. */
export function joinVerseTexts(present: string, added: string): string {
  if (!present) return added;
  return !added || present === added || present.endsWith(` ${added}`) ? present : `${present} ${added}`;
}
