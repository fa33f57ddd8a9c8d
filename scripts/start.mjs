import { readFileSync } from 'node:fs';
import { installPackages, setup } from './setup.mjs';

if (process.argv.includes('--help') || process.argv.includes('-h')) {
  const lines = (path) => JSON.parse(readFileSync(new URL(path, import.meta.url), 'utf8'));
  console.log([...lines('../host/optionsHelp.json'), ...lines('../cloud/sourcesHelp.json')].join('\n'));
} else {
  await installPackages();
  await setup();
  await import('../dist-host/main.js');
}
