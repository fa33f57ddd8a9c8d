// @vitest-environment node
import { expect, onTestFinished, test, vi } from 'vitest';
import { HeldBytes } from '../../../host/commands/heldBytes';
import { webDavCommands } from '../../../host/commands/webdav';
import { lacks } from '../../../scripts/testPrograms';
import { startWebDavServer } from '../../../tests/webDavServers';
import { configureDictionaryImageCloud } from '../pictures/destinations';
import {
  downloadDictionaryCloudImage,
  listDictionaryCloudArchives,
  saveDictionaryImagesToCloud,
} from '../pictures/dictionaryImageArchive';
import { webDavFiles } from './webDavBackups';

// A page's address, which the account client wants to know at once.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://127.0.0.1/')));

test.skipIf(lacks('rclone', 'apache2', 'openssl')).each(['rclone', 'apache'] as const)(
  'on %s a dictionary picture comes back equal, and a backup by hand has the day on which it was stored',
  async (kind) => {
    const nas = await startWebDavServer(kind);
    onTestFinished(nas.close);
    const { webdav_request } = webDavCommands(new HeldBytes());
    vi.stubGlobal('window', { __KV_HOST__: { invoke: (_: string, asked: object) => webdav_request({ ...asked }) } });

    const picture = new Blob([new Uint8Array(300_000).map((_, at) => at % 251)], { type: 'image/png' });
    const recoveryKey = 'ab'.repeat(32);
    configureDictionaryImageCloud('webdav', { kind: 'webdav', connection: nas.connection() });
    await saveDictionaryImagesToCloud('webdav', ['picture'], { readImage: async () => picture, recoveryKey });
    const [listed = { id: '', name: '' }] = await listDictionaryCloudArchives('webdav');
    const back = await downloadDictionaryCloudImage('webdav', listed, { recoveryKey });
    expect(back.type).toBe('image/png');
    expect(Buffer.from(await back.arrayBuffer()).equals(Buffer.from(await picture.arrayBuffer()))).toBe(true);

    const name = 'halvenmoor-backup-11111111-1111-4111-8111-111111111111.hvbak';
    const before = Date.now();
    const backups = webDavFiles(nas.connection(), 'backup');
    await backups.put(name, new Blob(['HVBAK\r\n\x01', new Uint8Array(40)]));
    const [{ storedAt } = { storedAt: 0 }] = await backups.list();
    // A server tells whole seconds.
    expect(Math.abs(Number(storedAt) - before)).toBeLessThan(60_000);
  },
);
