// @vitest-environment node
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { TestCloud } from '../testing';

let cloud: TestCloud;
beforeAll(async () => {
  cloud = await TestCloud.start();
});
afterAll(() => cloud.close());

const latest = (platform = 'linux') =>
  cloud.call(`GET program-releases/latest?product_id=varrowin&platform=${platform}`);

test('a release is told as its file stands, and a broken file is named in the log', async () => {
  const write = (text: string) => writeFile(join(cloud.data, 'release.json'), text);
  expect(await latest()).toMatchObject({ status: 404, answer: 'RELEASE_NOT_FOUND' });

  await write('{"version":"1.2.0","notes":"새 목록","download_url":"https://example.org/x"}');
  expect((await latest()).answer).toEqual({
    release_version: '1.2.0',
    notes: '새 목록',
    download_url: 'https://example.org/x',
  });
  expect((await latest('android')).status).toBe(404);

  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const [text, why] of [
    ['{"version":"1.2"', /release\.json/],
    ['{"version":"1.2","notes":"x"}', /three numbers/],
    ['{"version":"1.2.0","notes":" "}', /what is new/],
  ] as const) {
    await write(text);
    expect((await latest()).status).toBe(500);
    expect(String(log.mock.lastCall?.[1])).toMatch(why);
  }
});
