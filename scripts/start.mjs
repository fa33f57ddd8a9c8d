import './nodeVersion.mjs';
import { readFileSync } from 'node:fs';
import { buildApp, buildData, buildHost, installPackages } from './setup.mjs';

if (process.argv.includes('--help') || process.argv.includes('-h')) {
  const lines = (path) => JSON.parse(readFileSync(new URL(path, import.meta.url), 'utf8'));
  console.log([...lines('../host/optionsHelp.json'), ...lines('../cloud/sourcesHelp.json')].join('\n'));
} else {
  try {
    await installPackages();
    await buildHost();
  } catch (error) {
    console.error(error.message);
    process.exit(1);
  }
  const { start } = await import('../dist-host/main.js');
  await start(() => Promise.all([buildData(), buildApp()]));
}
