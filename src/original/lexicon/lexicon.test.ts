/*
 * Drives number lookup, search, evidence gathering and gloss resolution through a small lexicon
 * that serveBibleFiles supplies before each test. The first test follows an entry from the served
 * file into the store and back out of it. The later ones check the order of search hits, names,
 * evidence, and a user dictionary that is linked, trashed and restored. Steps within a test build
 * on each other, so their order matters.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { createModuleId, describeLinkedStrongsDictionary, linkStrongsDictionaryModule } from '../../modules';
import { markModuleTrashed, unmarkModuleTrashed } from '../../scripture';
import {
  moduleDbInsertDictionaryBatch,
  sqliteGetStrongsEntry,
  sqliteMarkStrongsIndexed,
  sqlitePutStrongsEntriesBatch,
  sqliteUpsertResource,
} from '../../storage';
import { SMALL_LEXICON, serveBibleFiles } from '../testing/bibleFiles';
import { gatherBundledDictionaryEvidence } from './evidence';
import { resolveKoreanGloss } from './koreanGloss';
import { englishNamesOf, lookupStrongsEntry, searchStrongsEntries } from './lexiconSearch';
import {
  clearStrongsEntryCache,
  isStrongsLexiconIndexed,
  releaseStrongsLexiconMemoryIfIndexed,
} from './strongsLexiconService';

/**
 * The word carries its verse number, so verse(9, 'G26') holds "w9" and an expected result shows
 * which verse it came from.
 */
const verse = (number: number, strong: string) => ({
  verse: number,
  words: [{ word: `w${number}`, strong, morph: 'N' }],
});
let asked: string[];
beforeEach(() => {
  // Verses 9 and 10 write the same number with and without zeros, while verse 12 has a
  // neighbouring number that must stay out of the evidence for G26.
  asked = serveBibleFiles({
    ...SMALL_LEXICON,
    'greek-tagged/chapters/요한복음/15.json': { verses: [verse(9, 'G26'), verse(10, 'G0026'), verse(12, 'G0025')] },
  });
});

test('a stored lexicon of another build is replaced, and then answers without the file', async () => {
  // The row is stored and marked under the version "old", so a lookup that ignored the version
  // would answer with the gloss "old".
  await sqlitePutStrongsEntriesBatch([{ strong: 'G0026', entry: { word: 'x', transliteration: 'x', gloss: 'old' } }]);
  await sqliteMarkStrongsIndexed('old');
  expect((await lookupStrongsEntry('g26'))?.gloss).toBe('love');
  // The lookup above returns from the file without waiting for the copy into the store, which goes
  // on in the background in idle moments. Hence the polling, for up to 20 seconds.
  await vi.waitUntil(isStrongsLexiconIndexed, 20_000);
  expect(await sqliteGetStrongsEntry('G0026')).toMatchObject({ gloss: 'love' });

  // True needs both conditions: the file was loaded in this run, and the store is now complete.
  expect(await releaseStrongsLexiconMemoryIfIndexed()).toBe(true);
  clearStrongsEntryCache();
  // Emptied in place, because a new array would no longer be the one that serveBibleFiles
  // returned. From here it would show a request for the lexicon or its version.
  asked.length = 0;
  expect((await lookupStrongsEntry('G3056'))?.word).toBe('λόγος');
  expect(asked).toEqual([]);
});

// toEqual compares whole lists, so each row fixes the order and also what must not appear. "26" is
// tried as G26 and H26, and only the Greek number is expected back.
test.each([
  ['love', ['G0026', 'H0157']],
  // "Asking" only has it.
  ['king', ['G0935', 'G0154']],
  ['kindn', ['H2617']],
  ['Kings', ['G0935']],
  ['basil', ['G0935']],
  ['로고', ['G3056']],
  ['λογ', ['G3056']],
  ['3056', ['G3056']],
  ['26', ['G0026']],
  ['사랑', ['G0026', 'H0157']],
  ['logos', ['G3056']],
  ['λόγος', ['G3056']],
  ['ΛΟΓΟΣ', ['G3056']],
  ['אהב', ['H0157']],
  ['로고스', ['G3056']],
  ['엑클레시아', ['G1577']],
  ['hyios', ['G5207']],
  // Sermons speak of the kindness, hardly ever of the man.
  ['hesed', ['H2617', 'H2618']],
  ['H157', ['H0157']],
  ['G9999', []],
  ['(', []],
  // Some works divide a number; its letters spell no word.
  ['H430a', []],
  ['G26 agape', ['G0026']],
])('a search for "%s" puts the best entry first', async (query, numbers) =>
  expect((await searchStrongsEntries(query)).map(({ strong }) => strong)).toEqual(numbers),
);

