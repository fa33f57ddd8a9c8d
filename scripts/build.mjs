// Builds the app into `dist`. Its host serves the Bible data from `public`; `--with-data` copies it into `dist` too, for
// any other web server.
import { readdirSync, rmSync, statSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, runnerImport } from 'vite';

// Tests and benches bring a NODE_ENV of their own, with which React would be the slow one for developers.
process.env.NODE_ENV = 'production';

const DAY_MS = 24 * 60 * 60 * 1000;
const root = resolve(import.meta.dirname, '..');

// A window that is still open loads its next screen from the build it started with. Names change
// with the content, so builds can lie side by side for a while.
function removeOldFiles(folder) {
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    const path = join(entry.parentPath, entry.name);
    if (entry.isFile() && Date.now() - statSync(path).mtimeMs > DAY_MS) rmSync(path);
  }
}

await build({
  root,
  logLevel: 'warn',
  build: { emptyOutDir: false, copyPublicDir: process.argv.includes('--with-data') },
});
await runnerImport(pathToFileURL(join(root, 'scripts/licenses.ts')).href, { configFile: false, logLevel: 'error' });
removeOldFiles(join(root, 'dist'));
