import { repairBrokenHangul } from '../brokenHangul';
import { hangulRules } from '../hangulRules';
import { repairKoreanSpacing, singleBlanks } from '../spacing';

const splitDevotionalGluedWords = hangulRules([
  ['영원한영광', '영원한 영광'],
  ['사람들은왜', '사람들은 왜'],
  ['어떻게현세', '어떻게 현세'],
  ['왜웃어', '왜 웃어'],
  ['하며모두', '하며 모두'],
  ['가치있게살', '가치있게 살'],
  ['귀머거리가~되어', '귀머거리가 되어'],
  ['귀머거리_가되어', '귀머거리가 되어'],
  ['그의발아래', '그의 발 아래'],
  ['아래제물', '아래 제물'],
  ['충실하게이행', '충실하게 이행'],
  ['되어(?=[죽살지이])', '되어 '],
  ['하는가_죄_온~인류', '하는가? 온 인류'],
]);

const splitPossibilitiesAndBecoming = hangulRules([
  ['W을수있다', '$1을 수 있다'],
  ['W수있을까', '$1 수 있을까'],
  ['W2수있다', '$1 수 있다'],
  ['그리스도_인이된', '그리스도인이 된'],
  ['W2이된다', '$1이 된다'],
  ['W2인이된', '$1인이 된'],
  ['W2가되어', '$1가 되어'],
]);

const joinDevotionalCompounds = hangulRules([
  ['그리스도_인이', '그리스도인이'],
  ['그리스도_인(?!간)', '그리스도인'],
  ['그_것', '그것'],
  ['생_명', '생명'],
  ['온~인류', '온 인류'],
  ['결정_한다', '결정한다'],
  ['생각_한다(?=면)', '생각한다'],
  ['사모_하는', '사모하는'],
  ['이행_하는', '이행하는'],
  ['단~한~번', '단 한 번'],
  ['영광_스러운', '영광스러운'],
]);

export const repairDevotionalPhrases = (text: string): string =>
  joinDevotionalCompounds(splitPossibilitiesAndBecoming(splitDevotionalGluedWords(text)));

export function repairDevotionalPageText(text: string): string {
  const phrasesMended = repairDevotionalPhrases(repairBrokenHangul(text));
  return singleBlanks(repairDevotionalPhrases(repairKoreanSpacing(phrasesMended)));
}
