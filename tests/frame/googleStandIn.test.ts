import { randomBytes } from 'node:crypto';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { GoogleStandIn } from '../googleStandIn';

test.skipIf(lacks('openssl'))(
  'the stand-in gives back a large upload unchanged, and refuses what Drive would',
  async () => {
    const google = await GoogleStandIn.start();
    onTestFinished(() => google.close());
    const headers = {
      Authorization: `Bearer ${google.newAccessToken()}`,
      'Content-Type': 'multipart/related; boundary=hv-boundary',
    };
    const ask = (path: string, init?: RequestInit) => fetch(`https://${google.outside}${path}`, { headers, ...init });
    const bytes = new Uint8Array(randomBytes(1_000_000));
    const part = (type: string) => `--hv-boundary\r\nContent-Type: ${type}\r\n\r\n`;
    const metadata = JSON.stringify({ name: 'a', parents: ['appDataFolder'] });
    const body = new Blob([
      part('application/json'),
      metadata,
      '\r\n',
      part('application/octet-stream'),
      bytes,
      '\r\n--hv-boundary--\r\n',
    ]);
    const upload = () => ask('/upload/drive/v3/files?uploadType=multipart&fields=id,name', { method: 'POST', body });

    const file = `/drive/v3/files/${(await (await upload()).json()).id}`;
    expect(Buffer.from(await (await ask(`${file}?alt=media`)).arrayBuffer()).equals(bytes)).toBe(true);
    expect([(await upload()).status, google.files.length]).toEqual([200, 2]);
    expect([(await ask(file, { method: 'DELETE' })).status, (await ask(file)).status]).toEqual([204, 404]);
    expect((await ask("/drive/v3/files?spaces=appDataFolder&q=name like 'a'")).status).toBe(400);
    google.isFull = true;
    expect(await (await upload()).text()).toContain('storageQuotaExceeded');
  },
);
