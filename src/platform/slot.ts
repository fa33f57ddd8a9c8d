/** A list that higher rows add to. Adding returns its undo. */
export interface SlotList<T> {
  add(...items: T[]): () => void;
  all(): readonly T[];
}

export function slotList<T>(): SlotList<T> {
  // Replaced, never changed in place: an item may remove itself while a caller walks the list.
  let items: readonly T[] = [];
  return {
    add(...added) {
      items = [...items, ...added];
      return () => {
        items = items.filter((item) => !added.includes(item));
      };
    },
    all: () => items,
  };
}

/** A single place that a higher row fills; reads give null while it is empty. */
export interface Slot<T> {
  fill(value: T): () => void;
  get(): T | null;
}

export function slot<T>(name: string): Slot<T> {
  let current: { value: T } | null = null;
  return {
    fill(value) {
      if (current) throw new Error(`The slot "${name}" is taken`);
      const own = { value };
      current = own;
      return () => {
        if (current === own) current = null;
      };
    },
    get: () => current?.value ?? null,
  };
}
