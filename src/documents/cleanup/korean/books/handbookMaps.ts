import { fixEnglishOcrLetterConfusions } from '../../script/english';
import { longestFirst, longestWordFinder, words } from '../../wordList';
import { hangulRules } from '../hangulRules';
import { joinSpacedWords } from '../spacedWords';
import { repairKoreanSpacing } from '../spacing';
import { splitRun } from '../splitRun';
import { HANDBOOK_SAMPLE_PHRASES, HANDBOOK_SAMPLE_WORDS } from './handbookWords';

const HANDBOOK_MAP_WORDS = new Set([
  ...HANDBOOK_SAMPLE_PHRASES,
  ...words(`
아라랏산 아라랏 지역 니므롯 니므롯은 니느웨 홍수 홍수와 아브라함 사이의 가서 바벨론 에렉 악갓 갈라 르호봇
레센 메로닥 기록된 시대로
`),
]);
const longestMapWord = longestWordFinder(HANDBOOK_MAP_WORDS);

const fixTitleAndPunctuation = hangulRules([
  ['公公~성서~핸드북', '구약 성서 핸드북'],
  ['(?<![가-힣])公公(?=[가-힣\\s])', '구약'],
  ['，', ','],
  ['(?<![ \\t])[ \\t]+(?=[,;:.!?])', ''],
  // Not between digits: 3:16 and 1,000 stay whole.
  ['([,;:])(?=[가-힣A-Za-z]|(?<!\\d.)\\d)', '$1 '],
]);

const DASH = '[—–-]';
const NUMBER = '(\\d{1,2})';

/** Verse ranges lose their blanks; a chapter read as a lone 0 is 10. */
export const repairVerseRangeDigits = hangulRules([
  [`(?<=^|\\s)0~:~${NUMBER}~${DASH}~${NUMBER}`, '10:$1—$2'],
  [`${NUMBER}~:~${NUMBER}~${DASH}~${NUMBER}`, '$1:$2—$3'],
  [`\\(~${NUMBER}~:~${NUMBER}~\\)`, '($1:$2)'],
  [`${NUMBER}~:~${NUMBER}(?=[.)])`, '$1:$2'],
]);

const joinSpacedLettersInParentheses = (text: string): string =>
  text.replace(/\(\s*[A-Za-z](?:\s+[A-Za-z]{1,3})+\s*\)/g, (letters) => letters.replace(/\s+/g, ''));

const joinPlaceNames = hangulRules([
  ['악_갑', '악갑'],
  ['르호_봇', '르호봇'],
  ['갈_라', '갈라'],
  ['레_센', '레센'],
  ['니_미_롭', '니미롭'],
  ['아라랏_산_지역', '아라랏산 지역'],
]);

const joinRecordedTimes = hangulRules([
  ['기록_된~시_대로', '기록된 시대로'],
  ['기록_된', '기록된'],
  ['시_대로', '시대로'],
]);

const joinEndings = hangulRules([
  ['(?<=[가-힣]{2})_된(?=[\\s가-힣,.!?]|$)', '된'],
  ['받고_있던', '받고 있던'],
  ['이_것은', '이것은'],
]);

const SPACED_WORDS = [
  ...longestFirst(HANDBOOK_SAMPLE_WORDS.filter((word) => word.length >= 3)),
  ...longestFirst(HANDBOOK_SAMPLE_PHRASES),
];

const joinHandbookMapPhrases = (text: string): string =>
  joinEndings(joinSpacedWords(joinRecordedTimes(text), SPACED_WORDS));

const joinNumbersAndUnits = hangulRules([
  ['(\\d{1,4})_년', '$1년'],
  ['(\\d{1,4})~[kK]~[mM]', '$1km'],
]);

const segmentHandbookMapWord = (run: string): string =>
  HANDBOOK_MAP_WORDS.has(run) ? run : splitRun(run, longestMapWord);

/** Atlas pages of a Bible handbook, with place names, verse ranges and distances. */
export function repairHandbookMapText(text: string): string {
  const digitsMended = joinSpacedLettersInParentheses(repairVerseRangeDigits(fixTitleAndPunctuation(text)));
  const phrasesJoined = joinHandbookMapPhrases(joinPlaceNames(fixEnglishOcrLetterConfusions(digitsMended)));
  const segmented = joinNumbersAndUnits(phrasesJoined).replace(/[가-힣]{4,}/g, segmentHandbookMapWord);
  return repairKoreanSpacing(repairKoreanSpacing(segmented));
}
