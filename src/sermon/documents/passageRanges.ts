// Where a stored manuscript carries its Bible passage. Found by offsets, so that all around it stays letter for letter.
import { collapseSpaces } from '../../platform';
import { cutOut, markedPassages as markedBlocks } from '../text/manuscriptBlocks';
import { wordsPattern } from '../text/paragraphs';
import { contentAsText } from '../text/plainText';
import { ANY_TAG, type SectionName, sectionNameOf } from '../text/tags';

export interface PassageRange {
  start: number;
  end: number;
  afterTitle: boolean;
}

interface Span {
  start: number;
  end: number;
}

export const PASSAGE_START = '<!-- halvenmoor-bible-passage:start -->';
export const PASSAGE_END = '<!-- halvenmoor-bible-passage:end -->';

const MARKER = /<!--\s*halvenmoor-bible-passage:(start|end)\s*-->/gi;
const OLDER_BOX =
  /<h2\b(?:(?!<\/?h2).)*<\/h2>\s*(?=<div\b[^<>]*border-left:\s*4px solid (?:#4f46e5|#10b981|rgb\(79, 70, 229\)|rgb\(16, 185, 129\)))/gis;
const SECTION_HEADING = new RegExp(String.raw`<(h[1-6])\b[^<>]*>(?:\s|<[^<>]*>)*?(${ANY_TAG}).*?</\1>`, 'gis');
const PARAGRAPH = /<p\b[^<>]*>.*?(?:<\/p>|$)/gis;
const VERSE_ELEMENT = /<(p|div)\b[^<>]*sermon-bible-verse-line[^<>]*>.*?(<\/\1>|$)/gis;
/** "3 태초에" or "(3) 태초에". A line "3. …" is a verse only where a tag ends the passage. */
const VERSE_LINES = /^(?:\s*\n[ \t]*\(?\d{1,3}(?::\d{1,3})?\)?[ \t]+\S.*)+/;
const NUMBERED_LINES = /^(?:\s*\n[ \t]*\(?\d{1,3}(?::\d{1,3})?\)?\.?[ \t]+\S.*)+/;

export const isHtmlContent = (content: string): boolean =>
  /<(?:p|div|h[1-6]|br|ol|ul|blockquote|section)(?=[\s/>])/i.test(content);

const spanOf = (found: RegExpExecArray): Span => ({ start: found.index, end: found.index + found[0].length });

/** The offset from which the content can't be trusted; undefined when all markers pair. */
export function findUnbalancedPassageMarker(content: string): number | undefined {
  let open: number | undefined;
  for (const { 1: kind = '', index } of content.matchAll(MARKER)) {
    const isStart = kind.toLowerCase() === 'start';
    if (isStart === (open !== undefined)) return open ?? 0;
    open = isStart ? index : undefined;
  }
  return open;
}

function olderBoxes(content: string, partial: boolean): Span[] {
  return [...content.matchAll(OLDER_BOX)].flatMap((heading) => {
    const { start, end } = spanOf(heading);
    let depth = 0;
    for (const tag of content.slice(end).matchAll(/<(\/?)div\b[^<>]*>/gi)) {
      depth += tag[1] ? -1 : 1;
      if (depth === 0) return { start, end: end + spanOf(tag).end };
    }
    return partial ? { start, end: content.length } : [];
  });
}

export { cutOut, markedBlocks };

/** Sorted; of two that overlap, the one named first. */
function withoutOverlaps<T extends Span>(spans: readonly T[]): T[] {
  const kept: T[] = [];
  for (const span of spans) {
    if (span.end > span.start && !kept.some(({ start, end }) => span.start < end && start < span.end)) kept.push(span);
  }
  return kept.sort((a, b) => a.start - b.start);
}

/** The passages that stand in a box of their own, and the content without them. */
export function takePassageBoxes(content: string): { boxes: string[]; rest: string } {
  const spans = withoutOverlaps([...markedBlocks(content), ...olderBoxes(content, false)]);
  return { boxes: spans.map(({ start, end }) => content.slice(start, end)), rest: cutOut(content, spans) };
}

export interface SectionHeading extends Span {
  name: SectionName | undefined;
}

/** The headings of HTML, or the tags of plain text. */
export function sectionHeadings(content: string): SectionHeading[] {
  const pattern = isHtmlContent(content) ? SECTION_HEADING : new RegExp(`()(${ANY_TAG})`, 'gi');
  return [...content.matchAll(pattern)].map((found) => ({ ...spanOf(found), name: sectionNameOf(found[2] ?? '') }));
}

export const isHeadSection = ({ name }: SectionHeading): boolean => name === '본문' || name === '제목';

export const paragraphsBetween = (html: string, from: number, to = html.length) =>
  [...html.slice(from, to).matchAll(PARAGRAPH)].map((found) => ({
    start: from + found.index,
    end: from + spanOf(found).end,
    text: collapseSpaces(contentAsText(found[0])),
  }));

/** The end of a heading's first paragraph and of the verse lines right after it. */
export function endOfHeadLines(html: string, heading: Span): number {
  let { end } = heading;
  for (const [at, paragraph] of paragraphsBetween(html, end)
    .filter(({ text }) => text)
    .entries()) {
    const isNext = !contentAsText(html.slice(end, paragraph.start));
    if (!isNext || (at > 0 && !VERSE_LINES.test(`\n${paragraph.text}`))) break;
    end = paragraph.end;
  }
  return end;
}

function storedTextParagraphs(html: string, { start, end }: Span, { bibleText, partial }: Search): Span[] {
  const paragraphs = paragraphsBetween(html, start, end)
    .slice(1)
    .filter(({ text }) => text);
  let read = '';
  for (const paragraph of paragraphs) {
    read = `${read} ${paragraph.text}`.trim();
    const isCutOff = partial && paragraph.end === html.length && bibleText.startsWith(read);
    if (read === bibleText || isCutOff) return [{ start: paragraphs[0]?.start ?? start, end: paragraph.end }];
    if (!bibleText.startsWith(`${read} `)) break;
  }
  return [];
}

interface Search {
  bibleText: string;
  /** The content is only the start of a manuscript. */
  partial: boolean;
}

function htmlRanges(html: string, search: Search): PassageRange[] {
  const headings = sectionHeadings(html);
  const title = headings.find(({ name }) => name === '제목');
  const sermonStart = headings.find((each) => !isHeadSection(each) && each.start >= (title?.end ?? 0))?.start;
  const limit = sermonStart ?? html.length;
  const passage = headings.find(({ name, start }) => name === '본문' && start < limit);
  const boxes = olderBoxes(html, search.partial);
  if (passage) {
    const next = title && title.start > passage.start ? title.start : sermonStart;
    boxes.push({ start: passage.start, end: next ?? endOfHeadLines(html, passage) });
  }

  // Where no heading ends the passage, verses that the sermon quotes further down are not part of it.
  const verses = [...html.slice(0, limit).matchAll(VERSE_ELEMENT)]
    .filter((found) => found[2] || search.partial)
    .map(spanOf);
  const taken = withoutOverlaps([...markedBlocks(html), ...boxes, ...verses]);
  const isAtHead = ({ start }: Span) =>
    sermonStart !== undefined ||
    (title
      ? start < endOfHeadLines(html, title)
      : !contentAsText(
          cutOut(
            html.slice(0, start),
            taken.filter(({ end }) => end <= start),
          ),
        ));
  const stored = title && search.bibleText ? storedTextParagraphs(html, { start: title.end, end: limit }, search) : [];
  return [
    ...boxes.map((span) => ({ ...span, afterTitle: false })),
    ...[...verses.filter(isAtHead), ...stored].map((span) => ({
      ...span,
      afterTitle: span.start >= (title?.end ?? Infinity),
    })),
  ];
}

/** The end of the first line with text after a tag. */
export const endOfNextLine = (text: string, tag: Span): number =>
  tag.end + (/^\s*.*/.exec(text.slice(tag.end))?.[0].length ?? 0);

function textRanges(text: string, { bibleText, partial }: Search): PassageRange[] {
  const tags = sectionHeadings(text);
  const sermonStart =
    tags.find(({ name }) => name === '시작기도' || name === '설교전문' || name === '마침기도')?.start ?? text.length;
  const ranges = tags.flatMap((tag, at): PassageRange | [] => {
    if (tag.start >= sermonStart || !isHeadSection(tag)) return [];
    const next = tags[at + 1]?.start;
    const lineEnd = endOfNextLine(text.slice(0, next), tag);
    const rest = text.slice(lineEnd, next);
    const stored = bibleText ? new RegExp(String.raw`^\s*${wordsPattern(bibleText)}(?!\S)`).exec(rest)?.[0] : undefined;
    const cutOff = partial && next === undefined && bibleText.startsWith(collapseSpaces(rest)) ? rest : undefined;
    const verses = stored ?? cutOff ?? (next === undefined ? VERSE_LINES : NUMBERED_LINES).exec(rest)?.[0] ?? '';
    const end = lineEnd + verses.length;
    return tag.name === '제목'
      ? { start: lineEnd, end, afterTitle: true }
      : { start: tag.start, end: next ?? end, afterTitle: false };
  });
  const labelled = /(?:^|\n)\s*본문:.*?(?=\[(?:제목|찬송가|예화)\]|\n|$)/.exec(text.slice(0, sermonStart));
  return labelled ? [...ranges, { ...spanOf(labelled), afterTitle: false }] : ranges;
}

export function findPassageRanges(content: string, bibleText = '', partial = false): PassageRange[] {
  const search = { bibleText: collapseSpaces(bibleText), partial };
  return withoutOverlaps([
    ...markedBlocks(content).map((span) => ({ ...span, afterTitle: false })),
    ...(isHtmlContent(content) ? htmlRanges(content, search) : textRanges(content, search)),
  ]);
}
