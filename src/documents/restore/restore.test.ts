import { expect, test } from 'vitest';
import { type BibleBundle, KOREAN_BOOKS } from '../../scripture/references';
import { builtData } from '../../scripture/testing';
import { cleanImportedBodyText, type DictionaryBundle, formatReadableBody } from '../cleanup';
import { changedWords, LocalOcrAutoRestoreEngine, normalizePdfOcrImportedProse, runPdfOcrCorrectionBatch } from '.';
import { extractOcrCorrectionPairs } from './correctionPairs';
import type { BookKnowledge } from './restoreState';

const PATHS = {
  native: (text: string, known?: BookKnowledge) => normalizePdfOcrImportedProse(text, known),
  restored: (text: string, known?: BookKnowledge) =>
    normalizePdfOcrImportedProse(new LocalOcrAutoRestoreEngine(known).restoreRawText(text).text, known),
  shown: formatReadableBody,
  imported: cleanImportedBodyText,
};

const TYPED = [
  '은혜는 값싸지 않습니다 [본회퍼, p. 45]. 2024. 1. 1. 신년예배에서 "왜?라는" 물음과 제사, 성명, 우주만물을 다룹니다.',
  '대한예수교장로회총회교육자원부가 펴낸 <천로역정>과 <Mere Christianity>, <NIV 성경>, [예화](루이스의 글), `코드`.',
  'A<B 이고 C>D, x <y 이면 3*4와 5*6, 10l, 3|4, 1/2. (참고: 요 3 : 16 - 18) ■ 찬송 □ 기도 ① 감사',
  'Israelis of Goodwill wrote an Afterword, “quoted” by J R R Tolkien: svc.Insert, com.sun.Text ... (R.V., etc.).',
];

test.each(Object.entries(PATHS))('sound text keeps every word on the path "%s"', (_, clean) => {
  const { books }: BibleBundle = builtData('bible/krv/bible');
  const { entries }: DictionaryBundle = builtData('resources/dictionaries/easton');
  const chapters = Object.values(books).flatMap((chapters) =>
    chapters.map(({ verses }) => verses.map(({ text }) => text).join('\n\n')),
  );
  const bodies = Object.values(entries).map(({ body }) => body);
  const pages = [...TYPED, ...[...chapters, ...bodies].filter((_, index) => index % 15 === 1)];
  const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean);
  for (const page of pages) expect(wordsOf(clean(page))).toEqual(wordsOf(page));
});

test.each<[string, string, BookKnowledge?]>([
  ['Intro-\nducing the law of 3.5 cubits', 'Introducing the law of 3.5 cubits'],
  [
    '우리가 예루\n살렘에 가서\n제사를 드렸다',
    '우리가 예루살렘에 가서 제사를 드렸다',
    { words: new Set(['예루살렘에']) },
  ],
  ['우리가 모두\n성전으로 올라갔\n습니다', '우리가 모두 성전으로 올라갔습니다'],
  ['grace (Eph. 2:8–\n9) and faith', 'grace (Eph. 2:8–9) and faith'],
  ['하□님의 말씀', '하나님의 말씀'],
  ['데비안은이래로여러리더가있었고모두가맡았다', '데비안은이래로여러리더가있었고모두가맡았다'],
  ['<서론> 오늘 본문은 <요 3:16>입니다', '<서론> 오늘 본문은 <요 3:16>입니다'],
  [
    '하나닝은 우주만물의',
    '하나님은 우주만물의',
    { corrections: new Map(Object.entries({ 하나닝: '하나님', 주: '주님' })) },
  ],
])('%j is stored as %j', (text, expected, known) => {
  for (const clean of [PATHS.native, PATHS.restored]) expect(clean(text, known)).toBe(expected);
});

