// The lines of a stored manuscript, with its markup: a line is mended or taken out before anything else reads the text.
import { HTML_TAG } from '../../platform';
import { htmlToPlainText } from '../../sermon';

export interface WrittenLine {
  text: string;
  /** The line with its inline markup, and what stands between it and the next line. */
  html: string;
  gap: string;
  /** The next line is of the same paragraph, or of the one right below. */
  isFollowed: boolean;
}

/** A line break, or the next paragraph right below: editors write the same new line in either way. */
const NEXT_LINE = /^(?:<br\b[^<>]*>|<\/(p|div)>\s*<\1\b[^<>]*>)$/i;
const INLINE = /^<\/?(?:a|abbr|b|big|code|del|em|font|i|ins|kbd|mark|q|s|small|span|strike|strong|sub|sup|tt|u)\b/i;

/** What parts the lines of HTML: a break, or the tags of blocks with nothing but white space between them. */
function gapsOf(html: string): { start: number; end: number }[] {
  const gaps: { start: number; end: number }[] = [];
  for (const { 0: tag, index } of html.matchAll(HTML_TAG)) {
    const last = gaps.at(-1);
    const end = index + tag.length;
    if (INLINE.test(tag)) continue;
    const isPair = last && NEXT_LINE.test(html.slice(last.start, end));
    if (isPair) last.end = end;
    else gaps.push({ start: index, end });
  }
  return gaps;
}

export function writtenLines(content: string): WrittenLine[] {
  const isHtml = content.search(HTML_TAG) >= 0;
  const gaps = isHtml
    ? gapsOf(content)
    : Array.from(content.matchAll(/\n/g), ({ index }) => ({ start: index, end: index + 1 }));
  return [...gaps, { start: content.length, end: content.length }].map(({ start, end }, at) => {
    const html = content.slice(gaps[at - 1]?.end ?? 0, start);
    const gap = content.slice(start, end);
    // With a tag around it even a line without markup is read as HTML.
    const text = (isHtml ? htmlToPlainText(`<p>${html}</p>`) : html).trim();
    return { text, html, gap, isFollowed: gap === '\n' || NEXT_LINE.test(gap) };
  });
}

export const contentOf = (lines: readonly WrittenLine[]): string => lines.map(({ html, gap }) => html + gap).join('');

const MOST_IN_A_STANZA = 12;

/** The lines of each paragraph that the preacher parts with breaks, such as those of a poem. */
export function stanzasOf(content: string): string[][] {
  const stanzas: string[][] = [[]];
  for (const { text, gap } of writtenLines(content)) {
    stanzas.at(-1)!.push(text);
    if (!/^<br\b/i.test(gap)) stanzas.push([]);
  }
  return stanzas.filter((lines) => lines.length > 1 && lines.length <= MOST_IN_A_STANZA && lines.every(Boolean));
}
