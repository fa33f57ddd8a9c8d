interface Walk {
  /** Of the screen. */
  name: string;
  /** What would end the walk, as a pattern. */
  avoid: string;
  /** By the calls before. */
  pressed: string[];
}

/**
 * Runs in the page: presses every button of the screen and of the dialogs that open, deepest first, and collects what
 * can be read or heard and is Korean, or a placeholder that nobody filled. Ends early when a press leads to another
 * screen; the next call goes on from there.
 */
export async function findStrayTexts({ name, avoid, pressed }: Walk) {
  const found = new Map<string, string>();
  const MOST_IN_A_ROW = 10;
  const MOST_PRESSES = 150;
  const done = new Set(pressed);
  const mayNot = new RegExp(avoid, 'i');
  const screen = () => document.querySelector('[aria-current="page"]')?.textContent ?? '';
  const began = screen();
  const openDialogs = () => [...document.querySelectorAll('[aria-modal="true"], [role="dialog"], [role="menu"]')];

  /** Until nothing has changed for a moment. */
  const settled = (moment = 120) =>
    new Promise<void>((resolve) => {
      let rest = setTimeout(end, moment);
      const longest = setTimeout(end, 10 * moment);
      const watch = new MutationObserver(() => {
        clearTimeout(rest);
        rest = setTimeout(end, moment);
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
  const isStray = (text: string | null) => /[가-힣]|\{\w+\}/.test((text ?? '').replace(/한국어|세례|침례/g, ''));
  function look(where: string) {
    const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
    for (let node = nodes.nextNode(); node; node = nodes.nextNode()) {
      const element = node instanceof Element ? node : node.parentElement;
      if (!element?.checkVisibility() || element.closest('script, style, [lang="ko"]:not(body, html)')) continue;
      const texts =
        node instanceof Element
          ? ['aria-label', 'title', 'placeholder', 'data-tooltip', 'alt'].map((name) => node.getAttribute(name))
          : [node.textContent];
      for (const text of texts)
        if (text && isStray(text) && !found.has(text)) found.set(text, `${where}: ${text.trim().slice(0, 100)}`);
    }
  }

  // A screen loads when it is first shown.
  const isThere = () =>
    [...document.querySelectorAll('main button, [role="dialog"] button')].some((button) => button.checkVisibility());
  for (let wait = 0; wait < 100 && !isThere(); wait++) await new Promise((done) => setTimeout(done, 100));
  await settled(600);
  look(name);
  // Some screens are a dialog over the one before.
  const own = openDialogs()[0];
  for (;;) {
    const dialog = openDialogs().at(-1);
    const answer = (isDone: boolean) => ({ found: [...found.values()], pressed: [...done], isDone });
    if (own && !own.isConnected) return answer(true);
    const scope = dialog ?? document.querySelector('main');
    const title = dialog?.querySelector('h2')?.textContent ?? dialog?.getAttribute('aria-label') ?? '';
    const nameOf = (button: Element) =>
      (button.getAttribute('aria-label') ?? button.textContent ?? '').trim().replace(/\d+/g, '1');
    // The books of the Bible, or the days of a month: the first few stand for the rest.
    const isOneOfMany = (button: Element) =>
      [button, button.parentElement].some(
        (part) => part && [...(part.parentElement?.children ?? [])].indexOf(part) >= MOST_IN_A_ROW,
      );
    const isNext = (button: HTMLElement) =>
      button.checkVisibility() &&
      !button.matches(':disabled') &&
      !mayNot.test(nameOf(button)) &&
      !isOneOfMany(button) &&
      !done.has(`${name} ${title} ${nameOf(button)}`);
    const inScope = (selector: string) => [...(scope?.querySelectorAll<HTMLElement>(selector) ?? [])].find(isNext);
    // Another tab takes away what stands under this one.
    const next = inScope('button:not([role="tab"]), summary, [role="menuitem"]') ?? inScope('[role="tab"]');
    if ((!next && !dialog) || done.size > MOST_PRESSES) return answer(true);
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
