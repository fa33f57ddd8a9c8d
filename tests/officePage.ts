import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../host/server/appFiles';
import { openApp } from './app';

/** A page with the readers of documents in `window.office`. */
export async function openOfficePage() {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-office-'));
  await build({
    root: resolve('tests/officePage'),
    configFile: false,
    logLevel: 'error',
    base: './',
    worker: { format: 'es' },
    build: { outDir: folder, target: 'es2022' },
  });
  const app = await openApp({ pages: builtPages([folder]) });
  await app.page.waitForFunction(() => window.office);
  return { page: app.page, close: () => app.close().then(() => rm(folder, { recursive: true })) };
}
