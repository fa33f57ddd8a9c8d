/*
 * Drives the real panel against a faked command host or phone shell, and checks what ends up in
 * its state, in localStorage and in the key store. Most tests put up a host first, then open a
 * panel, type fields and run a test, and read the outcome from the check rows. Panels within one
 * test share the saved record and the kept password, which is how a second panel or background
 * work sees what the first has stored.
 */
import { expect, test, vi } from 'vitest';
import { fakeCommandHost, fakePhoneShell } from '../../platform/testing';
import { RESET_MARKER_KEY } from '../resetMarker';
import { keepSyncFolder, readSavedWebDavSettings, readWebDavSyncConnection, WebDavConnectionPanel } from '.';
import type { WebDavPanelInputs } from './connectionPanel';
import { type AutoBackupStanding, summarizeWebDavTest } from './connectionTest';
import { keptPassword } from './savedWebDav';

const TYPED = { serverAddress: 'nas.test', username: 'kim', password: 'secret', folderPath: 'b' };
/**
 * A listing without a single entry, so file names that show up in a panel's state come from
 * elsewhere, such as an upload.
 */
const EMPTY = btoa('<multistatus xmlns="DAV:"/>');

/** A host whose NAS answers a status, or fails with a text, at its root and at the folder. */
function host({ root = 207 as number | string, folder = 207, commands = {} } = {}) {
  const kept = { password: null as string | null };
  fakeCommandHost({
    webdav_request({ url }: { url: string }) {
      // With "b" as the folder the panel asks for "/b/" and gets the second answer. Without a
      // folder the collection is the root itself, and the second answer isn't used.
      const answer = new URL(url).pathname === '/' ? root : folder;
      if (typeof answer === 'string') throw new Error(answer);
      return [answer, EMPTY];
    },
    webdav_secure_storage_available: () => true,
    load_webdav_password: () => kept.password,
    save_webdav_password: (saved: { password: string }) => Object.assign(kept, saved),
    clear_webdav_password: () => Object.assign(kept, { password: null }),
    ...commands,
  });
  return kept;
}

async function opened(inputs: WebDavPanelInputs = {}) {
  const panel = new WebDavConnectionPanel(() => inputs);
  panel.open();
  await vi.waitFor(() => expect(panel.getState()).toMatchObject({ settingsRestored: true, running: null }));
  return panel;
}

async function connected(inputs?: WebDavPanelInputs, fields: object = TYPED) {
  const panel = await opened(inputs);
  // The switch comes before the typing. Nothing is connected yet, so it saves no password, and one
  // found in the key store later was put there by the test.
  await panel.updateRememberAuthentication(true);
  panel.connectionChanged(fields);
  await panel.run('test');
  return panel;
}

function outcomeOf(panel: WebDavConnectionPanel) {
  const summary = summarizeWebDavTest(panel.getState().checkRows);
  return summary?.kind === 'fail' ? `${summary.failed.row} ${summary.failed.reason}` : summary?.kind;
}

// The root's answer alone doesn't decide. A 405 there fails as s1NotWebdav when no folder is
// named, but passes when folder "b" answers 207, and gives way to the folder's 401.
test.each([
  ['WebDAV host not found', 207, 'b', '1 s1NotFound'],
  ['WebDAV timeout', 207, 'b', '1 s1NoAnswer'],
  ['WebDAV HTTPS connection failed', 207, 'b', '1 s12Merged'],
  ['WebDAV certificate rejected', 207, 'b', '2 s2Fail'],
  ['unknown command', 207, '', '1 appError'],
  [401, 207, 'b', '3 s3Fail'],
  [403, 207, '', '4 s4RootDenied'],
  [405, 207, '', '1 s1NotWebdav'],
  [302, 207, '', '1 s1Redirect'],
  [200, 207, '', '1 s1Unexpected'],
  [207, 403, 'b', '4 s4Denied'],
  [207, 404, 'b', '4 s4MissingPort'],
  [207, 503, 'b', '1 s1Server'],
  [207, 429, 'b', '1 s1Server'],
  [405, 401, 'b', '3 s3Fail'],
  [405, 207, 'b', 'connected-manual'],
  [302, 207, 'b', 'connected-manual'],
])('root %s, folder %s at "%s": %s', async (root, folder, folderPath, outcome) => {
  const kept = host({ root, folder });
  expect(outcomeOf(await connected({}, { ...TYPED, folderPath }))).toBe(outcome);
  // The panel stores a login after the probe has passed, so a failed test must leave the key store
  // empty.
  expect(kept.password).toBe(outcome === 'connected-manual' ? 'secret' : null);
});

