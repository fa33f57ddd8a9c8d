import { atFirstUse } from '../atFirstUse';
import { GLYPH_ID_MARKER } from '../script/glyphs';
import { hangulRules } from './hangulRules';
import { KOREAN_REPAIR_WORDS, PRIORITY_REPAIR_WORDS, REPAIR_PARTICLES } from './repairWords';

const REPAIR_WORDS = new Set(KOREAN_REPAIR_WORDS);
const PRIORITY_WORDS = new Set(PRIORITY_REPAIR_WORDS);

/** Stands where a syllable was lost. */
const BROKEN = '[\uFFFD□■?]';
const BROKEN_GLYPH = new RegExp(BROKEN);
const BROKEN_GLYPHS = new RegExp(BROKEN, 'g');
/** A question mark stands for a syllable only inside a word; in 누구인가?라는 it ends a question. */
const REPAIR_RUN = /(?:[가-힣ㄱ-ㅣ\uFFFD□■]|\?(?=[가-힣ㄱ-ㅣ])(?!라[고는]))+/g;
const HANGUL = /[가-힣ㄱ-ㅣ]/;

const applyFixedHangulPatterns = hangulRules(
  (
    [
      ['하X님', '하나님'],
      ['하X나님', '하나님'],
      ['하나X님', '하나님'],
      ['예X수', '예수'],
      ['그리X도', '그리스도'],
      ['그리X스도', '그리스도'],
      ['성X경', '성경'],
      ['성X서', '성서'],
      ['구X약', '구약'],
      ['公公~성서', '구약 성서'],
      ['公公', '구약'],
      ['신X약', '신약'],
      ['십X자가', '십자가'],
      ['한X민족', '한민족'],
      ['한민X족', '한민족'],
      ['성X령', '성령'],
      ['교X회', '교회'],
      ['이X스라엘', '이스라엘'],
      ['메X시아', '메시아'],
      ['구X세주', '구세주'],
      ['(?<![가-힣])정서(?=~핸드)', '성서'],
      ['핸드복', '핸드북'],
      ['도요청', '도달'],
      ['今서', '성서'],
    ] as const
  ).map(([match, result]) => [match.replace('X', BROKEN), result]),
);

const lookAlikes = (table: string): ReadonlyMap<string, string> =>
  new Map(table.split(' ').map((entry) => [entry.charAt(0), entry.slice(2)]));

const SYLLABLE_CONFUSIONS = lookAlikes(
  '밀:민 민:밀인 인:임민 임:인 섬:성 성:섬생 생:성 숫:수 수:숫 석:서 닜:님 님:닜 왔:왓 겄:것 것:겄 됬:됐 됐:됬 엿:였 였:엿',
);
const JAMO_CONFUSIONS = lookAlikes(
  'ㄱ:ㅋㄴ ㄴ:ㄱㄹㅁ ㄷ:ㅌㄹ ㄹ:ㄴㄷㅂ ㅁ:ㅂㄴㅇ ㅂ:ㅁㅍ ㅅ:ㅆㅈ ㅆ:ㅅ ㅇ:ㅎㅁ ㅈ:ㅊㅅ ㅊ:ㅈㅌ ㅋ:ㄱ ㅌ:ㄷㅊ ㅍ:ㅂ ㅎ:ㅇ ㅏ:ㅓㅑ ㅓ:ㅏㅕ ㅗ:ㅜㅛ ㅜ:ㅗㅠ ㅡ:ㅣ ㅣ:ㅡㅐ',
);

const INITIALS = 'ㄱㄲㄴㄷㄸㄹㅁㅂㅃㅅㅆㅇㅈㅉㅊㅋㅌㅍㅎ';
const VOWELS = 'ㅏㅐㅑㅒㅓㅔㅕㅖㅗㅘㅙㅚㅛㅜㅝㅞㅟㅠㅡㅢㅣ';
const FINALS = ' ㄱㄲㄳㄴㄵㄶㄷㄹㄺㄻㄼㄽㄾㄿㅀㅁㅂㅄㅅㅆㅇㅈㅊㅋㅌㅍㅎ';

