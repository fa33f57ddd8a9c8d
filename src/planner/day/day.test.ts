import { expect, test, vi } from 'vitest';
import { formatRelativeTime, formatSermonDateLabel } from '../home/dateLabels';
import { fillGreetingTemplate, type GreetingContext, greetingCandidates, pickAvoidingRecent } from './greeting';
import { GREETING_TEMPLATES } from './greetingTemplates';
import { lookupPostcode, searchAddresses } from './placeSearch';
import { cacheVerseLines, getCachedVerse, localizedVerseRef, VERSES_OF_THE_DAY } from './verseOfDay';

const plainDay: GreetingContext = {
  hour: 9,
  weekday: 2,
  lang: 'ko',
  name: null,
  weather: null,
  churchSeason: null,
  stage: null,
};

test('no greeting shouts, glues a particle to a placeholder, or leaves a gap without a name', () => {
  for (const { text, lang } of GREETING_TEMPLATES) {
    expect(text).not.toMatch(/!|\}’?[가-힣]/);
    expect(fillGreetingTemplate(text, { ...plainDay, lang })).not.toMatch(/[{}]/);
  }
  for (const { text } of greetingCandidates(plainDay)) expect(fillGreetingTemplate(text, plainDay)).toMatch(/^[가-힣]/);
});

test.each([
  [28, true],
  [27.9, false],
])('%d degrees are hot: %s', (tempC, isHot) => {
  const fitting = greetingCandidates({ ...plainDay, weather: { kind: 'clear', tempC } });
  expect(fitting.some(({ weather }) => weather === 'hot')).toBe(isHot);
});

test('when all were shown lately, the one shown longest ago returns', () =>
  expect(pickAvoidingRecent([{ id: 'a' }, { id: 'b' }], ['a', 'b', 'a'], Math.random)).toEqual({ id: 'b' }));

test('an English reader meets no Korean name of a book, and one psalm as a psalm', () => {
  const references = VERSES_OF_THE_DAY.map((verse) => localizedVerseRef(verse, 'en'));
  expect(references).toEqual(expect.arrayContaining(['Lamentations 3:25-26', 'Psalm 27:1']));
  expect(references.filter((reference) => /[가-힣]/.test(reference))).toEqual([]);
});

test('a verse is cached without its number and notes', () => {
  cacheVerseLines('시편 23:1', ['23:1 여호와는 [주] 나의 목자']);
  expect(getCachedVerse('시편 23:1')).toEqual(['여호와는 나의 목자']);
});

test('a refused keyword is not sent, bad hits are dropped, and a postcode is taken only from the same address', async () => {
  const items = [
    { postcode: '0452', roadAddress: '다른 길' },
    { postcode: '04524', roadAddress: '세종대로 110' },
  ];
  const options = { fetchImpl: vi.fn(async () => Response.json({ items })) };
  await searchAddresses('a or b', 1, options);
  expect(options.fetchImpl).not.toHaveBeenCalled();
  expect(await lookupPostcode('세종대로 110 (태평로)', '', options)).toBe('04524');
  expect(await lookupPostcode('세종대로 11', '', options)).toBe('');
  const fetchImpl = async () => new Response('', { status: 503 });
  await expect(searchAddresses('세종대로', 1, { fetchImpl })).rejects.toMatchObject({ code: 'unavailable' });
});

test('days and times read as people say them', () => {
  expect(['2025-03-09', '2025-02-29'].map((day) => formatSermonDateLabel(day, 'ko'))).toEqual(['3월 9일 (주일)', '']);
  const now = Date.parse('2025-03-09T12:00:00Z');
  const times = ['2025-03-09T12:02:00Z', '2025-03-09 11:00:00', '2025-03-08T00:00:00Z'];
  expect(times.map((time) => formatRelativeTime(time, now, 'en'))).toEqual(['', '1 h ago', 'yesterday']);
});
