// @vitest-environment node
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { Secrets } from '../../nodeKit/secrets';
import { startLookupStandIn } from '../../tests/lookupStandIn';
import { AiServerChoice } from '../ai/aiServer';
import { cloudService } from '../service';
import { keepLookupSources } from './lookups';

async function startService() {
  const [data, standIn] = await Promise.all([mkdtemp(join(tmpdir(), 'halvenmoor-')), startLookupStandIn()]);
  const server = createServer(
    cloudService({ data, ai: new AiServerChoice(data, new Secrets(data)), lookups: standIn.sources }),
  );
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  onTestFinished(async () => {
    vi.useRealTimers();
    standIn.stop();
    server.close();
    await rm(data, { recursive: true });
  });
  return {
    data,
    standIn,
    ask: (path: string, headers = {}) =>
      fetch(`http://127.0.0.1:${(server.address() as AddressInfo).port}/v1/${path}`, { headers }),
  };
}

test('places are the named hits in Korea, and addresses come in pages of one answer', async () => {
  const { ask, standIn } = await startService();
  expect(await (await ask('place/search?keyword=은혜')).json()).toMatchObject({
    items: [
      { name: '은혜교회', roadAddress: '서울특별시 강동구 구천면로 452', x: '127.13', y: '37.55' },
      { name: '은혜수양관' },
    ],
    isEnd: true,
  });
  expect(await (await ask('address/search?keyword=은혜&page=3')).json()).toMatchObject({
    items: [{}, {}, {}],
    total: 23,
    page: 3,
  });
  expect(standIn.asked).toHaveLength(1);
});

test('the weather has the next twelve hours, is never an old reading, and can be turned off', async () => {
  const { ask, standIn, data } = await startService();
  const weather = () => ask('weather/now?lat=37.55&lon=127.13');
  expect(await (await weather()).json()).toMatchObject({
    now: { temp: 6.6, sky: '구름많음', pty: '없음' },
    today: { min: 1, max: 11, pop: 30 },
    hourly: [{ time: '0900', sky: '흐림', pty: '비' }, ...Array(10).fill({ sky: '맑음' }), { time: '2000' }],
  });
  standIn.stop();
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 10 * 60_000 });
  expect((await weather()).status).toBe(502);
  await keepLookupSources(data, { weather: 'none' });
  expect((await weather()).status).toBe(503);
});

test('a sender asks for places and weather 120 times a minute, and keeps no other from it', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { ask } = await startService();
  const askFrom = async (sender: string, path: string) => (await ask(path, { 'x-forwarded-for': sender })).status;
  const paths = ['place/search?keyword=은혜', 'address/search?keyword=은혜', 'weather/now?lat=37.55&lon=127.13'];
  const answers = await Promise.all(Array.from({ length: 150 }, (_, n) => askFrom('203.0.113.9', paths[n % 3]!)));
  expect([200, 429].map((status) => answers.filter((answer) => answer === status).length)).toEqual([120, 30]);
  expect(await askFrom('203.0.113.10', paths[0]!)).toBe(200);
  vi.setSystemTime(Date.now() + 60_000);
  expect(await askFrom('203.0.113.9', paths[0]!)).toBe(200);
});