test('the engine tells what it did, and what a weak strength refused', () => {
  const engine = new LocalOcrAutoRestoreEngine();
  expect(engine.restoreRawText('머리말\r\n본문은 요 3:16 이다.')).toMatchObject({
    text: '머리말\n\n본문은 요 3:16 이다.',
    qualityScore: 84,
    bibleReferences: ['요 3:16'],
    logs: [{ reason: 'section_heading_boundary' }],
  });
  expect(engine.restoreRawText('Grace is free.\nSo says Dr.\nJ. I.\nPacker, etc.\nin his book.\na. One').text).toBe(
    'Grace is free.\n\nSo says Dr. J. I. Packer, etc. in his book.\n\na. One',
  );
  expect(engine.restoreRawText('太初有\n道', 'weak')).toMatchObject({
    text: '太初有道',
    confidence: 1,
    candidateLogs: [{ applied: false }],
  });
  expect(engine.restoreRawText('')).toMatchObject({ text: '', qualityScore: 0, languageFamily: 'mixed' });
});

test('only the Korean clean-up guesses where no damage shows; the rules start again from what was read', async () => {
  const pages = [{ pageNumber: 1, originalText: '처음 읽은 글', body: '많은 사람 들이 말씀 을 들으러 왔다' }];
  const run = async (mode: 'korean_grammar' | 'reapply_rules') =>
    (await runPdfOcrCorrectionBatch(pages, [0, 7], { mode, onProgress() {} })).get(0)?.body;
  expect(normalizePdfOcrImportedProse(pages[0]?.body ?? '')).toBe(pages[0]?.body);
  expect(await run('korean_grammar')).toBe('많은 사람들이 말씀을 들으러 왔다');
  expect(await run('reapply_rules')).toBe('처음 읽은 글');
});

test.each([
  '제사를 드리고 모아 여호와의 목전에 이르니 이는 그의 사랑하는 자요 그대로 된 것이니라',
  '에서가 가로되 내 주 에서에게 이 떼를 보내노니 백성이 다 들을 지나 황무한 들이 있는지라',
  '말씀하신대로 아니하나니 그 들은 말을 기록한바 너희가 이 일을 명하신대로 행할찌니라',
  '삼백년 전의 책이 한 권 남아 있는데, 그것은 하나의 커다란 이야기이다.',
])('the Korean clean-up leaves sound text in old spelling alone: %s', (text) =>
  expect(normalizePdfOcrImportedProse(text, { guessesEverywhere: true })).toBe(text),
);

test('the Korean clean-up takes no word for another because its particle stands apart', () =>
  expect(normalizePdfOcrImportedProse('고아 를 돕고 제사 를 드렸다', { guessesEverywhere: true })).toMatch(
    /^고아 ?를 돕고 제사 ?를 드렸다$/,
  ));

test('the Korean clean-up keeps names of books whole, and words before a comma, in a badly read text', () => {
  const clean = (text: string) => normalizePdfOcrImportedProse(text, { guessesEverywhere: true });
  for (const name of KOREAN_BOOKS.flatMap((book) => [`${book},`, `${book}는`, `${book}에서는`]))
    expect(clean(`성도 를 위해 ${name} 말씀 을 읽었다 .`)).toBe(`성도를 위해 ${name} 말씀을 읽었다.`);
  expect(clean('그 는 제사, 기도 를 드렸다')).toMatch(/^그는 제사, 기도 ?를 드렸다$/);
  expect(clean('안드레는 사랑하는 형제 를 찾았다. 이책은')).toBe('안드레는 사랑하는 형제를 찾았다. 이 책은');
});

test('each changed place is shown beside what it becomes, also where words were parted or joined', () => {
  expect(changedWords('이책은 많은 사람 들이 읽은 책 이다', '이 책은 많은 사람들이 읽은 책이다')).toEqual([
    { original: '이책은', corrected: '이 책은' },
    { original: '사람 들이', corrected: '사람들이' },
    { original: '책 이다', corrected: '책이다' },
  ]);
  expect(changedWords('같은 글', '같은\n\n글')).toEqual([]);
});

test.each([
  ['하나닝의 말씀', '하나님의 말씀', []],
  ['그 애슈 말씀', '그 예수 말씀', [{ original: '애슈', corrected: '예수' }]],
  ['이책은', '이 책은', [{ original: '이책은', corrected: '이 책은' }]],
])('from %s to %s teaches %j', (read, mended, pairs) => expect(extractOcrCorrectionPairs(read, mended)).toEqual(pairs));