const RUNS = { connect: 'connected', phase: 'idle', enabled: true, keyFingerprint: '0a1b2c3d' } as const;

test.each<[AutoBackupStanding | null, string | undefined]>([
  [RUNS, 'ok'],
  [{ ...RUNS, enabled: false }, 'partial'],
  [{ ...RUNS, connect: 'offline' }, undefined],
  [{ ...RUNS, connect: 'signed-out' }, '6 s6SignedOut'],
  [null, '6 s6RunnerFailed'],
])('step 6 follows the automatic backup (%#)', async (standing, outcome) => {
  host();
  const panel = await connected({ reconnectAutoBackup: async () => standing });
  // The run is over before step 6 has its answer. Until then the sixth row says "later" and has no
  // reason, so the outcome is read once a reason is there.
  await vi.waitFor(() => expect(panel.getState().checkRows[5]?.reason).toBeDefined());
  expect(outcomeOf(panel)).toBe(outcome);
});

test('a login is remembered though the key store answers late', async () => {
  let unlock = (_isOpen: boolean) => {};
  // The executor runs at once, so unlock is already the real resolver when it is called below.
  const unlocked = new Promise<boolean>((resolve) => {
    unlock = resolve;
  });
  const kept = host({ commands: { webdav_secure_storage_available: () => unlocked } });
  const panel = new WebDavConnectionPanel(() => ({ mode: 'draft' }));
  panel.open();
  panel.connectionChanged(TYPED);
  // Not awaited here: the run waits until the settings are restored, which needs the key store's
  // answer, and that comes with the next line.
  const connecting = panel.run('test');
  unlock(true);
  await connecting;
  expect(kept.password).toBe('secret');
});

test('a remembered login serves background work and the next opening, until a field is edited', async () => {
  const kept = host();
  await connected();
  expect(await readWebDavSyncConnection()).toMatchObject({ collectionUrl: 'https://nas.test/b/', password: 'secret' });
  expect(JSON.stringify({ ...localStorage })).not.toContain('secret');
  expect(localStorage.getItem(RESET_MARKER_KEY)).not.toBeNull();

  const panel = await opened();
  expect(panel.getState().connected).toBe(true);
  panel.connectionChanged({ serverAddress: 'other.test' });
  // The edit rewrites the record at once as not remembered, so background work loses the login
  // immediately. Clearing the password is queued, hence the wait below.
  expect(await readWebDavSyncConnection()).toBeNull();
  await vi.waitFor(() => expect(kept.password).toBeNull());

  panel.connectionChanged({ skipCertificateVerification: true });
  await panel.run('test');
  // With the certificate check skipped the password is kept for the form, yet background work gets
  // no connection.
  expect([kept.password, await readWebDavSyncConnection()]).toEqual(['secret', null]);
  await panel.updateRememberAuthentication(false);
  expect([kept.password, panel.getState().fields.password, panel.getState().connected]).toEqual([null, '', false]);
});

test('what is pressed while the login is being switched runs after it', async () => {
  host();
  const panel = await opened();
  panel.connectionChanged(TYPED);
  // Left running on purpose: the switch marks the panel as busy before its first wait, so the test
  // that follows has to queue behind it.
  const switching = panel.updateRememberAuthentication(true);
  await panel.run('test');
  expect(panel.getState()).toMatchObject({ connected: true, rememberAuthentication: true });
  // Both calls start in the same moment. The second waits for the first, so the last one pressed,
  // "off", decides.
  await Promise.all([switching, panel.updateRememberAuthentication(true), panel.updateRememberAuthentication(false)]);
  expect(panel.getState()).toMatchObject({ connected: false, rememberAuthentication: false, running: null });
});

test('a record of an earlier release connects with its kept password, and is marked as remembered', async () => {
  // The record below says nothing about remembering. Together with a kept password that counts as
  // remembered, and opening the panel writes it down.
  host().password = 'secret';
  localStorage.setItem(
    'halvenmoor:webdav:connection:v1',
    JSON.stringify({ serverAddress: 'nas.test', username: 'kim', folderPath: 'b' }),
  );
  expect((await opened()).getState().connected).toBe(true);
  expect(readSavedWebDavSettings()?.rememberAuthentication).toBe(true);
});

