import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { buildApp } from '../scripts/setup.mjs';
import { type OpenedApp, openApp } from '../tests/app';
import { millisecondsOf, type Speed, timesLonger } from './speed';

const ROUNDS = 9;

/** The app in a world where everything outside the computer behaves like this. */
async function openBehind(outside: (socket: Socket) => void): Promise<OpenedApp> {
  const server = createServer((socket) => outside(socket.on('error', () => {})));
  await once(server.listen(0, '127.0.0.1').unref(), 'listening');
  const app = await openApp({ outside: `127.0.0.1:${(server.address() as AddressInfo).port}` });
  await app.page.getByRole('button', { name: '요한복음 3:16' }).click();
  await app.page.locator('[data-verse]').first().waitFor();
  return app;
}

/** Host and browser start anew, until the first verse stands where one read last. */
const startAndRead = (app: OpenedApp) =>
  millisecondsOf(async () => {
    await app.restart();
    await app.page.locator('[data-verse]').first().waitFor();
  });

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  // The worst way of having no network: nothing is refused, and nothing ever answers.
  const dead = await openBehind(() => {});
  const quick = await openBehind((socket) => socket.end('HTTP/1.1 204 No Content\r\n\r\n'));
  try {
    const ratio = await timesLonger(
      ROUNDS,
      () => startAndRead(dead),
      () => startAndRead(quick),
    );
    // Two equal starts differ by up to a tenth.
    return [{ what: 'start and first verse on a dead network, against one that answers at once', ratio, atMost: 1.1 }];
  } finally {
    await Promise.all([dead.close(), quick.close()]);
  }
}
