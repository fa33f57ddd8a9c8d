import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'vite';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { requestPath } from '../../nodeKit/http';
import { type HostOptions, type RunningHost, startHost } from '../host';
import { type AppPages, builtPages } from '../server/appFiles';
import * as browser from './browser';
import { DebuggingPipe } from './debuggingPipe';
import { findBrowser } from './findBrowser';
import { BrowserWindows } from './windows';

type Role = 'main' | 'audience';

/**
 * A page that does what the test tells it: it imports one step after the other and reports each
 * result. A second debugger beside the host's own would change how windows open and close.
 * The page is empty, or the whole app.
 */
function toldPages(app?: AppPages) {
  const steps: Record<Role, string[]> = { main: [], audience: [] };
  const asking: Partial<Record<Role, ServerResponse>> = {};
  const results = new Map<string, { done(value: unknown): void; fail(error: Error): void }>();

  function giveStep(role: Role) {
    const response = asking[role];
    const step = response && steps[role].shift();
    if (!step) return;
    delete asking[role];
    response.writeHead(200, { 'Content-Type': 'text/javascript' }).end(step);
  }

  const pages: AppPages = {
    indexHtml: async (path) =>
      `${(await app?.indexHtml(path)) ?? '<head></head>'}<script type="module" src="./steps.js"></script>`,
    serve(request, response) {
      const [, folder, role, id = ''] = requestPath(request).split('/');
      if (folder === 'steps.js')
        response.writeHead(200, { 'Content-Type': 'text/javascript' }).end(`
          const role = location.search.includes('hvAudience') ? 'audience' : 'main';
          for (let n = 0; ; n++) {
            const { id, step } = await import('./step/' + role + '/' + Date.now() + n);
            const answer = await step().then((value) => ({ value }), (error) => ({ error: String(error) }));
            await fetch('./result/' + role + '/' + id, { headers: { 'x-answer': encodeURIComponent(JSON.stringify(answer)) } });
          }`);
      else if (folder === 'step' && (role === 'main' || role === 'audience')) {
        asking[role] = response;
        giveStep(role);
      } else if (folder === 'result') {
        response.end();
        const { value, error } = JSON.parse(decodeURIComponent(String(request.headers['x-answer'])));
        if (error) results.get(id)?.fail(new Error(error));
        else results.get(id)?.done(value);
      } else if (app) return app.serve(request, response);
      else response.writeHead(404).end();
    },
  };

  function run<T>(step: () => Promise<T> | T, role: Role = 'main'): Promise<T> {
    const id = crypto.randomUUID();
    steps[role].push(`export const id = '${id}'; export const step = async () => (${step})();`);
    giveStep(role);
    return new Promise((done, fail) => results.set(id, { done: (value) => done(value as T), fail }));
  }
  return { pages, run };
}

let data: string;
let host: RunningHost;
let run: ReturnType<typeof toldPages>['run'];

async function start(...args: string[]) {
  await startWith(toldPages(), args);
}

async function startWith(told: ReturnType<typeof toldPages>, args: string[], options: Partial<HostOptions> = {}) {
  run = told.run;
  const port = host ? Number(new URL(host.origin).port) : 0;
  host = await startHost({ data, downloads: join(data, 'downloads'), port, pages: told.pages, ...options });
  expect(await host.openWindow({ browser: null, args: ['--headless=new', '--no-sandbox', ...args] })).toBeNull();
}

declare global {
  interface Window {
    heard?: Promise<unknown>;
  }
}

beforeEach(async () => {
  data = await mkdtemp(join(tmpdir(), 'halvenmoor-browser-'));
});

afterEach(async () => {
  vi.restoreAllMocks();
  await host.close();
  await rm(data, { recursive: true, force: true, maxRetries: 5 });
});

test('data stays durable over a restart, and the launch code is gone from the address', async () => {
  await start();
  await run(() => localStorage.setItem('sermon', '태초에'));
  expect(await run(() => navigator.storage.persisted().then((kept) => kept || navigator.storage.persist()))).toBe(true);
  expect(await run(() => location.hash)).toBe('');
  await host.close();
  await start();
  expect(await run(() => localStorage.getItem('sermon'))).toBe('태초에');
});

