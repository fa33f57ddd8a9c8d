import { setBaptismView } from '../../src/platform';
import { watchSwipeRows } from '../../src/shell/phone/swipeRows';
import { BaptismTermRewriter } from '../../src/shell/start/baptismTermRewriter';

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** Observers have their turn before the next message of a channel. */
const observersDone = () =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = resolve;
    port2.postMessage(null);
  });

const longPage = (count: number) =>
  document.body.replaceChildren(
    ...Array.from({ length: count }, (_, index) => {
      const line = document.createElement('p');
      line.textContent = `${index}. 세례를 받고`;
      return line;
    }),
  );

/** What one changed text costs among 20,000, as a part of wording the whole page anew. */
async function oneRewording(): Promise<number> {
  longPage(20_000);
  const stop = BaptismTermRewriter();
  const text = document.body.children[10_000]?.firstChild as Text;
  const single: number[] = [];
  const whole: number[] = [];
  for (let round = 0; round < 9; round++) {
    let start = performance.now();
    setBaptismView(round % 2 ? 'paedo' : 'credo');
    whole.push(performance.now() - start);
    await observersDone();

    start = performance.now();
    // One change is below what the clock can tell.
    for (let change = 0; change < 100; change++) {
      text.data = `${round}.${change} 세례와 침례`;
      await Promise.resolve();
    }
    single.push((performance.now() - start) / 100);
    await observersDone();
  }
  stop();
  return median(single) / median(whole);
}

/** How often the page is searched for wide rows after 100 changes within 200 ms. */
async function swipePasses(): Promise<number> {
  longPage(200);
  let passes = 0;
  const search = document.body.querySelectorAll;
  document.body.querySelectorAll = ((selector: string) => {
    passes += 1;
    return search.call(document.body, selector);
  }) as typeof search;
  const stop = watchSwipeRows(document.body);
  await new Promise((resolve) => setTimeout(resolve, 1200));
  passes = 0;
  for (let change = 0; change < 100; change++) {
    document.body.append(document.createElement('p'));
    await new Promise((resolve) => setTimeout(resolve, change % 2 ? 1 : 0));
  }
  await new Promise((resolve) => setTimeout(resolve, 1500));
  stop();
  return passes;
}

const measures = { oneRewording, swipePasses };
declare global {
  interface Window {
    frame: typeof measures;
  }
}
window.frame = measures;
