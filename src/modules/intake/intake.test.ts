/*
 * Checks the import helpers through the public index of the modules: the report on a Bible's
 * structure, the merging of content, codes and titles from file names, and the recognition of
 * chapter folders and of Korean. The Bibles are built from the table of verse counts, so a
 * complete one follows that table. Each test builds its own and can change it freely.
 */
import { expect, test } from 'vitest';
import { BIBLE_BOOK_VERSE_COUNTS } from '../../scripture/references';
import * as modules from '..';

/**
 * Verses run from 1 to the count; their text is mere filler.
 */
const chapterOf = (chapter: number, count: number) => ({
  chapter,
  verses: Array.from({ length: count }, (_, i) => ({ verse: i + 1, text: 'a' })),
});
const wholeBible = () =>
  Object.fromEntries(
    [...BIBLE_BOOK_VERSE_COUNTS].map(([book, counts]) => [book, counts.map((count, i) => chapterOf(i + 1, count))]),
  );

test('a whole Bible is complete in the Korean and in the English division of its chapters', () => {
  const books = wholeBible();
  expect(modules.validateBibleBundleStructure({ books })).toMatchObject({
    structureStatus: 'complete',
    completenessPercent: 100,
    warnings: [],
  });
  // Index 12 is chapter 13. With 14 verses there and 14 in 요한삼서 the books follow the other
  // accepted division, so the status must not change.
  books.고린도후서?.splice(12, 1, chapterOf(13, 14));
  books.요한삼서 = [chapterOf(1, 14)];
  expect(modules.validateBibleBundleStructure({ books }).structureStatus).toBe('complete');
});

test('names what a Bible lacks', () => {
  // Ruth comes back under its English name and without chapter 3. The 65 other books, Ruth and the
  // unknown Tobit make 67 found. Ruth is expected at index 7, its place in the Bible, though it is
  // the second key given.
  const { 룻기 = [], ...others } = wholeBible();
  const validation = modules.validateBibleBundleStructure({
    books: { Tobit: [chapterOf(1, 2)], Ruth: 룻기.filter(({ chapter }) => chapter !== 3), ...others },
  });
  expect(validation).toMatchObject({ structureStatus: 'partial', unrecognizedBooks: ['Tobit'], booksFound: 67 });
  expect(validation.books[7]).toMatchObject({
    rawName: 'Ruth',
    missingChapters: [3],
    chapterIssues: [{ chapter: 3, versesFound: 0 }],
  });
  expect(modules.booksLackingChapters(validation).map(({ rawName }) => rawName)).toEqual(['Ruth']);
  // Both books have all their chapters. 룻기 has 74 of its 85 verses and is reported; 마태복음, only 3
  // short of 1071, is not.
  const cutOff = modules.validateBibleBookSummaries([
    { book: '룻기', chapterCount: 4, verseCount: 74 },
    { book: '마태복음', chapterCount: 28, verseCount: 1068 },
  ]);
  expect(modules.booksLackingVerses(cutOff).map(({ rawName }) => rawName)).toEqual(['룻기']);
  // The percentage is measured against the books that were found, not against all 66.
  const bibleValidation = modules.validateBibleBookSummaries([{ book: '시편', chapterCount: 1, verseCount: 176 }]);
  expect([bibleValidation.structureStatus, modules.summarizeBibleValidation({ bibleValidation })]).toEqual([
    'minimal',
    '책 1/66권 · 구절 176개 (그 책들의 7.1%)',
  ]);
});

