import { existsSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { formatPassageVerseLines, renderBibleVerseLinesHtml } from '../../scripture';
import type { BibleBundle } from '../../scripture/references';
import { builtData } from '../../scripture/testing';
import { normalizeSermonMainText } from '../text/aiRepair';
import { contentAsText } from '../text/plainText';
import { paragraphizeTaggedManuscript } from '../text/taggedManuscript';
import { renderManuscriptText, renderSermonContentHtml } from './manuscriptHtml';

const opened = (content: string) => renderSermonContentHtml({ content });
const answered = (text: string) => renderManuscriptText(paragraphizeTaggedManuscript(normalizeSermonMainText(text)));

/** Each block as "kind: text". */
function blocksOf(html: string): string[] {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  return [...body.children].map(
    (each) => `${/sermon-(?:bible-)?(\w+)/.exec(each.className)?.[1]}: ${each.textContent}`,
  );
}

test.each([
  ['[본문] 요 3:16 [제목] 사랑', ['tag: [본문]', 'body: 요 3:16', 'tag: [제목]', 'body: 사랑']],
  [
    '서론 처음 본론 가운데 결론 (Conclusion) 끝',
    ['section: 서론', 'body: 처음', 'section: 본론', 'body: 가운데', 'section: 결론 (Conclusion)', 'body: 끝'],
  ],
  [
    '서론\n로마서의 서론 부분과 결론 부분입니다.\n결론\n끝',
    ['section: 서론', 'body: 로마서의 서론 부분과 결론 부분입니다.', 'section: 결론', 'body: 끝'],
  ],
  ['봅시다. 2대지 믿음\n제 II 대지: 소망', ['body: 봅시다.', 'point: 2대지 믿음', 'point: 제 II 대지: 소망']],
  [
    '봅시다. II. 소망\nB.Big Idea (중심) 사랑입니다.',
    ['body: 봅시다.', 'point: II. 소망', 'subheading: B.Big Idea (중심)', 'body: 사랑입니다.'],
  ],
  [
    'A. Text\n토머스 A. 에디슨과\nB. Theology\n존 C. 맥스웰은',
    ['subheading: A. Text', 'body: 토머스 A. 에디슨과', 'subheading: B. Theology', 'body: 존 C. 맥스웰은'],
  ],
  ['토머스 A. 에디슨은', ['body: 토머스 A. 에디슨은']],
  ['둘입니다. A. 믿음 B. 소망', ['body: 둘입니다.', 'subheading: A. 믿음', 'subheading: B. 소망']],
  ['셋입니다. 1. 믿음 2. 소망', ['body: 셋입니다.', 'numbered: 1. 믿음', 'numbered: 2. 소망']],
  ['• 하나. 둘. 셋. 넷.\n• 다섯.', ['body: • 하나. 둘. 셋. 넷.', 'body: • 다섯.']],
  ['[예화]\n등대지기\n끝\n[예화]', ['illustration: [예화]등대지기', 'body: 끝', 'illustration: [예화]']],
  [
    '[찬송가] 새찬송가 305장 - X 추천이유: Y 찬양 CCM - Z',
    ['tag: [찬송가]', 'hymn: 새찬송가 305장 - X추천이유: Y', 'hymn: 찬양 CCM - Z'],
  ],
  [
    '[찬송가]\nHymn 305 - X\nWhy this song: Y\nPraise CCM - Z',
    ['tag: [찬송가]', 'hymn: Hymn 305 - XWhy this song: Y', 'hymn: Praise CCM - Z'],
  ],
  ['하나. 둘. 셋. 12 제자가 왔다. 다섯.\n여섯.', ['body: 하나. 둘. 셋. 12 제자가 왔다.', 'body: 다섯.', 'body: 여섯.']],
])('the answer %j is laid out', (text, expected) => expect(blocksOf(answered(text))).toEqual(expected));

test.each([
  ['1태초에 하나님이\n2땅이 혼돈하고\n3\n빛이 있으라', ['01 태초에 하나님이', '02 땅이 혼돈하고', '03 빛이 있으라']],
  ['1 In the beginning 2 the earth was', ['01 In the beginning', '02 the earth was']],
  ['1 Peter, an apostle\n2 Elect', ['01 Peter, an apostle', '02 Elect']],
])('the passage %j has its verses', (text, verses) =>
  expect(blocksOf(renderBibleVerseLinesHtml(text))).toEqual(verses.map((verse) => `verse: ${verse}`)),
);

test.each([
  '예수님은 12 제자와 3 년 동안 다니셨습니다.',
  '1-3절 부르심\n4-6절 응답',
  '1차 전도여행\n2차 전도여행',
  '1st journey\n2nd journey',
  '1 Corinthians 13 speaks of love.',
  'C. S. 루이스와 존 F. 케네디는 같은 날 떠났습니다.',
  'v. 16 tells of his love.\nV. 17 tells why he came.',
  'Think of what he did. Then go. So must I. Amen',
  'It began in AD 33. The church grew.\nB.C. 588 was the end.',
  '2024. 5. 12. 주일',
  '결론적으로 말하면 사랑입니다.\n적용하면 이렇습니다.\n이 설교의 결론 부분입니다.',
  '존 번연은 <천로역정>에서 (p. 45) a < b, C:\\new 라고 썼습니다.',
  '하나. 둘. 셋. 12 제자가 왔다. 다섯.',
  '오늘 [본문]에서 [본회퍼, p. 45] 읽습니다.',
])('%j stays prose', (text) => {
  expect(blocksOf(opened(text))).toEqual(text.split('\n').map((line) => `body: ${line}`));
});

test('what is HTML opens letter for letter', () => {
  const html =
    '<!-- halvenmoor-bible-passage:start --><p>본문</p><!-- halvenmoor-bible-passage:end --><p>믿음의 <b>길</b>  (p. 45) &lt;천로역정&gt;</p>' +
    '<ul><li><a href="https://a.example">하나</a></li></ul><p><img src="data:image/png;base64,AAAA"/></p><p>1<b>태초에</b></p><p>2땅이</p>' +
    '<p>끝 [Page 12].</p><p>[설교전문]</p>';
  expect(opened(html)).toBe(html);
});

test('a passage keeps its title and its labels, and an outline is no passage', () => {
  expect(formatPassageVerseLines('다윗의 시\n(1) 여호와는\n나의 목자\n2. 그가')).toBe(
    '다윗의 시\n01 여호와는 나의 목자\n02 그가',
  );
  expect(renderBibleVerseLinesHtml('3:16 For 1)God')).toMatch(/>3:16 <.*For <sup[^>]*>1\)<\/sup>God/);
  expect(renderBibleVerseLinesHtml('1. 첫째, 믿음\n2. 둘째, 소망')).toBe('');
});

