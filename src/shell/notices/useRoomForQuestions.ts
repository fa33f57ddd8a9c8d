import { type RefObject, useLayoutEffect } from 'react';

const GAP = 8;

/**
 * Lifts a notice above the field that it would cover. A field that is typed in while something else goes on, as in a
 * talk with the AI, is marked `data-keeps-clear`.
 */
export function useRoomForQuestions(frame: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    function makeRoom() {
      const notice = frame.current;
      if (!notice?.childElementCount) return;
      notice.style.removeProperty('--hv-notices');
      const { left, right, top, bottom } = notice.getBoundingClientRect();
      const covered = [...document.querySelectorAll('[data-keeps-clear]')]
        .map((field) => field.getBoundingClientRect())
        .filter((field) => field.left < right && field.right > left && field.top < bottom && field.bottom > top);
      if (!covered.length) return;
      const highest = Math.min(...covered.map((field) => field.top));
      notice.style.setProperty('--hv-notices', `${innerHeight - highest + GAP}px`);
    }
    makeRoom();
    const listening = new AbortController();
    // The field may be opened or moved under a notice that stands there already.
    for (const event of ['resize', 'focusin', 'pointerup']) window.addEventListener(event, makeRoom, listening);
    return () => listening.abort();
  });
}
