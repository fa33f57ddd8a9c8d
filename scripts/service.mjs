// npm run service: needs Node and the packages, but no browser and no build of the app.
import { orEnd } from './problems.mjs';
import { installPackages } from './setup.mjs';

await orEnd(installPackages());
process.argv.splice(2, 0, 'cloud/main.ts');
await import('./run.mjs');
