// Opens the newest version of a sync space with Node alone, as docs/formats.md describes it:
//   node openSpace.mjs <folder of the space> <recovery key> <data set> > sermons.db
import { createDecipheriv, hkdfSync } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const [folder, typedKey, wanted] = process.argv.slice(2);
const spaceId = folder.split('/').at(-1);
const key = Buffer.from(typedKey.replaceAll('-', ''), 'hex');
const enc = Buffer.from(hkdfSync('sha256', key, 'halvenmoor/sync/v1', `enc:${spaceId}`, 32));

function open(file, name) {
  const blob = readFileSync(join(folder, file));
  const cipher = createDecipheriv('aes-256-gcm', enc, blob.subarray(10, 22));
  cipher.setAAD(Buffer.concat([blob.subarray(0, 22), Buffer.from(`${spaceId}\0${name}`)]));
  cipher.setAuthTag(blob.subarray(-16));
  return Buffer.concat([cipher.update(blob.subarray(22, -16)), cipher.final()]);
}

const newest = readdirSync(join(folder, 'manifests')).sort().at(-1);
const manifest = JSON.parse(open(`manifests/${newest}`, `manifest:${Number(newest.slice(2, 14))}`));
const { chunks } = manifest.entries.find(({ name }) => name === wanted);
for (const chunk of chunks)
  process.stdout.write(open(`objects/${chunk.slice(0, 2)}/${chunk}.hvsync`, `object:${chunk}`));
