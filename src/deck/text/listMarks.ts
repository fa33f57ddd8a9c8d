import { roundTo } from '../model/fields';
import type { NodeRole, TextNode } from '../scene/sceneNode';
import { type MeasuredFont, textWidth } from './textMeasurer';

/** Neither "3.1 운동" nor "네. 그렇습니다" is an item of a list. */
const ITEM_MARK = /^(?:\(\d{1,2}\)|\d{1,2}[.)]|[①-⑳]|[가나다라마바사아][.)]|[•·*–-])(?=\s+\S)/;

/** An item's first line in two: its mark, and what it says. */
export function splitItemMark(line: string): [mark: string, text: string] | null {
  const [mark] = ITEM_MARK.exec(line) ?? [];
  return mark ? [`${mark} `, line.slice(mark.length).trimStart()] : null;
}

/** Headings and labels may begin with a number, and are no lists. */
export const mayBeList = (role: NodeRole, isStartAligned: boolean): boolean => role === 'body' && isStartAligned;

/** How far the further lines of a paragraph stand in, so that an item's mark stands alone. */
export function listIndent(paragraph: string, font: MeasuredFont): number {
  const [mark] = ITEM_MARK.exec(paragraph) ?? [];
  return mark ? textWidth(mark, font) + textWidth(' ', font) : 0;
}

/** The indents of a text's lines, from those of its paragraphs; nothing where no item has a second line. */
export function hangOfLines(
  count: number,
  starts: readonly number[],
  indents: readonly number[],
  byMark = true,
): TextNode['hang'] {
  const hang = { w: [] as number[], cont: [] as boolean[], byMark };
  indents.forEach((indent, i) => {
    for (let line = starts[i]!; line < (starts[i + 1] ?? count); line++) {
      hang.w.push(roundTo(indent, 3));
      hang.cont.push(line > starts[i]!);
    }
  });
  return hang.cont.some((goesOn, line) => goesOn && hang.w[line]) ? hang : undefined;
}
