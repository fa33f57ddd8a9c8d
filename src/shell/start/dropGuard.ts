const guarded = new WeakMap<Window, () => void>();

/** True for a file from outside that no part of the page has taken. */
export const isExternalFileDrag = (types: readonly string[], taken: boolean, fromInside: boolean): boolean =>
  types.includes('Files') && !fromInside && !taken;

/** Keeps a file that is dropped beside its target from opening in place of the app. */
export function DropGuard(page: Window = window): () => void {
  const installed = guarded.get(page);
  if (installed) return installed;

  let fromInside = false;
  const refuse = (event: DragEvent) => {
    const { dataTransfer, defaultPrevented } = event;
    if (!isExternalFileDrag(dataTransfer?.types ?? [], defaultPrevented, fromInside)) return;
    event.preventDefault();
    if (event.type === 'dragover' && dataTransfer) dataTransfer.dropEffect = 'none';
  };
  const listening = new AbortController();
  const { signal } = listening;
  const inside = (now: boolean) => () => {
    fromInside = now;
  };
  page.addEventListener('dragstart', inside(true), { capture: true, signal });
  page.addEventListener('dragend', inside(false), { capture: true, signal });
  // Last of all, so that every target on the page has had the file before.
  page.addEventListener('dragover', refuse, { signal });
  page.addEventListener('drop', refuse, { signal });
  // A dragged paragraph that has moved hears of no end.
  page.addEventListener('drop', inside(false), { signal });

  const uninstall = () => {
    listening.abort();
    guarded.delete(page);
  };
  guarded.set(page, uninstall);
  return uninstall;
}
