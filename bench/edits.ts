import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../host/server/appFiles';
import { openApp } from '../tests/app';
import type { Speed } from './speed';

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const options = { root: resolve('bench/editsPage'), configFile: false, logLevel: 'error', base: './' } as const;
  await build({ ...options, build: { outDir: folder, target: 'es2022' }, worker: { format: 'es' } });
  const app = await openApp({ pages: builtPages([folder, resolve('public')]) });
  try {
    await app.page.waitForFunction(() => window.edits);
    const among100 = await app.page.evaluate(() => window.edits.saveAmong(100));
    const amongAll = await app.page.evaluate(() => window.edits.saveAmong(31_102));
    const block = await app.page.evaluate(() => window.edits.longestBlockOfScan());
    return [
      { what: 'save a verse among 31,102 edited ones, against 100', ratio: amongAll / among100, atMost: 10 },
      { what: 'longest block of the page in a spacing scan, against the scan', ratio: block, atMost: 1 / 50 },
    ];
  } finally {
    await app.close();
    await rm(folder, { recursive: true, force: true });
  }
}
