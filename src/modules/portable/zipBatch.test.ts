// @vitest-environment node
import { zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { type ArchiveReport, runZipBatch } from './zipBatch';

const CONTENT = new Uint8Array(5000).fill(1);
const zipOf = (...names: string[]) => Buffer.from(zipSync(Object.fromEntries(names.map((name) => [name, CONTENT]))));

async function reportsOf(zip: Buffer): Promise<ArchiveReport[]> {
  const reports: ArchiveReport[] = [];
  await runZipBatch(
    new File([new Uint8Array(zip)], 'a.zip'),
    (report) => report.type === 'progress' || reports.push(report),
  );
  return reports;
}

/** Writes a field of the one entry, in its own header and in the directory. */
function patched(localOffset: number, value: number, bytes: number): Buffer {
  const zip = zipOf('a.kvmodule');
  for (const at of [localOffset, zip.indexOf('PK\x01\x02') + localOffset + 2]) zip.writeUIntLE(value, at, bytes);
  return zip;
}

test('hands over the module files under their own names, and nothing that a Mac adds', async () => {
  const reports = await reportsOf(
    zipOf('../폴더/성경.KVMODULE', '._a.kvmodule', '__MACOSX/b.kvmodule', 'notes.txt', 'c:d.kvmodule'),
  );
  expect(reports).toEqual([
    { type: 'module', fileName: '성경.KVMODULE', buffer: CONTENT.buffer, moduleIndex: 1, moduleCount: 2 },
    { type: 'module', fileName: 'c_d.kvmodule', buffer: CONTENT.buffer, moduleIndex: 2, moduleCount: 2 },
    { type: 'complete', moduleCount: 2 },
  ]);
});

test.each([
  ['찾지 못했습니다', zipOf('a.txt')],
  ['너무 많습니다', zipOf(...Array.from({ length: 251 }, (_, i) => `${i}.kvmodule`))],
  ['구조가 손상', zipOf('a.kvmodule').subarray(0, -22)],
  ['암호', patched(6, 1, 2)],
  ['방식 12', patched(8, 12, 2)],
  ['크기가 맞지', patched(22, 4999, 4)],
  ['크기가 맞지', patched(22, 5001, 4)],
  ['1GB 초과', patched(22, 2 ** 31, 4)],
])('refuses with "%s"', async (sentence, zip) =>
  expect(await reportsOf(zip)).toEqual([{ type: 'error', message: expect.stringContaining(sentence) }]),
);
