import { longestFirst, words } from '../wordList';
import { repairDevotionalPageText } from './books/devotionalPages';
import { repairHandbookMapText } from './books/handbookMaps';
import { finishPrefacePhrases, repairHandbookPrefaceText } from './books/handbookPrefaces';
import { repairTestimonyPageText } from './books/testimonyPages';
import { attachKoreanParticles } from './brokenLines';
import { hangulRules } from './hangulRules';
import { KOREAN_NUMBER_WORDS, leadingWordSplitter } from './knownWordSpacing';
import { segmentKoreanWord, segmentWords } from './segmentation';
import { KOREAN_CONJUNCTIONS } from './segmentWords';
import { joinSpacedWords } from './spacedWords';
import { singleBlanks } from './spacing';

const applyMorphologyTable = hangulRules([
  ['W2이_다(?=[.,!?。！？;:\\s]|$)', '$1이다'],
  ['W(으나|지만|거든|므로|니까|라서|아서|어서|하여|이어|면서|다가|거나)(?=[가-힣])', '$1$2 '],
  ['W(까지|부터|에서|에게|마다|처럼|보다)(?!도)(?=[가-힣])', '$1$2 '],
  [`(${KOREAN_NUMBER_WORDS.join('|')})이(?=[가-힣])`, '$1 이'],
  ['W을~수~있', '$1을 수 있'],
  ['W를~수~있', '$1를 수 있'],
  ['W수~있', '$1 수 있'],
  ['W2것(?=[이을를은는])', '$1 것'],
  ['W2때문에', '$1 때문에'],
  ['W2때문', '$1 때문'],
  ['이미이~(?=책)', '이미 이 '],
  ['W들이이~(?=책)', '$1들이 이 '],
  ['여러~번(?=증)', '여러 번 '],
  ['W들미이(?=책)', '$1들이 이'],
  ['W들이미책을', '$1들이 이미 이 책을'],
  ['이미책을', '이미 이 책을'],
  ['이책의', '이 책의'],
  ['이책을', '이 책을'],
  ['나는더큰', '나는 더 큰'],
  ['나는큰책', '나는 큰 책'],
  ['큰책', '큰 책'],
  ['그의발아래', '그의 발 아래'],
  ['귀머거리_가되어', '귀머거리가 되어'],
  ['W과만_나_고', '$1과 만나고'],
  ['큰_책_보다도', '큰 책보다도'],
  ['그유용성은', '그 유용성은'],
  ['광범_위한', '광범위한'],
  ['고_고학', '고고학'],
  ['교회_사의', '교회사의'],
  ['실제_적[인적]', '실제적인'],
  ['수_집', '수집'],
  ['수_록', '수록'],
  ['충_심', '충심'],
  ['다하_여', '다하여'],
  ['증가_시킬', '증가시킬'],
  ['책_들보다', '책들보다'],
  ['보다_도', '보다도'],
  ['좋아_한다', '좋아한다'],
  ['감사_한다', '감사한다'],
  ['그리스도_인이', '그리스도인이'],
  ['그리스도_인(?!간)', '그리스도인'],
  ['페이지로(?=되)', '페이지로 '],
  ['쉽게하고', '쉽게 하고'],
  ['서문이(?=~책은)', '서문\n\n이'],
  ...words('지만 으며 하고 하나 므로 니까 면서 다가 거든 거나 으나 라서 아서 어서 하여').map(
    (ending) => [`W${ending}(?=[가-힣])`, `$1${ending} `] as const,
  ),
]);

const splitConjunctions = leadingWordSplitter(longestFirst(KOREAN_CONJUNCTIONS), (run) => segmentWords().has(run));

const applyKoreanMorphologyRules = (text: string): string => splitConjunctions(applyMorphologyTable(text));

let compoundWords: string[] | undefined;

function joinLetterSpacedCompounds(text: string): string {
  compoundWords ??= longestFirst([...segmentWords()].filter((word) => word.length >= 4));
  return joinSpacedWords(text, compoundWords, '\\s+');
}

/** Runs with one of these are long for good reason. */
const KEEPS_RUN_WHOLE = /들이|에서|이다|하다|했다|하는|스도|성서|성경|교회|하나님|만나|가되어|거리가/;

const segmentLongKoreanRuns = (text: string): string =>
  text.replace(/[가-힣]{7,}/g, (run) => (KEEPS_RUN_WHOLE.test(run) ? run : (segmentKoreanWord(run) ?? run)));

export function repairKoreanOcrCore(text: string): string {
  const worded = applyKoreanMorphologyRules(joinLetterSpacedCompounds(text));
  const attached = attachKoreanParticles(segmentLongKoreanRuns(worded));
  return singleBlanks(applyKoreanMorphologyRules(attached));
}

const PAGE_RULES = [
  repairHandbookMapText,
  repairDevotionalPageText,
  repairHandbookPrefaceText,
  repairTestimonyPageText,
  finishPrefacePhrases,
];

export const repairKoreanOcrText = (text: string): string =>
  singleBlanks(PAGE_RULES.reduce((result, repair) => repair(result), repairKoreanOcrCore(text)));
