import { type ChildProcess, execFile, execFileSync, spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { chmod, chown, mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import type { WebDavConnection } from '../src/places/webdav';
import { wait } from '../src/platform/async';
import { trustedCertificate } from './httpsServer';
import { quietPort } from './quietPort';

export const NAS_USER = 'pastor';
export const NAS_PASSWORD = '은혜 nas-Secret 42';

const APACHE_MODULES = [
  'mpm_event',
  'ssl',
  'alias',
  'dav',
  'dav_fs',
  'dir',
  'authn_core',
  'authn_file',
  'authz_core',
  'authz_user',
  'auth_basic',
];
const NOBODY = 65534;

export type WebDavServerKind = 'rclone' | 'apache';

/**
 * A real WebDAV server over HTTPS on this computer, with an empty folder:
 *
 *     test.skipIf(lacks('rclone', 'apache2', 'openssl'))(…)
 *     const nas = await startWebDavServer('apache');
 *     await nas.rclone('copyto', file, ':webdav:설교/a.hvbak');
 *     await nas.close();
 */
export interface WebDavServer {
  port: number;
  /** Where WebDAV begins, with its closing slash. */
  url: string;
  /** Where its files lie. Write through `rclone`: Apache runs as another user, and rclone's server keeps listings. */
  folder: string;
  /** To a folder below `url`. */
  connection(folderPath?: string): WebDavConnection;
  /** Runs rclone as another client, to which the server is `:webdav:`; answers what it prints. */
  rclone(...args: string[]): Promise<string>;
  close(): Promise<void>;
}

interface Site {
  home: string;
  folder: string;
  port: number;
  /** "/" or "/dav/". */
  base: string;
}

async function startRclone({ folder, port, base }: Site): Promise<ChildProcess> {
  const { certFile, keyFile } = trustedCertificate();
  const options = {
    addr: `127.0.0.1:${port}`,
    baseurl: base,
    cert: certFile,
    key: keyFile,
    user: NAS_USER,
    pass: NAS_PASSWORD,
    config: '',
  };
  const args = Object.entries(options).map(([name, value]) => `--${name}=${value}`);
  return spawn('rclone', ['serve', 'webdav', folder, ...args], { stdio: ['ignore', 'ignore', 'pipe'] });
}

async function startApache({ home, folder, port, base }: Site): Promise<ChildProcess> {
  const { certFile, keyFile } = trustedCertificate();
  const isRoot = process.getuid?.() === 0;
  await mkdir(join(home, 'site'));
  await chmod(home, 0o755);
  // Apache doesn't work as root.
  if (isRoot) await Promise.all([home, folder].map((path) => chown(path, NOBODY, NOBODY)));
  await writeFile(
    join(home, 'users'),
    `${NAS_USER}:{SHA}${createHash('sha1').update(NAS_PASSWORD).digest('base64')}\n`,
  );
  await writeFile(
    join(home, 'httpd.conf'),
    `${APACHE_MODULES.map((name) => `LoadModule ${name}_module /usr/lib/apache2/modules/mod_${name}.so`).join('\n')}
${isRoot ? `User #${NOBODY}\nGroup #${NOBODY}` : ''}
ServerName 127.0.0.1
Listen 127.0.0.1:${port}
PidFile pid
DefaultRuntimeDir .
ErrorLog errors
SSLEngine on
SSLCertificateFile "${certFile}"
SSLCertificateKeyFile "${keyFile}"
DavLockDB locks
DocumentRoot site
Alias ${base} "${folder}/"
<Directory "${folder}">
  Dav On
  DirectoryIndex disabled
  AuthType Basic
  AuthName nas
  AuthUserFile "${home}/users"
  Require valid-user
</Directory>
`,
  );
  // In a process group of its own, since it ends by signalling all of it.
  return spawn('/usr/sbin/apache2', ['-d', home, '-f', 'httpd.conf', '-DFOREGROUND'], {
    detached: true,
    stdio: ['ignore', 'ignore', 'pipe'],
  });
}

/** With `under`, as "dav", only that path speaks WebDAV. */
export async function startWebDavServer(kind: WebDavServerKind, { under = '' } = {}): Promise<WebDavServer> {
  const home = await mkdtemp(join(tmpdir(), 'halvenmoor-nas-'));
  const site = { home, folder: join(home, 'files'), port: await quietPort(), base: under ? `/${under}/` : '/' };
  const url = `https://127.0.0.1:${site.port}${site.base}`;
  await mkdir(site.folder);
  const server = await (kind === 'rclone' ? startRclone(site) : startApache(site));
  const ended = once(server, 'exit');
  let complaints = '';
  server.stderr?.on('data', (text) => {
    complaints += text;
  });
  while (!(await fetch(url, { method: 'OPTIONS' }).catch(() => null))) {
    if (server.exitCode !== null) throw new Error(`${kind} did not start: ${complaints}`);
    await wait(50);
  }

  const obscured = execFileSync('rclone', ['obscure', NAS_PASSWORD], { encoding: 'utf8' }).trim();
  const client = [
    `--webdav-url=${url}`,
    `--webdav-user=${NAS_USER}`,
    `--webdav-pass=${obscured}`,
    `--ca-cert=${trustedCertificate().certFile}`,
    '--config=',
  ];
  return {
    port: site.port,
    url,
    folder: site.folder,
    connection: (folderPath = '') => ({
      collectionUrl: new URL(folderPath && `${folderPath}/`, url).href,
      username: NAS_USER,
      password: NAS_PASSWORD,
      skipCertificateVerification: false,
    }),
    rclone: async (...args) => (await promisify(execFile)('rclone', [...args, ...client])).stdout,
    async close() {
      server.kill();
      await ended;
      await rm(home, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
