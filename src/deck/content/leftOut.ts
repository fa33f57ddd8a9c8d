// A changed manuscript may put what the user left out and what he shows onto one slide. Here the two are parted again.
import { layoutForItemCount } from '../compose/continuations';
import { splitSlideSentences } from '../layouts/splitText';
import { present } from '../model/fields';
import { slideBase } from '../model/slideBases';
import type { SlideItem } from '../model/slideContent';
import { isDuplicateSlide, type SlideSpec } from '../model/slideSpec';
import { diceSimilarity, LEAST_LIKENESS, matchForm } from './matchSequences';

/** The text of the sermon. There is one cover, and verses may come in another translation. */
export const isSermonText = ({ sourceKind }: Pick<SlideSpec, 'sourceKind'>): boolean =>
  sourceKind === 'body' || sourceKind === 'conclusion';

const formOf = ({ text }: SlideItem) => matchForm(text);

/** Tells whether the user left a row out. Undefined for words that he shows elsewhere. New words were never left out. */
function choiceAmong(current: readonly SlideSpec[]): (row: SlideItem) => boolean | undefined {
  const rowsWhere = (included: boolean) =>
    current
      .filter(
        (slide) => slide.included === included && !/title|verse/.test(slide.sourceKind) && !isDuplicateSlide(slide),
      )
      .flatMap((slide) => (slide.base ?? slide).content.items.map(formOf));
  const [shown, leftOut] = [rowsWhere(true), rowsWhere(false)];
  const [allShown, allLeftOut] = [shown.join(''), leftOut.join('')];
  const likeness = (rows: readonly string[], said: string) =>
    Math.max(0, ...rows.map((row) => diceSimilarity(row, said)));
  return (row) => {
    const said = formOf(row);
    const sentences = splitSlideSentences(row.text).map(matchForm);
    if (sentences.some((sentence) => allShown.includes(sentence) && !allLeftOut.includes(sentence))) return false;
    if (allLeftOut.includes(said)) return allShown.includes(said) ? undefined : true;
    const asLeftOut = likeness(leftOut, said);
    return asLeftOut >= LEAST_LIKENESS && asLeftOut > likeness(shown, said);
  };
}

/** The lines that these rows say. The first part of a slide also keeps those that none says, such as directions. */
function notesOf(part: readonly SlideItem[], { content: { notes, items } }: SlideSpec): string {
  const says = (rows: readonly SlideItem[], line: string) =>
    rows.map(formOf).some((row) => row.includes(matchForm(line)) || matchForm(line).includes(row));
  return notes
    .split('\n')
    .filter((line) => says(part, line) || (part[0] === items[0] && !says(items, line)))
    .join('\n')
    .trim();
}

export function withLeftOutApart(current: readonly SlideSpec[], fresh: readonly SlideSpec[]): readonly SlideSpec[] {
  if (!current.some((slide) => !slide.included && isSermonText(slide))) return fresh;
  const choiceOf = choiceAmong(current);
  return fresh.flatMap((slide) => {
    if (!isSermonText(slide)) return slide;
    const { items } = slide.content;
    const choices = items.map(choiceOf);
    let isLeftOut = choices.find((choice) => choice !== undefined) ?? false;
    const parts: { included: boolean; rows: SlideItem[] }[] = [];
    for (const [at, row] of items.entries()) {
      isLeftOut = choices[at] ?? isLeftOut;
      if (parts.at(-1)?.included === !isLeftOut) parts.at(-1)!.rows.push(row);
      else parts.push({ included: !isLeftOut, rows: [row] });
    }
    if (parts.length < 2) return { ...slide, included: !isLeftOut };
    return parts.map(({ included, rows: [first, ...more] }) => {
      const rows = [present({ ...first!, value: items[0]!.value }), ...more];
      const content = { ...slide.content, items: rows, notes: notesOf([first!, ...more], slide) };
      const layout = layoutForItemCount(slide, rows.length);
      const part = present({ ...slide, included, content, layout, qa: undefined });
      return { ...part, base: slideBase(part) };
    });
  });
}
