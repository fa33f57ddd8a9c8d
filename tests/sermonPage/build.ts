import { build } from 'vite';
import { type AppPages, builtPages } from '../../host/server/appFiles';

/** A page that offers the sermon services as `window.sermonPage`. */
export async function buildSermonPage(outDir: string): Promise<AppPages> {
  const options = { root: 'tests/sermonPage', configFile: false, logLevel: 'error', worker: { format: 'es' } } as const;
  await build({ ...options, build: { outDir, target: 'es2022' } });
  return builtPages([outDir]);
}
