import {
  clamp,
  type DeckMotion,
  type ItemIndexMap,
  present,
  remapDeckMotion,
  remapItemKeys,
  type SlideItem,
  type SlideSpec,
} from '../../deck';

export type ItemOperation = { kind: 'insert' | 'remove'; at: number } | { kind: 'move'; from: number; to: number };

function rearranged(items: readonly SlideItem[], operation: ItemOperation): (number | null)[] | null {
  const places: (number | null)[] = [...items.keys()];
  if (operation.kind !== 'move') {
    if (operation.kind === 'insert') return places.toSpliced(clamp(operation.at, 0, items.length), 0, null);
    return items[operation.at] ? places.toSpliced(operation.at, 1) : null;
  }
  const { from, to } = operation;
  return from !== to && items[from] && items[to] ? places.toSpliced(from, 1).toSpliced(to, 0, from) : null;
}

/** Styles and effects follow their items. */
export function applyItemOperation(slide: SlideSpec, motion: DeckMotion | undefined, operation: ItemOperation) {
  const { items } = slide.content;
  const places = rearranged(items, operation);
  if (!places) return { slide, motion };
  const newPlace: ItemIndexMap = (old) =>
    old >= items.length ? old + places.length - items.length : places.includes(old) ? places.indexOf(old) : null;
  const content = {
    ...slide.content,
    items: places.map((old) => (old === null ? { label: '', text: '' } : items[old]!)),
  };
  return {
    slide: present({ ...slide, content, styles: remapItemKeys(slide.styles, newPlace) }),
    motion: remapDeckMotion(motion, slide.id, newPlace),
  };
}
