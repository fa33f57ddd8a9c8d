import { expect, test } from 'vitest';
import { endWithinBook, formatPassageReference } from '../../scripture/references';
import { STORIES, storyCalled } from './storyNames';

test('every story has a name of its own and passages that exist', () => {
  const names = STORIES.flatMap((story) => story.names);
  expect(names.filter((name, at) => names.indexOf(name) !== at)).toEqual([]);
  for (const { names, places } of STORIES) {
    const passages = storyCalled(names[0] ?? '')?.passages ?? [];
    expect(passages, places).toHaveLength(places.split(';').length);
    expect(passages.map(endWithinBook)).toEqual(passages);
  }
});

test.each([
  ['탕자', '누가복음 15장 11-32절'],
  ['탕자의 비유', '누가복음 15장 11-32절'],
  ['착한 사마리아인 이야기', '누가복음 10장 25-37절'],
  ['The Parable of the Prodigal Son', '누가복음 15장 11-32절'],
  // A coin, not the parable.
  ['달란트', null],
  ['달란트 비유', '마태복음 25장 14-30절'],
  ['', null],
])('"%s" is told in %s', (name, passage) => {
  const [first] = storyCalled(name)?.passages ?? [];
  expect(first ? formatPassageReference(first) : null).toBe(passage);
});
