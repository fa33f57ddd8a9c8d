import { expect, test, vi } from 'vitest';
import { loadPassageForTranslation } from '../scripture';
import {
  type PassageReference,
  parsePassageReference,
  passageContainsVerse,
  readingRangeFromPassage,
  saveReadingRangeSettings,
} from '../scripture/references';
import { usePassageTts } from './PassageTtsService';
import { startPassageRangeReading } from './passageContinuousReadingService';
import { readShownPassage } from './readShownPassage';
import { resolveReadingVoice } from './voices';

vi.mock('../scripture', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchAllReadVersions: async () => [
    { title: 'KJV', code: 'kjv', language: 'en' },
    { title: 'RVR', code: 'rvr', language: 'es' },
  ],
  loadPassageForTranslation: vi.fn(),
}));
vi.mock('./voices', () => ({ resolveReadingVoice: vi.fn(async () => null) }));

test.each([
  ['there is no text', null, []],
  ['no voice can read it', { text: '1. O praise the LORD', language: 'en' }, [expect.stringContaining('역본')]],
])('reading in a circle ends after one round when %s', async (_, loaded, messages) => {
  const load = vi.mocked(loadPassageForTranslation).mockReset();
  load.mockResolvedValue(loaded as never);
  const passage = parsePassageReference('시편 117:1-119:3');
  if (!passage) throw new Error('no passage');
  const range = readingRangeFromPassage(passage);
  const onError = vi.fn();
  startPassageRangeReading({
    plan: () => ({ range, mode: 'continuous' }),
    start: { book: passage.book, chapter: 118 },
    viewPassage: null,
    versions: ['KJV'],
    onError,
  });
  expect(usePassageTts.getState().active).toBe(true);
  await vi.waitFor(() => expect(usePassageTts.getState().active).toBe(false));
  expect(load.mock.calls.map(([, { chapter }]) => chapter)).toEqual([118, 119, 117]);
  expect(onError.mock.calls.flat()).toEqual(messages);
});

test('a Spanish Bible asks for a Spanish voice, and for an English one only where there is none', async () => {
  const text = '1. Alabad a Jehová, naciones todas';
  vi.mocked(loadPassageForTranslation)
    .mockReset()
    .mockResolvedValue({ text } as never);
  const voices = vi.mocked(resolveReadingVoice).mockClear();
  const viewPassage = parsePassageReference('시편 117:1') as PassageReference;
  const plan = () => ({ range: readingRangeFromPassage(viewPassage), mode: 'once' as const });
  startPassageRangeReading({ plan, start: viewPassage, viewPassage, versions: ['RVR'], onError() {} });
  await vi.waitFor(() => expect(usePassageTts.getState().active).toBe(false));
  expect(voices.mock.calls.map(([language]) => language)).toEqual(['es', 'en']);
});

test.each([
  ['시편 119:1-3', null, '범위 밖'],
  ['시편 117:1-1', '시편 117:2-2', '확인할 수 없습니다'],
])('says why nothing is read when the range is %s and the page shows %s', (range, view, message) => {
  const onError = vi.fn();
  const passageOf = (text: string) => parsePassageReference(text) as PassageReference;
  startPassageRangeReading({
    plan: () => ({ range: readingRangeFromPassage(passageOf(range)), mode: 'once' }),
    start: { book: '시편', chapter: 117 },
    viewPassage: view ? passageOf(view) : null,
    versions: ['KJV'],
    onError,
  });
  expect(onError).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(message));
  expect(usePassageTts.getState().active).toBe(false);
});

test.each([
  ['고후 13:11-13', true],
  ['고후 13:11-12', false],
])('reading %s takes in the fourteenth verse that some Bibles count: %s', async (text, isRead) => {
  const load = vi.mocked(loadPassageForTranslation).mockReset().mockResolvedValue(null);
  const viewPassage = parsePassageReference(text) as PassageReference;
  const range = readingRangeFromPassage(viewPassage);
  const plan = () => ({ range, mode: 'once' as const });
  startPassageRangeReading({ plan, start: viewPassage, viewPassage, versions: ['KJV'], onError() {} });
  await vi.waitFor(() => expect(usePassageTts.getState().active).toBe(false));
  expect(load.mock.calls.map(([, asked]) => passageContainsVerse(asked, 13, 14))).toEqual([isRead]);
});

test('where to stop can still be changed while a chapter is read', async () => {
  let end = '시편 117:1-119:3';
  const load = vi.mocked(loadPassageForTranslation).mockReset();
  load.mockImplementation(async () => {
    end = '시편 118:1-118:29';
    return null;
  });
  startPassageRangeReading({
    plan: () => ({ range: readingRangeFromPassage(parsePassageReference(end) as PassageReference), mode: 'once' }),
    start: { book: '시편', chapter: 118 },
    viewPassage: null,
    versions: ['KJV'],
    onError() {},
  });
  await vi.waitFor(() => expect(usePassageTts.getState().active).toBe(false));
  expect(load.mock.calls.map(([, { chapter }]) => chapter)).toEqual([118]);
});

test("a chapter outside the user's range is read alone", async () => {
  const range = readingRangeFromPassage(parsePassageReference('욥기 1:1-2:3') as PassageReference);
  expect(saveReadingRangeSettings({ scope: 'custom', range, mode: 'once' })).toBe(true);
  const load = vi.mocked(loadPassageForTranslation).mockReset().mockResolvedValue(null);
  for (const [shown, chapters] of [
    ['시편 117:1-2', [117]],
    ['욥기 1:1-22', [1, 2]],
  ] as const) {
    load.mockClear();
    readShownPassage(shown, ['KJV']);
    await vi.waitFor(() => expect(usePassageTts.getState().active).toBe(false));
    expect(load.mock.calls.map(([, { chapter }]) => chapter)).toEqual(chapters);
  }
});
