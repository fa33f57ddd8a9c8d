import { readTypedReference } from '../../../scripture/references';
import { medianOfPositive, type PlacedText } from '../../restore';

interface MarginLine extends Pick<PlacedText, 'text' | 'y' | 'height'> {
  items?: readonly PlacedText[];
}
type Margin = 'header' | 'footer';

interface LinePage {
  lines: readonly MarginLine[];
  pageHeight?: number;
}

export function marginPosition(line: MarginLine, pageHeight: number, lowest: number, highest: number): Margin | null {
  if (pageHeight > 1) {
    if (line.y >= 0.88 * pageHeight) return 'header';
    if (line.y <= 0.12 * pageHeight) return 'footer';
    if (line.y + line.height >= 0.94 * pageHeight) return 'header';
    // The title on a title page says what the heads say.
    if (line.y >= 0.25 * pageHeight && line.y <= 0.75 * pageHeight) return null;
  }
  const share = (line.y - lowest) / Math.max(highest - lowest, 1);
  if (share >= 0.85) return 'header';
  return share <= 0.15 ? 'footer' : null;
}

/** A page's number at either end of its line. */
const PAGE_NUMBERS = [/^[^\p{L}\d]*\d{1,4}(?![\p{L}\d:.])/u, /(?<![\d:.–-])\d{1,4}[^\p{L}\d]*$/u] as const;
const DAY =
  /\d\s*월\s*\d+\s*일|\b\d{4}\s*[./-]\s*\d{1,2}\b|\b(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*\.?\s+\d/i;

/** Most lines of a book have none, and all of them are asked. */
const hasNumber = (text: string): boolean => /\p{N}/u.test(text);
const isPassage = (text: string): boolean => hasNumber(text) && readTypedReference(text.trim()) !== null;
/** "룻기 1:4", "12 시편 20편" */
const isPassageAlone = (text: string): boolean =>
  isPassage(text) || PAGE_NUMBERS.some((number) => isPassage(text.replace(number, '')));

/** "본문: 시편 20편 1-6절", "2026년 1월 2일 주일 오전예배": what stands below is about it. */
function namesPassageOrDay(text: string): boolean {
  if (!hasNumber(text)) return false;
  const words = text.split(/\s+/);
  return !isPassageAlone(text) && (DAY.test(text) || words.some((_, at) => isPassage(words.slice(at).join(' '))));
}

/** The same for lines that differ only in the number of their page, or in a passage that has nothing else beside it. */
export function marginaliaSignature(written: string): string {
  const text = written
    .normalize('NFKC')
    .toLowerCase()
    .replace(/\b(?:page|p\.?|쪽|페이지)\s*\d+/g, ' page ');
  const words = isPassageAlone(text)
    ? text.replace(/\p{Nd}/gu, ' ')
    : namesPassageOrDay(text)
      ? text
      : PAGE_NUMBERS.reduce((rest, number) => rest.replace(number, ' '), text);
  return words.replace(/[\s\p{P}\p{S}]+/gu, ' ').trim();
}

export const isPageNumberLine = (text: string): boolean =>
  /^(?:(?:page|p\.?|쪽|페이지)\s*)?[[(\-–—]?\s*\d{1,4}\s*[\])\-–—]?$|^[[(\-–—]?\s*[ivxlcdm]{1,8}\s*[\])\-–—]?$/i.test(
    text.normalize('NFKC').trim(),
  );

function isRunningHeaderLike(given: string): boolean {
  const text = given.normalize('NFKC').trim();
  if (text.length <= 80 && /^[\p{L}\p{N}\s/|·:>\-–—]+$/u.test(text) && /[/·:|-]/.test(text) && /\d/.test(text))
    return true;
  return text.length <= 56 && !/[.!?。！？]$/.test(text) && text.split(/\s+/).length <= 7;
}

/** "기도문 3" over a prayer; heads are hardly larger than the text. */
const LARGER = 1.4;
const SAME_STEP = 1.2;

/** A foot stands apart from the text. The last words of prayers come again on every page too, but right below the others. */
function endsText({ text, y }: MarginLine, heights: readonly number[]): boolean {
  const above = [...new Set(heights.map(Math.round))].filter((other) => other > y + 1).sort((a, b) => a - b);
  const gaps = above.slice(0, 3).map((other, at) => other - (above[at - 1] ?? Math.round(y)));
  return gaps.length === 3 && Math.max(...gaps) <= SAME_STEP * Math.min(...gaps) && !isPageNumberLine(text);
}

/** "³ Ibid., 23" and "3) Ibid., 23": notes may differ in their numbers alone, as running feet do. */
function isFootnote({ text, y, height, items = [] }: MarginLine): boolean {
  const [mark, next] = items;
  const isRaised = mark && next && mark.height < 0.8 * height && mark.y > y + 0.2 * height;
  return /^\d+\)\s*\S/.test(text) || (/^\d/.test(text) && isRaised === true);
}

/** The lines of a page that may be its running head or foot. */
export function marginCandidates({ lines, pageHeight = 0 }: LinePage) {
  const heights = lines.map(({ y }) => y);
  const [lowest, highest] = [Math.min(...heights), Math.max(...heights)];
  const sizes = lines.map(({ height }) => height);
  const large = LARGER * medianOfPositive(sizes, Infinity);
  return lines.flatMap((line) => {
    const margin = line.text.trim() && marginPosition(line, pageHeight, lowest, highest);
    if (!margin || (margin === 'footer' && isFootnote(line))) return [];
    const signature = marginaliaSignature(line.text);
    const isOutermost = Math.min(highest - line.y, line.y - lowest) < 1;
    const isTitle = OPENS_CHAPTER.test(line.text.trim()) || (line.height > large && !isPageNumberLine(line.text));
    const isLastWord = margin === 'footer' && endsText(line, heights);
    return { line, margin, isOutermost, isTitle, isLastWord, key: signature && `${margin} ${signature}` };
  });
}

