// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestCloud } from '../../../cloud/testing';
import { unmarkForVault, writeHomeChoice } from '../../places';
import {
  accountConnection,
  keepSyncFolder,
  readSavedWebDavSettings,
  readWebDavSyncConnection,
  takeAccountConnection,
  WebDavConnectionPanel,
  type WebDavFields,
} from '../../places/webdav';
import { fakeCommandHost } from '../../platform/testing';
import { connectNas } from '../onepass/setupActions';
import { Device, MemoryNas, SYNC_KEY } from './control/testing';
import { readSyncConnection } from './syncConnection';

await vi.hoisted(async () => (await import('./testing')).openPageOnNode());
vi.mock('../../api', async (load) => ({ ...(await load<object>()), hasVellicordSession: () => true }));
vi.mock('../../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

let cloud: TestCloud;
// Each test gets a cloud of its own, closed again afterwards.
beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  cloud = await TestCloud.start();
});
afterEach(() => cloud.close());

const LOGIN = { username: 'kim', password: 'secret' };
const HOME: Partial<WebDavFields> = { ...LOGIN, serverAddress: 'nas.test', port: '443', folderPath: 'sermons' };

/** One NAS with several names, and a strange one. `dead` names don't answer any more. */
function connectTo(nas: MemoryNas) {
  const strange = new MemoryNas();
  const dead = new Map<string, string>();
  // Taken out before `invoke` is replaced below; otherwise `ask` would end up calling itself.
  const { invoke } = nas;
  let password: string | null = null;
  // Routes by host name. A dead name fails first, `other.test` reaches the strange NAS, and any
  // other name reaches `nas`: `nas.test` and `nas.local` are therefore the same NAS with the same
  // files.
  const ask: typeof invoke = async (command, request = {}) => {
    const { hostname } = new URL(String(request.url));
    const failure = dead.get(hostname);
    if (failure) throw new Error(failure);
    return (hostname === 'other.test' ? strange.invoke : invoke)(command, request);
  };
  // The sync asks it directly.
  Object.assign(nas, { invoke: ask });
  // The panel's requests come through this host and the sync's through `nas.invoke`. Both end in
  // `ask`, so a name that dies is dead for both.
  fakeCommandHost({
    // The command answers with a plain list, so the values are taken in the order of the object's
    // properties.
    webdav_request: async (request: Record<string, unknown>) =>
      Object.values((await ask('', request)) as { status: number; body_base64: string }),
    webdav_secure_storage_available: () => true,
    load_webdav_password: () => password,
    save_webdav_password(given: { password: string }) {
      ({ password } = given);
    },
    clear_webdav_password() {
      password = null;
    },
  });
  // Both NASes have both folders, so naming another folder or NAS never fails merely because the
  // folder is missing.
  for (const each of [nas, strange]) for (const name of ['/sermons/', '/moved/']) each.folders.add(name);
  return dead;
}

/**
 * Resolves only when the saved settings are restored and nothing runs, so that fields changed
 * afterwards aren't mixed with a restore still going on.
 */
async function openPanel(mode: 'panel' | 'draft') {
  const panel = new WebDavConnectionPanel(() => ({ mode }));
  panel.open();
  await vi.waitFor(() => expect(panel.getState()).toMatchObject({ settingsRestored: true, running: null }));
  return panel;
}

interface World {
  nas: MemoryNas;
  dead: Map<string, string>;
}

/**
 * Returns a function, so the table below can hold the change without running it. The panel is
 * handed back for cases that go on with it.
 */
const inForm = (fields: Partial<WebDavFields>) => async () => {
  const panel = await openPanel('panel');
  await panel.updateRememberAuthentication(true);
  panel.connectionChanged(fields);
  // Running the test is also what saves the fields, even when the host isn't found: `no.test`
  // below is saved all the same.
  await panel.run('test');
  return panel;
};
/**
 * The wizard's way: a draft panel, with `connectNas` doing the testing and saving.
 */
const inWizard = (fields: Partial<WebDavFields>) => async () => {
  const panel = await openPanel('draft');
  panel.connectionChanged({ ...LOGIN, ...fields });
  await connectNas(panel, { hasTypedPort: true });
};
/**
 * Brings in a connection as the account would. The folder is the path without its slashes,
 * `/sermons/` giving `sermons`, so the URL may have one folder level only.
 */
const fromAccount = (url: string) => async () => {
  unmarkForVault('nas');
  const { pathname } = new URL(url);
  await takeAccountConnection({ url, folder: pathname.replaceAll('/', ''), user: 'kim', password: 'secret' });
  await new Promise((resolve) => setTimeout(resolve, 50));
};
/**
 * `why` becomes the message of the error that each later request to that name throws. The messages
 * matter: "host not found" and "timeout" lead to different phases below.
 */
const gone =
  (name: string, why: string) =>
  ({ dead }: World) =>
    void dead.set(name, why);

