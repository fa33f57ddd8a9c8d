/*
 * Checks how the text of a passage is found, labelled and put into a manuscript. Most Bible text
 * comes from a stubbed fetch in which both chapters lack verse 4 and each verse carries the code
 * it was asked under, so an expected text also shows which Bible answered. Edits, preferences and
 * an imported Bible are written to the app's own stores before the loaders read them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { refreshBibleRegistryIndex, writeSermonWritingBiblePreference } from '../../scripture';
import { parsePassageReference } from '../../scripture/references';
import { moduleDbInsertVersesBatch, sqliteUpsertResource } from '../../storage';
import '../feature';
import { addCorrectionRule } from '../../scripture/corrections';
import { saveVerseEdit } from '../edits/bibleTextOverrideStore';
import { writeRawOverrideRecords } from '../edits/editRecords';
import { letterEdit } from '../edits/verseEditAction';
import {
  buildPassageBlockHtml,
  insertPassageBlock,
  loadPassageTextForAnalysis,
  loadSermonWritingPassage,
} from './passageText';

const passageOf = (text: string) => {
  const passage = parsePassageReference(text);
  if (!passage) throw new Error(text);
  return passage;
};

beforeEach(() => {
  vi.stubGlobal('fetch', async (path: string) => {
    // The code is the third part of the path: "/a/krv/b" gives "krv 1" for verse 1.
    const code = path.split('/')[2];
    const verses = [1, 2, 3, 5].map((verse) => ({ verse, text: `${code} ${verse}` }));
    return Response.json({ books: { 로마서: [{ chapter: 8, verses }], 요한복음: [{ chapter: 5, verses }] } });
  });
});
// This puts back spies and globals, not stored data, so the test of edits empties its records
// itself.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('a passage comes as the user has corrected it, and says so', async () => {
  const place = { versionCode: 'krv', book: '로마서', chapter: 8, verse: 2 };
  await saveVerseEdit(place, 'krv 2', letterEdit(place, 'krv 2', '고친 절'));
  // The rule matches the edited wording, not the Bible's own, so the result shows that rules also
  // run over a user's edit.
  addCorrectionRule({ kind: 'replace', from: '고친 절', to: '바른 절', scope: '개역한글' });
  expect(await loadSermonWritingPassage(passageOf('롬 8:1-2'))).toEqual({
    bible_text: '1 krv 1\n2 바른 절',
    bible_verses: [
      { ref: '로마서 8:1', text: 'krv 1' },
      { ref: '로마서 8:2', text: '바른 절' },
    ],
    versionLabel: '개역한글 · 사용자 수정',
    userModified: true,
  });
  await writeRawOverrideRecords([]);
});

test('several ranges come whole or not at all', async () => {
  expect((await loadSermonWritingPassage(passageOf('롬 8:1-2, 5')))?.bible_verses).toHaveLength(3);
  // Verse 4 is missing, so 3-5 fails and takes verse 1 with it. The search answer below lacks it
  // too, so the fallback gives null as well.
  expect(await loadSermonWritingPassage(passageOf('롬 8:1, 3-5'))).toBeNull();
  const verses = [1, 3, 5].map((verse) => ({ num: `${verse}`, text: '절' }));
  vi.spyOn(api, 'searchBible').mockResolvedValueOnce({ data: { results: [{ version: '개역한글', verses }] } });
  expect(await loadPassageTextForAnalysis('롬 8:1, 3-5')).toBeNull();
});

// One passage without text, like John 6 here, leaves the whole list without any. Where undefined
// is expected, both comparisons below meet undefined.
test.each([
  ['롬 8:1-2; 요 5:3', ['로마서 8:1', '로마서 8:2', '요한복음 5:3']],
  ['요한복음 5:1; 로마서 8:1', ['요한복음 5:1', '로마서 8:1']],
  ['로마서 8장 2-3절 말씀', ['로마서 8:2', '로마서 8:3']],
  ['롬 8:1; 요 6:1', undefined],
  ['본문: 롬 8:1; 요 5:1', undefined],
])('the text of "%s" is that of each passage, or none', async (reference, refs) => {
  const found = await loadPassageTextForAnalysis(reference, { verifiedOnly: true });
  expect(found?.bible_verses.map(({ ref }) => ref)).toEqual(refs);
  expect(found?.bible_text.split('\n').length).toBe(refs?.length);
});

// Romans 8:3-5 is a single range, which the sermon loader takes without counting its verses. The
// verified study counts them, so the missing verse 4 fails in Romans but is allowed for in John 5.
test('a sermon takes a passage of which its Bible leaves a verse out; a verified study does not', async () => {
  const verified = { verifiedOnly: true };
  expect((await loadSermonWritingPassage(passageOf('롬 8:3-5'), verified))?.bible_text).toBe('3 krv 3\n5 krv 5');
  expect(await loadPassageTextForAnalysis('롬 8:3-5', verified)).toBeNull();
  // Old manuscripts don't have this one.
  expect((await loadPassageTextForAnalysis('요 5:3-5', verified))?.bible_text).toBe('3 krv 3\n5 krv 5');
});

test('the preferred Bible comes first; English falls back to English', async () => {
  // Its heading ends with the name in brackets.
  expect((await loadPassageTextForAnalysis('Romans 8:1', { language: 'en' }))?.versionLabel).toBe('KJV');
  writeSermonWritingBiblePreference({ source: 'bundled', id: 'gone', code: 'gone', title: 'x', language: 'ko' }, 'ko');
  expect((await loadPassageTextForAnalysis('롬 8:1'))?.versionLabel).toBe('개역한글');
  // With verifiedOnly the search ends at the chosen Bible, although the line above shows that
  // another one has the verse.
  expect(await loadPassageTextForAnalysis('롬 8:1', { verifiedOnly: true })).toBeNull();
  // Cancelling rejects instead of giving null, even when the text could be had without the search.
  await expect(loadPassageTextForAnalysis('롬 8:1', { signal: AbortSignal.abort() })).rejects.toThrow();
});

test("where the KJV may not be offered, the user's own English Bible stands in before a Korean one", async () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  await moduleDbInsertVersesBatch('my-web', [{ book: '로마서', chapter: 8, verse: 1, text: 'There is therefore' }]);
  await sqliteUpsertResource({
    code: 'my-web',
    title: 'World English Bible',
    category: 'bible',
    language_code: 'en',
    install_mode: 'import_only',
    source_provider: 'User Import',
  });
  // The index is rebuilt after both writes, so that the imported Bible is among those looked
  // through.
  await refreshBibleRegistryIndex({ force: true });
  expect(await loadSermonWritingPassage(passageOf('롬 8:1'), { locale: 'en' })).toMatchObject({
    bible_text: '1 There is therefore',
    versionLabel: 'World English Bible',
  });
});

/**
 * These marks must match those in passageText to the character. If they changed there, blocks in
 * saved manuscripts would no longer be found.
 */
const START = '<!-- halvenmoor-bible-passage:start -->';
const END = '<!-- halvenmoor-bible-passage:end -->';

// Only the first whole block is replaced. Without one, the new block goes in front of the trimmed
// text, parted from it by an empty paragraph unless there is no text.
test.each([
  ['', 'NEW'],
  [' <p>text</p> ', 'NEW<p><br></p><p>text</p>'],
  [`a${START}old${END}b${START}other${END}`, `aNEWb${START}other${END}`],
  // The first block lost its end: what the user wrote after it must not go with the second.
  [`${START}old<p>mine</p>${START}older${END}`, `${START}old<p>mine</p>NEW`],
])('inserts into %j', (manuscript, expected) => {
  expect(insertPassageBlock(manuscript, 'NEW')).toBe(expected);
});

test('names of imported Bibles cannot bring a script into the manuscript', () => {
  const block = buildPassageBlockHtml('로마서 8:1', '1 <그러므로> 이제', '본문', '<img onerror=alert(1)>');
  expect(block).toContain('본문 로마서 8:1 (&lt;img onerror=alert(1)&gt;)</h2>');
  expect(block).toContain('01 </span><span class="sermon-bible-verse__text">&lt;그러므로&gt; 이제</span></p>');
});
