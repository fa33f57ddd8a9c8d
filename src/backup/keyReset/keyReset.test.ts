import { expect, test, vi } from 'vitest';
import { getCommandHostInvoke } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';

vi.mock('../byHand/backupNow', () => ({
  async backupNow() {
    for (const command of ['upload', 'check_upload']) await getCommandHostInvoke()?.(command);
    return { ok: true, name: 'first' };
  },
}));

const [OLD, NEW] = ['a'.repeat(64), 'b'.repeat(64)];

test('cut off at any call, a reset leaves both stores with one key, and the account gets every key of a backup', async () => {
  const secrets = new Map<string, string>();
  const sealedWith = new Set<string | undefined>();
  let callsLeft = 0;
  let cutOff = () => {};
  const whileAlive =
    <T extends unknown[]>(run: (...args: T) => unknown) =>
    (...args: T) =>
      callsLeft-- > 0 ? run(...args) : new Promise(cutOff);
  const commands = ['auto_backup_key', 'sync_key', 'key_reset_slot'].flatMap((name) =>
    Object.entries({
      save: (slot: string, key: string) => void secrets.set(slot, key),
      load: (slot: string) => secrets.get(slot),
      clear: (slot: string) => secrets.delete(slot),
    }).map(([verb, run]) => [`${verb}_${name}`, whileAlive(({ slot = name, keyHex = '' } = {}) => run(slot, keyHex))]),
  );
  const available = ['auto_backup_key', 'sync_key', 'key_reset'].map((name) => [
    `${name}_storage_available`,
    () => true,
  ]);
  fakeCommandHost({
    ...Object.fromEntries([...commands, ...available]),
    upload: whileAlive(() => void sealedWith.add(secrets.get('auto_backup_key'))),
    check_upload: whileAlive(() => {}),
  });
  let syncIsOn = true;
  // A start of the app: the run that was cut off never ends.
  const start = async () => {
    vi.resetModules();
    const { deviceSync } = await import('../deviceSync');
    deviceSync.fill({
      phase: () => (syncIsOn ? 'idle' : 'off'),
      turnOff: whileAlive(async () => {
        syncIsOn = false;
      }) as () => Promise<void>,
      invalidateKeyCache() {},
      closeArmed: () => false,
      leave: async () => {},
      serverSpace: async () => 'exists',
    });
    return {
      ...(await import('../keys/deviceKey')),
      ...(await import('./keyReset')),
      ...(await import('../vault/vaultService')),
    };
  };
  let app = await start();
  const ends = new Set<string | undefined>();
  for (let calls = 0, isCut = true; isCut; calls++) {
    callsLeft = Number.POSITIVE_INFINITY;
    secrets.delete('takenBack');
    sealedWith.clear();
    secrets.set('sync_key', OLD);
    syncIsOn = true;
    await app.adoptDeviceKey(OLD);
    callsLeft = calls;
    isCut = await Promise.race([
      app.startKeyReset(NEW).then(() => false),
      new Promise<boolean>((resolve) => {
        cutOff = () => resolve(true);
      }),
    ]);
    callsLeft = Number.POSITIVE_INFINITY;
    app = await start();
    const [atStart, onCard] = await Promise.all([app.resumeKeyReset(), app.resumeKeyReset()]);
    expect(onCard).toBe(atStart);
    expect(secrets.get('sync_key')).toBe(secrets.get('auto_backup_key'));
    ends.add(secrets.get('sync_key'));
    // The new key doesn't open the space.
    if (secrets.get('sync_key') === NEW) expect(syncIsOn).toBe(false);
    if (atStart === 'swapped') {
      expect(await app.rollBackKeyReset()).toBe('rolled-back');
      expect([secrets.get('auto_backup_key'), secrets.get('sync_key')]).toEqual([OLD, OLD]);
    }
    const { keys } = await app.withChangesOfDevice({
      keys: [OLD],
      place: null,
      nas: null,
      driveHint: null,
      updatedAt: '',
    });
    expect(keys[0]).toBe(secrets.get('auto_backup_key'));
    expect(keys).toEqual(expect.arrayContaining([...sealedWith]));
  }
  expect([...ends]).toEqual([OLD, NEW]);
}, 120_000);
