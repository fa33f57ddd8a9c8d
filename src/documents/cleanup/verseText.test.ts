// @vitest-environment node
import { expect, test } from 'vitest';
import { cleanImportedBodyText } from './importedBody';
import { markupToPlainTextKeepingStrongs } from './markup';
import { reflowNumberedVerseText } from './numberedVerses';
import { formatMergedVerseLines, mergeDuplicateVerseRows, mergeVersesByNumber } from './verseRows';
import { cleanVerseText } from './verseText';

test.each([
  ['one <p>two</p>\n<p class="x">three</p> four', 'one  two\n\nthree  four'],
  ['<ul><li>a</li><li>b</li></ul>', ' a\nb '],
  ['the L<small>ORD</small> <q>said</q>, so<br/>be it', 'the LORD  said, so\nbe it'],
  ['[예화](루이스의 글) `ebed 2 * 3', '[예화](루이스의 글) `ebed 2 * 3'],
  ['<NIV 성경>과 <Mere Christianity>, A<B 이고 C>D, x <y', '<NIV 성경>과 <Mere Christianity>, A<B 이고 C>D, x <y'],
  ['<hi rend="b">책</hi> <hebrew>אב</hebrew><lb/>.', ' 책   אב.'],
  ['&amp;lt; &quot;&#xC544;&#44032;&#x1F64F;&#0;', '< "아가🙏\uFFFD'],
  ['God&rsquo;s &ldquo;gift&#148;, 3:16&#150;18&hellip;', 'God’s “gift”, 3:16–18…'],
  ['beginning< g 07225 > God<wH430>', 'beginning<WG07225> God<WH430>'],
  ['<h2>Grace</h2><p>father<H2> <H3>Gift</H3>', ' Grace\n\nfather<WH2>  Gift '],
  ['3 < 5 stays', '3 < 5 stays'],
  ['soft\u00ADhyphen, می\u200Cخواهم', 'softhyphen, می\u200Cخواهم'],
  ['👨‍👩‍👧 🏃🏽‍♂️ 은\u200D혜', '👨‍👩‍👧 🏃🏽‍♂️ 은혜'],
])('reads the markup of %j', (markup, text) => expect(markupToPlainTextKeepingStrongs(markup)).toBe(text));

test.each([
  ['In the \\par beginning<WH7225>\r\n God', 'In the beginning<WH7225> God'],
  ['{\\b1 태초에} {하나님이}', '태초에 하나님이'],
  ['{braces} stay', '{braces} stay'],
  ['<FR><FI>하나님<Fi>께<Fr> 돌리니라', '하나님께 돌리니라'],
  ['<<A Psalm of David.>> The LORD [is] my shepherd', '«A Psalm of David.» The LORD [is] my shepherd'],
  ['¶ And God said', 'And God said'],
  [' \n', ''],
  [undefined, ''],
])('cleans the verse %j', (verse, text) => expect(cleanVerseText(verse)).toBe(text));

test('a body keeps its paragraphs, word for word', () => {
  expect(cleanImportedBodyText('<p>■ 은혜</p><p>요한복음 3 : 16 - 18\n참조 | \\nabla</p>')).toBe(
    '■ 은혜\n\n요한복음 3 : 16 - 18 참조 | \\nabla',
  );
  expect(cleanImportedBodyText('A<p>b<br>c<br><br>d\r\n\r\ne, <b>f</b>.')).toBe('A\n\nb c\n\nd\n\ne, f.');
});

test('rows of one verse are joined with the words that they repeat, and a verse met twice is said once', () => {
  const row = { book: '요한복음', chapter: 3, verse: 16, text: '하나님이' };
  expect(
    mergeDuplicateVerseRows([
      row,
      { book: ' 요한복음 ', chapter: '3', verse: '16', text: ' 세상을 ' },
      { ...row, text: '세상을' },
      { ...row, chapter: 2, text: 'b' },
      { ...row, chapter: 'x' },
      { ...row, verse: -1 },
      { ...row, text: '<i></i>' },
      { book: 'Gen', chapter: 1, verse: 1, text: 'a' },
      { book: 'Gen', chapter: 1, verse: 1, text: ' a' },
    ]),
  ).toEqual([
    { book: 'Gen', chapter: 1, verse: 1, text: 'a' },
    { ...row, chapter: 2, text: 'b' },
    { ...row, text: '하나님이 세상을 세상을' },
  ]);
  const verses = [
    { verse: 3, text: 'A' },
    { verse: 1, text: 'B' },
    { verse: 1, text: 'B' },
    { verse: 3, text: 'A' },
    { verse: 3, text: 'C' },
  ];
  expect(mergeVersesByNumber(verses)).toEqual([
    { verse: 1, text: 'B' },
    { verse: 3, text: 'A A C' },
  ]);
  expect(formatMergedVerseLines(verses)).toBe('1. B\n3. A A C');
});

test('numbered verses stand on one line each', () => {
  expect(reflowNumberedVerseText('1\n태초에 하나\n님이\n\n1:2땅이 bless-\ning\n1:3\n빛이\n3 John')).toBe(
    '1. 태초에 하나 님이\n1:2. 땅이 blessing\n1:3. 빛이\n3 John',
  );
});
