import { unlessEmpty } from './fields';

/** From an item's old index to its new one; null when it is gone. */
export type ItemIndexMap = (index: number) => number | null;

const ITEM_KEY = /^items\.(\d+)(\..*)?$/s;

export function itemIndexOfKey(key: string): number | null {
  const match = ITEM_KEY.exec(key);
  return match && Number(match[1]);
}

export function remapItemKey(key: string, indexMap: ItemIndexMap): string | null {
  const [, index, rest = ''] = ITEM_KEY.exec(key) ?? [];
  if (!index) return key;
  const moved = indexMap(Number(index));
  return moved === null ? null : `items.${moved}${rest}`;
}

/** Lets styles and effects follow their items. */
export function remapItemKeys<Value>(
  record: Readonly<Record<string, Value>> | undefined,
  indexMap: ItemIndexMap,
): Record<string, Value> | undefined {
  const moved = Object.entries(record ?? {}).flatMap(([key, value]) => {
    const to = remapItemKey(key, indexMap);
    return to === null ? [] : [[to, value] as const];
  });
  return unlessEmpty(Object.fromEntries(moved));
}
