import { describe, expect, test } from 'vitest';
import { addCorrectionRule } from '../../scripture/corrections';
import type { KrvVocabulary } from './krvVocabulary';
import { getTermMatcher, normalizeForMatch } from './termMatcher';

const count = (term: string, text: string, words?: string) => {
  const vocabulary: KrvVocabulary | null = words ? { vocab: new Set(words.split(' ')) } : null;
  return getTermMatcher(term, vocabulary).count(normalizeForMatch(text));
};

describe('without the words of the Korean Bible', () => {
  test.each([
    ['모세', '모세가 모세는 모세에게', 3],
    ['모세', '모세오경', 0],
    ['하와', '하와이에 있는 교회', 0],
    ['요한', '요한이었다', 1],
    ['요한', '요한복음 3장', 0],
    ['요한', '세례요한이 왔다', 0],
    // Scanned text without spaces.
    ['요한', '그때에세례를베풀던요한이광야에서외치며회개하라천국이가까이왔느니라하였으니', 1],
    ['john', "St. John's gospel, Johnson", 1],
    ['red sea', 'redsea', 1],
    ['red sea', 'The Red Sea', 1],
    ['  ', '모세 모세', 0],
  ])('%j in %j: %i', (term, text, times) => expect(count(term, text)).toBe(times));
});

describe('with them', () => {
  const dense = (text: string) => `태초에하나님이천지를창조하시니라${text}땅이혼돈하고공허하며흑암이깊음위에`;
  test.each([
    ['a longer word hides the term', '요한', dense('요한복음'), '요한 요한복음', 0],
    ['the same place without that word', '요한', dense('요한복음'), '요한', 1],
    ['two words meet', '가나', dense('우리가나라를'), '우리가 나라를', 0],
    ['a word of one syllable stands before', '요한', '그 요한, 저요한이', '요한', 2],
    ['in the plural and as what somebody is', '목자', '목자들이 여호와는 나의 목자시니', '목자들 목자시 목자시니', 2],
    ['with a title, but not as another name', '다윗', '다윗왕이 다윗성에', '다윗왕 다윗성', 1],
    ['with a rarer particle', '믿음', '너희 믿음대로 되라 믿음으로써', '믿음대로 믿음으로써', 2],
    ['in what is done so', '긍휼', '긍휼히 여기는 자는 긍휼을', '긍휼히 긍휼', 2],
    ['in who is so, but not in another noun', '지혜', '지혜로운 아들과 지혜자', '지혜로운 지혜자', 1],
    ['with its day', '오순절', '오순절날이 이르매 오순절까지', '오순절날 오순절', 2],
    ['today, not nowadays', '오늘', '오늘날까지 오늘은', '오늘날 오늘', 1],
    ['called, but not in a name that ends so', '엘리', '엘리야가 엘리야 엘리가', '엘리야가 엘리야 엘리가', 1],
    ['called', '삭개오', '삭개오야 내려오라', '삭개오야 삭개오가', 1],
    ['with its old particle', '나라', '나라이 임하옵시며 나라가', '나라이 나라가', 2],
    ['the number, not God', '하나', '하나님이 하나가 되게', '하나님이 하나님 하나가', 1],
  ])('%s', (_, term, text, words, times) => expect(count(term, text, words)).toBe(times));
});

test('longer words that the user excludes no longer count', () => {
  expect(count('사울', '사울 왕과 사울 가문')).toBe(2);
  const key = 'halvenmoor.correction_dictionary.v1';
  localStorage.setItem(key, JSON.stringify([{ kind: 'exclude', from: '사울', to: '사울 왕' }]));
  dispatchEvent(new StorageEvent('storage', { key }));
  expect(count('사울', '사울 왕과 사울 가문')).toBe(1);
});

test('a word that the user has shown for another one is found with the particles of that one', () => {
  expect(count('이집트', '이집트을 떠나 이집트에')).toBe(1);
  addCorrectionRule({ kind: 'replace', from: '애굽', to: '이집트' });
  expect(count('이집트', '이집트을 떠나 이집트에')).toBe(2);
});

test('a word that the user has shown for one with the same particles is not found in a longer name', () => {
  addCorrectionRule({ kind: 'replace', from: '에수', to: '예수' });
  expect(count('예수', '예수아와 예수와', '예수아와 예수아 예수와')).toBe(1);
});
