let isFrozen = false;

/** Until the page loads again, settings and records are only read: the open screens hold what a restore has replaced. */
export function freezeStores(): void {
  isFrozen = true;
}

export function checkNotFrozen(): void {
  if (isFrozen) throw new DOMException('Nothing is stored until the page has loaded again', 'ReadOnlyError');
}
