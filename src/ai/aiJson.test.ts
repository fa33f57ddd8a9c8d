import { expect, test } from 'vitest';
import { parseAiJson } from './aiJson';

test.each([
  ['Here: {"a":1} Hope {this} helps.', { a: 1 }],
  ['Use {braces}.\n```JSON\n{"a":1}\n```\nAnd {"b":2}', { a: 1 }],
  ['```\nno object\n```\n{"a":1}', { a: 1 }],
  ['{"a":"```js\\n{ x }\\n```"}', { a: '```js\n{ x }\n```' }],
  ['```json\n{"a":"쓰는 법: ```x```","b":2}\n```', { a: '쓰는 법: ```x```', b: 2 }],
  ['```json\n{"a":"끊긴 글\n```', { a: '끊긴 글' }],
  ['The form {} for {주제} is: {"a":1}', { a: 1 }],
  ['```json\n[{"a":1},{"b":2}]\n```', { items: [{ a: 1 }, { b: 2 }] }],
  ['[{"a":1},{"b":"둘', { items: [{ a: 1 }, { b: '둘' }] }],
  ['} {', {}],
  ['{"a":"첫 줄\n\t둘째 줄"}', { a: '첫 줄\n\t둘째 줄' }],
  ['{"a":[1,2,],"b":{"c":1 , },}', { a: [1, 2], b: { c: 1 } }],
  [`{'a': 'God's "word" }', 'b': ['x']}`, { a: `God's "word" }`, b: ['x'] }],
  ['{"a":"그가 "오라", 하시니","b":1}', { a: '그가 "오라", 하시니', b: 1 }],
  ['{a: "x", // why\n b: True\n}', { a: 'x', b: true }],
  ['{"a":"x"\n"b":"y"}', { a: 'x', b: 'y' }],
  ['{"a":[1,],"b":"첫 줄\n끝까지 쓴 말', { a: [1], b: '첫 줄\n끝까지 쓴 말' }],
  ['{a: 1, b: "끝까지 쓴 말', { a: 1, b: '끝까지 쓴 말' }],
  ['{"a":"x"\n"b":"y","c":"끝까지 쓴 말"}', { a: 'x', b: 'y', c: '끝까지 쓴 말' }],
  ['{"a":1,"b":"C:\\dir 끝"}', { a: 1, b: expect.stringContaining('끝') }],
])('reads %j', (answer, value) => expect(parseAiJson(answer)).toEqual(value));

test('wherever an answer is cut, what was finished before is read', () => {
  const whole = { title: '은혜 "위에" {은혜}', body: [{ n: -1.5, ok: true, text: "a\\b\nGod's: ']," }], last: null };
  const json = JSON.stringify(whole, null, 1);
  expect(parseAiJson(json)).toEqual(whole);
  for (let length = json.indexOf('"body"'); length < json.length; length++)
    expect(parseAiJson(json.slice(0, length)).title, json.slice(0, length)).toBe(whole.title);
});

test.each(['모르겠습니다', '{도움}이 되셨기를', '{"a" "b" }}} {[}'])(
  '%s has no object, and says so in plain words',
  (answer) => {
    expect(() => parseAiJson(answer)).toThrow('AI 응답을 처리할 수 없습니다.');
  },
);
