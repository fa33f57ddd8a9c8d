import { downloadsFolder } from './downloadsFolder';
import { startHost } from './host';
import { OPTIONS_HELP, startOptions } from './options';

const options = startOptions(process.argv.slice(2));
if (options === 'help') console.log(OPTIONS_HELP);
else {
  const host = await startHost({ ...options, browser: 'none', downloads: await downloadsFolder() });
  console.log(host.newAddress());
}