/** Three letters for each syllable, a blank for a missing final; other characters stay as they are. */
function lettersOf(word: string): string {
  let letters = '';
  for (const character of word) {
    const index = character.charCodeAt(0) - 0xac00;
    letters +=
      index >= 0 && index < 11172
        ? INITIALS.charAt(index / 588) + VOWELS.charAt((index % 588) / 28) + FINALS.charAt(index % 28)
        : character;
  }
  return letters;
}

/** What each listed word looks like with one character misread, and the words that it may have been, likeliest first. */
function misreadWords(
  confusions: ReadonlyMap<string, string>,
  charactersOf: (word: string) => string,
  direction: 1 | -1,
): ReadonlyMap<string, string[]> {
  const found = new Map<string, { word: string; at: number; place: number }[]>();
  for (const word of KOREAN_REPAIR_WORDS) {
    const characters = charactersOf(word);
    for (const [read, meant] of confusions)
      for (let at = 0; at < characters.length; at++) {
        const place = meant.indexOf(characters.charAt(at));
        if (place < 0) continue;
        const misread = characters.slice(0, at) + read + characters.slice(at + 1);
        found.set(misread, [...(found.get(misread) ?? []), { word, at, place }]);
      }
  }
  const inOrder = [...found].map(([misread, words]): [string, string[]] => [
    misread,
    words.sort((a, b) => direction * (a.at - b.at) || a.place - b.place).map(({ word }) => word),
  ]);
  return new Map(inOrder);
}
// Syllables are compared from the front, letters from the back.
const byMisreadSyllable = atFirstUse(() => misreadWords(SYLLABLE_CONFUSIONS, (word) => word, 1));
const byMisreadLetter = atFirstUse(() => misreadWords(JAMO_CONFUSIONS, lettersOf, -1));

const matchBrokenGlyphWord = (stem: string): string | undefined =>
  pickBestRepairCandidate(
    stem,
    KOREAN_REPAIR_WORDS.filter(
      (word) =>
        word.length === stem.length &&
        [...stem].every((letter, i) => letter === word.charAt(i) || BROKEN_GLYPH.test(letter)),
    ),
  );

function pickBestRepairCandidate(stem: string, candidates: readonly string[] = []): string | undefined {
  let best: { word: string; score: number } | undefined;
  for (const word of candidates) {
    if (word === stem) continue;
    const firstDifference = [...word].findIndex((letter, i) => letter !== stem.charAt(i));
    const score = (PRIORITY_WORDS.has(word) ? 8 : 0) + (firstDifference >= 2 ? 2 : 0);
    if (!best || score > best.score) best = { word, score };
  }
  return best?.word;
}

/** The word that one misread syllable made of this. */
export const misreadWordOf = (stem: string): string | undefined =>
  pickBestRepairCandidate(stem, byMisreadSyllable().get(stem));

function repairHangulStem(stem: string): string {
  if (!stem || REPAIR_WORDS.has(stem)) return stem;
  return (
    (BROKEN_GLYPH.test(stem) && matchBrokenGlyphWord(stem)) ||
    misreadWordOf(stem) ||
    (stem.length > 1 && pickBestRepairCandidate(stem, byMisreadLetter().get(lettersOf(stem)))) ||
    stem.replace(BROKEN_GLYPHS, '')
  );
}

function splitParticleSuffix(word: string): { stem: string; suffix: string } {
  const suffix = REPAIR_PARTICLES.find((particle) => word.endsWith(particle) && word.length >= particle.length + 2);
  return suffix ? { stem: word.slice(0, -suffix.length), suffix } : { stem: word, suffix: '' };
}

function repairHangulWord(run: string): string {
  // A lone question mark or box could be any word, so it stays.
  if (!HANGUL.test(run)) return run;
  const { stem, suffix } = splitParticleSuffix(run);
  return repairHangulStem(stem) + suffix;
}

const stripExtractionArtifacts = (text: string): string =>
  text
    .replace(GLYPH_ID_MARKER, '')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what extraction leaves behind
    .replace(/[\uE000-\uF8FF\0-\x08\x0B\x0C\x0E-\x1F\u200B-\u200D\uFEFF\u00AD]/g, '');

/** Finds again the syllables that a text layer lost or mistook for others: 하□님, 한밀족. */
export const repairBrokenHangul = (text: string): string =>
  applyFixedHangulPatterns(
    applyFixedHangulPatterns(stripExtractionArtifacts(text)).replace(REPAIR_RUN, repairHangulWord),
  );
