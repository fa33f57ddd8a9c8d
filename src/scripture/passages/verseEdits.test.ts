// @vitest-environment node
import { expect, test } from 'vitest';
import {
  applySpacingPatch,
  buildSpacingPatch,
  fnv1a64Hex,
  letterFingerprint,
  type SpacingPatch,
  validateVerseTextEdit,
  verseKey,
} from './verseEdits';

test('the key of a verse', () => {
  expect(verseKey(' KRV ', '창세기', 1, 1)).toBe('krv|창세기|1|1');
});

test('fingerprints are those of FNV-1a over UTF-8', () => {
  const expected = (text: string) => {
    let hash = 0xcbf29ce484222325n;
    for (const byte of new TextEncoder().encode(text))
      hash = BigInt.asUintN(64, (hash ^ BigInt(byte)) * 0x100000001b3n);
    return hash.toString(16).padStart(16, '0');
  };
  const texts = [
    '',
    'a',
    '태초에 하나님이 천지를 창조하시니라',
    'בְּרֵאשִׁ֖ית',
    '😀',
    '\uD800',
    ...'가나다라마바사아자차카타파하',
  ];
  expect(texts.map(fnv1a64Hex)).toEqual(texts.map(expected));
  expect(fnv1a64Hex('')).toBe('cbf29ce484222325');
  expect(letterFingerprint(' 태초에\u3000하나님이 ')).toBe(fnv1a64Hex('태초에하나님이'));
});

test.each([
  ['아버지가 방에 들어가신다', ' 아버지 가방에\u00A0들어가신다 '],
  ['태초에 하나님이', '태초에 하나님이'],
  ['😀 👨‍👩‍👧 é', '😀👨‍👩‍👧  é'],
])('respaces "%s"', (base, respaced) => {
  const patch = buildSpacingPatch(base, respaced);
  expect(applySpacingPatch(base, patch)).toBe(respaced);
  // The translation was updated: only a patch for exactly this text fits.
  expect(applySpacingPatch(` ${base}`, patch)).toBeNull();
});

test.each([
  ['other letters', '태초에', '태 초의'],
  ['a space before a vowel point', 'בְּ', 'ב ְּ'],
  ['a space inside a joined sign', '👨‍👩', '👨‍ 👩'],
])('makes no patch of %s', (_, base, respaced) => expect(buildSpacingPatch(base, respaced)).toBeNull());

test.each<[string, SpacingPatch['edits']]>([
  [
    'a gap twice',
    [
      { at: 1, ws: ' ' },
      { at: 1, ws: ' ' },
    ],
  ],
  [
    'gaps out of order',
    [
      { at: 2, ws: ' ' },
      { at: 1, ws: ' ' },
    ],
  ],
  ['a gap behind the end', [{ at: 4, ws: ' ' }]],
  ['letters in a gap', [{ at: 1, ws: ' x ' }]],
])('refuses a patch with %s', (_, edits) =>
  expect(applySpacingPatch('태초에', { fingerprint: fnv1a64Hex('태초에'), length: 3, edits })).toBeNull(),
);

test.each<[text: string | null, reason: string | null]>([
  ['가'.repeat(2000), null],
  ['가'.repeat(2001), 'too-long'],
  ['  ', 'empty'],
  [null, 'empty'],
  ['태초에\u3000하나님이\u00A0😀', null],
  ...['\t', '\n', '\u200B', '\u200F', '\u2028', '\uD800', '\u2003', '\uFEFF'].map((bad): [string, string] => [
    `가${bad}나`,
    'bad-char',
  ]),
])('checks %j', (text, reason) =>
  expect(validateVerseTextEdit(text)).toEqual(reason ? { ok: false, reason } : { ok: true }),
);