/** What the saved connection is afterwards, and what sync says, for each state in which sync can be. */
const WAYS: [way: string, change: (world: World) => unknown, off: string, on: string, led: string][] = [
  ['nothing', () => {}, 'nas.test/sermons', 'nas.test/sermons idle', 'other.test/sermons error'],
  ['form: the same', inForm(HOME), 'nas.test/sermons', 'nas.test/sermons idle', 'nas.test/sermons idle'],
  [
    'form: another name',
    inForm({ ...HOME, serverAddress: 'nas.local' }),
    'nas.local/sermons',
    'nas.local/sermons idle',
    'nas.local/sermons idle',
  ],
  [
    'form: another folder',
    inForm({ ...HOME, folderPath: 'moved' }),
    'nas.test/moved',
    'nas.test/sermons idle',
    'nas.test/sermons idle',
  ],
  [
    'form: another NAS',
    inForm({ ...HOME, serverAddress: 'other.test' }),
    'other.test/sermons',
    'other.test/sermons error',
    'other.test/sermons error',
  ],
  [
    'form: a name that nobody has',
    async (world) => {
      // Must come before the form is tested, or the name would reach the usual NAS, as unlisted
      // names do.
      gone('no.test', 'WebDAV host not found')(world);
      await inForm({ ...HOME, serverAddress: 'no.test' })();
    },
    'no.test/sermons',
    'no.test/sermons needs-webdav',
    'no.test/sermons needs-webdav',
  ],
  [
    'form: tested again while the NAS is away',
    async ({ dead }) => {
      // The first test succeeds and, where sync was led to the strange NAS, brings it back. Only
      // then does the NAS go away, which is why the sync is `pending` and not in `error`.
      const panel = await inForm(HOME)();
      dead.set('nas.test', 'WebDAV timeout');
      await panel.run('test');
    },
    'nas.test/sermons',
    'nas.test/sermons pending',
    'nas.test/sermons pending',
  ],
  [
    'form: no certificate check',
    inForm({ ...HOME, skipCertificateVerification: true }),
    'nas.test/sermons',
    'nas.test/sermons needs-webdav',
    'nas.test/sermons needs-webdav',
  ],
  [
    'wizard: no folder',
    inWizard({ ...HOME, folderPath: '' }),
    'nas.test/Halvenmoor',
    'nas.test/sermons idle',
    'nas.test/sermons idle',
  ],
  [
    'wizard: another folder',
    inWizard({ ...HOME, folderPath: 'moved' }),
    'nas.test/moved',
    'nas.test/sermons idle',
    'nas.test/sermons idle',
  ],
  [
    'account: another name',
    fromAccount('https://nas.local/sermons/'),
    'nas.test/sermons',
    'nas.test/sermons idle',
    'other.test/sermons error',
  ],
  [
    'account: another folder',
    fromAccount('https://nas.test/moved/'),
    'nas.test/sermons',
    'nas.test/sermons idle',
    'other.test/sermons error',
  ],
  [
    'the folder has moved on the NAS, and the form names the new one',
    async ({ nas }) => {
      // Loops over a copy, because a Map also visits entries added during the loop: each moved
      // file would be deleted, added at the end and visited again without end.
      for (const [path, file] of [...nas.files]) {
        nas.files.delete(path);
        nas.files.set(path.replace('/sermons/', '/moved/'), file);
      }
      for (const path of [...nas.folders]) if (path.startsWith('/sermons/')) nas.folders.delete(path);
      // The first time shows that the old one is gone.
      for (let time = 0; time < 2; time++) await inForm({ ...HOME, folderPath: 'moved' })();
    },
    'nas.test/moved',
    'nas.test/moved idle',
    'nas.test/moved idle',
  ],
  [
    'backups go to Google Drive from now on',
    () => writeHomeChoice('drive'),
    'nas.test/sermons',
    'nas.test/sermons idle',
    'other.test/sermons error',
  ],
  [
    'the NAS has a new certificate',
    gone('nas.test', 'WebDAV certificate rejected'),
    'nas.test/sermons',
    'nas.test/sermons pending',
    'other.test/sermons error',
  ],
  [
    'account: another name, and the old one is gone',
    async (world) => {
      // Both names that the sync may be holding die, so the account's `nas.local` is the one way
      // left to the same NAS.
      for (const name of ['nas.test', 'other.test']) gone(name, 'WebDAV host not found')(world);
      await fromAccount('https://nas.local/sermons/')();
    },
    'nas.local/sermons',
    'nas.local/sermons idle',
    'nas.local/sermons idle',
  ],
  [
    'account: another NAS, while the old one has a fault for the moment',
    async ({ nas }) => {
      // The NAS still answers, though with a fault, so its saved connection isn't given up for the
      // account's. Compare the next case, where its name isn't found and the account's connection
      // is taken if sync is off.
      nas.trouble = () => 500;
      await fromAccount('https://other.test/sermons/')();
    },
    'nas.test/sermons',
    'nas.test/sermons pending',
    'other.test/sermons error',
  ],
  [
    'account: another NAS, while the old one is away',
    async (world) => {
      // With sync on, the old connection stays even though its name is gone: the account's NAS
      // answers but is a strange one, so sync waits as `pending`.
      gone('nas.test', 'WebDAV host not found')(world);
      await fromAccount('https://other.test/sermons/')();
    },
    'other.test/sermons',
    'nas.test/sermons pending',
    'other.test/sermons error',
  ],
];

