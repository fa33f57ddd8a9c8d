import { hangulRules } from '../hangulRules';
import { repairKoreanSpacing, singleBlanks } from '../spacing';
import { repairDevotionalPhrases } from './devotionalPages';

const splitPrefaceGluedWords = hangulRules([
  ['서문이(?=~책은)', '서문\n\n이'],
  ['여러번(?=증)', '여러 번 '],
  ['W들이미책을', '$1들이 이미 이 책을'],
  ['W들미이', '$1들이 이'],
  ['이미책을', '이미 이 책을'],
  ['이미책', '이미 이 책'],
  ['이책의', '이 책의'],
  ['이책을', '이 책을'],
  ['나는더큰', '나는 더 큰'],
  ['나는큰책', '나는 큰 책'],
  ['큰책', '큰 책'],
  ['보았으나이', '보았으나 이'],
  ['W(으나|지만|거든|므로|니까)(?=[가-힣])', '$1$2 '],
  ['더좋아', '더 좋아'],
  ['는꼭', '는 꼭'],
  ['꼭알맞', '꼭 알맞'],
  ['제목을볼', '제목을 볼'],
  ['그유용성은', '그 유용성은'],
  ['유용성은이', '유용성은 이'],
  ['페이지로(?=되)', '페이지로 '],
  ['고고학자들과만나', '고고학자들과 만나'],
]);

const joinPrefaceCompounds = hangulRules([
  ['광범_위한', '광범위한'],
  ['보다_도(?=[\\s가-힣])', '보다도'],
  ['책_들보다', '책들보다'],
  ['좋아_한다', '좋아한다'],
  ['감사_한다', '감사한다'],
  ['패이지', '페이지'],
  ['페이_지', '페이지'],
  ['단_위', '단위'],
  ['핸드_북', '핸드북'],
  ['고_고학', '고고학'],
  ['교회_사의', '교회사의'],
  ['실제_적[인적]', '실제적인'],
  ['충_심', '충심'],
  ['수_집', '수집'],
  ['수_록', '수록'],
  ['다하_여', '다하여'],
  ['대하_여', '대하여'],
  ['까지_의(?=_교회)', '까지의'],
  ['증가_시킬', '증가시킬'],
  ['쉽게하고', '쉽게 하고'],
  ['W2(했|하였|조판했|되|되었|판했)_다(?=[.,\\-—!?\\s]|$)', '$1$2다'],
]);

/** Mends what the rules before it overdo. */
const fixPrefaceRegressions = hangulRules([
  ['이미이~(?=책)', '이미 이 '],
  ['W들이이~(?=책)', '$1들이 이 '],
  ['W2이이~(?=책)', '$1이 이 '],
  ['이책의', '이 책의'],
  ['이책을', '이 책을'],
  ['쉽게하고', '쉽게 하고'],
  ['수_록', '수록'],
]);

const repairPrefacePhrases = (text: string): string =>
  fixPrefaceRegressions(joinPrefaceCompounds(splitPrefaceGluedWords(text)));

export const finishPrefacePhrases = (text: string): string => fixPrefaceRegressions(repairPrefacePhrases(text));

export function repairHandbookPrefaceText(text: string): string {
  const phrasesMended = repairDevotionalPhrases(repairPrefacePhrases(text));
  return singleBlanks(
    fixPrefaceRegressions(repairDevotionalPhrases(repairPrefacePhrases(repairKoreanSpacing(phrasesMended)))),
  );
}
