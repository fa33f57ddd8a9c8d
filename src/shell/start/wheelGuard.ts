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
