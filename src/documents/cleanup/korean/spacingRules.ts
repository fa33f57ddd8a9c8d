import { longestFirst, words } from '../wordList';
import { HANDBOOK_SAMPLE_PHRASES } from './books/handbookWords';
import { hangulRules } from './hangulRules';
import { SPACING_WORDS } from './knownWordSpacing';
import { joinSpacedWords } from './spacedWords';

export const joinKnownSplitWords = hangulRules([
  ['세_상', '세상'],
  ['수_세기', '수세기'],
  ['사람_들이', '사람들이'],
  ['기록_했지만', '기록했지만'],
  ['기적_이며', '기적이며'],
  ['광범_위한', '광범위한'],
  ['수_록', '수록'],
]);

const WORD_END = '(?=[\\s가-힣,.!?。！？]|$)';

export const joinPluralAndEndingFragments = hangulRules([
  [`(?<=[가-힣]{2})_(들이|들은|들을|들의|들과|들도|들만|들보다)${WORD_END}`, '$1'],
  [`(?<=[가-힣]{2})_(했지만|했으며|했고|이며|했다|하며|하였다|했습니다|입니다)${WORD_END}`, '$1'],
  ['(?<=[가-힣]{2}했)_다(?=[.,\\-—!?\\s]|$)', '다'],
]);

const UNSPLIT_WORDS = [
  '사용하였습니다',
  '완독하여',
  '아니냐고',
  ...longestFirst([
    ...words(`
완독하여 완독하기를 그렇다면 시간씩이나 시간표를 실제적으로 바쁜대로 읽기를 속에 담겨져 발견하기를
원한다면 우리들은 필요한 요구가 충족되지 못한다 수세기 수세기에 사람들이 기록했지만 기적이며 끝날까지
`),
    ...HANDBOOK_SAMPLE_PHRASES,
  ]),
];

export const joinSpacedKnownWords = (text: string): string => joinSpacedWords(text, UNSPLIT_WORDS);

const splitDemonstratives = (text: string): string =>
  text.replace(/(?<![가-힣])([이그저])([가-힣]{2,})/g, (run, demonstrative: string, word: string) =>
    SPACING_WORDS.has(word) ? `${demonstrative} ${word}` : run,
  );

const applySpacingRules = hangulRules([
  [
    'W(었으므로|이므로|으니까|으사|아서|어서|하여|이어|라서|니까|므로|도록|면서|다가|거든|거나|겠사|으니|하사)([가-힣])',
    '$1$2 $3',
  ],
  ['W(까지|부터|에서|에게|마다|처럼|보다)(?!도)([가-힣])', '$1$2 $3'],
  ['W(지만|으며|하고|하나|므로|니까|면서|다가|거든|거나)([가-힣])', '$1$2 $3'],
  ['단한권의', '단 한 권의'],
  ['단한권', '단 한 권'],
  ['(?<![가-힣])한권의', '한 권의'],
  ['(?<![가-힣])한권(?![가-힣])', '한 권'],
  ['(?<=[가-힣]{2}이)_다(?=[.,!?。！？;:\\s]|$)', '다'],
  [`(?<=[가-힣][았었였겠셨])_(던|탄|란|만|듯이|듯|바|커녕)${WORD_END}`, '$1'],
]);

export const applyKoreanSpacingRules = (text: string): string => applySpacingRules(splitDemonstratives(text));

const ALONE = '(?=[\\s,.!?;:)\\]}]|$)';

export const attachSeparatedParticles = hangulRules([
  [
    `([가-힣])_(으로부터|에게는|에서부터|이라고|라는|라고|으로|에게|에서|부터|까지|처럼|보다|마다|이나)${ALONE}`,
    '$1$2',
  ],
  [`([가-힣])_([은는이가을를에의로와과도만])${ALONE}`, '$1$2'],
]);

const BOOK_PHRASES = [
  ['하나이책은', '하나 이 책은'],
  ['그럼에도이책은', '그럼에도 이 책은'],
  ['그럼에도이_책은', '그럼에도 이 책은'],
  ['책이~아~니냐고', '책이 아니냐고'],
  ['이책은', '이 책은'],
  ['이책의', '이 책의'],
  ['이책을', '이 책을'],
] as const;
const TIMETABLE_PHRASE = ['시간표를~만~들기', '시간표를 만들기'] as const;

export const fixDemonstrativePhrases = hangulRules([
  ...BOOK_PHRASES,
  ['(?<![가-힣])이세상', '이 세상'],
  ['(?<![가-힣])그세상', '그 세상'],
  ['(?<![가-힣])저세상', '저 세상'],
  TIMETABLE_PHRASE,
  ['성서읽기를~할', '성서읽기를 할'],
  ['완독하기를~원한다', '완독하기를 원한다'],
  ['끝날까지~이규한', '끝날까지 이 규한'],
]);

export const fixBookPhraseSpacing = hangulRules([...BOOK_PHRASES, TIMETABLE_PHRASE]);
