/*
 * Checks which Bible a sermon passage is read from, and how its reference, verse numbers and
 * language come out. Storage is emptied and fetch replaced before each test, so a choice stored
 * with prefer lasts for one test, and the replaced fetch makes the source of a verse visible in
 * its text.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type SermonWritingBible, storeResourceBundle, writeSermonWritingBiblePreference } from '../scripture';
import { loadScripturePassageForText } from './sermonWritingPassage';

// Any Bible asked for has chapters 3 and 4 of John with verses 1 and 36. The verse text is the
// third piece of the requested path, so 'kjv' as text tells which Bible was fetched.
beforeEach(() => {
  localStorage.clear();
  vi.stubGlobal('fetch', async (path: string) =>
    Response.json({
      books: {
        요한복음: [3, 4].map((chapter) => ({
          chapter,
          verses: [1, 36].map((verse) => ({ verse, text: path.split('/')[2] })),
        })),
      },
    }),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const prefer = (bible: Partial<SermonWritingBible>) =>
  writeSermonWritingBiblePreference(
    { source: 'bundled', id: 'x', code: '', title: 'x', language: 'ko', ...bible },
    'ko',
  );

test('a passage comes from the built-in Bible of the language until the user prefers another', async () => {
  expect(await loadScripturePassageForText('John 3:36-4:1', 'en')).toEqual({
    reference: 'John 3:36-4:1',
    translation: 'kjv',
    translationLabel: 'KJV (King James Version)',
    matchLanguage: 'en',
    verses: [
      { number: '3:36', text: 'kjv' },
      { number: '4:1', text: 'kjv' },
    ],
  });
  prefer({ code: 'kjv', language: 'en' });
  expect((await loadScripturePassageForText('요한복음 3:1', 'ko'))?.translation).toBe('kjv');
  // Two verses for 1 to 36, because the replaced fetch has no others in between.
  expect((await loadScripturePassageForText('요한복음 3장 1절~36절', 'ko'))?.verses).toHaveLength(2);
  // Of several passages in a text, the first is taken.
  expect((await loadScripturePassageForText('요 3:36; 출 3:14', 'ko'))?.reference).toBe('요한복음 3장 36절');
  expect(await loadScripturePassageForText('no passage', 'ko')).toBeNull();
});

// A choice is passed over when its code or its language marks an original text, or when it yields
// no passage, as 'deleted' does. 'sblgnt' keeps the language ko from prefer, so its code alone
// rules it out.
test.each([
  { code: 'wlc', language: 'he' },
  { code: 'sblgnt' },
  { code: 'mine', language: 'Biblical Greek' },
  { code: 'deleted' },
])('the built-in Bible serves in place of %o', async (bible) => {
  prefer(bible);
  expect(await loadScripturePassageForText('요한복음 3:1', 'ko')).toMatchObject({
    translation: 'krv',
    translationLabel: '개역한글',
    verses: [{ number: '1', text: 'krv' }],
  });
});

test('where the KJV is withheld, English has no passage of its own', async () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  expect(await loadScripturePassageForText('John 3:1', 'en')).toBeNull();
});

// The tag is cut at its first hyphen or underscore: ko-KR gives ko, while de fits neither
// language.
test.each([
  ['ko-KR', 'ko'],
  ['de', undefined],
])('words are looked for in an own Bible tagged %s as %s, whatever its name says', async (language, matchLanguage) => {
  const books = { 요한복음: [{ chapter: 3, verses: [{ verse: 1, text: 'mine' }] }] };
  await storeResourceBundle('english', 'bible', { books });
  prefer({ source: 'user-module', kvCode: 'english', language });
  expect(await loadScripturePassageForText('요 3:1', 'ko')).toMatchObject({ translation: 'english', matchLanguage });
});
