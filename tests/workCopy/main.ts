// A host in a process of its own, which a test can kill. It shows the app, and under `/?work` the page with its storage.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startHost } from '../../host/host';
import { builtPages } from '../../host/server/appFiles';

const [data = '', site = '', port] = process.argv.slice(2);
const app = builtPages(['public', 'dist', site]);
const workPage = async () => (await readFile(join(site, 'work/index.html'), 'utf8')).replaceAll('"./', '"./work/');
const host = await startHost({
  data,
  downloads: data,
  port: Number(port),
  pages: { ...app, indexHtml: (path) => (path.endsWith('?work') ? workPage() : app.indexHtml(path)) },
});
console.log(host.newAddress());
