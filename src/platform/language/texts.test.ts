import { expect, test } from 'vitest';
import { fillTextPlaceholders, textDirection } from './texts';

test('a count brings its word along, in the singular for one alone', () => {
  const fill = (count: unknown) => fillTextPlaceholders('{count key verse|key verses} · {name}', { count });
  expect([1, '1', 0, 2, '1,501', undefined].map(fill)).toEqual([
    '1 key verse · {name}',
    '1 key verse · {name}',
    '0 key verses · {name}',
    '2 key verses · {name}',
    '1,501 key verses · {name}',
    '{count key verse|key verses} · {name}',
  ]);
});

test.each([
  ['「{name}」을(를) 지웠습니다.', '시편', '「시편」을 지웠습니다.'],
  ['「{name}」을(를) 지웠습니다.', '마가', '「마가」를 지웠습니다.'],
  ['‘{name}’이(가) 바뀝니다.', 'KJV', '‘KJV’가 바뀝니다.'],
  ['{name}은(는) 없습니다.', 'ESV 2016', 'ESV 2016은 없습니다.'],
  ['키를 {name}(으)로 바꿨습니다.', 'A7', '키를 A7로 바꿨습니다.'],
  ['키를 {name}(으)로 바꿨습니다.', '서울', '키를 서울로 바꿨습니다.'],
  ['키를 {name}(으)로 바꿨습니다.', '부산 (2)', '키를 부산 (2)로 바꿨습니다.'],
  ['{name}과(와) 함께', '바울', '바울과 함께'],
  ['‘{name}’을(를) 지웠습니다.', '은혜은(는) 값없다', '‘은혜은(는) 값없다’를 지웠습니다.'],
])('a particle follows the sound of the name: %s %s', (text, name, expected) => {
  expect(fillTextPlaceholders(text, { name })).toBe(expected);
});

test.each([
  ['חֶסֶד (chesed) Gloss: kindness. KJV: favour, mercy', 'ltr'],
  ['G26 ἀγάπη, from ἀγαπάω', 'ltr'],
  ['חֶ֣סֶד וֶאֱמֶ֑ת (Ps 85)', 'rtl'],
  ['', 'ltr'],
])('most of the letters decide which way a text runs: %s', (text, direction) => {
  expect(textDirection(text)).toBe(direction);
});
