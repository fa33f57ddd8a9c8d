import { orEnd } from './problems.mjs';
import { installPackages, run } from './setup.mjs';

await orEnd(installPackages({ forDevelopers: true }));
try {
  await run('npm run check', [], { shell: true });
  await run(process.execPath, ['scripts/run.mjs', 'scripts/runTests.ts', ...process.argv.slice(2)]);
} catch {
  process.exitCode = 1;
}
