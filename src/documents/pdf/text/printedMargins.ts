import { medianOfPositive } from '../../restore';
import { isPageNumberLine } from './marginalia';
import type { PdfTextLine } from './textLines';

const MOST_LINES = 3;
const APART = 1.4;

const fromEdge = (lines: readonly PdfTextLine[], direction: 1 | -1) =>
  lines.toSorted((a, b) => direction * (b.y - a.y));

/** The lines at one edge of a page, where a gap or their size sets them apart from the text. */
function linesAtEdge(lines: readonly PdfTextLine[], direction: 1 | -1): PdfTextLine[] {
  const sorted = fromEdge(lines, direction);
  const gaps = sorted.map(({ y }, at) => Math.abs((sorted[at - 1]?.y ?? y) - y));
  const usual = medianOfPositive(gaps, Infinity);
  const end = sorted.findIndex(
    ({ height }, at) =>
      at > 0 && ((gaps[at] ?? 0) > APART * usual || Math.abs(height - (sorted[at - 1]?.height ?? 0)) > 0.1 * height),
  );
  return end <= MOST_LINES ? sorted.slice(0, Math.max(0, end)) : [];
}

/** The text as it stands, and with its first or last number, or that before a total, counted from that of the page. */
function signaturesOf(lines: readonly PdfTextLine[], page: number): string[] {
  const text = lines.map((line) => line.text).join('\n');
  const counted = (number: string) => `#${Number(number) - page}`;
  return [text, ...[/\d+/, /\d+(?=\D*$)/, /\d+(?=\s*\/\s*\d+$)/].map((number) => text.replace(number, counted))];
}

/**
 * The running heads and feet of a manuscript, and its page numbers. In a book a line that comes often is one; a sermon
 * has refrains, and footnotes that differ in a number alone.
 */
export function printedMargins(pages: readonly { lines: readonly PdfTextLine[] }[]): ReadonlySet<PdfTextLine> {
  const often = Math.max(2, 0.4 * pages.length);
  const margins = new Set<PdfTextLine>();
  for (const direction of [1, -1] as const) {
    const edges = pages.map(({ lines }) => linesAtEdge(lines, direction));
    const signatures = edges.map((lines, page) => (lines.length ? signaturesOf(lines, page) : []));
    const running = new Set<string>();
    for (const [page, lines] of edges.entries()) {
      const known = signatures[page]?.filter(
        (signature, kind) => signatures.filter((other) => other[kind] === signature).length >= often,
      );
      for (const signature of known ?? []) running.add(signature);
      const isRunning = known?.length;
      const isNumber = lines.length === 1 && lines.every(({ text }) => isPageNumberLine(text) && /\d/.test(text));
      if (isRunning || (isNumber && Number(/\d+/.exec(lines[0]?.text ?? '')?.[0]) === page + 1))
        for (const line of lines) margins.add(line);
    }
    // On a page of short paragraphs the same gap sets nothing apart.
    for (const [page, { lines }] of pages.entries()) {
      const [first] = fromEdge(lines, direction);
      if (first && signaturesOf([first], page).some((signature) => running.has(signature))) margins.add(first);
    }
  }
  return margins;
}
