// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest';
import { HeldBytes } from '../../../host/commands/heldBytes';
import { webDavCommands } from '../../../host/commands/webdav';
import { lacks } from '../../../scripts/testPrograms';
import { GoogleStandIn } from '../../../tests/googleStandIn';
import { startHttpsServer } from '../../../tests/httpsServer';
import { startWebDavServer } from '../../../tests/webDavServers';
import { webDavCollectionTarget } from '../../places/webdav';
import type { SyncProvider } from './contracts';
import { createGoogleDriveSyncProvider } from './googleDriveProvider';
import { createWebDavSyncProvider } from './webDavProvider';

// A page's address, which the account client wants to know at once.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://127.0.0.1/')));

const SPACE = '5'.repeat(32);
const NAME = 'c0'.repeat(32);
const MANIFEST = 'm-000000000001-00ff00ff.hvsync';
/**
 * 251 is prime, so the pattern does not line up with blocks whose length is a power of two: a
 * block lost or swapped on the way changes the bytes.
 */
const LARGE = new Uint8Array(1024 * 1024 + 38).map((_, at) => at % 251);
/**
 * A missing file counts as empty here and so compares unequal.
 */
const isLarge = (bytes: Uint8Array | null) => Buffer.from(bytes ?? []).equals(LARGE);

const ends: (() => unknown)[] = [];
// `splice(0)` empties the list as it hands it over, so a server started by one test is closed once
// and not again after the next.
afterEach(async () => {
  for (const end of ends.splice(0)) await end();
});

/**
 * The provider's calls run the host's own command in this process. The command name is dropped, as
 * there is just this one to call.
 */
const { webdav_sync_request } = webDavCommands(new HeldBytes());
const invoke = async (_command: string, args?: Record<string, unknown>) => webdav_sync_request(args ?? {});

interface Place {
  provider: SyncProvider;
  /** The user empties it. */
  empty(): Promise<unknown>;
  /** The folder that the user chose is gone. */
  lose?(): Promise<unknown>;
}

/**
 * The folder has a Korean name to try paths beyond ASCII: the URL takes it percent-encoded, rclone
 * takes it plain. The server's end is noted before the folder is made, so a failing `mkdir` still
 * leaves it to be closed.
 */
async function nas(kind: 'rclone' | 'apache'): Promise<Place> {
  const server = await startWebDavServer(kind);
  ends.push(server.close);
  await server.rclone('mkdir', ':webdav:설교');
  const target = webDavCollectionTarget(server.connection(encodeURIComponent('설교')));
  // This removes the app's folder inside the chosen one, while `lose` below removes the chosen one
  // itself. The provider has to recover from the first and report the second.
  const empty = () => server.rclone('purge', ':webdav:설교/Halvenmoor-Sync');
  const lose = () => server.rclone('purge', ':webdav:설교');
  return { provider: createWebDavSyncProvider(invoke, target), empty, lose };
}

async function drive(): Promise<Place & { google: GoogleStandIn; asked: string[] }> {
  const google = await GoogleStandIn.start();
  ends.push(() => google.close());
  const token = google.newAccessToken();
  // Each request is noted as method and path before it is sent, which lets a test prove that a
  // call was answered without asking Drive.
  const asked: string[] = [];
  const provider = createGoogleDriveSyncProvider({
    tokens: { get: async () => token, invalidate() {} },
    idCache: new Map(),
    sleep: async () => {},
    fetch: (url, { cache, referrerPolicy, ...init } = {}) => {
      const { pathname, search } = new URL(String(url));
      asked.push(`${init.method ?? 'GET'} ${pathname}`);
      return fetch(`https://${google.outside}${pathname}${search}`, init);
    },
  });
  const empty = async () => google.files.splice(0);
  return { provider, empty, google, asked };
}

/**
 * The last column names the programs that a row needs. Where one is lacking, that row ends before
 * its place is opened, and the others still run.
 */
