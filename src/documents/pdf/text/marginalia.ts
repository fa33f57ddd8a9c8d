import type { PlacedText } from '../../restore';

type MarginLine = Pick<PlacedText, 'text' | 'y' | 'height'>;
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
  }
  const share = (line.y - lowest) / Math.max(highest - lowest, 1);
  if (share >= 0.85) return 'header';
  return share <= 0.15 ? 'footer' : null;
}

/** The same for lines that differ only in their numbers. */
export const marginaliaSignature = (text: string): string =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/\b(?:page|p\.?|쪽|페이지)\s*\d+/g, ' page ')
    .replace(/[\p{Nd}\s\p{P}\p{S}]+/gu, ' ')
    .trim();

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

function candidatesOf({ lines, pageHeight = 0 }: LinePage) {
  const heights = lines.map(({ y }) => y);
  const [lowest, highest] = [Math.min(...heights), Math.max(...heights)];
  return lines.flatMap((line) => {
    const margin = line.text.trim() && marginPosition(line, pageHeight, lowest, highest);
    if (!margin) return [];
    const signature = marginaliaSignature(line.text);
    const isOutermost = Math.min(highest - line.y, line.y - lowest) < 1;
    return { line, margin, isOutermost, key: signature && `${margin} ${signature}` };
  });
}

/** Takes running headers, footers and page numbers off the pages of one book. */
export function filterRepeatedPdfMarginalia<Page extends LinePage>(
  pages: readonly Page[],
): (Page & { removedHeaders: string[]; removedFooters: string[] })[] {
  const candidates = pages.map(candidatesOf);
  const pagesWith = new Map<string, number>();
  for (const ofPage of candidates)
    for (const key of new Set(ofPage.map(({ key }) => key))) if (key) pagesWith.set(key, (pagesWith.get(key) ?? 0) + 1);
  const often = Math.max(2, Math.ceil(0.3 * pages.length));

  return pages.map((page, index) => {
    const removed = (candidates[index] ?? []).filter(({ line, key, isOutermost }) => {
      const count = pagesWith.get(key) ?? 0;
      // Further in, a short line that comes twice is a heading or the end of a sentence.
      return (
        count >= often ||
        (isOutermost && (isPageNumberLine(line.text) || (count >= 2 && isRunningHeaderLike(line.text))))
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
