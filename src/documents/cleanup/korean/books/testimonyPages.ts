import { repairBrokenHangul } from '../brokenHangul';
import { hangulRules } from '../hangulRules';
import { repairKoreanSpacing, singleBlanks } from '../spacing';
import { repairDevotionalPhrases } from './devotionalPages';

const fixMisreads = hangulRules([
  ['가정을블', '가정을 볼'],
  ['을블(?=\\s)', '을 볼'],
]);

const fixQuotePunctuation = hangulRules([
  ['：', ': '],
  ['([A-Za-z.])~:~(?=["“”])', '$1: '],
  [",~'(?=[A-Za-z])", ', '],
  ["'~,", ','],
  ['(?<!\\s)_(?=[,.!?;])', ''],
  ['([,;:])(?=[가-힣A-Za-z])', '$1 '],
]);

const splitTestimonyGluedWords = hangulRules([
  ['큰선물', '큰 선물'],
  ['것은이(?=\\s)', '것은 이'],
  ['있는_데그', '있는데, 그'],
  ['비교가안', '비교가 안'],
  ['그기원', '그 기원'],
  ['갑자기큰재앙', '갑자기 큰 재앙'],
  ['빠뜨릴지~모른다', '빠뜨릴지 모른다'],
  ['느낄수있', '느낄 수 있'],
  ['잊혀진가정', '잊혀진 가정'],
  ['내가쓴것', '내가 쓴 것'],
  ['어렸을때', '어렸을 때'],
  ['외우게한', '외우게 한'],
  ['발전은더큰', '발전은 더 큰'],
  ['더큰(?=\\s)', '더 큰'],
  ['달려있다', '달려 있다'],
  ['안된다', '안 된다'],
]);

const joinTestimonyCompounds = hangulRules([
  ['전_달', '전달'],
  ['반대_하는', '반대하는'],
  ['정복_하는', '정복하는'],
  ['설명_한다', '설명한다'],
  ['사랑_하라고', '사랑하라고'],
  ['생_명_체', '생명체'],
  ['생명_체', '생명체'],
  ['이_것', '이것'],
]);

/** Authors whose names such pages break after the first initial. */
const BROKEN_AUTHOR_NAMES = /(W\.|C\.|D\.|John)\s*\n\s*(E\. Gladstone|H\. Spurgeon|L\. Moody|Q\. Adams)/g;

const repairTestimonyPhrases = (text: string): string =>
  joinTestimonyCompounds(splitTestimonyGluedWords(text.replace(BROKEN_AUTHOR_NAMES, '$1 $2')));

/** Pages that quote well-known people on the Bible. */
export function repairTestimonyPageText(text: string): string {
  const quotesMended = fixQuotePunctuation(repairBrokenHangul(fixMisreads(text)));
  const phrasesMended = repairDevotionalPhrases(repairTestimonyPhrases(quotesMended));
  return singleBlanks(repairDevotionalPhrases(repairTestimonyPhrases(repairKoreanSpacing(phrasesMended))));
}
