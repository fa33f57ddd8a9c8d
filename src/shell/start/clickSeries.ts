const PRESSED = 'a, button, input, label, select, summary, textarea, [contenteditable="true"], [tabindex="0"]';
/** While one of these is open, what lies beside it can't be meant. */
const LAYER = '[role="dialog"], [role="alertdialog"], [role="menu"]';

/** Tells of an element whether it could be pressed when `pressed` was: it lay beside that, and not under its layer. */
function whatLayAround(pressed: Element): (element: Element) => boolean {
  const around = new Set<Element>();
  const shown = new Set<Element>();
  const layer = pressed.closest(LAYER);
  for (let place: Element | null = pressed; place; place = place === layer ? null : place.parentElement) {
    around.add(place);
    for (const child of place.children) if (child.checkVisibility()) shown.add(child);
  }
  return (element) => {
    let branch = element;
    while (branch.parentElement && !around.has(branch) && !around.has(branch.parentElement))
      branch = branch.parentElement;
    return around.has(branch) || shown.has(branch);
  };
}

/**
 * Many double-click what needs one click. Where the first has opened or closed a screen, the further clicks would press
 * what lies there by then, or take the cursor out of the new text, so they do nothing until the hand has paused.
 */
export function keepClicksOnTheirScreen(): void {
  let couldBePressed: ReturnType<typeof whatLayAround> = () => true;
  let isStray = false;
  function follow(event: MouseEvent) {
    // Keys and programs click without a count.
    if (!event.detail || !(event.target instanceof Element)) return;
    if (event.type === 'mousedown') {
      if (event.detail === 1) couldBePressed = whatLayAround(event.target);
      isStray = !couldBePressed(event.target.closest(PRESSED) ?? event.target);
    }
    if (!isStray) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }
  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const)
    window.addEventListener(type, follow, { capture: true });
}
