import { expect, test, vi } from 'vitest';
import { fakeCommandHost } from '../../platform/testing';

vi.mock('../byHand/backupNow', () => ({ backupNow: async () => ({ ok: true, name: 'first' }) }));

const [OLD, NEW] = ['a'.repeat(64), 'b'.repeat(64)];

test('cut off at any call of the key store, a reset leaves both stores with the old key or both with the new', async () => {
  const secrets = new Map<string, string>();
  let callsLeft = 0;
  let cutOff = () => {};
  const commands = ['auto_backup_key', 'sync_key', 'key_reset_slot'].flatMap((name) =>
    Object.entries({
      save: (slot: string, key: string) => void secrets.set(slot, key),
      load: (slot: string) => secrets.get(slot),
      clear: (slot: string) => secrets.delete(slot),
    }).map(([verb, run]) => [
      `${verb}_${name}`,
      ({ slot = name, keyHex = '' } = {}) => (callsLeft-- > 0 ? run(slot, keyHex) : new Promise(cutOff)),
    ]),
  );
  const available = ['auto_backup_key', 'sync_key', 'key_reset'].map((name) => [
    `${name}_storage_available`,
    () => true,
  ]);
  fakeCommandHost(Object.fromEntries([...commands, ...available]));
  // A start of the app: the run that was cut off never ends.
  const start = async () => {
    vi.resetModules();
    return { ...(await import('../keys/deviceKey')), ...(await import('./keyReset')) };
  };
  let app = await start();
  const ends = new Set<string | undefined>();
  for (let calls = 0, isCut = true; isCut; calls++) {
    callsLeft = Number.POSITIVE_INFINITY;
    secrets.set('sync_key', OLD);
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
    await app.finishKeyReset();
    expect(secrets.get('sync_key')).toBe(secrets.get('auto_backup_key'));
    ends.add(secrets.get('sync_key'));
  }
  expect([...ends]).toEqual([OLD, NEW]);
}, 120_000);
