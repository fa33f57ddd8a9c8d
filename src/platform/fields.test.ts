import { expect, test } from 'vitest';
import { clampScoreField, containsNormalizedText, objectListField, stringField, stringListField } from './fields';

test.each([
  [clampScoreField, ' 87.6 ', { key: 88 }],
  [clampScoreField, 140, { key: 100 }],
  [clampScoreField, '', {}],
  [clampScoreField, null, {}],
  [stringField, 3, {}],
  [stringListField, [' a ', 2, {}, ''], { key: ['a', '2'] }],
  [stringListField, ' ', { key: [] }],
  [objectListField, [{}, 'a', []], { key: [{}] }],
  [objectListField, 'a', {}],
])('a field is mended or removed (%#)', (mend, value, expected) => {
  const object = { key: value };
  mend(object, 'key');
  mend(object, 'absent');
  expect(object).toStrictEqual(expected);
});

test('a part is found whatever its spaces and its Unicode form', () => {
  expect(containsNormalizedText('하나님의\n 사랑', '의 사랑'.normalize('NFD'))).toBe(true);
  expect(containsNormalizedText('사랑', ' ')).toBe(false);
});