// Each way is run once for each state of sync, on a fresh NAS and a new account.
test.each(
  WAYS.flatMap(([way, change, off, on, led]) => [
    { way, change, sync: 'off', result: off },
    { way, change, sync: 'in Google Drive', result: off },
    { way, change, sync: 'on', result: on },
    { way, change, sync: 'led to a strange NAS', result: led },
  ]),
)('$way, with sync $sync: $result', async ({ change, sync, result }) => {
  // The saved connection outlives a test in this storage, so it is cleared before the first panel
  // opens.
  localStorage.clear();
  const nas = new MemoryNas();
  const dead = connectTo(nas);
  await inForm(HOME)();
  const email = `${randomUUID()}@example.org`;
  await cloud.register(email);
  const device = await Device.signIn(cloud, email, '서재', nas);
  // Gives the device the app's own functions for reading the connection and keeping the folder, so
  // that the panel and the sync work on the same saved settings.
  device.savedConnection = readSyncConnection;
  device.keepFolder = keepSyncFolder;
  const isOn = sync === 'on' || sync.startsWith('led');
  if (isOn) await device.use((controller) => controller.enableAsFirstDevice(SYNC_KEY));
  // Only after sync is on at the right NAS is the form pointed at the strange one, which has the
  // folder but not the files of this sync. That is where the `error` in the last column comes
  // from.
  if (sync.startsWith('led')) await inForm({ ...HOME, serverAddress: 'other.test' })();

  await change({ nas, dead });
  // Sync meets the changed connection here, and may itself change what is saved; the settings are
  // therefore read afterwards.
  await device.use((controller) => controller.syncNow());
  const { serverAddress = '', folderPath = '' } = readSavedWebDavSettings() ?? {};
  const { phase } = device.controller.getStatus();
  expect(`${serverAddress.replace('https://', '')}/${folderPath}${isOn ? ` ${phase}` : ''}`).toBe(result);
});

test('the wizard asks for a login that is kept, and goes on with it', async () => {
  localStorage.clear();
  connectTo(new MemoryNas());
  const panel = await openPanel('draft');
  await panel.updateRememberAuthentication(false);
  panel.connectionChanged(HOME);
  // The refusal leaves the panel usable: the same one connects below once the login may be kept,
  // with no field typed again.
  expect(await connectNas(panel, { hasTypedPort: true })).toBe('not-remembered');
  await panel.updateRememberAuthentication(true);
  expect(await connectNas(panel, { hasTypedPort: true })).toBe('connected');
});

test.each([
  [507, 'full'],
  [403, 'folder-failed'],
])('a NAS that answers %i to its new folder: %s', async (status, result) => {
  localStorage.clear();
  const nas = new MemoryNas();
  connectTo(nas);
  // Only the making of a folder fails; null lets other requests through. The empty `folderPath`
  // below makes the wizard create its own folder, so MKCOL is sent.
  nas.trouble = (method) => (method === 'MKCOL' ? status : null);
  const panel = await openPanel('draft');
  panel.connectionChanged({ ...HOME, folderPath: '' });
  expect(await connectNas(panel, { hasTypedPort: true })).toBe(result);
});

test('the root of the NAS is a folder that the user can choose, whatever the account and the wizard have in mind', async () => {
  localStorage.clear();
  connectTo(new MemoryNas());
  await fromAccount('https://nas.test/sermons/')();
  expect(accountConnection()?.collectionUrl).toBe('https://nas.test/sermons/');
  // An empty path is the root. Choosing it counts as the user's own choice, so the account's
  // connection is dropped.
  await (await openPanel('panel')).selectPickerFolder('');
  expect(accountConnection()).toBeNull();
  // The wizard has to keep the chosen root here, although an empty folder in a fresh draft makes
  // it use `Halvenmoor`.
  expect(await connectNas(await openPanel('draft'), { hasTypedPort: true })).toBe('connected');
  expect((await readWebDavSyncConnection())?.collectionUrl).toBe('https://nas.test/');
});

test('on a computer that got its NAS from the account, the user can name another port', async () => {
  localStorage.clear();
  connectTo(new MemoryNas());
  await fromAccount('https://nas.test:5006/sermons/')();
  const panel = await openPanel('panel');
  expect(panel.getState().fields).toMatchObject({ serverAddress: 'https://nas.test', port: '5006' });
  // Only the port is given. Address, folder and login have to come from what the account brought,
  // and the last check shows the folder unchanged beside the new port.
  panel.connectionChanged({ port: '5007' });
  await panel.run('test');
  expect((await readWebDavSyncConnection())?.collectionUrl).toBe('https://nas.test:5007/sermons/');
});
