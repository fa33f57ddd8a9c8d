import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import program from './package.json' with { type: 'json' };

/** How long a plugin took is nothing that a user's first start should print. */
const checks = { bundlerTimings: false };

/** The browser fetches home while the start still looks after the user's work. Nothing of it runs before its time. */
const preloadHome = (): Plugin => ({
  name: 'preload-home',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { bundle = {}, chunk: first }) {
      const files = new Set<string>();
      function add(name: string) {
        const file = bundle[name];
        if (file?.type !== 'chunk' || file.fileName === first?.fileName || files.has(name)) return;
        files.add(name);
        file.imports.forEach(add);
      }
      for (const [name, file] of Object.entries(bundle))
        if (file.type === 'chunk' && file.facadeModuleId?.endsWith('/planner/home/DashboardPage.tsx')) add(name);
      return [...files].map((name) => ({
        tag: 'link',
        attrs: { rel: 'modulepreload', 'data-home': true, crossorigin: true, href: `./${name}` },
      }));
    },
  },
});

export default defineConfig({
  // The same build is served from a root, a sub-folder and a phone's web view.
  base: './',
  plugins: [react(), tailwind(), preloadHome()],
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