/** Verse numbers gain a zero, and a number glued to its word a blank. */
const wordsOf = (text: string) => text.match(/\p{L}+|[1-9]\d*/gu)?.join(' ');

function expectEveryWordKept(texts: readonly string[]): void {
  expect(texts.length).toBeGreaterThan(1000);
  const changed = texts.filter((text) => {
    const html = opened(text);
    return wordsOf(contentAsText(html)) !== wordsOf(text) || opened(html) !== html;
  });
  expect(changed.slice(0, 3)).toEqual([]);
}

const DICTIONARIES = '../shared/data/OpenChristianData/open-christian-data/data/reference';
const SLOW = 300_000;

test.skipIf(!existsSync(DICTIONARIES)).each(['eastons', 'smiths'])(
  'no article of %s loses a word as a manuscript (needs the shared data)',
  (name) => {
    const { data } = JSON.parse(readFileSync(`${DICTIONARIES}/${name}-bible-dictionary.json`, 'utf8'));
    expectEveryWordKept(data.map((entry: { definition_blocks: string[] }) => entry.definition_blocks.join('\n\n')));
  },
  SLOW,
);

test.each(['krv', 'kjv', 'sblgnt wlc'])(
  'no chapter of %s loses a word as a manuscript',
  (codes) => {
    const bibles = codes.split(' ').map((code): BibleBundle => builtData(`bible/${code}/bible`));
    const chapters = bibles.flatMap(({ books }) => Object.values(books).flat());
    expectEveryWordKept(chapters.map(({ verses }) => verses.map(({ verse, text }) => `${verse} ${text}`).join('\n')));
  },
  SLOW,
);