/** "Chapter 3" and "Chapter 4" open their chapters, "1월 3일" its day, however short; as a head the same one comes again. */
const OPENS_CHAPTER =
  /^(?:(?:chapter|lesson|part|section|day|(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*)\s+[\divxlc]+|제?\s*\d+\s*[강과부장]|\d+월\s*\d+일(?:\s*\(?[월화수목금토일](?:요일)?\)?)?)\.?$/i;

type Candidate = ReturnType<typeof marginCandidates>[number];

const placeOf = ({ key, line }: Candidate) => `${key} ${Math.round(line.y)}`;

const LEAST_SHARE = 0.3;
const SAME_HEIGHT = 2;
const APART = 1.4;

/** The line at one edge of a page, and how much farther from the text it stands than the lines of the text do. */
function edgeOf({ lines }: LinePage, direction: 1 | -1) {
  const heights = [...new Set(lines.filter(({ text }) => text.trim()).map(({ y }) => Math.round(y)))];
  const [edge, next = Number.NaN, ...rest] = heights.sort((a, b) => direction * (b - a));
  if (edge === undefined) return null;
  const gaps = rest.map((y, index) => Math.abs((index ? (rest[index - 1] ?? y) : next) - y)).sort((a, b) => a - b);
  return { y: edge, isApart: Math.abs(edge - next) > APART * (gaps[gaps.length >> 1] ?? Number.POSITIVE_INFINITY) };
}

const sharesWords = (a = '', b = ''): boolean => {
  const [first, second] = [a.split(' '), b.split(' ')];
  const ends = (words: string[]) => [words.slice(0, 2).join(' '), words.slice(-2).join(' ')];
  const others = ends(second);
  return a !== '' && ends(first).some((end, index) => end === others[index]);
};

/**
 * Heads with chapter and section: they stand apart from the text, at one height through the book, and go on from page to
 * page. The titles of slides stand like them but change with each page.
 */
function runningLines(pages: readonly LinePage[], direction: 1 | -1): ReadonlySet<MarginLine> {
  const edges = pages.map((page) => edgeOf(page, direction));
  const counts = new Map<number, number>();
  for (const edge of edges) if (edge?.isApart) counts.set(edge.y, (counts.get(edge.y) ?? 0) + 1);
  const [height, count] = [...counts].sort((a, b) => b[1] - a[1])[0] ?? [0, 0];
  if (count < Math.max(3, LEAST_SHARE * pages.length)) return new Set();
  const linesAt = pages.map(({ lines }, index) =>
    edges[index]?.isApart
      ? lines.filter(({ y, text }) => Math.abs(y - height) <= SAME_HEIGHT && !namesPassageOrDay(text))
      : [],
  );
  const texts = linesAt.map((lines) => marginaliaSignature(lines.map(({ text }) => text).join(' ')));
  const going = texts.filter((text, index) => [1, 2].some((far) => sharesWords(text, texts[index + far])));
  return new Set(2 * going.length > texts.filter(Boolean).length ? linesAt.flat() : []);
}

/** Takes running headers, footers and page numbers off the pages of one book. */
export function filterRepeatedPdfMarginalia<Page extends LinePage>(
  pages: readonly Page[],
  candidates: readonly Candidate[][] = pages.map(marginCandidates),
): (Page & { removedHeaders: string[]; removedFooters: string[] })[] {
  const pagesWith = new Map<string, number>();
  for (const ofPage of candidates)
    for (const key of new Set(ofPage.map(({ key }) => key))) if (key) pagesWith.set(key, (pagesWith.get(key) ?? 0) + 1);
  const often = Math.max(2, Math.ceil(LEAST_SHARE * pages.length));
  // The last word of a verse, alone at the top of its page, may end a verse below the top of the next one too.
  const stands = ({ line, key, isOutermost, isTitle }: Candidate, index: number) =>
    candidates[index]?.some(
      (other) =>
        other.key === key && (other.isOutermost || !isOutermost) && (!isTitle || other.line.text === line.text),
    );
  const running = new Set([...runningLines(pages, 1), ...runningLines(pages, -1)]);
  // On a full page the text may reach down to the foot.
  const apart = new Set(candidates.flatMap((ofPage) => ofPage.filter(({ isLastWord }) => !isLastWord).map(placeOf)));

  return pages.map((page, index) => {
    const removed = (candidates[index] ?? []).filter((candidate) => {
      const { line, key, isOutermost, isTitle, isLastWord } = candidate;
      const count = pagesWith.get(key) ?? 0;
      const comesAgain = key && [-2, -1, 1, 2].some((far) => stands(candidate, index + far));
      if ((!comesAgain && isTitle) || (isLastWord && !apart.has(placeOf(candidate)))) return false;
      // Further in, a short line that comes twice is a heading or the end of a sentence.
      return (
        count >= often ||
        running.has(line) ||
        // A head also stands on a page nearby.
        (isOutermost && (isPageNumberLine(line.text) || (isRunningHeaderLike(line.text) && comesAgain)))
      );
    });
    const textsIn = (wanted: Margin) =>
      removed.filter(({ margin }) => margin === wanted).map(({ line }) => line.text.trim());
    return {
      ...page,
      lines: page.lines.filter((line) => !removed.some((gone) => gone.line === line)),
      removedHeaders: textsIn('header'),
      removedFooters: textsIn('footer'),
    };
  });
}
