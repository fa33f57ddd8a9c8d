/**
 * Runs in the page: presses every button of the screen and of the dialogs that open, deepest first, and collects the
 * Korean that can be read or heard. Ends early when a press leads to another screen; the next call goes on from there.
 */
export async function findStrayKorean({ name, avoid, pressed }: { name: string; avoid: string; pressed: string[] }) {
  const found = new Set<string>();
  const done = new Set(pressed);
  const mayNot = new RegExp(avoid, 'i');
  const screen = () => document.querySelector('[aria-current="page"]')?.textContent ?? '';
  const began = screen();
  const openDialogs = () => [...document.querySelectorAll('[aria-modal="true"], [role="dialog"], [role="menu"]')];

  /** Until nothing has changed for a moment. */
  const settled = () =>
    new Promise<void>((resolve) => {
      let rest = setTimeout(end, 120);
      const longest = setTimeout(end, 3000);
      const watch = new MutationObserver(() => {
        clearTimeout(rest);
        rest = setTimeout(end, 120);
      });
      function end() {
        watch.disconnect();
        clearTimeout(rest);
        clearTimeout(longest);
        resolve();
      }
      watch.observe(document.body, { subtree: true, childList: true, characterData: true });
    });

  /** How Korean calls itself, and the two words for baptism, are Korean in every language. */
  const isStray = (text: string | null) => /[가-힣]/.test((text ?? '').replace(/한국어|세례|침례/g, ''));
  function look(where: string) {
    const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
    for (let node = nodes.nextNode(); node; node = nodes.nextNode()) {
      const element = node instanceof Element ? node : node.parentElement;
      if (!element?.checkVisibility() || element.closest('script, style, [lang="ko"]:not(body, html)')) continue;
      const texts =
        node instanceof Element
          ? ['aria-label', 'title', 'placeholder', 'data-tooltip', 'alt'].map((name) => node.getAttribute(name))
          : [node.textContent];
      for (const text of texts) if (isStray(text)) found.add(`${where}: ${text?.trim().slice(0, 100)}`);
    }
  }

  await settled();
  look(name);
  // Some screens are a dialog over the one before.
  const own = openDialogs()[0];
  for (;;) {
    const dialog = openDialogs().at(-1);
    const answer = (isDone: boolean) => ({ found: [...found], pressed: [...done], isDone });
    if (own && !own.isConnected) return answer(true);
    const scope = dialog ?? document.querySelector('main');
    const title = dialog?.querySelector('h2')?.textContent ?? dialog?.getAttribute('aria-label') ?? '';
    const nameOf = (button: Element) => (button.getAttribute('aria-label') ?? button.textContent ?? '').trim();
    const next = [
      ...(scope?.querySelectorAll<HTMLElement>('button, summary, [role="tab"], [role="menuitem"]') ?? []),
    ].find(
      (button) =>
        button.checkVisibility() &&
        !button.matches(':disabled') &&
        !mayNot.test(nameOf(button)) &&
        !done.has(`${name} ${title} ${nameOf(button)}`),
    );
    if (!next && !dialog) return answer(true);
    const press = next ? nameOf(next) : 'Escape';
    if (next) {
      done.add(`${name} ${title} ${press}`);
      next.click();
    } else {
      const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
      (dialog?.contains(document.activeElement) ? document.activeElement : dialog)?.dispatchEvent(key);
    }
    await settled();
    look(`${name} › ${title && `${title} › `}${press}`);
    // An open dialog that Escape doesn't close would hold the walk for ever.
    if (!next && dialog?.isConnected) return answer(false);
    if (screen() !== began) return answer(false);
  }
}
