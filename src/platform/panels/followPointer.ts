interface Following {
  move(event: MouseEvent): void;
  /** The user let go, or the window lost the focus. */
  end(): void;
  bodyClass?: string;
  cursor?: string;
}

/**
 * Follows a held pointer over the whole window, without selecting text on the way.
 * The returned function stops early and doesn't call `end`.
 */
export function followPointer(kind: 'mouse' | 'pointer', { move, end, bodyClass, cursor }: Following): () => void {
  const { style, classList } = document.body;
  const before = { userSelect: style.userSelect, cursor: style.cursor };
  style.userSelect = 'none';
  if (cursor) style.cursor = cursor;
  if (bodyClass) classList.add(bodyClass);

  const listening = new AbortController();
  const stop = () => {
    if (listening.signal.aborted) return;
    listening.abort();
    Object.assign(style, before);
    if (bodyClass) classList.remove(bodyClass);
  };
  const finish = () => {
    stop();
    end();
  };
  window.addEventListener(`${kind}move`, move, listening);
  for (const event of [`${kind}up`, 'pointercancel', 'blur']) window.addEventListener(event, finish, listening);
  return stop;
}
