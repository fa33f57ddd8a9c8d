const count = (text: string, pattern: RegExp): number => text.match(pattern)?.length ?? 0;

const BLANK_BEFORE_MARK = /(?<=(?<!\S)\p{L}+)[ \t]+(?=[,.](?:\s|\p{Lu}|$))/gu;
const MARK_AFTER_WORD = /[\p{L}\p{N}][,.](?:\s|$)/gu;
// Names are glued too: com.sun.Text.
const GLUED_SENTENCE =
  /(?<=\p{Ll}{2}\.)(?=(?:The|This|That|There|Then|When|He|She|It|They|We|In|And|But|For|As|So|His|If) )|(?<=[다요라까]\.)(?=[가-힣]{2})/gu;
const SENTENCE_GAP = /(?:\p{Ll}{2}|[가-힣])\.\s/gu;

/** On a damaged page where most marks stand apart from their words, or most sentences stick together, that is damage. */
export function mendPunctuation(page: string): string {
  const apart = count(page, BLANK_BEFORE_MARK);
  const closed = apart > count(page, MARK_AFTER_WORD) ? page.replace(BLANK_BEFORE_MARK, '') : page;
  const glued = count(closed, GLUED_SENTENCE);
  return glued > count(closed, SENTENCE_GAP) ? closed.replace(GLUED_SENTENCE, ' ') : closed;
}
