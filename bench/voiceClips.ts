import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../host/server/appFiles';
import { openApp } from '../tests/app';
import { median, type Speed } from './speed';

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const options = { root: resolve('bench/voiceClipsPage'), configFile: false, logLevel: 'error', base: './' } as const;
  await build({ ...options, build: { outDir: folder, target: 'es2022' }, worker: { format: 'es' } });
  const app = await openApp({ pages: builtPages([folder, resolve('public')]) });
  try {
    await app.page.waitForFunction(() => window.voiceClips);
    const amongNone = await app.page.evaluate(() => window.voiceClips.store('first'));
    await app.page.evaluate(() => window.voiceClips.fill(40));
    const amongMany = await app.page.evaluate(() => window.voiceClips.store('last'));
    const ratio = median(amongMany) / median(amongNone);
    return [{ what: 'store a word clip with 40 MB of them kept, against none', ratio, atMost: 5 }];
  } finally {
    await app.close();
    await rm(folder, { recursive: true, force: true });
  }
}
