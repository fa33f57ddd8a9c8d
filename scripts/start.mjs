import './nodeVersion.mjs';
import { readFileSync } from 'node:fs';
import { orEnd } from './problems.mjs';
import { buildApp, buildData, buildHost, installPackages } from './setup.mjs';

if (process.argv.includes('--help') || process.argv.includes('-h')) {
  const lines = (path) => JSON.parse(readFileSync(new URL(path, import.meta.url), 'utf8'));
  console.log([...lines('../host/optionsHelp.json'), ...lines('../cloud/sourcesHelp.json')].join('\n'));
} else {
  await orEnd(installPackages().then(buildHost));
  const { start } = await import('../dist-host/main.js');
  await start(() => Promise.all([buildData(), buildApp()]));
}
