import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../../host/server/appFiles';

export async function buildSheet() {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-slides-'));
  await build({
    logLevel: 'error',
    build: { outDir: folder, copyPublicDir: false, rolldownOptions: { input: 'dev/slides/index.html' } },
  });
  return {
    pages: builtPages([join(folder, 'dev/slides'), folder, 'public']),
    remove: () => rm(folder, { recursive: true, force: true }),
  };
}
