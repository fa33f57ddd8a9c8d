import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../../host/server/appFiles';
import { type OpenedApp, openApp } from '../../tests/app';

/** Builds the contact sheet and opens it, six slides of 320 pixels wide. */
export async function openSheet(): Promise<Pick<OpenedApp, 'page' | 'errors' | 'close'>> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-slides-'));
  await build({
    logLevel: 'error',
    build: { outDir: folder, copyPublicDir: false, rolldownOptions: { input: 'dev/slides/index.html' } },
  });
  const app = await openApp({ pages: builtPages([join(folder, 'dev/slides'), folder]), width: 1980 });
  await app.page.waitForFunction(() => window.sheet);
  return {
    page: app.page,
    errors: app.errors,
    async close() {
      await app.close();
      await rm(folder, { recursive: true, force: true });
    },
  };
}
