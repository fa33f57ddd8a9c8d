import type { KeyboardEvent } from 'react';

/** Arrows, Home and End go through the items of a list. */
export function moveWithArrows(event: KeyboardEvent<HTMLElement>): void {
  const list = event.currentTarget;
  const option = document.activeElement;
  const next = {
    ArrowDown: option?.nextElementSibling,
    ArrowUp: option?.previousElementSibling,
    Home: list.firstElementChild,
    End: list.lastElementChild,
  }[event.key];
  if (next === undefined) return;
  event.preventDefault();
  (next as HTMLElement | null)?.focus();
}
