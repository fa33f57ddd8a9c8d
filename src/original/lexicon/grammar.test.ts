import { expect, test } from 'vitest';
import { explainGrammar } from './grammar';

test.each([
  ['V-PAI-3S', '동사, 현재 능동태 직설법, 3인칭 단수', 'verb, present active indicative, 3rd person singular'],
  [
    'V-2AAP-NSM',
    '동사, 부정과거 능동태 분사, 주격 단수 남성',
    'verb, aorist active participle, nominative singular masculine',
  ],
  ['N-GSM-P', '명사, 속격 단수 남성, 인명', 'noun, genitive singular masculine, name of a person'],
  ['P-2DP', '인칭대명사, 2인칭, 여격 복수', 'personal pronoun, 2nd person, dative plural'],
  ['PRT-N', '불변화사, 부정', 'particle, negative'],
  [
    'CONJ + G1565=D-NSM',
    '접속사 + 지시대명사, 주격 단수 남성',
    'conjunction + demonstrative pronoun, nominative singular masculine',
  ],
  [
    'HC/Vqw3ms',
    '접속사 + 동사, 칼 이어지는 미완료, 3인칭 남성 단수',
    'conjunction + verb, Qal consecutive imperfect, 3rd person masculine singular',
  ],
  [
    'HNcmsc/Sp1cs',
    '명사, 남성 단수 연계형 + 대명사 접미사, 1인칭 단수',
    'noun, masculine singular construct + pronoun suffix, 1st person singular',
  ],
  ['AVqrmsa', '동사, 페알 능동 분사, 남성 단수', 'verb, Peal active participle, masculine singular'],
  ['H:N-M', '명사, 남성', 'noun, masculine'],
  ['H:N-M / H:Adv', '명사, 남성 / 부사', 'noun, masculine / adverb'],
  ['N:N--L', '명사, 지명', 'noun, name of a place'],
  ['Her 1st aorist · ADV', 'Her 1st aorist · 부사', 'Her 1st aorist · adverb'],
])('"%s" is "%s"', (code, korean, english) =>
  expect([explainGrammar(code, 'ko'), explainGrammar(code, 'en')]).toEqual([korean, english]),
);
