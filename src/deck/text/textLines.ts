import type { TextAlign, TextNode, TextRun } from '../scene/sceneNode';
import { splitItemMark } from './listMarks';

export type BuildUnit = 'word' | 'letter';

export const isStartAligned = (align: TextAlign): boolean => align !== 'center' && align !== 'right';

export const startsWithVerseNumber = (runs: readonly TextRun[] | undefined): boolean =>
  !!runs?.[0]?.pad && !!runs[0].sup;

export const padRunDigits = ({ text, pad = 0 }: TextRun): string =>
  /^\d+$/.test(text) ? text.padStart(pad, '0') : text;

const visible = (text: string): string => text.replace(/\s/g, '');

/** For each line, whether it is stretched to the width of its box. */
export function justifiedLineFlags(
  align: TextAlign,
  lines: readonly string[],
  paragraphs: readonly string[],
): boolean[] {
  const flags = lines.map(() => align === 'justify' || align === 'distribute');
  if (align !== 'justify') return flags;
  let at = 0;
  for (const paragraph of paragraphs) {
    let left = visible(paragraph).length;
    do left -= visible(lines[at++] ?? '').length;
    while (left > 0 && at < lines.length);
    if (at <= lines.length) flags[at - 1] = false;
  }
  return flags.fill(false, -1);
}

/** The paragraph of each line; null when the lines don't add up to the paragraphs. */
export function lineParagraphIndexes({ lines, paragraphs }: Pick<TextNode, 'lines' | 'paragraphs'>): number[] | null {
  if (!lines.length || !paragraphs.length) return null;
  const marks: number[] = [];
  for (const [index, paragraph] of paragraphs.entries()) {
    const first = marks.length;
    let left = visible(paragraph).length;
    while (left > 0 && marks.length < lines.length) {
      left -= visible(lines[marks.length]!).length;
      marks.push(index);
    }
    if (left < 0 || (left > 0 && marks.length === first)) return null;
  }
  const rest = lines.slice(marks.length);
  return rest.some(visible) ? null : [...marks, ...rest.map(() => paragraphs.length - 1)];
}

/** The pieces in which a text appears; the spaces between them are no units. */
export const splitBuildUnits = (text: string, mode: BuildUnit): { text: string; unit: boolean }[] =>
  (text.match(mode === 'word' ? /\s+|\S+/gu : /\s+|\S/gu) ?? []).map((piece) => ({
    text: piece,
    unit: !!piece.trim(),
  }));

export interface PlacedLine {
  text: string;
  x: number;
  /** Of its middle. */
  y: number;
  paragraph?: number;
  /** A stretched line of one letter is centred instead. */
  centred?: boolean;
  stretchTo?: number;
  /** Their texts are ready to draw; `x` begins the text column after a verse number or an item's mark. */
  runs?: (TextRun & { x?: number })[];
}

/** Where each stored line of a text stands. */
export function placeLines(node: TextNode): PlacedLine[] {
  const { box, lines, align, verse, hang } = node;
  const advance = (node.fontSize * node.lineSpacing) / 72;
  const top = box.y + (box.h - lines.length * advance) * { top: 0, middle: 0.5, bottom: 1 }[node.valign];
  const fromStart = isStartAligned(align);
  const anchor = box.x + (fromStart ? 0 : align === 'center' ? box.w / 2 : box.w);
  const [justified, paragraphs] = [justifiedLineFlags(align, lines, node.paragraphs), lineParagraphIndexes(node)];
  const spans = node.spans?.length === lines.length ? node.spans : undefined;
  return lines.map((text, i) => {
    const verseHang = fromStart && verse?.rows[i] ? verse.hang : 0;
    const listHang = fromStart && !verse && hang?.cont[i] ? (hang.w[i] ?? 0) : 0;
    const numbered = verseHang > 0 && startsWithVerseNumber(spans?.[i]);
    const indent = numbered ? 0 : verseHang || listHang;
    const line: PlacedLine = { text, x: anchor + indent, y: top + (i + 0.5) * advance, paragraph: paragraphs?.[i] };
    if (text && spans?.[i]?.length)
      line.runs = spans[i].map((run, k) =>
        numbered && k === 1
          ? { ...run, text: run.text.trimStart(), x: anchor + verseHang }
          : { ...run, text: padRunDigits(run) },
      );
    // Our faces are narrower than those for which it was measured: the text begins where its further lines do.
    const item = fromStart && !verse && !spans && !justified[i] && hang?.byMark && !hang.cont[i] && splitItemMark(text);
    if (item && hang.w[i]) line.runs = [{ text: item[0] }, { text: item[1], x: anchor + hang.w[i] }];
    const letters = justified[i] && !numbered ? [...visible(text)].length : 0;
    if (letters === 1) return { ...line, x: line.x + (box.w - indent) / 2, centred: true };
    return letters ? { ...line, stretchTo: box.w - indent } : line;
  });
}
