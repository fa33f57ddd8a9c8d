import { installPackages, setup } from './setup.mjs';

await installPackages();
await setup();
await import('../dist-host/main.js');
