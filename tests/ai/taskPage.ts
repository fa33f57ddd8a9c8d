import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { builtPages } from '../../host/server/appFiles';
import type { OpenedApp } from '../app';
import { ACCOUNT, openAppWithModel } from './appWithModel';
import type { ScriptedModel } from './scriptedModel';

/** A signed-in page without screens, whose `window.api` runs the AI tasks. */
export async function withTaskPage<T>(model: ScriptedModel, use: (app: OpenedApp) => Promise<T>): Promise<T> {
  const outDir = await mkdtemp(join(tmpdir(), 'halvenmoor-tasks-'));
  await build({
    root: 'tests/aiPage',
    configFile: false,
    logLevel: 'error',
    worker: { format: 'es' },
    build: { outDir, target: 'es2022' },
  });
  const app = await openAppWithModel(model, { pages: builtPages([outDir]) });
  try {
    await app.page.waitForFunction(() => window.api);
    await app.page.evaluate(({ email, password }) => window.api.loginVellicord(email, password, 'web'), ACCOUNT);
    return await use(app);
  } finally {
    await app.close();
    await rm(outDir, { recursive: true, force: true });
  }
}

/** Runs in the page: a sermon of thirty minutes, once its study lists have come too. */
export async function writeSermon() {
  let onSupplement = () => {};
  const studied = new Promise<void>((done) => {
    onSupplement = done;
  });
  const { data } = await window.api.api.generateSermon({ topic: '사랑', bibleReference: '요 3:16' }, { onSupplement });
  await studied;
  return data as {
    id: string;
    introduction: string;
    conclusion: string;
    body: { sub_points: { section_content: string }[] }[];
  };
}
