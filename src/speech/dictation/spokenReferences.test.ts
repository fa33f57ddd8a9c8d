import { expect, test } from 'vitest';
import { expandReferencesForSpeech, koreanNumberWords } from './spokenReferences';

test.each([
  ['시편 119:105', '시편 백십구편 백오절'],
  ['요 3:16', '요한복음 삼장 십육절'],
  ['요한복음 3장 16절을 봅시다', '요한복음 삼장 십육절을 봅시다'],
  ['롬 8:28, 31-39', '로마서 팔장 이십팔절, 삼십일절에서 삼십구절'],
  ['창 1:1과 2:4', '창세기 일장 일절과 이장 사절'],
  ['창 1:31-2:3; 5:1', '창세기 일장 삼십일절에서 이장 삼절; 오장 일절'],
  ['창 1:1-2장', '창세기 일장 일절에서 이장'],
  ['시편: 23', '시편 이십삼편'],
  ['시편: 120~134', '시편 백이십편에서 백삼십사편'],
  ['(Rom 8:28)', '(로마서 팔장 이십팔절)'],
  ['1 Cor 13', '고린도전서 13장'],
  ['창 3:5-2', '창세기 3:5-2'],
  ['요한 3장', '요한 3장'],
  ['누가 1장을 읽겠습니까', '누가 1장을 읽겠습니까'],
  ['요한복음 3장', '요한복음 3장'],
  ['요 3:16, 1,000명', '요한복음 삼장 십육절, 1,000명'],
  ['예배는 9:30, 11:30입니다', '예배는 9:30, 11:30입니다'],
  ['3절 ~ 5절, 1998~2004', '3절에서 5절, 1998에서 2004'],
  ['합 3:17∼19', '하박국 삼장 십칠절에서 십구절'],
  ['예레미야 애가 3:22-23', '예레미야애가 삼장 이십이절에서 이십삼절'],
])('says %s in Korean as %s', (text, spoken) => expect(expandReferencesForSpeech(text, 'ko')).toBe(spoken));

test.each([
  ['Jn 3:16 and Rom. 8:28', 'John 3:16 and Romans 8:28'],
  ['(1 Cor. 13:4)', '(1 Corinthians 13:4)'],
  ['1 Cor 13', '1 Corinthians 13'],
  ['Gen 1', 'Gen 1'],
  ['The service is 10:30, for me he 11:15', 'The service is 10:30, for me he 11:15'],
  ['I am 10:30, re 4:15, la 3:20, so 5:10, est 6:45', 'I am 10:30, re 4:15, la 3:20, so 5:10, est 6:45'],
  ['Is 10:30', 'Isaiah 10:30'],
  ['창 1:1', '창세기 1:1'],
])('says %s in English as %s', (text, spoken) => expect(expandReferencesForSpeech(text, 'en')).toBe(spoken));

test('numbers up to the longest psalm are words', () => {
  expect([0, 10, 11, 20, 100, 119, 150, 176].map(koreanNumberWords).join(' ')).toBe(
    '영 십 십일 이십 백 백십구 백오십 백칠십육',
  );
});
