import { expect, test } from 'vitest';
import { collapseRepeatedLabel } from './collapseRepeatedLabel';

test.each([
  ['', ''],
  [' agape ', 'agape'],
  ['love love love', 'love'],
  ['grace (charis) (Charis)', 'charis'],
  ['(logos) (word)', 'logos / word'],
  ['word word study', 'word study'],
  ['a b A B', 'a b'],
])('says the label "%s" once', (text, expected) => expect(collapseRepeatedLabel(text)).toBe(expected));
