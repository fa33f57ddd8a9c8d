// @vitest-environment node
import { spawnSync } from 'node:child_process';
import { cp, mkdir, mkdtemp, rm, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { FULL_DISK } from './problems.mjs';

let folder: string;
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), '설교 & 자료 '));
  await cp(import.meta.dirname, join(folder, 'scripts'), { recursive: true });
  await writeFile(join(folder, 'package-lock.json'), '{ "packages": { "node_modules/a": { "version": "1.0.0" } } }');
});
afterEach(() => rm(folder, { recursive: true }));

test.skipIf(process.platform === 'win32')(
  'a disk that runs full is told while npm still goes on, also after a start that was killed',
  async () => {
    await mkdir(join(folder, '.cache'));
    const lock = join(folder, '.cache/packages.running');
    await writeFile(lock, '');
    await utimes(lock, 0, 0);
    const npm = `#!/usr/bin/env node
      if (process.argv[2] === 'ci') {
        console.error('npm warn tar TAR_ENTRY_ERROR ENOSPC: no space left on device, write');
        setInterval(() => {}, 1000);
      }`;
    await mkdir(join(folder, 'bin'));
    await writeFile(join(folder, 'bin/npm'), npm, { mode: 0o755 });
    const env = { ...process.env, PATH: join(folder, 'bin') + delimiter + process.env.PATH };
    const start = spawnSync(process.execPath, ['scripts/start.mjs'], { cwd: folder, env, timeout: 50_000 });
    expect(start.stderr.toString().trim()).toBe(FULL_DISK);
  },
);
