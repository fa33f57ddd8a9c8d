import { defineConfig, mergeConfig } from 'vitest/config';
import vite from './vite.config.ts';

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            include: ['{src,host,cloud,data,scripts,bench}/**/*.test.{ts,tsx}'],
            exclude: ['host/browser.test.ts'],
            environment: 'happy-dom',
            setupFiles: ['tests/unitSetup.ts'],
            // A busy machine takes long for databases and whole Bibles.
            testTimeout: 20_000,
            // Passwords and large files take their time on a small or busy machine.
            testTimeout: 30_000,
            // Keys of passwords are slow to make on purpose, and slower on a busy machine.
            testTimeout: 30_000,
          },
        },
        {
          extends: true,
          test: {
            name: 'browser',
            include: ['tests/**/*.test.ts', 'host/browser.test.ts'],
            globalSetup: 'scripts/setup.mjs',
            environment: 'node',
            testTimeout: 60_000,
            hookTimeout: 120_000,
            maxWorkers: 3,
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }),
);