// Both modes are needed because they store in opposite order: the form writes the record before
// the password, the wizard after it. Neither may leave a login for background work.
test.each(['panel', 'draft'] as const)('a password that could not be kept fails step 5 (%s)', async (mode) => {
  host({ commands: { save_webdav_password: () => Promise.reject(new Error('locked')) } });
  expect(outcomeOf(await connected({ mode }))).toBe('5 s5Fail');
  expect(await readWebDavSyncConnection()).toBeNull();
});

test('the wizard stores nothing before a test, and keeps the password only over a port that it tries itself', async () => {
  host();
  const panel = await opened({ mode: 'draft' });
  panel.connectionChanged(TYPED);
  // A new port counts as another login and would empty the password, as the new server does below.
  // The automatic try hands the password over again, so it stays.
  panel.setPortForAutoTry(5006);
  expect(panel.getState()).toMatchObject({
    rememberAuthentication: true,
    fields: { port: '5006', password: 'secret' },
  });
  panel.connectionChanged({ serverAddress: 'other.test' });
  expect([panel.getState().fields.password, readSavedWebDavSettings()]).toEqual(['', null]);
});

test('an upload takes the stored key before the typed one and can be cancelled; the sync holds the folder', async () => {
  host();
  const upload = vi.fn(async (_connection: unknown, _key: string) => ({ id: 'n', name: 'n' }));
  const storedKey = { checkNumber: '', load: async () => 'a'.repeat(64) };
  // Another server but the same folder "b": the sync fixes the folder's path, not the server's
  // name, so the test can still connect.
  keepSyncFolder('https://old.test/b/');
  const panel = await connected({
    storedKey,
    recoveryKey: 'b'.repeat(64),
    backups: { upload, download: vi.fn() },
  });
  await panel.run('upload');
  expect([upload.mock.calls[0]?.[1], panel.getState().files]).toEqual(['a'.repeat(64), ['n']]);
  // The argument is evaluated first, so the operation is aborted before the upload rejects, and
  // the panel reports a cancellation instead of an error.
  upload.mockImplementation(async () => Promise.reject(panel.cancel()));
  await panel.run('upload');
  expect(panel.getState().status).toBe('작업을 취소했습니다.');
  await panel.selectPickerFolder('elsewhere');
  expect(panel.getState().fields.folderPath).toBe('b');
});

test("on Android the password goes into the phone's secure store", async () => {
  const set = vi.fn(async () => {});
  fakePhoneShell({ plugins: { SecureStore: { isAvailable: async () => ({ available: true }), set } } });
  expect([
    await keptPassword.canKeep(),
    await keptPassword.save(''),
    await keptPassword.save('p'),
    await keptPassword.clear(),
  ]).toEqual([true, false, true, false]);
  // A single call shows that the empty password was turned down before it reached the store.
  expect(set.mock.calls).toEqual([[{ name: 'webdav-password', value: 'p' }]]);
});

test('a test that failed is made again once a backup has reached the NAS, but never with what is only typed', async () => {
  const nas = { isAway: false };
  host({
    commands: {
      webdav_request({ url }: { url: string }) {
        if (nas.isAway || new URL(url).hostname === 'other.test') throw new Error('WebDAV timeout');
        return [207, EMPTY];
      },
    },
  });
  await connected();
  nas.isAway = true;
  const panel = await opened();
  expect(outcomeOf(panel)).toBe('1 s1NoAnswer');
  nas.isAway = false;
  await panel.testAgain();
  expect(outcomeOf(panel)).toBe('connected-manual');

  panel.connectionChanged({ serverAddress: 'other.test' });
  await panel.run('test');
  const { checkRows } = panel.getState();
  await panel.testAgain();
  // Compared by identity: another run would time out as well and give rows that look alike, so
  // equal contents would not show that no test was made.
  expect(panel.getState().checkRows).toBe(checkRows);
});

test('a form in sight takes up what the wizard beside it has connected', async () => {
  host();
  const form = await opened();
  await connected({ mode: 'draft' });
  // The fields include the password, which the form reads from the key store. The wizard saves it
  // before the record, so it is there when the form hears of the record.
  await vi.waitFor(() => expect(form.getState()).toMatchObject({ connected: true, fields: TYPED }));
});

test('a form in sight opens no list of folders while the wizard beside it looks for one', async () => {
  host();
  const form = await opened();
  // A passed test without a folder opens the wizard's own list. The form takes up the same
  // connection by a test that leaves the list out.
  await connected({ mode: 'draft' }, { ...TYPED, folderPath: '' });
  await vi.waitFor(() => expect(form.getState()).toMatchObject({ connected: true, running: null, picker: null }));
});
