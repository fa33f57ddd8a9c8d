import type { Page } from 'playwright-core';
import { wait } from '../src/platform/async';
import { prose, strong } from '../tests/ai/models';
import { ScriptedModel } from '../tests/ai/scriptedModel';
import { withTaskPage, writeSermon } from '../tests/ai/taskPage';
import { openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { pressToPaint } from './kit/press';
import { median, millisecondsOf, type Speed, timesLonger } from './speed';

async function timeSaving(page: Page, model: ScriptedModel, requests: number): Promise<number> {
  model.faults = { silence: true };
  const cancel = await page.evaluateHandle((count) => {
    const cancel = new AbortController();
    for (let at = 0; at < count; at++) window.api.api.generateAI('질문', '', { signal: cancel.signal }).catch(() => {});
    return cancel;
  }, requests);
  while (model.running < Math.min(requests, 4)) await wait(10);
  const time = await page.evaluate(async () => {
    const start = performance.now();
    await window.saveExportBlob(new Blob(['은혜'.repeat(4000)]), 'sermon.txt');
    return performance.now() - start;
  });
  await cancel.evaluate((controller) => controller.abort());
  while (model.running) await wait(10);
  model.faults = {};
  return time;
}

/** The requests of one sermon, sent again from the same page by a script that only waits for the bytes. */
async function bareSermon(page: Page): Promise<() => Promise<unknown>> {
  const sent: { url: string; authorization: string; body: object }[] = [];
  page.on('request', (request) => {
    const { authorization = '' } = request.headers();
    sent.push({ url: request.url(), authorization, body: request.postDataJSON() });
  });
  await page.evaluate(writeSermon);
  page.removeAllListeners('request');
  return () =>
    page.evaluate(
      async ([main, ...studies]) => {
        async function send({ url, authorization, body }: (typeof studies)[number]) {
          const again = JSON.stringify({ ...body, request_id: crypto.randomUUID() });
          await (await fetch(url, { method: 'POST', headers: { authorization }, body: again })).text();
        }
        if (main) await send(main);
        await Promise.all(studies.map(send));
      },
      sent.filter(({ url }) => url.includes('/v1/ai/')),
    );
}

async function timeLetter(page: Page, title: string): Promise<number> {
  await page.getByRole('button', { name: '대화 기록' }).click();
  await page.getByRole('button', { name: title }).click();
  await page.getByRole('log').getByText(title).waitFor({ state: 'attached' });
  await page.getByRole('textbox', { name: '질문' }).fill('');
  const times: number[] = [];
  for (const letter of 'abcdefghi')
    times.push(
      await pressToPaint(page, () => page.keyboard.press(letter), { selector: '.hv-chat textarea', text: letter }),
    );
  return median(times);
}

const conversation = (title: string, length: number) => ({
  type: 'bible_chat',
  content: JSON.stringify(
    Array.from({ length }, (_, at) =>
      at % 2 ? { role: 'assistant', content: prose('ko', 600) } : { role: 'user', content: at ? '질문' : title },
    ),
  ),
});

const typingRatio = () =>
  withPreparingPage('tests/aiPage', async (pages) => {
    const app = await openApp({ pages });
    try {
      await app.page.goto(`${app.origin}/prepare/index.html`);
      await app.page.waitForFunction(() => window.api);
      for (const record of [conversation('긴 대화', 300), conversation('짧은 대화', 2)])
        await app.page.evaluate((record) => window.researchRecords.saveRecord(record), record);
      await app.restart();
      const { page } = app;
      await page.getByRole('tab', { name: /AI 대화방/ }).click();
      return await timesLonger(
        3,
        () => timeLetter(page, '긴 대화'),
        () => timeLetter(page, '짧은 대화'),
      );
    } finally {
      await app.close();
    }
  });

export async function speeds(): Promise<Speed[]> {
  const model = new ScriptedModel(strong);
  const { saving, sermon } = await withTaskPage(model, async ({ page }) => {
    const bare = await bareSermon(page);
    return {
      saving: await timesLonger(
        9,
        () => timeSaving(page, model, 10),
        () => timeSaving(page, model, 0),
      ),
      sermon: await timesLonger(
        9,
        () => millisecondsOf(() => page.evaluate(writeSermon)),
        () => millisecondsOf(bare),
      ),
    };
  });
  return [
    { what: 'saving a file while ten AI requests are asked for / with none', ratio: saving, atMost: 3 },
    { what: 'a letter typed in a chat of 300 messages / of two', ratio: await typingRatio(), atMost: 3 },
    { what: 'a 30-minute sermon / the same requests sent by a bare script', ratio: sermon, atMost: 2 },
  ];
}