test('the launch code is on no command line, and a browser that fails is not remembered', async () => {
  const started = vi.spyOn(browser, 'startBrowser');
  const told = toldPages();
  host = await startHost({ data, downloads: data, port: 0, pages: told.pages });
  expect(
    await host.openWindow({ browser: join(data, 'no browser'), args: ['--headless=new', '--no-sandbox'] }),
  ).toBeNull();
  expect(await told.run(() => window.__KV_HOST__?.invoke('slideshow_read_package'))).toBe('');
  expect(JSON.stringify(started.mock.calls)).not.toContain('kv=');
  expect(JSON.parse(await readFile(join(data, 'host.json'), 'utf8')).browser).toBe(await findBrowser());
});

test('a reload is no close, and keeps the commands even after the session store was emptied', async () => {
  await start();
  await run(async () => {
    await window.__KV_HOST__?.invoke('set_close_backup_armed', { armed: true });
    sessionStorage.clear();
  });
  // Never answers: the next step is for the page that comes.
  void run(() => {
    location.reload();
    return new Promise(() => {});
  });
  expect(await run(() => window.__KV_HOST__?.invoke('slideshow_read_package'))).toBe('');
});

test('nor is a reload from the menu of the browser, of which the page hears nothing before', async () => {
  const sent = vi.spyOn(DebuggingPipe.prototype, 'send');
  const armed = vi.spyOn(BrowserWindows.prototype, 'letPageHoldClose');
  await start();
  const closes = run(async () => {
    const asked = new Promise((resolve) => addEventListener('halvenmoor:close-requested', resolve, { once: true }));
    await window.__KV_HOST__?.invoke('set_close_backup_armed', { armed: true });
    return asked.then(() => 'it closes');
  });
  await vi.waitUntil(() => armed.mock.settledResults[0]?.type === 'fulfilled', 50_000);
  const at = sent.mock.calls.findIndex(([method]) => method === 'Page.enable');
  const pipe = sent.mock.contexts[at] as DebuggingPipe;
  void pipe.send('Page.reload' as 'Page.enable', {}, sent.mock.calls[at]?.[2]);
  expect(await Promise.race([closes, run(() => 'a new page')])).toBe('a new page');
});

test('a second main window does not start the app', async () => {
  await start();
  const text = await run(async () => {
    const second = window.open('/');
    for (let tries = 0; tries < 100 && !second?.document.body?.textContent; tries++)
      await new Promise((resolve) => setTimeout(resolve, 50));
    return second?.document.body.textContent;
  });
  expect(text).toContain('already open');
});

test('the audience window covers the second screen and hears the presenter', async () => {
  await start('--screen-info={1600x900}{1920x1080}');
  expect(await run(() => window.__KV_HOST__?.invoke('slideshow_monitors'))).toMatchObject([
    { index: 0, primary: true, current: true, width: 1600, height: 900 },
    { index: 1, primary: false, current: false, width: 1920, height: 1080 },
  ]);
  await run(async () => {
    await window.__KV_HOST__?.invoke('slideshow_stage_package', { json: '{"scenes":[]}' });
    await window.__KV_HOST__?.invoke('slideshow_open_audience', { monitorIndex: 1 });
  });
  expect(
    await run(async () => {
      window.heard = new Promise((resolve) =>
        addEventListener('hv-show-sync', (event) => resolve((event as CustomEvent).detail), { once: true }),
      );
      return [await window.__KV_HOST__?.invoke('slideshow_read_package'), innerWidth, innerHeight, screenX];
    }, 'audience'),
  ).toEqual(['{"scenes":[]}', 1920, 1080, 1600]);
  await run(() => window.__KV_HOST__?.invoke('slideshow_sync', { target: 'audience', json: '{"type":"state"}' }));
  expect(await run(() => window.heard, 'audience')).toEqual({ type: 'state' });
});

test('an armed window closes only after the last backup', async () => {
  await start();
  // The browser closes a window on this command as on the user's click: it asks the page first.
  const close = () => run(() => window.__KV_HOST__?.invoke('finish_close_backup'));
  await run(async () => {
    window.heard = new Promise((resolve) => addEventListener('halvenmoor:close-requested', resolve, { once: true }));
    await window.__KV_HOST__?.invoke('set_close_backup_armed', { armed: true });
  });
  void close();
  expect(await run(() => window.heard?.then(() => 'asked'))).toBe('asked');
  void close();
  await host.ended;
});

test('a window that closes while a last task waits stays until it has ended', async () => {
  const armed = vi.spyOn(BrowserWindows.prototype, 'letPageHoldClose');
  await start();
  await run(() => {
    window.heard = new Promise((resolve) =>
      window.__KV_HOST__?.holdCloseFor?.({ isWaiting: () => true, finish: () => new Promise(resolve) }),
    );
  });
  await vi.waitUntil(() => armed.mock.settledResults[0]?.type === 'fulfilled', 50_000);
  // As the user's click does.
  await (armed.mock.contexts[0] as BrowserWindows).finishClose();
  expect(await run(() => window.heard?.then(() => 'still open'))).toBe('still open');
  void run(() => window.heard?.then((end) => (end as () => void)()));
  await host.ended;
});

