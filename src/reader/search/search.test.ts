import { beforeEach, describe, expect, test, vi } from 'vitest';
import { analyzeNaturalSearchIntent } from '../../documents/engine';
import { getBibleTranslationBundle } from '../../scripture';
import {
  initBrowserSqlite,
  moduleDbClearAll,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbInsertDictionaryBatch,
  moduleDbPutBundle,
  sqliteDocumentLibrarySaveDoc,
} from '../../storage';
import { searchDictionaryModulesByIntent } from './dictionarySearch';
import { searchEncyclopediaResources } from './encyclopediaSearch';
import { excerptAroundMatch } from './excerpt';
import { buildPersonProfile, parseEventRefs, referenceCoversVerse } from './personProfile';
import { collectScriptureRefs } from './scriptureRefs';

vi.mock('../../scripture', async (original) => ({
  ...(await original<typeof import('../../scripture')>()),
  getBibleTranslationBundle: vi.fn(async () => null),
}));

async function addModule(code: string, category: string, entries: Record<string, string>) {
  await moduleDbPutBundle(code, category, { entries: {} });
  const rows = Object.entries(entries).map(([headword, body]) => ({ headword, body }));
  await moduleDbInsertDictionaryBatch(code, rows);
  await moduleDbEnsureDictionarySearchIndex(code);
}

beforeEach(async () => {
  await moduleDbClearAll();
  await initBrowserSqlite();
});

const NAMES = new Map([
  ['words', '낱말 사전'],
  ['people', '인물 백과'],
  ['pdfdoc:book', '성경 핸드북'],
]);

test('a dictionary answers a question, the entry about it first', async () => {
  await addModule('words', 'dictionary', {
    출애굽: '모세 때에 애굽에서 나온 일',
    모세: '이스라엘을 애굽에서 이끌어 낸 사람',
    사랑: '오래 참고 온유하며 시기하지 않는 것',
    '사랑, 첫째': '사랑',
  });
  const hits = await searchDictionaryModulesByIntent('모세는 누구인가요?', ['words'], NAMES);
  expect(hits.map(({ headword }) => headword)).toEqual(['모세', '출애굽']);
  expect(hits[0]).toMatchObject({ code: 'words', name: '낱말 사전' });
  expect(await searchDictionaryModulesByIntent('모세 NOT 이스라엘', ['words'], NAMES)).toMatchObject([
    { headword: '출애굽' },
  ]);
  const ofOneWord = await searchDictionaryModulesByIntent('사랑', ['words'], NAMES);
  expect(ofOneWord.map(({ headword }) => headword)).toEqual(['사랑', '사랑, 첫째']);
});

test('a plural finds the entry of its singular first, in a dictionary and in an encyclopedia', async () => {
  await addModule('words', 'dictionary', {
    Zebedee: 'His sons became disciples, and their churches honoured them.',
    Disciple: 'A learner.',
    Church: 'The assembly.',
  });
  for (const search of [searchDictionaryModulesByIntent, searchEncyclopediaResources])
    for (const [query, ...headwords] of [
      ['disciples', 'Disciple', 'Zebedee'],
      ['What are churches?', 'Church', 'Zebedee'],
    ] as const)
      expect((await search(query, ['words'], NAMES)).map(({ headword }) => headword)).toEqual(headwords);
});

test('the Korean name of a book finds the English article on it', async () => {
  await addModule('words', 'dictionary', { 'Romans, Epistle to the': 'Written at Corinth.', Corinth: 'A city.' });
  const hits = await searchDictionaryModulesByIntent('로마서', ['words'], NAMES);
  expect(hits.map(({ headword }) => headword)).toEqual(['Romans, Epistle to the']);
});

test('the Korean name of a person finds the English article, in a dictionary and in an encyclopedia', async () => {
  await addModule('words', 'dictionary', { Elimelech: 'The husband of Naomi.', Naomi: 'My delight.' });
  for (const search of [searchDictionaryModulesByIntent, searchEncyclopediaResources])
    for (const query of ['나오미', '나오미는 누구인가요?'])
      expect((await search(query, ['words'], NAMES))[0]?.headword).toBe('Naomi');
});

