const SIGN = String.raw`[([]?(?:\d{1,3}|[a-zㄱ-ㅎ]|[*†‡§]{1,3})[)\]]?`;
/** "preach<sup><a href="#note4">4</a></sup>", "<a href="#note4"><sup>4</sup></a>" */
const RAISED = new RegExp(
  String.raw`((?:<a\b[^>]*>\s*)?<sup\b[^>]*>(?:\s*<[^/][^>]*>)*)\s*(${SIGN})\s*(?:<\/(?!sup)[^>]*>\s*)*<\/sup>(?:\s*<\/a>)?`,
  'gi',
);
const INLINE_TAGS = /<\/?(?:a|b|i|em|strong|span|sup|small|font)\b[^>]*>/gi;
const FAR_ENOUGH = 200;

const textBefore = (html: string, at: number) =>
  html
    .slice(Math.max(0, at - FAR_ENOUGH), at)
    .replace(INLINE_TAGS, '')
    .replace(/&(?:nbsp|#160);/g, ' ');
const IS_GLUED = /[^\s>]$/;
/** "2 <sup>1</sup>And the earth" */
const IS_BEHIND_NUMBER = /(?:^|[\s>])\d{1,3}\s*$/;

/**
 * Many raise the numbers of verses too, and in plain text only brackets tell the marks of notes from those: a sign that is a
 * link or no number, and a number behind another, or right behind a word where others stand apart.
 */
export function withMarksInBrackets(html: string): string {
  const isLinkOrSign = (tags: string, sign: string) => /\D/.test(sign) || /<a\b/i.test(tags);
  const numbers = Array.from(html.matchAll(RAISED)).filter(([, tags = '', sign = '']) => !isLinkOrSign(tags, sign));
  const apart = numbers.filter(({ index }) => !IS_GLUED.test(textBefore(html, index))).length;
  const areVersesApart = apart * 4 > numbers.length;
  return html.replace(RAISED, (raised, tags: string, sign: string, at: number) => {
    const before = textBefore(html, at);
    const isMark =
      isLinkOrSign(tags, sign) || IS_BEHIND_NUMBER.test(before) || (areVersesApart && IS_GLUED.test(before));
    return isMark ? `[${sign.replace(/[()[\]]/g, '')}]` : raised;
  });
}
