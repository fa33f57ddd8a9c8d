import type { Page } from 'playwright-core';

/** An element that the user waits for; with `text`, one that holds it. */
export interface Sight {
  selector: string;
  text?: string;
}

/** Runs in the page: the moment at which all of it has been painted. What never appears is named. */
export async function whenPainted(sights: readonly Sight[]): Promise<number> {
  const isMissing = ({ selector, text = '' }: Sight) =>
    ![...document.querySelectorAll(selector)].some((element) => element.textContent?.includes(text));
  const latest = performance.now() + 120_000;
  while (sights.some(isMissing)) {
    if (performance.now() > latest) throw new Error(`Not on the page: ${JSON.stringify(sights.filter(isMissing))}`);
    await new Promise(requestAnimationFrame);
  }
  // The browser paints after the callbacks of a frame, and takes the next message after that.
  const { port1, port2 } = new MessageChannel();
  await new Promise((painted) => {
    port1.onmessage = painted;
    port2.postMessage(null);
  });
  port1.close();
  return performance.now();
}

/** Milliseconds on the page's own clock, from the real key or click that `press` makes until the result is painted. */
export async function pressToPaint(page: Page, press: () => Promise<unknown>, ...sights: Sight[]): Promise<number> {
  const pressed = await page.evaluateHandle(() => ({
    at: new Promise<number>((done) => {
      for (const type of ['keydown', 'pointerdown'])
        addEventListener(type, (event) => done(event.timeStamp), { capture: true, once: true });
    }),
  }));
  const [painted] = await Promise.all([page.evaluate(whenPainted, sights), press()]);
  return painted - (await pressed.evaluate(({ at }) => at));
}

export const PASSAGE_FIELD = { name: '본문 입력' };

/** Types a reference and times it from Enter on, until a verse stands under its heading. */
export async function timePassage(page: Page, reference: string): Promise<number> {
  const field = page.getByRole('textbox', PASSAGE_FIELD);
  await field.fill(reference);
  const heading = { selector: '.hv-reader__ref', text: `${reference}:` };
  return pressToPaint(page, () => field.press('Enter'), heading, { selector: '[data-verse]' });
}
