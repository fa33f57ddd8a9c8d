// npm run service: needs Node and the packages, but no browser and no build of the app.
import { installPackages } from './setup.mjs';

await installPackages();
process.argv.splice(2, 0, 'cloud/main.ts');
await import('./run.mjs');
