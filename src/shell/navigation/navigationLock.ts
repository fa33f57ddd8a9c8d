/** Keeps the user on the screen while something runs there that leaving would spoil. */
let locked = false;
const listeners = new Set<(locked: boolean) => void>();

export const getNavigationLock = (): boolean => locked;

export function setNavigationLock(next: boolean): void {
  if (next === locked) return;
  locked = next;
  for (const listener of [...listeners]) listener(locked);
}

/** Calls the listener at once with the current value. */
export function subscribeNavigationLock(listener: (locked: boolean) => void): () => void {
  listeners.add(listener);
  listener(locked);
  return () => void listeners.delete(listener);
}
