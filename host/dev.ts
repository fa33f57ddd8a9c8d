// npm run dev: the host with Vite in it, so that the page has the same commands and reloads what we write.
import { readFile } from 'node:fs/promises';
import { createServer as createHttpServer } from 'node:http';
import { createServer } from 'vite';
import { cloudService } from '../cloud/service';
import { keepSources } from '../cloud/sources';
import { defaultDataFolder } from '../nodeKit/dataFolder';
import { sendJson } from '../nodeKit/http';
import { buildData } from '../scripts/setup.mjs';
import { downloadsFolder } from './commands/downloadsFolder';
import { APP_PORT, startHost } from './host';
import { OPTIONS_HELP, startOptions } from './options';
import type { AppPages } from './server/appFiles';
import { keepService, sharedOrOwn } from './sharedService';

// --page=slides serves dev/slides in place of the app.
const page = process.argv.find((arg) => arg.startsWith('--page='));
const pageFolder = page ? `dev/${page.slice('--page='.length)}/` : '';
const options = startOptions([
  `--data=${defaultDataFolder('Halvenmoor dev')}`,
  ...process.argv.slice(2).filter((arg) => arg !== page),
]);
if (options === 'help') {
  console.log(OPTIONS_HELP);
  process.exit();
}
const { data, browser, browserArgs } = options;
await keepService(data, options.service);
const ai = await keepSources(data, options.sources);

await buildData();
const server = createHttpServer();
const vite = await createServer({ appType: 'custom', server: { middlewareMode: true, hmr: { server } } });
const pages: AppPages = {
  indexHtml: async (path) =>
    vite.transformIndexHtml(
      path,
      (await readFile(`${pageFolder}index.html`, 'utf8')).replaceAll('src="./', `src="/${pageFolder}`),
    ),
  serve: (request, response) =>
    vite.middlewares(request, response, () => sendJson(response, 404, { error: 'not found' })),
  // Vite's React plugin starts with a script in the page itself.
  scriptSources: "'unsafe-inline'",
};
const host = await startHost({
  data,
  downloads: await downloadsFolder(),
  // Beside the installed app, whose data belongs to its own address.
  port: APP_PORT + 1,
  server,
  pages,
  browserArgs,
  cloud: sharedOrOwn(data, cloudService({ data, ai })),
  openBooks: options.books ? async () => (await import('./books')).openBookLibrary({ data, ai }) : undefined,
});
const complaint = browser === 'none' ? null : await host.openWindow({ browser, args: browserArgs });
if (complaint) console.log(`The window did not open: ${complaint}`);
if (complaint || browser === 'none') console.log(`Open this in a browser within a minute:\n${host.newAddress()}`);
await host.ended;
await vite.close();
process.exit();
