import { once } from 'node:events';
import { readFileSync, rmSync } from 'node:fs';
import type { RequestListener } from 'node:http';
import { createServer } from 'node:https';
import type { AddressInfo, Server } from 'node:net';
import { join } from 'node:path';
import { makeCertificate } from '../scripts/testCertificate.mjs';

/** The certificate that this run trusts, for 127.0.0.1 and localhost. */
export function trustedCertificate(): { certFile: string; keyFile: string } {
  const folder = process.env.HALVENMOOR_TEST_CERTIFICATE;
  if (!folder) throw new Error('Start this through scripts/testCertificate.mjs');
  return { certFile: join(folder, 'cert.pem'), keyFile: join(folder, 'key.pem') };
}

/** Listens on a free port of this computer, and answers it. */
export async function listenOnLoopback(server: Server): Promise<number> {
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return (server.address() as AddressInfo).port;
}

/** With `trusted` false its certificate is of its own making, as that of many a NAS. */
export async function startHttpsServer(answer: RequestListener, { trusted = true } = {}) {
  const own = trusted ? null : makeCertificate();
  const { certFile, keyFile } = own ?? trustedCertificate();
  const server = createServer({ cert: readFileSync(certFile), key: readFileSync(keyFile) }, answer);
  if (own) rmSync(own.folder, { recursive: true });
  const port = await listenOnLoopback(server);
  return {
    port,
    origin: `https://127.0.0.1:${port}`,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}
