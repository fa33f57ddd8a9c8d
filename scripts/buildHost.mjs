// Builds the app's host into `dist-host`. It takes seconds, and shows the window while the app itself is built.
import { resolve } from 'node:path';
import { build } from 'vite';

process.env.NODE_ENV = 'production';

const root = resolve(import.meta.dirname, '..');
const program = (ssr, outDir) =>
  build({ root, logLevel: 'warn', build: { ssr, outDir, emptyOutDir: true, copyPublicDir: false } });
await program('host/main.ts', 'dist-host');
// The reader of PDF books runs in a thread, so it needs a file of its own.
await program('host/books/bookReader.ts', 'dist-host/books');
