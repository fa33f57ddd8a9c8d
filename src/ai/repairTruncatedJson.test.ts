import { expect, test } from 'vitest';
import { repairTruncatedJson } from './repairTruncatedJson';

test.each([
  ['{"a":[{"b":"c', { a: [{ b: 'c' }] }],
  ['{"a":["그가 \\"오라\\" 하시니 [요 1:39', { a: ['그가 "오라" 하시니 [요 1:39'] }],
  ['{"a":[1,2, ', { a: [1, 2] }],
  ['{"a":1,"b', { a: 1 }],
  ['{"a":1,"b":', { a: 1 }],
  ['{"a":[{"b":tr', { a: [{}] }],
  ['{"a":"path\\\\', { a: 'path\\' }],
  ['{"a":"line\\', { a: 'line' }],
  ['{"a":"\\ud55', { a: '' }],
  [' {"a":{"b":[]}} ', { a: { b: [] } }],
])('saves what was written of %s', (text, value) => expect(JSON.parse(repairTruncatedJson(text))).toEqual(value));
