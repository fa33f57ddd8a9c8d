import { defineConfig, mergeConfig } from 'vitest/config';
import vite from './vite.config.ts';

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      // A last line that is still on its way to the reporter when a file ends would fail the run.
      disableConsoleIntercept: true,
      // A busy machine needs more than the usual second for what a test waits for.
      expect: { poll: { timeout: 20_000 } },
      globalSetup: ['scripts/testCertificate.mjs'],
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            include: ['{src,host,cloud,nodeKit,data,scripts,bench}/**/*.test.{ts,tsx}'],
            exclude: ['host/window/browser.test.ts'],
            environment: 'happy-dom',
            setupFiles: ['tests/unitSetup.ts'],
            // Databases, whole Bibles and the keys of passwords take long on a busy machine.
            testTimeout: 60_000,
            hookTimeout: 60_000,
          },
        },
        {
          extends: true,
          test: {
            name: 'browser',
            include: ['tests/**/*.test.ts', 'host/window/browser.test.ts'],
            globalSetup: ['scripts/setup.mjs'],
            environment: 'node',
            // Only so that a test that hangs ends; no journey is a measure of speed.
            testTimeout: 300_000,
            hookTimeout: 300_000,
            expect: { poll: { timeout: 120_000 } },
            maxWorkers: 3,
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }),
);
