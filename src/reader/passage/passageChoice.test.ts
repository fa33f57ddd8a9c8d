/*
 * Replays presses in the picker on an opened passage and compares the passage that comes out.
 */
import { expect, test } from 'vitest';
import { formatReferenceParts, parsePassageReference } from '../../scripture/references';
import { addRange, chooseNumber, chosenPassage, openChoice, type PassageChoice } from './passageChoice';

type Press = number | 'add range' | 'another chapter';

/**
 * A number means what the current step makes of it: after 'another chapter' the first number is
 * the end chapter and the next one its verse.
 */
function press(choice: PassageChoice, pressed: Press): PassageChoice {
  if (pressed === 'add range') return addRange(choice);
  return pressed === 'another chapter' ? { ...choice, step: 'endChapter' } : chooseNumber(choice, pressed);
}

test.each<[string, Press[], string | null]>([
  ['요 3:1-2', [5, 3], '요 3:3'],
  ['요 3:1-2', [3, 5], '요 3:3-5'],
  ['요 3:16', ['another chapter', 4], null],
  ['요 3:16', ['another chapter', 4, 2], '요 3:16-4:2'],
  ['요 3:16', ['another chapter', 3, 18], '요 3:16-18'],
  ['요 3:5-4:5', [], '요 3:5-4:5'],
  ['요 3:1-3', ['add range'], '요 3:1-3'],
  ['요 3:1-3, 5', ['add range', 7, 8], '요 3:1-3, 5, 7-8'],
  ['요 3:16-4:2', ['add range', 20], '요 3:16, 20'],
])('opened on %s, the presses %j give %s', (opened, presses, expected) => {
  // Both sides go through the same formatter, so the passage counts and not its spelling. Null
  // stands for a choice that is not finished.
  const chosen = chosenPassage(presses.reduce(press, openChoice(parsePassageReference(opened), 'verse')));
  const wanted = expected && parsePassageReference(expected);
  expect(chosen && formatReferenceParts(chosen, 'ko')).toBe(wanted && formatReferenceParts(wanted, 'ko'));
});
