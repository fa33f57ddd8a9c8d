/*
 * Checks the page's API against a running app and a scripted chat server: key derivation must not
 * freeze the page, streamed text must survive any cut, and cancelling must reach the AI. All tests
 * share one app, one folder and one chat server, set up once. Each AI test puts its own `answer`
 * in place before it asks.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { AiServerChoice } from '../../cloud/ai/aiServer';
import { type ChatServer, startChatServer } from '../../cloud/testing';
import { builtPages } from '../../host/server/appFiles';
import { Secrets } from '../../nodeKit/secrets';
import { type OpenedApp, openApp } from '../app';

let folder: string;
let app: OpenedApp;
let chat: ChatServer;
let answer: (response: ServerResponse) => unknown;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-ai-'));
  const outDir = join(folder, 'site');
  await build({
    root: 'tests/apiPage',
    configFile: false,
    logLevel: 'error',
    worker: { format: 'es' },
    build: { outDir, target: 'es2022' },
  });
  // The wrapper looks up `answer` at each request. Passing the variable itself would hand over
  // undefined, as no test has set it yet.
  chat = await startChatServer((response) => answer(response));
  // Written to the folder that the app then opens as its data, so this must come before openApp.
  await new AiServerChoice(folder, new Secrets(folder)).change({ url: chat.url, model: 'small', key: null });
  app = await openApp({ data: folder, pages: builtPages([outDir]) });
  await app.page.waitForFunction(() => window.api);
});
afterAll(async () => {
  // The question marks let the cleanup go on when the setup failed before the app or the chat
  // server existed.
  await app?.close();
  chat?.close();
  await rm(folder, { recursive: true, force: true });
});

/**
 * One server-sent event; the blank line at its end is what completes it.
 */
const part = (content: string) => `data: ${JSON.stringify({ choices: [{ delta: { content } }] })}\n\n`;

test('keys are made of a password while the page goes on', async () => {
  const shares = await app.page.evaluate(async () => {
    const { deriveVaultKeys, loginVellicord, newVaultSalt, registerVellicord } = window.api;
    const account = { email: 'eunhye@example.org', password: '태초에 말씀이 계시니라' };
    await registerVellicord({ ...account, displayName: '김은혜', locale: 'ko' });
    const shares: number[] = [];
    while (shares.length < 3) {
      let longest = 0;
      const start = performance.now();
      let last = start;
      // A timer can only tick while the main thread is free, so the longest gap between ticks
      // shows how long the page stood still.
      const clock = setInterval(() => {
        longest = Math.max(longest, performance.now() - last);
        last = performance.now();
      }, 5);
      await loginVellicord(account.email, account.password, 'web');
      await deriveVaultKeys(account.password, newVaultSalt(), { m: 262_144, t: 3, p: 1 });
      clearInterval(clock);
      // A gap of 30 ms in a run of 400 gives 0.075 and passes; 150 ms gives 0.375 and fails. If no
      // tick came at all, 0 / 0 gives NaN, which fails the comparison too.
      shares.push(longest / (last - start));
    }
    return shares;
  });
  // Either key alone takes more than a quarter of the time, and would do so each time. A busy machine stops for once.
  expect(Math.min(...shares)).toBeLessThan(1 / 4);
});

test('the text of an AI arrives whole, however the network cuts it', async () => {
  answer = async (response) => {
    // A Hangul syllable takes three bytes in UTF-8, so single bytes cut through characters as well
    // as through events. The pause after each write lets it go out before the next.
    for (const byte of Buffer.from(`${part('은혜와 ')}${part('평강')}data: [DONE]\n\n`)) {
      response.write(Buffer.of(byte));
      await new Promise(setImmediate);
    }
    response.end();
  };
  const { text, lengths } = await app.page.evaluate(async () => {
    const lengths: number[] = [];
    const request = { feature: 'sermon', prompt: '인사', onStreamChars: (length: number) => lengths.push(length) };
    return { text: await window.api.generateWithVellicord(request), lengths };
  });
  // The lengths are running totals: 은혜와 with its space makes 4, and 평강 brings it to 6.
  expect([text, lengths]).toEqual(['은혜와 평강', [4, 6]]);
});

test('cancelling stops the AI itself', async () => {
  const stopped = vi.fn();
  answer = (response) => {
    // This answer never ends its response, so a close here comes from the other side dropping the
    // connection.
    response.on('close', stopped);
    response.write(part('태초에'));
  };
  const ending = await app.page.evaluate(() => {
    const cancel = new AbortController();
    const request = { feature: 'chat', prompt: '?', signal: cancel.signal, onStreamChars: () => cancel.abort() };
    // Only the name is sent back from the page. Had the request succeeded, its text would come
    // back instead and fail the check.
    return window.api.generateWithVellicord(request).catch((error) => error.name);
  });
  expect(ending).toBe('AbortError');
  // The page gets its AbortError at once, while the close may reach the chat server later, hence
  // the longer wait.
  await vi.waitFor(() => expect(stopped).toHaveBeenCalled(), 20_000);
});