test('merges what a source holds twice, and refuses a locked kind without content', () => {
  // The first body equals the second once its tags are gone, so two bodies remain, under the first
  // spelling of the headword.
  const dictionaryEntries = ['<b>one</b>', 'one', 'two'].map((body, i) => ({ headword: i ? 'ABEL' : 'Abel', body }));
  expect(
    modules.normalizeImportedModuleContent({ category: 'encyclopedia', dictionaryEntries }, 'dictionary', 'T'),
  ).toMatchObject({
    category: 'dictionary',
    dictionaryEntries: [{ headword: 'Abel', body: 'one\n\ntwo' }],
    bundle: { versionName: 'T' },
  });
  // "Gen" and "창" name one book, so all three rows meet in one verse. The repeated A isn't noted
  // as joined, only B is.
  const bible = {
    category: 'bible',
    verses: ['A', 'A', 'B'].map((text, i) => ({ book: i ? '창' : 'Gen', chapter: 1, verse: 1, text })),
  };
  expect(modules.normalizeImportedModuleContent(bible, 'dictionary', 'T')).toMatchObject({
    verses: [{ book: '창세기', chapter: 1, verse: 1, text: 'A A B' }],
    leftOut: [{ reason: 'joined', count: 1, examples: ['창세기 1:1 B'] }],
  });
  expect(() => modules.normalizeImportedModuleContent(bible, 'dictionary', 'T', { lockCategory: true })).toThrow(
    '사전으로 변환할',
  );
});

// The decomposed name must be composed before the lookup, and its exact match must beat the
// shorter 공동번역. 개역 is only part of a known name and takes the first that contains it. For 가나 the
// hash is 44032 * 31 + 45208 = 1410200, which is u848 in base 36.
test.each([
  ['새번역.txt', 'knt'],
  ['공동번역개정.txt'.normalize('NFD'), 'kcb-rev'],
  ['C:\\성경\\개역.txt', 'krv'],
  ['가나.txt', 'ko-u848'],
  ['My Bible (2020).json', 'my-bible-2020'],
])('%s is given the code %s', (name, code) => expect(modules.suggestImportCode(name)).toBe(code));

// Only known inner endings are cut, so the dot in "Dr. Kim" stays. In a list of files just the
// last one loses its ending.
test.each([
  ['krvms.bbl.mybible', 'krvms'],
  ['my_ckb.osis.xml', 'my ckb'],
  ['Dr. Kim.json', 'Dr. Kim'],
  ['2 files: 01창세기.txt, 02출애굽기.txt', '01창세기.txt, 02출애굽기'],
])('%s is called %s', (name, title) => expect(modules.titleFromFileName(name)).toBe(title));

test('knows folders of chapters, and Korean', () => {
  // The picture isn't counted, and chapter 151 is past the limit: 2 of 3 texts fit, a share of
  // 0.67.
  expect(modules.detectTxtBibleFolderProfile(['창1.txt', '시119.txt', '창151.txt', 'a.png'])).toMatchObject({
    matchedFiles: 2,
    totalFiles: 3,
    confidence: 'medium',
  });
  expect(modules.extractBookChapterFromFileName('a/표준새번역_시119.txt')).toEqual({ book: '시편', chapter: 119 });
  // Without its chapter, each file of a folder would be stored as the first one.
  for (const name of ['시편_119.txt', '19_시편_119편.txt', '19-시편-119.txt', '19시편119.txt', '시 119편.txt'])
    expect(modules.extractBookChapterFromFileName(name)).toEqual({ book: '시편', chapter: 119 });
  for (const name of ['KJV - Psalms 119.txt', '개역개정-시편-119.txt'])
    expect(modules.extractBookChapterFromFileName(name)).toEqual({ book: '시편', chapter: 119 });
  for (const name of ['63_2_John_1.txt', '요한이서 1-2장.txt'])
    expect(modules.extractBookChapterFromFileName(name)).toEqual({ book: '요한이서', chapter: 1 });
  // One clue for each step of the guess, in the order of the steps. In the third, 3 of 6 letters
  // are Hangul, far above the limit of 0.08.
  const clues = [
    { folderLabel: '개역개정' },
    { fileNames: ['내 책'] },
    { title: 'a', sampleText: '태초에 God' },
    { sampleText: 'God' },
  ];
  expect(clues.map((each) => modules.guessModuleLanguage(each)?.reason)).toEqual([
    'korean_translation_title',
    'hangul_in_path',
    'hangul_in_content',
    undefined,
  ]);
});
