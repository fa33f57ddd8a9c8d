import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { createInterface } from 'node:readline';
import { type Browser, chromium, type Page } from 'playwright-core';
import { build, preview } from 'vite';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { type AppOptions, LONGEST_STEP_MS, type OpenedApp, openApp } from './app';

/** A page with the app's storage in `window.storage`, in a browser that can be killed as if the power had failed. */
export interface StoragePage {
  page: Page;
  kill(): Promise<void>;
}

export async function buildPage(outDir: string) {
  const root = resolve('tests/storagePage');
  const options = { root, configFile: false, logLevel: 'error', build: { outDir, target: 'es2022' } } as const;
  await build({ ...options, base: './', worker: { format: 'es' } });
  return options;
}

/** The app as it starts after `store` ran in a page with its storage. */
export async function openAppWith<Content>(
  content: Content,
  store: (content: Content) => Promise<void>,
  options: AppOptions = {},
): Promise<OpenedApp> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-content-'));
  await buildPage(join(folder, 'storage'));
  const app = await openApp({ ...options, pages: builtPages(['public', 'dist', folder]) });
  await app.page.goto(`${app.origin}/storage/index.html`);
  await app.page.waitForFunction(() => window.storage);
  await app.page.evaluate(store as (content: unknown) => Promise<void>, content);
  await rm(folder, { recursive: true });
  await app.restart();
  return app;
}

/** Builds the page once; every start finds what the one before has stored. */
export async function buildStoragePage() {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-storage-'));
  const options = await buildPage(join(folder, 'site'));
  const server = await preview({ ...options, preview: { port: 0, host: '127.0.0.1' } });
  const address = server.resolvedUrls?.local[0] ?? '';

  return {
    async start(): Promise<StoragePage> {
      const { program, browser } = await startBrowser(join(folder, 'profile'));
      const page = await (browser.contexts()[0] ?? (await browser.newContext())).newPage();
      await page.goto(address);
      await page.waitForFunction(() => window.storage);
      return {
        page,
        async kill() {
          const ended = once(program, 'exit');
          // The whole group: the browser's own processes hold its store open.
          process.kill(-(program.pid as number), 'SIGKILL');
          await ended;
        },
      };
    },
    async close() {
      await server.close();
      await rm(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

export async function startBrowser(
  profile: string,
  through: readonly string[] = [],
): Promise<{ program: ChildProcess; browser: Browser }> {
  const [command = '', ...before] = [...through, (await findBrowser()) ?? 'chromium'];
  const program = spawn(
    command,
    [
      ...before,
      '--headless=new',
      '--no-sandbox',
      '--remote-debugging-port=0',
      `--user-data-dir=${profile}`,
      'about:blank',
    ],
    { detached: true, stdio: ['ignore', 'ignore', 'pipe'] },
  );
  let address: string | undefined;
  for await (const line of createInterface({ input: program.stderr })) {
    address = /DevTools listening on (ws:\S+)/.exec(line)?.[1];
    if (address) break;
  }
  if (!address) throw new Error('The browser did not start');
  // A browser whose complaints nobody takes away would stand still at last.
  program.stderr.resume();
  const browser = await chromium.connectOverCDP(address, { timeout: LONGEST_STEP_MS });
  for (const context of browser.contexts()) context.setDefaultTimeout(LONGEST_STEP_MS);
  return { program, browser };
}
