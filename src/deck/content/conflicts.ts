// Where the user and the manuscript changed the same thing: how that is told, and how the manuscript's side is taken.
import { slideMergeTexts } from '../../i18n';
import { collapseSpaces } from '../../platform';
import { findLayout } from '../layouts/registry';
import { clamp, present, unlessEmpty } from '../model/fields';
import { type ItemIndexMap, remapItemKeys } from '../model/itemKeys';
import { type DeckMotion, remapDeckMotion } from '../model/motionRecord';
import type { SlideContent, SlideItem } from '../model/slideContent';
import { compactMarker, type LayoutId, type SlideIntent, type SlideSpec } from '../model/slideSpec';

export const ITEM_FIELDS = ['label', 'text', 'icon', 'value', 'short'] as const;
type ItemField = (typeof ITEM_FIELDS)[number];
export type SlideField = 'heading' | 'subheading' | 'reference' | 'emphasis' | 'notes' | 'layout';
type LayoutValue = { layout: LayoutId; intent: SlideIntent; compact: boolean };

export interface MergeConflict {
  id: string;
  slideId: string;
  field: SlideField | 'item' | `item.${ItemField}`;
  /** Where the item stands, or would be inserted. */
  itemIndex?: number;
  path: string;
  kind: 'both' | 'noBase' | 'mineDeleted' | 'theirsDeleted';
  base: string | null;
  mine: string | null;
  theirs: string | null;
  /** What taking the manuscript's side writes. */
  theirsValue: string | string[] | LayoutValue | SlideItem | null;
}

type Sides = Pick<MergeConflict, 'kind'> & Partial<Pick<MergeConflict, 'base' | 'mine' | 'theirs' | 'theirsValue'>>;
const UNKNOWN = { base: null, mine: null, theirs: null, theirsValue: null };

export const slideConflict = (slideId: string, field: SlideField, sides: Sides): MergeConflict => ({
  id: `${slideId}|${field}|`,
  slideId,
  field,
  path: field === 'layout' ? field : `content.${field}`,
  ...UNKNOWN,
  ...sides,
});

export function itemConflict(
  { slideId, key, itemIndex, part }: { slideId: string; key: string; itemIndex: number; part?: ItemField },
  sides: Sides,
): MergeConflict {
  const field = part ? (`item.${part}` as const) : 'item';
  const path = `content.items[${itemIndex}]${part ? `.${part}` : ''}`;
  return { id: `${slideId}|${field}|${key}`, slideId, field, itemIndex, path, ...UNKNOWN, ...sides };
}

export const showItem = ({ label, text }: SlideItem): string => [label, text].filter(Boolean).join(' · ');
export const isSameItem = (a: SlideItem, b: SlideItem): boolean =>
  ITEM_FIELDS.every((part) => (a[part] ?? '') === (b[part] ?? ''));
export const withItemField = (item: SlideItem, part: ItemField, value: string): SlideItem =>
  present({ ...item, [part]: value || (part === 'label' || part === 'text' ? '' : undefined) });

const insertsItem = ({ field, kind }: MergeConflict) => field === 'item' && kind !== 'theirsDeleted';
const partOf = ({ field }: MergeConflict) => ITEM_FIELDS.find((part) => field === `item.${part}`);

/** What the slide holds now, in the form of the conflict's `mine`. */
export function currentConflictValue({ content, layout }: SlideSpec, conflict: MergeConflict): string | null {
  const { field, kind, itemIndex = -1 } = conflict;
  const [item, part] = [content.items[itemIndex], partOf(conflict)];
  if (part) return item ? (item[part] ?? '') : null;
  if (field === 'item') return item && kind === 'theirsDeleted' ? showItem(item) : null;
  if (field === 'emphasis') return content.emphasis?.join(', ') ?? '';
  return field === 'layout' ? layout : (content[field as 'heading'] ?? '');
}

function takeValue(slide: SlideSpec, conflict: MergeConflict): SlideSpec {
  const { field, theirsValue: value, itemIndex } = conflict;
  const writing = (change: Partial<SlideContent>) => ({ ...slide, content: present({ ...slide.content, ...change }) });
  const part = partOf(conflict);
  if (part)
    return writing({
      items: slide.content.items.map((item, i) => (i === itemIndex ? withItemField(item, part, String(value)) : item)),
    });
  if (Array.isArray(value)) return writing({ emphasis: unlessEmpty(value) });
  if (typeof value === 'string')
    return writing({ [field]: value || (field === 'heading' || field === 'notes' ? '' : undefined) });
  const { layout, intent, compact } = value as LayoutValue;
  return present({ ...slide, layout, intent, qa: compactMarker(compact) });
}

