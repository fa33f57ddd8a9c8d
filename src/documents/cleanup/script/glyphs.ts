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

/** Markup inside a word would cut it in two: 하<b>나</b>님 is 하나님. */
export const stripInlineTagsBetweenLetters = (text: string): string =>
  text.replace(/(?<=[\p{L}\p{N}])(?:<[^<>]*>)+(?=[\p{L}\p{N}])/gu, '');