describe('with a sermon to save and a change to back up, the app', () => {
  let built: string;
  beforeAll(async () => {
    built = await mkdtemp(join(tmpdir(), 'halvenmoor-built-'));
    // As whoever runs a support desk builds it.
    vi.stubEnv('VITE_SUPPORT_EMAIL', 'help@example.org');
    await build({
      logLevel: 'error',
      build: { outDir: built, copyPublicDir: false, minify: false },
      resolve: { alias: [{ find: './autoBackupRunners', replacement: resolve('tests/unfinishedWork.ts') }] },
    });
  });
  afterAll(() => rm(built, { recursive: true }));

  const openLink = vi.fn(async () => {});
  beforeEach(async () => {
    const armed = vi.spyOn(BrowserWindows.prototype, 'letPageHoldClose');
    // Only there the app makes backups of its own.
    await startWith(toldPages(builtPages([built])), ['--user-agent=Mozilla/5.0 (Windows NT 10.0; Win64; x64)'], {
      openLink,
    });
    // Once for the copy of the work, once for the backup.
    await vi.waitUntil(() => armed.mock.settledResults[1]?.type === 'fulfilled', 50_000);
  });
  const shownText = () => run(() => document.body.textContent);

  test('writes to the support desk without taking that for the end', async () => {
    await run(async () => {
      for (const name of [/^(도움말|Help)$/, /^(문의|Contact)$/, /^(메일 보내기|Send email)$/]) {
        const find = () => [...document.querySelectorAll('button')].find((each) => name.test(each.textContent.trim()));
        while (!find()) await new Promise((resolve) => setTimeout(resolve, 50));
        find()?.click();
      }
    });
    await vi.waitUntil(() => openLink.mock.calls.length, 20_000);
    expect(openLink.mock.calls).toEqual([['mailto:help@example.org']]);
    const whatNext = () =>
      Promise.race([
        window.unfinishedWork?.save.begun.then(() => 'it closes'),
        new Promise((resolve) => setTimeout(() => resolve('it runs on'), 1000)),
      ]);
    expect(await run(whatNext)).toBe('it runs on');
  });

  test('keeps its closing window until both are done', async () => {
    void run(() => window.__KV_HOST__?.invoke('finish_close_backup'));
    await run(() => window.unfinishedWork?.save.begun);
    await run(() => window.unfinishedWork?.save.end());
    await run(() => window.unfinishedWork?.backup.begun);
    expect(await shownText()).toMatch(/마지막 변경을 백업하고 있습니다|Backing up your last changes/);
    void run(() => window.unfinishedWork?.backup.end());
    await host.ended;
  });

  test('waits for both at the exit, and calls the work saved only when it is', async () => {
    const saved = /데이터 저장 완료|All data secured/;
    await run(() => document.querySelector<HTMLElement>('[title="프로그램 종료"], [title="Quit program"]')?.click());
    // The account window of the first start may be open too.
    await run(() => document.querySelector<HTMLElement>('.hvi-scrim--exit .btn-primary')?.click());
    await run(() => window.unfinishedWork?.save.begun);
    expect(await shownText()).not.toMatch(saved);
    await run(() => window.unfinishedWork?.save.end());
    await run(() => window.unfinishedWork?.backup.begun);
    expect(await shownText()).toMatch(saved);
    void run(() => window.unfinishedWork?.backup.end());
    await host.ended;
  });
});

test('the exit command ends the program', async () => {
  await start();
  void run(() => {
    navigator.sendBeacon('/__kv/exit');
    return window.__KV_HOST__?.invoke('exit_after_cleanup');
  });
  await host.ended;
});

test('a save tells the full path', async () => {
  await mkdir(join(data, 'profile/Default'), { recursive: true });
  const download = { default_directory: join(data, 'saved'), prompt_for_download: false };
  await writeFile(join(data, 'profile/Default/Preferences'), JSON.stringify({ download }));
  await start();
  const path = await run(() =>
    window.__KV_HOST__?.invoke('save_export_file', { fileName: '설교.txt', base64Data: '7ZWY64KY' }),
  );
  expect(path).toBe(join(data, 'saved/설교.txt'));
  expect(await readFile(String(path), 'utf8')).toBe('하나');
});
