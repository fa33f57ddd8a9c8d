import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm, symlink } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { createInterface } from 'node:readline';
import type { Page } from 'playwright-core';
import { build } from 'vite';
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

/** Host and browser as programs of their own, on data folders that outlive them. */
export async function buildComputer() {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-work-'));
  await buildPage(join(folder, 'site/work'));
  await build({
    ...{ configFile: false, logLevel: 'error', publicDir: false },
    build: {
      ...{ ssr: 'tests/workCopy/main.ts', outDir: join(folder, 'host'), target: 'node20' },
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
    const page = await (browser.contexts()[0] ?? (await browser.newContext())).newPage();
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

  async function killAll() {
    for (const each of running) await each.kill();
  }

  return {
    start,
    killAll,
    newDataFolder: () => mkdtemp(join(folder, 'data-')),
    async close() {
      await killAll();
      await rm(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

export const whenWorkIsThere = (page: Page) => page.waitForFunction(() => window.storage, null, { timeout: 120_000 });
