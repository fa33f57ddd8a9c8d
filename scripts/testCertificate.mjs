// Servers of tests speak HTTPS with a certificate that each run makes. Node reads NODE_EXTRA_CA_CERTS only when it
// starts, so this runs first: as Vitest's global setup, or as `node scripts/testCertificate.mjs <arguments of node>`.
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** Writes `cert.pem` and `key.pem` into a new folder. Without OpenSSL it stays empty, and those tests are skipped. */
export function makeCertificate() {
  const folder = mkdtempSync(join(tmpdir(), 'halvenmoor-certificate-'));
  const files = { folder, certFile: join(folder, 'cert.pem'), keyFile: join(folder, 'key.pem') };
  const request =
    'req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=halvenmoor-test -addext subjectAltName=IP:127.0.0.1,DNS:localhost';
  const { status } = spawnSync('openssl', [...request.split(' '), '-out', files.certFile, '-keyout', files.keyFile]);
  return { ...files, isMade: status === 0 };
}

/** Every Node that starts from now on trusts the certificate. The answer removes it. */
export function setup() {
  if (process.env.HALVENMOOR_TEST_CERTIFICATE) return undefined;
  const { folder, certFile, isMade } = makeCertificate();
  if (isMade) Object.assign(process.env, { HALVENMOOR_TEST_CERTIFICATE: folder, NODE_EXTRA_CA_CERTS: certFile });
  return () => rmSync(folder, { recursive: true, force: true });
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const remove = setup();
  process.exitCode = spawnSync(process.execPath, process.argv.slice(2), { stdio: 'inherit' }).status ?? 1;
  remove?.();
}
