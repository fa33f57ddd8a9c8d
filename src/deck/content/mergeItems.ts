import type { SlideItem } from '../model/slideContent';
import { ITEM_FIELDS, isSameItem, itemConflict, type MergeConflict, showItem, withItemField } from './conflicts';
import { insertByAnchors, matchItems } from './matchSequences';

/** Whose value holds. On a conflict the user's does. */
export function threeWayPick<Value>(base: Value, mine: Value, theirs: Value): 'mine' | 'theirs' | 'conflict' {
  if (mine === theirs) return 'mine';
  if (mine === base) return 'theirs';
  return theirs === base ? 'mine' : 'conflict';
}

/** Names each item "b" and its index in the base, or else by a letter and its own index. */
function keyedAgainst(base: readonly SlideItem[], items: readonly SlideItem[], letter: string): string[] {
  const keys = items.map((_, i) => letter + i);
  for (const [from, to] of matchItems(base, items)) keys[to] = `b${from}`;
  return keys;
}

function mergedOrder(mine: string[], theirs: string[]): string[] {
  const kept = mine.filter((key) => key[0] === 'b').map((key) => Number(key.slice(1)));
  const isReordered = kept.some((index, i) => index < (kept[i - 1] ?? 0));
  const [order, other] = isReordered ? [mine, theirs] : [theirs, mine];
  const isShared = (key: string) => order.includes(key);
  const anchors = other.flatMap((entry, i) =>
    isShared(entry)
      ? []
      : { entry, previous: other.slice(0, i).findLast(isShared), next: other.slice(i).find(isShared) },
  );
  return insertByAnchors(order, anchors, (key) => key[0] === 'u');
}

/** `moved` tells where each of the user's items went. A protected item has a style or an effect. */
export function mergeSlideItems(
  slideId: string,
  sides: Record<'base' | 'mine' | 'theirs', readonly SlideItem[]>,
  isProtected: (index: number) => boolean,
): { items: SlideItem[]; moved: (number | null)[]; conflicts: MergeConflict[] } {
  const [myKeys, theirKeys] = [keyedAgainst(sides.base, sides.mine, 'u'), keyedAgainst(sides.base, sides.theirs, 'n')];
  // What the user had added already and the manuscript now adds too is one item.
  for (const [at, key] of theirKeys.entries()) {
    const { label, text } = sides.theirs[at]!;
    const own = sides.mine.findIndex((item, i) => myKeys[i]![0] === 'u' && item.label === label && item.text === text);
    if (key[0] === 'n' && own >= 0) myKeys[own] = key;
  }
  const [items, conflicts]: [SlideItem[], MergeConflict[]] = [[], []];
  const moved: (number | null)[] = sides.mine.map(() => null);
  for (const key of mergedOrder(myKeys, theirKeys)) {
    const myIndex = myKeys.indexOf(key);
    const [mine, theirs] = [sides.mine[myIndex], sides.theirs[theirKeys.indexOf(key)]];
    const base = key[0] === 'b' ? sides.base[Number(key.slice(1))] : undefined;
    const place = { slideId, key, itemIndex: items.length };
    let item = mine ?? theirs!;
    if (base && !mine) {
      if (!isSameItem(base, item))
        conflicts.push(
          itemConflict(
            { ...place, key: `g${key.slice(1)}` },
            { kind: 'mineDeleted', base: showItem(base), theirs: showItem(item), theirsValue: item },
          ),
        );
      continue;
    }
    if (base && !theirs) {
      if (isSameItem(base, item) && !isProtected(myIndex)) continue;
      conflicts.push(itemConflict(place, { kind: 'theirsDeleted', base: showItem(base), mine: showItem(item) }));
    }
    if (base && mine && theirs)
      for (const part of ITEM_FIELDS) {
        const values = { base: base[part] ?? '', mine: mine[part] ?? '', theirs: theirs[part] ?? '' };
        const pick = threeWayPick(values.base, values.mine, values.theirs);
        if (pick === 'theirs') item = withItemField(item, part, values.theirs);
        if (pick === 'conflict')
          conflicts.push(itemConflict({ ...place, part }, { kind: 'both', ...values, theirsValue: values.theirs }));
      }
    if (mine) moved[myIndex] = items.length;
    items.push(item);
  }
  return { items, moved, conflicts };
}

/** Without a base nobody can tell who changed what, so every difference is only offered. */
export function noBaseItemConflicts(
  slideId: string,
  sides: Record<'mine' | 'theirs', readonly SlideItem[]>,
  fields: readonly string[],
): MergeConflict[] {
  const pairs = [...matchItems(sides.mine, sides.theirs)];
  const differing = pairs.flatMap(([itemIndex, j]) =>
    (['label', 'text'] as const).flatMap((part) => {
      const [mine, theirs] = [sides.mine[itemIndex]![part], sides.theirs[j]![part]];
      if (mine === theirs || !fields.includes(`item.${part}`)) return [];
      return itemConflict(
        { slideId, key: `i${itemIndex}`, itemIndex, part },
        { kind: 'noBase', mine, theirs, theirsValue: theirs },
      );
    }),
  );
  let itemIndex = 0;
  const missing = sides.theirs.flatMap((item, j) => {
    const partner = pairs.find((pair) => pair[1] === j);
    if (partner) itemIndex = partner[0] + 1;
    if (partner || !fields.includes('item')) return [];
    return itemConflict(
      { slideId, key: `t${j}`, itemIndex },
      { kind: 'noBase', theirs: showItem(item), theirsValue: item },
    );
  });
  return [...differing, ...missing];
}
