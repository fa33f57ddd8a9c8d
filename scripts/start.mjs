import { readFileSync } from 'node:fs';
import { installPackages, setup } from './setup.mjs';

if (process.argv.includes('--help') || process.argv.includes('-h')) {
  console.log(JSON.parse(readFileSync(new URL('../host/optionsHelp.json', import.meta.url), 'utf8')).join('\n'));
} else {
  await installPackages();
  await setup();
  await import('../dist-host/main.js');
}