function takeItem(slide: SlideSpec, { itemIndex = 0 }: MergeConflict, inserted: SlideItem | undefined) {
  const items = [...slide.content.items];
  const at = clamp(itemIndex, 0, items.length);
  if (inserted) items.splice(at, 0, { ...inserted });
  else items.splice(at, 1);
  const indexMap: ItemIndexMap = (i) => (i < at ? i : inserted ? i + 1 : i === at ? null : i - 1);
  return {
    indexMap,
    slide: present({ ...slide, content: { ...slide.content, items }, styles: remapItemKeys(slide.styles, indexMap) }),
  };
}

/** Takes the manuscript's side of the chosen conflicts. One whose place the user has changed since is `stale` and left alone. */
export function applyMergeResolutions(
  slides: readonly SlideSpec[],
  motion: DeckMotion | undefined,
  conflicts: readonly MergeConflict[],
  chosenIds: Iterable<string>,
) {
  const result = {
    slides: [...slides],
    motion,
    conflicts: conflicts.map((conflict) => ({ ...conflict })),
    applied: [] as string[],
    stale: [] as string[],
  };
  const wanted = new Set(chosenIds);
  const positionOf = ({ slideId }: MergeConflict) => [...slides.map(({ id }) => id), slideId].indexOf(slideId);
  const chosen = result.conflicts
    .filter(({ id }) => wanted.has(id))
    .sort(
      (a, b) =>
        positionOf(a) - positionOf(b) ||
        (b.itemIndex ?? -1) - (a.itemIndex ?? -1) ||
        Number(a.field === 'item') - Number(b.field === 'item'),
    );
  for (const conflict of chosen) {
    const place = result.conflicts.indexOf(conflict);
    result.conflicts.splice(place, 1);
    const position = positionOf(conflict);
    const slide = result.slides[position];
    const inserted = insertsItem(conflict) ? (conflict.theirsValue as SlideItem) : undefined;
    if (
      !slide ||
      (inserted
        ? slide.content.items.some((item) => isSameItem(item, inserted))
        : currentConflictValue(slide, conflict) !== conflict.mine)
    ) {
      result.stale.push(conflict.id);
      continue;
    }
    result.applied.push(conflict.id);
    if (conflict.field !== 'item') {
      result.slides[position] = takeValue(slide, conflict);
      continue;
    }
    const taken = takeItem(slide, conflict, inserted);
    result.slides[position] = taken.slide;
    result.motion = remapDeckMotion(result.motion, slide.id, taken.indexMap);
    for (const [at, other] of result.conflicts.entries()) {
      if (other.slideId !== slide.id || other.itemIndex === undefined) continue;
      // Of several items that would stand here, the earlier ones still come before this one.
      if (inserted && insertsItem(other) && other.itemIndex === conflict.itemIndex && at < place) continue;
      other.itemIndex = taken.indexMap(other.itemIndex) ?? other.itemIndex;
      other.path = other.path.replace(/\[\d+\]/, `[${other.itemIndex}]`);
    }
  }
  return result;
}

function shown(value: string | null): string {
  const text = collapseSpaces(value ?? '-');
  return text.length > 80 ? `${text.slice(0, 80)}...` : text;
}

export function describeMergeConflict(conflict: MergeConflict, slideNumber: number, language: 'ko' | 'en'): string {
  const t = slideMergeTexts(language);
  const { field, kind, itemIndex = 0 } = conflict;
  const part = partOf(conflict);
  const item = `${t.item} ${itemIndex + 1}`;
  const place = `${t.slide} ${slideNumber} · ${part ? `${item} ${t.fields[part]}` : field === 'item' ? item : t.fields[field as SlideField]}`;
  const words = (value: string | null) =>
    shown((field === 'layout' && findLayout(value ?? '')?.section[language === 'ko' ? 0 : 1]) || value);
  const [mine, theirs] = [`${t.mine}: ${words(conflict.mine)}`, `${t.theirs}: ${words(conflict.theirs)}`];
  if (kind === 'mineDeleted') return `${place}: ${t.mineDeleted} (${theirs})`;
  return kind === 'theirsDeleted' ? `${place}: ${t.theirsDeleted} (${mine})` : `${place} - ${mine} / ${theirs}`;
}
