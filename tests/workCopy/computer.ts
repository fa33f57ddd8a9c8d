import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm, symlink } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { createInterface } from 'node:readline';
import type { Browser, Page } from 'playwright-core';
import { build } from 'vite';
import { callRunningHost } from '../../host/window/secondStart';
import { skipIntroduction } from '../app';
import { quietPort } from '../quietPort';
import { buildPage, startBrowser } from '../storagePage';

export interface Running {
  page: Page;
  /** Ends host and browser at once, as if the power had failed. */
  kill(): Promise<void>;
  /** Ends the host alone; the page stays. */
  endHost(): Promise<unknown>;
  /** Lets the browser end as it should. */
  quit(): Promise<void>;
}

interface Start {
  shows?: 'app' | 'work';
  profile?: string;
  /** A command that runs both programs. */
  through?: readonly string[];
}

/** The app as it shows on a desktop, in Korean and without its introduction. */
async function newPage(browser: Browser): Promise<Page> {
  const context = browser.contexts()[0] ?? (await browser.newContext());
  await context.addInitScript(skipIntroduction);
  await context.addInitScript(() => {
    if (location.protocol === 'http:') localStorage.setItem('halvenmoor_app_locale', 'ko');
  });
  const page = await context.newPage();
  await page.setViewportSize({ width: 1440, height: 900 });
  return page;
}

/** Host and browser as programs of their own, on data folders that outlive them. */
export async function buildComputer() {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-work-'));
  await buildPage(join(folder, 'site/work'));
  await build({
    configFile: false,
    logLevel: 'error',
    publicDir: false,
    build: {
      ssr: 'tests/workCopy/main.ts',
      outDir: join(folder, 'host'),
      target: 'node20',
      rolldownOptions: { output: { entryFileNames: 'main.mjs' } },
    },
  });
  await symlink(resolve('node_modules'), join(folder, 'host/node_modules'), 'junction');
  const running = new Set<Running>();
  // The browser's stores belong to the address.
  const port = String(await quietPort());

  /** The page is on its way: `whenWorkIsThere` waits for it. */
  async function start(
    data: string,
    { shows = 'work', profile = 'profile', through = [] }: Start = {},
  ): Promise<Running> {
    const [command = '', ...before] = [...through, process.execPath];
    const host = spawn(command, [...before, join(folder, 'host/main.mjs'), data, join(folder, 'site'), port], {
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    const hostEnded = once(host, 'exit');
    const [[line], { program, browser }] = await Promise.all([
      once(createInterface({ input: host.stdout }), 'line'),
      startBrowser(join(data, profile), through),
    ]);
    const address = new URL(line);
    if (shows === 'work') address.search = 'work';
    const page = await newPage(browser);
    async function end(endBrowser: () => unknown) {
      running.delete(started);
      const ended = [hostEnded, once(program, 'exit')];
      host.kill('SIGKILL');
      endBrowser();
      await Promise.all(ended);
    }
    const started: Running = {
      page,
      kill: () => end(() => process.kill(-(program.pid as number), 'SIGKILL')),
      endHost: () => {
        host.kill('SIGKILL');
        return hostEnded;
      },
      quit: () => end(async () => (await browser.newBrowserCDPSession()).send('Browser.close').catch(() => {})),
    };
    running.add(started);
    await page.goto(address.href, { waitUntil: 'commit' });
    return started;
  }

  /** Opens another browser on the host that runs for this data folder, as `npm start` does for the second time. */
  async function openBeside(data: string, profile: string): Promise<{ page: Page; kill(): Promise<void> }> {
    const found = await callRunningHost(`http://127.0.0.1:${port}`, data);
    const { program, browser } = await startBrowser(join(data, profile));
    const page = await newPage(browser);
    await page.goto(String(found?.address), { waitUntil: 'commit' });
    const kill = async () => {
      const ended = once(program, 'exit');
      process.kill(-(program.pid as number), 'SIGKILL');
      await ended;
    };
    return { page, kill };
  }

  async function killAll() {
    for (const each of running) await each.kill();
  }

  return {
    start,
    openBeside,
    killAll,
    newDataFolder: () => mkdtemp(join(folder, 'data-')),
    async close() {
      await killAll();
      await rm(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

export const whenWorkIsThere = (page: Page) => page.waitForFunction(() => window.storage, null, { timeout: 120_000 });
