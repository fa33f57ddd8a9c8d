import { expect, test } from 'vitest';
import { makeHit, withFoundWords } from './referenceHits';

const OXEN =
  'And he took a yoke of oxen, and hewed them in pieces, and sent them throughout all the coasts of Israel. And the fear of the LORD fell on the people.';

test.each([
  ['the fear of the lord', OXEN, '…coasts of Israel. And the fear of the LORD fell on the people.'],
  ['yoke', OXEN, OXEN],
  ['αγαπη', `${'καὶ '.repeat(40)}ἡ ἀγάπη`, '…καὶ καὶ καὶ καὶ καὶ ἡ ἀγάπη'],
  ['위로', `${'가나다 '.repeat(14)}후에 위로를 얻었더라`, '…가나다 가나다 가나다 가나다 가나다 후에 위로를 얻었더라'],
  ['wolf', OXEN, OXEN],
  ['neighbor', `${'and '.repeat(40)}thy neighbour`, '…and and and and thy neighbour'],
  ['endures', `${'and '.repeat(40)}endureth`, '…and and and and and endureth'],
])('the preview of a hit shows "%s" where the text has it', (query, body, preview) => {
  const hit = makeHit('bible', { code: 'kjv', name: 'KJV' }, { title: '1 Samuel 11:7', body });
  expect(withFoundWords(hit, query).preview).toBe(preview);
});

test('an entry that is called by the word is shown from its beginning', () => {
  const hit = makeHit('dictionary', { code: 'e', name: 'E' }, { title: 'Fear', body: `${'a '.repeat(50)}fear` });
  expect(withFoundWords(hit, 'fear')).toBe(hit);
});
