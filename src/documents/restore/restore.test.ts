import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import type { BibleBundle } from '../../scripture/references';
import { formatReadableBody } from '../cleanup';
import {
  extractOcrCorrectionPairs,
  LocalOcrAutoRestoreEngine,
  normalizePdfOcrImportedProse,
  runPdfOcrCorrectionBatch,
} from '.';
import type { BookKnowledge } from './restoreState';

const PATHS = {
  native: (text: string, known?: BookKnowledge) => normalizePdfOcrImportedProse(text, known),
  restored: (text: string, known?: BookKnowledge) =>
    normalizePdfOcrImportedProse(new LocalOcrAutoRestoreEngine(known).restoreRawText(text).text, known),
};

test.each(Object.entries(PATHS))('good Korean stays as it is on the %s path', (_, clean) => {
  const { books }: BibleBundle = JSON.parse(readFileSync('public/bible/krv/bible.json', 'utf8'));
  const verses = Object.values(books)
    .flatMap((chapters) => chapters.flatMap((chapter) => chapter.verses.map(({ text }) => text)))
    .filter((_, index) => index % 20 === 0);
  const wordsOf = (text: string) => text.match(/[가-힣]+/g)?.join(' ');
  const changed = verses.filter((verse) => wordsOf(clean(verse)) !== wordsOf(verse));
  expect(changed.length / verses.length).toBeLessThan(0.005);
});

test.each<[string, string, BookKnowledge?]>([
  ['Intro-\nducing the law of 3.5 cubits', 'Introducing the law of 3.5 cubits'],
  [
    '우리가 예루\n살렘에 가서\n제사를 드렸다',
    '우리가 예루살렘에 가서 제사를 드렸다',
    { words: new Set(['예루살렘에']) },
  ],
  ['우리가 모두\n성전으로 올라갔\n습니다', '우리가 모두 성전으로 올라갔습니다'],
  ['하□님의 말씀', '하나님의 말씀'],
  ['데비안은이래로여러리더가있었고모두가맡았다', '데비안은이래로여러리더가있었고모두가맡았다'],
  ['<서론> 오늘 본문은 <요 3:16>입니다', '<서론> 오늘 본문은 <요 3:16>입니다'],
  ['만일 x<5 이면 <b>참</b>이다', '만일 x<5 이면 참이다'],
  ['3*4는 12이고 5*6', '3*4는 12이고 5*6'],
  ['예수은 예수님은', '예수님은 예수님은', { corrections: new Map([['예수', '예수님']]) }],
])('%j is stored as %j', (text, expected, known) => {
  for (const clean of Object.values(PATHS))
    expect(formatReadableBody(clean(text, known), known?.corrections)).toBe(expected);
});

test('the engine tells what it did, and what a weak strength refused', () => {
  const engine = new LocalOcrAutoRestoreEngine();
  expect(engine.restoreRawText('머리말\r\n본문은 요 3:16 이다.')).toMatchObject({
    text: '머리말\n\n본문은 요 3:16 이다.',
    qualityScore: 84,
    bibleReferences: ['요 3:16'],
    logs: [{ reason: 'section_heading_boundary' }],
  });
  expect(engine.restoreRawText('太初有\n道', 'weak')).toMatchObject({
    text: '太初有道',
    confidence: 1,
    candidateLogs: [{ applied: false }],
  });
  expect(engine.restoreRawText('')).toMatchObject({ text: '', qualityScore: 0, languageFamily: 'mixed' });
});

test('only the Korean clean-up guesses where no damage shows; the rules start again from what was read', async () => {
  const pages = [{ pageNumber: 1, originalText: '처음 읽은 글', body: '많은 사람 들이 왔다' }];
  const run = async (mode: 'korean_grammar' | 'reapply_rules') =>
    (await runPdfOcrCorrectionBatch(pages, [0, 7], { mode, onProgress() {} })).get(0)?.body;
  expect(normalizePdfOcrImportedProse('많은 사람 들이 왔다')).toBe('많은 사람 들이 왔다');
  expect(await run('korean_grammar')).toBe('많은 사람들이 왔다');
  expect(await run('reapply_rules')).toBe('처음 읽은 글');
});

test.each([
  ['하나닝의 말씀', '하나님의 말씀', []],
  ['그 애슈 말씀', '그 예수 말씀', [{ original: '애슈', corrected: '예수' }]],
  ['이책은', '이 책은', [{ original: '이책은', corrected: '이 책은' }]],
])('from %s to %s teaches %j', (read, mended, pairs) => expect(extractOcrCorrectionPairs(read, mended)).toEqual(pairs));
