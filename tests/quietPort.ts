import { once } from 'node:events';
import { createServer } from 'node:net';

/**
 * A free port for a host that stops and starts again on it. It lies below those that the system hands out by itself:
 * any connection of another test could take one of these in between.
 */
export async function quietPort(): Promise<number> {
  for (;;) {
    const port = 20_000 + Math.floor(Math.random() * 12_000);
    const server = createServer().listen(port, '127.0.0.1');
    const isFree = await once(server, 'listening').then(
      () => true,
      () => false,
    );
    if (isFree) return once(server.close(), 'close').then(() => port);
  }
}