// "love" has no Hangul and returns before any gloss is read. The two Korean common words must not
// pass for names.
test('only a name has an English one', async () => {
  expect(await Promise.all(['므두셀라', '왕', '사랑', 'love'].map(englishNamesOf))).toEqual([
    ['Methuselah'],
    [],
    [],
    [],
  ]);
});

test('evidence holds only single verses that have the number, and none for a term that merely resembles an entry', async () => {
  // Verse 10 has the number too, but appears only as context of the one occurrence expected. Verse
  // 12 doesn't appear at all.
  expect((await gatherBundledDictionaryEvidence('아가페', 'en'))?.occurrences).toEqual([
    { reference: 'John 15:9', originalForm: 'w9', morphology: 'N', context: 'John 15:9 w9\nJohn 15:10 w10' },
  ]);
  expect((await gatherBundledDictionaryEvidence('왕'))?.strong).toBe('G0935');
  expect(await gatherBundledDictionaryEvidence('lover')).toBeUndefined();
  // The signal is aborted before the call, which must reject and not resolve to undefined as it
  // does for an unknown term.
  await expect(gatherBundledDictionaryEvidence('G26', 'ko', AbortSignal.abort())).rejects.toMatchObject({
    name: 'AbortError',
  });
});

test("the user's dictionary is read by its headword, and one without a gloss keeps ours", async () => {
  expect(await resolveKoreanGloss('G26')).toEqual({ glossKo: '사랑', definitionKo: '내어 주는 사랑', source: 'db' });
  expect(await resolveKoreanGloss('G3056', null, 'word')).toMatchObject({ glossKo: '말씀', source: 'heuristic' });
  // Half in Korean it would say less than the English.
  expect(await resolveKoreanGloss('G3056', null, 'work with')).toMatchObject({ glossKo: null });

  // Nine entries, G1 to G9, merely mention G26 in their bodies. They come first, so a lookup by
  // text and not by headword would find one of them.
  const mentions = Array.from({ length: 9 }, (_, at) => ({ headword: `G${at + 1}`, body: 'G26 G0026' }));
  await moduleDbInsertDictionaryBatch('my-strongs', [
    ...mentions,
    { headword: 'G26', body: '내 사전의 풀이' },
    { headword: 'G0935', body: '임금' },
  ]);
  // The same id goes into the resource and later into the trash calls, which is how trashing
  // reaches the linked dictionary.
  const moduleId = createModuleId();
  await sqliteUpsertResource({
    code: 'my-strongs',
    title: 'Mine',
    category: 'dictionary',
    module_id: moduleId,
    install_mode: 'import_only',
  });
  // The spaces around the code must not stop it from matching the resource, and of the Windows
  // path only the file name is shown later.
  await linkStrongsDictionaryModule(' my-strongs ', 'korean', 'C:\\dict\\strongs_ko.kvmodule');
  // The dictionary writes G26 and G0935, the queries ask for G0026 and G935, so both directions of
  // zero padding are covered.
  expect(await resolveKoreanGloss('G0026')).toMatchObject({ glossKo: '사랑', definitionKo: '내 사전의 풀이' });
  expect((await resolveKoreanGloss('G935')).definitionKo).toBe('임금');
  expect(await describeLinkedStrongsDictionary('korean')).toBe('strongs_ko.kvmodule');
  expect(await describeLinkedStrongsDictionary('english')).toBeNull();

  // Trashing only suspends the link: after the restore below, the user's text answers again
  // without linking anew.
  await markModuleTrashed(moduleId);
  expect((await resolveKoreanGloss('G935')).definitionKo).not.toBe('임금');
  expect(await describeLinkedStrongsDictionary('korean')).toBeNull();
  await unmarkModuleTrashed(moduleId);
  expect((await resolveKoreanGloss('G935')).definitionKo).toBe('임금');
});
