// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { buildBibleBundleFromRows, findBundleChapter, normalizeBibleBundle } from './bibleBundles';

const chapter = (number: number | string, ...texts: (string | null)[]) => ({
  chapter: number,
  verses: texts.map((text, index) => ({ verse: index + 1, text })),
});

describe('a normalised bundle', () => {
  it('holds the canonical books in their order, however the file names them', () => {
    const { books } = normalizeBibleBundle({
      books: {
        Exodus: [chapter(1, 'names')],
        Gen: [chapter(2, 'finished'), chapter('1', 'beginning')],
        창: [chapter(3, 'serpent')],
        1: [chapter(4, 'Cain')],
        Tobit: [chapter(1, 'Tobit')],
        Judith: [chapter(1, 'Judith')],
        constructor: [chapter(1, 'no book')],
      },
    });
    expect(Object.keys(books)).toEqual(['창세기', '출애굽기']);
    expect(books.창세기?.map((entry) => [entry.chapter, entry.verses[0]?.text])).toEqual([
      [1, 'beginning'],
      [2, 'finished'],
      [3, 'serpent'],
      [4, 'Cain'],
    ]);
  });

  it('keeps each verse once and nothing without a number or a text', () => {
    const { books } = normalizeBibleBundle({
      books: {
        창세기: [
          {
            chapter: 1,
            verses: [
              { verse: 2, text: 'A B' },
              { verse: '2', text: 'B' },
              { verse: 1, text: 'A' },
              { verse: 1, text: 'A' },
              { verse: 1, text: 'C' },
              { verse: -1, text: 'D' },
              { verse: 'x', text: 'E' },
              { verse: 3, text: ' <br> ' },
            ],
          },
          chapter(0, 'F'),
          chapter(2, '', null),
        ],
      },
    });
    expect(books).toEqual({
      창세기: [
        {
          chapter: 1,
          verses: [
            { verse: 1, text: 'A C' },
            { verse: 2, text: 'A B' },
          ],
        },
      ],
    });
  });

  it.each([
    [{ versionName: ' ', copyright: '' }, ['User Import', 'User Import', 'User Import']],
    [{ versionName: ' KRV ', source: 'Wikisource' }, ['KRV', 'Wikisource', 'KRV']],
  ])('always names itself, its source and its credit: %j', (header, [versionName, source, copyright]) => {
    expect(normalizeBibleBundle(header)).toEqual({ versionName, source, copyright, books: {} });
  });
});

it('builds a bundle from the verse rows of an importer', () => {
  const bundle = buildBibleBundleFromRows(
    [
      { book: 'Gen', chapter: 2, verse: 1, text: ' A ' },
      { book: '창세기', chapter: '2', verse: 2, text: 'B' },
      { book: 'Gen', chapter: '2', verse: 1, text: 'A' },
      { book: '', chapter: 1, verse: 1, text: 'no book' },
    ],
    'Mine',
    'JSON Import',
  );
  const verses = [
    { verse: 1, text: 'A' },
    { verse: 2, text: 'B' },
  ];
  expect(bundle).toEqual({
    versionName: 'Mine',
    source: 'JSON Import',
    copyright: 'User Import',
    books: { 창세기: [{ chapter: 2, verses }] },
  });
});

it.each(['창세기', '창', 'Genesis'])('finds a chapter under the book name %s', (name) => {
  const books = {
    출애굽기: [{ chapter: 3, verses: [{ verse: 1, text: 'bush' }] }],
    [name]: [
      { chapter: 2, verses: [] },
      { chapter: 3, verses: [{ verse: 1, text: 'serpent' }] },
    ],
  };
  expect(findBundleChapter({ books }, 'Gen', 3)?.verses[0]?.text).toBe('serpent');
  expect(findBundleChapter({ books }, 'Gen', 2)).toBeNull();
  expect(findBundleChapter({ books }, 'constructor', 3)).toBeNull();
});
