import { HTML_TAG } from '../../../platform';

/** Extractors write a glyph they can't name as "(cid:123)". */
export const GLYPH_ID_MARKER = /\(cid:\d+\)/gi;

// Persian and the scripts of India spell with joiners, after a letter or a combining mark, and so do emoji: 👨‍👩‍👧.
const NEEDLESS_JOINERS = /(?<![\p{Script=Arabic}\p{M}\p{Extended_Pictographic}\p{Emoji_Modifier}])[\u200C\u200D]+/gu;
const INVISIBLE =
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what extraction leaves behind
  /[\u200B\u2060\uFEFF\u00AD\0-\x08\x0B\x0C\x0E-\x1F\x7F\uE000-\uF8FF]/g;

/** Tabs and line breaks stay. */
export const stripInvisibleCharacters = (text: string): string =>
  text
    .replace(/&nbsp;|&#160;/gi, ' ')
    .replace(INVISIBLE, '')
    .replace(NEEDLESS_JOINERS, '');

const TAGS_IN_WORD = new RegExp(`(?<=[\\p{L}\\p{N}])(?:${HTML_TAG.source})+(?=[\\p{L}\\p{N}])`, 'giu');

/** Markup inside a word would cut it in two: 하<b>나</b>님 is 하나님. The title in 책<천로역정>은 is none. */
export const stripInlineTagsBetweenLetters = (text: string): string => text.replace(TAGS_IN_WORD, '');
