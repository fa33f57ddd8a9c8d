// @vitest-environment node
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { constants, deflateRawSync } from 'node:zlib';
import { PDFDict, PDFDocument, PDFName, PDFRawStream } from '@cantoo/pdf-lib';
import { expect, test } from 'vitest';
import { runReader } from './readerJob';

test('a small file whose page unpacks without end is given up', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'halvenmoor-reader-'));
  const path = join(folder, 'endless.pdf');
  const document = await PDFDocument.create();
  const page = document.addPage();
  page.drawText('Grace');
  const [font] = page.node.Resources()?.lookup(PDFName.of('Font'), PDFDict).keys() ?? [];
  const words = `BT ${font} 12 Tf 50 500 Td (grace) Tj ET\n`.repeat(400_000);
  // Whole blocks can follow each other, so 1 GB is packed as fast as 16 MB.
  const block = deflateRawSync(words, { finishFlush: constants.Z_FULL_FLUSH });
  const packed = Buffer.concat([Buffer.from([0x78, 0x9c]), ...Array(64).fill(block), Buffer.from([3, 0])]);
  const stream = PDFRawStream.of(document.context.obj({ Filter: 'FlateDecode', Length: packed.length }), packed);
  page.node.set(PDFName.of('Contents'), document.context.register(stream));
  writeFileSync(path, await document.save());

  const reading = runReader({ kind: 'read', path, fileName: 'endless.pdf' }, { mostMemory: 400 * 1024 ** 2 });
  await expect(reading).rejects.toMatchObject({ problem: 'damaged' });
  rmSync(folder, { recursive: true });
}, 400_000);
