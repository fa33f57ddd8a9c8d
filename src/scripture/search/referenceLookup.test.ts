import { beforeAll, expect, test } from 'vitest';
import { moduleDbInsertDictionaryBatch } from '../../storage';
import { findInstalledHeadwords, searchInstalledDictionaries } from './referenceLookup';

const ENTRIES = { 죄: '하나님을 떠남', 은혜: '하늘에서 거저 주신 선물', 사랑: '아가서의 노래' };

beforeAll(async () => {
  const entries = Object.entries(ENTRIES).map(([headword, body]) => ({ headword, body }));
  await moduleDbInsertDictionaryBatch('words', entries);
});

test.each([
  ['죄를', ['죄']],
  ['선물이', ['은혜']],
  // These end like a word with a particle.
  ['하와', []],
  ['아이', []],
])('%s finds the entries %j', async (query, headwords) => {
  expect((await searchInstalledDictionaries(query, 'words')).map(({ headword }) => headword)).toEqual(headwords);
  expect(await findInstalledHeadwords(query, 'words')).toEqual(headwords);
});
