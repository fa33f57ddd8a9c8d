/** Keeps a number that was typed while the page is scrolled over its field: a browser turns it with the wheel. */
export function keepNumbersFromWheel(): void {
  document.addEventListener(
    'wheel',
    ({ target }) => {
      if (target instanceof HTMLInputElement && target.type === 'number' && target === document.activeElement)
        target.blur();
    },
    { capture: true, passive: true },
  );
}

/**
 * Whoever has scrolled on from a field stays there. Its last syllable ends only with the next press, a browser then
 * scrolls back to it, and the press misses.
 */
export function keepPlaceAfterSyllable(): void {
  const places = new Map<Element, number>();
  let isSyllableOpen = false;
  const follow = (type: string, then: (target: EventTarget | null) => void) =>
    window.addEventListener(type, ({ target }) => then(target), { capture: true, passive: true });
  follow('compositionupdate', () => {
    isSyllableOpen = true;
    places.clear();
  });
  follow('scroll', (target) => {
    const place = target === document ? document.scrollingElement : target;
    if (isSyllableOpen && place instanceof Element) places.set(place, place.scrollTop);
  });
  follow('compositionend', () => {
    isSyllableOpen = false;
    for (const [place, top] of places) place.scrollTop = top;
    places.clear();
  });
}