test('either word for baptism finds the entries with the other', async () => {
  await addModule('words', 'dictionary', {
    요한: '세베대의 아들',
    '세례 요한': '광야에서 외친 선지자',
    침례: '물에 잠기는 예식',
  });
  for (const search of [searchDictionaryModulesByIntent, searchEncyclopediaResources])
    for (const [query, headword] of [
      ['침례 요한은 누구인가요?', '세례 요한'],
      ['세례', '침례'],
    ] as const)
      expect((await search(query, ['words'], NAMES))[0]?.headword).toBe(headword);
});

describe('an encyclopedia search', () => {
  beforeEach(async () => {
    await addModule('people', 'encyclopedia', {
      요한: '세베대의 아들 요한 (막 1:19; 요 21:20)',
      요한복음: '넷째 복음서인 요한복음의 개요',
    });
    await sqliteDocumentLibrarySaveDoc({ id: 'book', title: '성경 핸드북', categories: ['encyclopedia'] }, [
      { pageNumber: 1, body: '머리말' },
      { pageNumber: 7, body: '사도 요한은 밧모섬에서 계시를 보았다.' },
    ]);
  });

  test('finds articles and pages of books, but not words that only contain the name', async () => {
    const partial = vi.fn();
    const hits = await searchEncyclopediaResources('요한은 누구인가요?', ['people', 'pdfdoc:book'], NAMES, {
      onPartial: partial,
    });
    expect(hits.map(({ name, pageNumber }) => [name, pageNumber])).toEqual([
      ['인물 백과', undefined],
      ['성경 핸드북', 7],
    ]);
    expect(hits[0]).toMatchObject({ headword: '요한', scriptureRefs: ['막 1:19', '요 21:20'] });
    expect(partial.mock.calls.map(([found]) => found.length)).toEqual([1, 2]);
  });

  test('looks nowhere when nothing is chosen, and stops when it is no longer wanted', async () => {
    expect(await searchEncyclopediaResources('요한', [], NAMES)).toEqual([]);
    const signal = AbortSignal.abort();
    await expect(searchEncyclopediaResources('요한', ['people'], NAMES, { signal })).rejects.toThrow();
  });
});

