import { afterEach, expect, it, vi } from 'vitest';
import { fetchHelloAoChapter } from './helloAoApi';

afterEach(() => vi.unstubAllGlobals());

const answer = (body: unknown, status = 200) => {
  const request = vi.fn(async (_url: string) => Response.json(body, { status }));
  vi.stubGlobal('fetch', request);
  return request;
};

it.each([
  { verses: [{ verse: 1, text: ' In the beginning ' }, { verse: 2 }, { verse: 0, text: 'title' }, null] },
  {
    chapter: {
      content: [
        { number: '1', text: 'In the beginning' },
        { type: 'heading', content: ['x'] },
      ],
    },
  },
])('reads the verses of %j', async (body) => {
  answer(body);
  expect(await fetchHelloAoChapter('eng_asv', 'GEN', 1)).toEqual({ verses: [{ verse: 1, text: 'In the beginning' }] });
});

it('never lets a module code leave its place in the address', async () => {
  const request = answer({ verses: 'none' });
  expect(await fetchHelloAoChapter('../x?y', 'GEN', 1)).toEqual({ verses: [] });
  expect(request.mock.lastCall?.[0]).toMatch(/\/api\/\.\.%2Fx%3Fy\/GEN\/1\.json$/);
});

it('says in the language of the app that a chapter could not be had', async () => {
  answer({}, 404);
  await expect(fetchHelloAoChapter('x', 'GEN', 1)).rejects.toThrow('성경 본문을 불러올 수 없습니다 (404)');
});
