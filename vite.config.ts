import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import program from './package.json' with { type: 'json' };

/** How long a plugin took is nothing that a user's first start should print. */
const checks = { bundlerTimings: false };

export default defineConfig({
  // The same build is served from a root, a sub-folder and a phone's web view.
  base: './',
  plugins: [react(), tailwind()],
  define: { 'import.meta.env.VITE_APP_VERSION': JSON.stringify(program.version) },
  // The reader of Access files asks for Node's streams.
  resolve: { alias: { stream: 'stream-browserify' } },
  build: {
    target: 'es2022',
    assetsInlineLimit: 0,
    // Every browser that runs the app can preload modules, or does without.
    modulePreload: { polyfill: false },
    chunkSizeWarningLimit: 1500,
    // `scripts/licenses.ts` completes it.
    license: { fileName: 'THIRD_PARTY_NOTICES.txt' },
    rolldownOptions: { checks, input: { app: 'index.html', speech: 'tts-worker.html' } },
  },
  worker: { format: 'es', rolldownOptions: { checks } },
});
