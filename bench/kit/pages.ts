import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'vite';
import { type AppPages, builtPages } from '../../host/server/appFiles';
import { buildApp } from '../../scripts/setup.mjs';

/** The built app, and under `/prepare/index.html` a page of ours that fills the app's stores before it is timed. */
export async function withPreparingPage<T>(root: string, work: (pages: AppPages) => Promise<T>): Promise<T> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  try {
    await build({
      root: resolve(root),
      configFile: false,
      logLevel: 'error',
      base: './',
      worker: { format: 'es' },
      build: { outDir: join(folder, 'prepare'), target: 'es2022' },
    });
    return await work(builtPages(['public', 'dist', folder]));
  } finally {
    await rm(folder, { recursive: true, force: true });
  }
}
