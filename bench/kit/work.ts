import type { Page } from 'playwright-core';

/** Processor time of the page's own thread in milliseconds, which doesn't grow when the machine is busy. */
export interface Work {
  whole: number;
  /** So long the page stood still at a time. */
  longest: number;
}

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  tdur?: number;
  args: { name?: string };
}

/** What a page does for a press, up to its coming to rest. */
export async function workOf(page: Page, press: () => Promise<unknown>, restMs = 1000): Promise<Work> {
  const browser = await page.context().newCDPSession(page);
  const events: TraceEvent[] = [];
  browser.on('Tracing.dataCollected', ({ value }) => void events.push(...(value as unknown as TraceEvent[])));
  await browser.send('Tracing.start', {
    traceConfig: { includedCategories: ['toplevel', 'disabled-by-default-devtools.timeline'] },
  });
  await press();
  await page.waitForTimeout(restMs);
  const isComplete = new Promise((done) => browser.once('Tracing.tracingComplete', done));
  await browser.send('Tracing.end');
  await isComplete;
  await browser.detach();
  const threadOf = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`;
  const pages = new Set(
    events.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain').map(threadOf),
  );
  const tasks = events
    .filter((event) => event.name === 'RunTask' && pages.has(threadOf(event)))
    .map(({ tdur = 0 }) => tdur / 1000);
  return { whole: tasks.reduce((sum, each) => sum + each, 0), longest: Math.max(0, ...tasks) };
}