describe('a person', () => {
  const verses = (book: string, chapter: number, texts: Record<number, string>) => ({
    [book]: [{ chapter, verses: Object.entries(texts).map(([verse, text]) => ({ verse: Number(verse), text })) }],
  });
  const bible = {
    versionName: '',
    source: '',
    copyright: '',
    books: {
      ...verses('사무엘상', 16, { 3: '다윗을 청하라', 4: '이새가 갔다', 9: '다윗이 왔다' }),
      ...verses('사사기', 6, { 11: '기드온이 밀을', 12: '타작하더니' }),
      ...verses('민수기', 26, { 33: '그 딸은 노아와' }),
      ...verses('히브리서', 11, { 7: '믿음으로 노아는', 32: '기드온과 다윗과' }),
    },
  };
  beforeEach(() => void vi.mocked(getBibleTranslationBundle).mockResolvedValue(bible));
  const profile = (query: string, hits: Parameters<typeof buildPersonProfile>[1] = []) =>
    buildPersonProfile(analyzeNaturalSearchIntent(query), hits);

  test('is shown with the chapters that name him and the pages that tell his story', async () => {
    const page = { code: 'pdfdoc:book', name: '핸드북', headword: '', score: 1, scriptureRefs: [], pageNumber: 7 };
    const david = await profile('David', [
      { ...page, snippet: '다윗이 골리앗과 싸웠다' },
      { ...page, snippet: '골리앗' },
    ]);
    expect(david).toMatchObject({ name: '다윗', curated: true, verseCount: 3, chapterCount: 2 });
    expect(david?.chapters[0]).toMatchObject({ ref: '사무엘상 16:3-9', verses: [3, 9], events: ['기름 부음을 받음'] });
    expect(david?.events.filter(({ pages }) => pages.length)).toMatchObject([
      { title: '골리앗을 이김', pages: [{ code: 'pdfdoc:book', pageNumber: 7, source: '핸드북' }] },
    ]);
  });

  test('is told apart from others of the same name', async () => {
    expect(await profile('노아')).toMatchObject({
      verseCount: 1,
      homonyms: [{ label: '슬로브핫의 딸 노아', refs: ['민수기 26:33'] }],
    });
  });

  test.each(['막달라 마리아는 누구인가요?', 'Who was Mary Magdalene?', '아리마대 요셉'])(
    'is not shown to who asks for another of that name: %s',
    async (query) => expect(await profile(query)).toBeNull(),
  );

  test('needs no entry of ours when the Bible names him more than once', async () => {
    expect(await profile('기드온은')).toMatchObject({ name: '기드온', curated: false, chapterCount: 2 });
    expect(await profile('이새')).toBeNull();
    expect(await profile('Gideon')).toBeNull();
  });

  test('has an English name for an English reader, also where a question is about a subject', async () => {
    const books = verses('히브리서', 11, { 1: '믿음은 바라는 것들의 실상이요', 3: '믿음으로 모든 세계가' });
    vi.mocked(getBibleTranslationBundle).mockResolvedValue({ ...bible, books });
    localStorage.setItem('halvenmoor_app_locale', 'en');
    expect(await profile('What does faith mean?')).toMatchObject({ name: 'Faith', curated: false, verseCount: 2 });
  });

  test('is found in a verse that a rule of the reader corrects', async () => {
    const storeRules = (...rules: object[]) => {
      const key = 'halvenmoor.correction_dictionary.v1';
      localStorage.setItem(key, JSON.stringify(rules));
      dispatchEvent(new StorageEvent('storage', { key }));
    };
    storeRules({ kind: 'replace', from: '타작하더니', to: '기드온은', scope: '개역한글' });
    expect(await profile('기드온')).toMatchObject({ verseCount: 3 });
    storeRules();
  });

  test('every passage of the built-in profiles exists', async () => {
    const { BIBLE_PERSON_PROFILES } = await import('./personProfiles');
    const refs = BIBLE_PERSON_PROFILES.flatMap(({ events }) => events.flatMap((event) => parseEventRefs(event.refs)));
    expect(refs.filter((ref) => !collectScriptureRefs('', [ref]).length)).toEqual([]);
  });
});

test.each([
  ['창세기', true],
  ['창세기 3', true],
  ['창세기 3:4', true],
  ['창세기 3:5', false],
  ['창세기 3:1-9', false],
  ['출애굽기', false],
])('%j covers Genesis 3:4: %j', (reference, covers) =>
  expect(referenceCoversVerse(reference, '창세기', 3, 4)).toBe(covers),
);

test('references with their book left out are completed', () =>
  expect(parseEventRefs('창세기 12:1-3, 7; 15:6')).toEqual(['창세기 12:1-3', '창세기 12:7', '창세기 15:6']));

test('the passages of a text are collected once each, the known ones first', () => {
  expect(collectScriptureRefs('사랑 (요 3:16; 롬 5:8) / 요 3:16 · 은혜', ['엡 2:8', ' '])).toEqual([
    '엡 2:8',
    '요 3:16',
    '롬 5:8',
  ]);
  expect(collectScriptureRefs('무리(약 3,000명), 약 1,200km, 약 3:1, 시 119:105,130')).toEqual([
    '약 3:1',
    '시 119:105,130',
  ]);
  expect(collectScriptureRefs(Array.from({ length: 10 }, (_, verse) => `창 1:${verse + 1}`).join('\n'))).toHaveLength(
    8,
  );
});

test('an excerpt shows the words around the term', () => {
  const text = `${'가'.repeat(10)}은혜${'나'.repeat(500)}`;
  expect(excerptAroundMatch(text, '은혜')).toBe(`${text.slice(0, 172)}…`);
  expect(excerptAroundMatch(text, '사랑')).toBe(`${text.slice(0, 220)}…`);
  expect(excerptAroundMatch(`${'다'.repeat(50)} 은혜`, '은혜')).toBe(`…${'다'.repeat(35)} 은혜`);
});
