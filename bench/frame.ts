import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../host/server/appFiles';
import { openApp } from '../tests/app';
import type { Speed } from './speed';

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const options = { root: resolve('bench/framePage'), configFile: false, logLevel: 'error', base: './' } as const;
  await build({ ...options, build: { outDir: folder, target: 'es2022' }, worker: { format: 'es' } });
  const app = await openApp({ pages: builtPages([folder]) });
  try {
    await app.page.waitForFunction(() => window.frame);
    const oneRewording = await app.page.evaluate(() => window.frame.oneRewording());
    const swipePasses = await app.page.evaluate(() => window.frame.swipePasses());
    return [
      { what: 'word one changed text of 20,000, against all of them', ratio: oneRewording, atMost: 1 / 100 },
      { what: 'searches for wide rows after 100 changes in 200 ms', ratio: swipePasses, atMost: 1 },
    ];
  } finally {
    await app.close();
    await rm(folder, { recursive: true, force: true });
  }
}