const PLACES: [string, () => Promise<Place>, string[]][] = [
  ['rclone', () => nas('rclone'), ['rclone', 'openssl']],
  ['Apache', () => nas('apache'), ['rclone', 'apache2', 'openssl']],
  ['Google Drive', drive, ['openssl']],
];

test.each(PLACES)(
  'a space on %s',
  async (_name, open, programs) => {
    if (lacks(...(programs as Parameters<typeof lacks>))) return;
    const { provider, empty, lose } = await open();
    const bytes = (text: string) => new TextEncoder().encode(text);
    // The order matters: the folders, and the prefix folder `c0` from the first two digits of
    // `NAME`, are made before the object that goes into them. It runs twice, and both times the
    // files must be reported as created.
    const fill = async () => {
      expect(await provider.putSpaceFile(SPACE, bytes('space'))).toBe('created');
      await provider.ensureSpaceFolders(SPACE);
      await provider.ensureObjectPrefix(SPACE, 'c0');
      expect(await provider.putObject(SPACE, NAME, LARGE)).toBe('created');
      await provider.putManifest(SPACE, MANIFEST, bytes('manifest'));
    };
    expect(await provider.getSpaceFile(SPACE)).toBeNull();
    await fill();
    expect(await provider.getSpaceFile(SPACE)).toEqual(bytes('space'));
    expect(isLarge(await provider.getObject(SPACE, NAME))).toBe(true);
    // The prefix `c1` has had no folder made for it, and that too must read as a missing object,
    // not as a failure.
    expect(await provider.getObject(SPACE, 'c1'.repeat(32))).toBeNull();
    expect(await provider.getManifest(SPACE, MANIFEST)).toEqual(bytes('manifest'));
    expect(await provider.manifestExists(SPACE, MANIFEST)).toBe(true);
    // The first `1-` is the end of the generation, so this asks for
    // `m-000000000002-00ff00ff.hvsync`.
    expect(await provider.manifestExists(SPACE, MANIFEST.replace('1-', '2-'))).toBe(false);
    // Listing is optional. A provider without it falls back to the expected list and passes.
    expect((await provider.listManifests?.(SPACE)) ?? [MANIFEST]).toEqual([MANIFEST]);

    // Writing a manifest again under its own name must not fail, as a repeated try would do just
    // that.
    await provider.putManifest(SPACE, MANIFEST, bytes('manifest'));
    await provider.removeDamaged(SPACE, NAME);
    expect(await provider.getObject(SPACE, NAME)).toBeNull();

    await empty();
    expect(await provider.manifestExists(SPACE, MANIFEST)).toBe(false);
    // The folders that it remembers are gone, too.
    await fill();
    expect(isLarge(await provider.getObject(SPACE, NAME))).toBe(true);

    // The async wrapper turns a throw before the first promise into a rejection, so the check
    // holds whichever way the name is refused.
    await expect(async () => provider.getObject(SPACE, '../secret')).rejects.toThrow('invalid sync object name');
    // One byte more than 8 MiB.
    const tooLarge = provider.putObject(SPACE, NAME, new Uint8Array(8 * 1024 * 1024 + 1));
    await expect(tooLarge).rejects.toMatchObject({ code: 'SYNC_TOO_LARGE' });

    if (!lose) return;
    await lose();
    // The same object was stored a moment ago. The provider must neither answer from memory that
    // it exists nor quietly make the user's folder anew.
    await expect(provider.putObject(SPACE, NAME, LARGE)).rejects.toMatchObject({ code: 'SYNC_FOLDER_MISSING' });
    // Real servers, with files of 8 MiB.
  },
  120_000,
);

