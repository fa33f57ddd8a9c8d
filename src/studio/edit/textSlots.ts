// Which field of a slide a text element shows, so that it can be edited where it stands.

import type { SceneNode, SlideContent, SlideItem } from '../../deck';
import { present } from '../../deck';
import { collapseSpaces } from '../../platform';

export type TextSlotPath =
  | { field: 'heading' | 'subheading' | 'reference'; index?: undefined }
  | { field: 'itemLabel' | 'itemText'; index: number };

export interface TextSlotMatch {
  path: TextSlotPath;
  original: string;
  /** The layout shows the text cut short, or with more around it. */
  processed: boolean;
}

/** Element keys count only these. */
export const nonEmptyItemIndexes = ({ items }: SlideContent): number[] =>
  items.flatMap(({ label, text }, index) => (label.trim() || text.trim() ? index : []));

export const withItem = (content: SlideContent, index: number, change: Partial<SlideItem>): SlideContent => ({
  ...content,
  items: content.items.map((item, at) => (at === index ? present({ ...item, ...change }) : item)),
});

const textAt = (content: SlideContent, path: TextSlotPath): string =>
  (path.index === undefined
    ? content[path.field]
    : content.items[path.index]?.[path.field === 'itemLabel' ? 'label' : 'text']) ?? '';

export function directTextSlot(key: string, content: SlideContent): TextSlotPath | null {
  if (key === 'heading' || key === 'subheading') return { field: key };
  if (key === 'scripture.ref') return { field: 'reference' };
  const itemKey = key === 'scripture.body' || key === 'statement.main' ? 'items.0.body' : key;
  const [, number, part] = /^items\.(\d+)\.(title|body)$/.exec(itemKey) ?? [];
  const index = nonEmptyItemIndexes(content)[Number(number)];
  return index === undefined ? null : { field: part === 'title' ? 'itemLabel' : 'itemText', index };
}

const ORNAMENT =
  /^(?:chrome|decor|layout|background)\.|(?:^|\.)(?:number|deco|card|line|rule|mark|caption|icon)(?:\.\d+)?$/;

export function resolveTextSlot(node: SceneNode | undefined, content: SlideContent): TextSlotMatch | null {
  if (node?.kind !== 'text' || !node.key || ORNAMENT.test(node.key)) return null;
  const shown = collapseSpaces(node.paragraphs.join(' '));
  if (!shown) return null;
  const match = (path: TextSlotPath, processed: boolean) => ({ path, original: textAt(content, path), processed });
  const says = (path: TextSlotPath) => collapseSpaces(textAt(content, path));

  const direct = directTextSlot(node.key, content);
  if (direct && says(direct) === shown) return match(direct, false);

  const slots: TextSlotPath[] = [
    ...(['heading', 'subheading', 'reference'] as const).map((field) => ({ field })),
    ...nonEmptyItemIndexes(content).flatMap((index) =>
      (['itemLabel', 'itemText'] as const).map((field) => ({ field, index })),
    ),
  ];
  const [only, another] = slots.filter((path) => says(path) === shown);
  if (only && !another) return match(only, false);

  // Last of all, since an explanation may quote the verse beside it.
  const value = direct ? says(direct) : '';
  const stem = shown.replace(/(?:(?:…|\.\.\.)\s*)+$/, '').trim();
  const isPart = value && (shown.includes(value) || (stem.length >= 2 && value.includes(stem)));
  return direct && isPart ? match(direct, true) : null;
}

export function applyTextSlotEdit(content: SlideContent, path: TextSlotPath, text: string): SlideContent {
  const line = text.replace(/\s*\n\s*/g, ' ').trim();
  if (path.index === undefined)
    return present({ ...content, [path.field]: line || (path.field === 'heading' ? '' : undefined) });
  return withItem(
    content,
    path.index,
    path.field === 'itemLabel' ? { label: line } : { text: text.replace(/[ \t]+$/gm, '').trim() },
  );
}