// The server gives one status to whatever it is asked, so a write and a mere look for a manifest
// must both end in the same code. A 507 means that storage is used up, which the user can mend, so
// it is kept apart from the 500.
test.skipIf(lacks('openssl')).each([
  [401, 'SYNC_PROVIDER_AUTH'],
  [423, 'SYNC_PROVIDER_UNAVAILABLE'],
  [500, 'SYNC_PROVIDER_UNAVAILABLE'],
  [507, 'SYNC_PROVIDER_FULL'],
])('a WebDAV server that answers %i', async (status, code) => {
  const server = await startHttpsServer((_request, response) => response.writeHead(status).end());
  ends.push(server.close);
  const target = { url: new URL(`${server.origin}/`), authorization: 'Basic dTpw' };
  const provider = createWebDavSyncProvider(invoke, target);
  await expect(provider.putObject(SPACE, NAME, LARGE)).rejects.toMatchObject({ code });
  await expect(provider.manifestExists(SPACE, MANIFEST)).rejects.toMatchObject({ code });
});

test.skipIf(lacks('openssl'))('a folder that cannot be written to is no missing file', async () => {
  // In WebDAV a 405 to MKCOL says that the folder is already there. The write still gets 404, so
  // making folders cannot help, and the provider has to give up with an error instead of taking
  // this for a missing file.
  const server = await startHttpsServer(({ method }, response) =>
    response.writeHead(method === 'MKCOL' ? 405 : 404).end(),
  );
  ends.push(server.close);
  const target = { url: new URL(`${server.origin}/`), authorization: 'Basic dTpw' };
  const writing = createWebDavSyncProvider(invoke, target).putObject(SPACE, NAME, LARGE);
  await expect(writing).rejects.toMatchObject({ code: 'SYNC_PROVIDER_UNAVAILABLE' });
});

test.skipIf(lacks('openssl'))('a WebDAV server whose certificate nobody knows', async () => {
  // The server would answer 201, so the expected code can only come from the failed TLS handshake.
  const server = await startHttpsServer((_request, response) => response.writeHead(201).end(), { trusted: false });
  ends.push(server.close);
  const target = { url: new URL(`${server.origin}/`), authorization: 'Basic dTpw' };
  const asked = createWebDavSyncProvider(invoke, target).getSpaceFile(SPACE);
  await expect(asked).rejects.toMatchObject({ code: 'SYNC_PROVIDER_CERTIFICATE' });
});

test.skipIf(lacks('openssl'))(
  'Drive: the oldest readable file of a name counts, and a full Drive says so',
  async () => {
    const { provider, google, asked } = await drive();
    const name = `hvs1-${SPACE}-o-${NAME}`;
    // The newer file is added first, so taking the first in the list would give the wrong one: the
    // creation time has to decide.
    google.addFile(name, Buffer.from('newer'), { createdTime: '2026-12-02T00:00:00Z' });
    const older = google.addFile(name, Buffer.from('older'), { createdTime: '2026-12-01T00:00:00Z' });
    const read = async () => new TextDecoder().decode((await provider.getObject(SPACE, NAME)) ?? undefined);
    expect(await read()).toBe('older');
    // The older file vanishes behind the provider's back. An id remembered from the read before
    // now leads nowhere, and the name must be looked up again.
    google.files.splice(google.files.indexOf(older), 1);
    expect(await read()).toBe('newer');
    asked.length = 0;
    // The read above has shown that the name is taken, so the write is answered without a single
    // request. `asked` is the live list, filled in by the time the two are compared.
    expect([await provider.putObject(SPACE, NAME, LARGE), asked]).toEqual(['exists', []]);

    google.isFull = true;
    const full = { code: 'SYNC_PROVIDER_FULL', message: expect.stringContaining('Google Drive') };
    // Another name than before, since a known one would be answered without an upload and the full
    // Drive would go unnoticed.
    await expect(provider.putObject(SPACE, 'c1'.repeat(32), LARGE)).rejects.toMatchObject(full);
    // The token source keeps giving the same token and ignores `invalidate`, so a renewal cannot
    // help and the refusal has to reach the caller.
    google.expire();
    await expect(provider.manifestExists(SPACE, MANIFEST)).rejects.toMatchObject({ code: 'SYNC_PROVIDER_AUTH' });
  },
);
