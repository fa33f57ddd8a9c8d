import { koreanParticleLengthAt } from '../cleanup';
import type { KrvVocabulary } from './krvVocabulary';

/** Endings that particles don't cover; the first that fits is taken. */
const TRAILING_ENDINGS =
  '이었으며 이었던 이었다 이라는 였으며 에게로 께서 였다 였고 였던 이다 이며 라는 같이 님 나'.split(' ');

/** A noun is still itself in its verb: 하 and 되 in all their forms, 시키, 치 and 케, as in 회개하라 and 순종치. */
const VERB_ENDING = '[하한할함합해했되된될됨됩돼됐치케]|시[키킨킬킴킵켜켰]';
/** Nor is it another word in the plural, with a title, or where something is it: 천사들, 다윗왕, 사랑이로다, 목자시니. */
const NOUN_ENDING = '[들왕]|이(?=[가-힣])(?![은는가를와과의에도])|시[니라요며로여면오]|로[다소]|[더러]라|인[줄즉]';
/** Nor in how something is or is done: 긍휼히, 지혜로운, 영광스럽게. */
const MANNER_ENDING = '히(?![가-힣])|로[운우워]|롭|스[러런럽]';
/** Particles that are words of their own elsewhere: 믿음대로, 안식일마다, 바울더러, 사랑으로써. */
const RARE_PARTICLE = '대로|마다|더러|으로|로써';
const STILL_THE_NOUN = new RegExp(`^(?:${VERB_ENDING}|${NOUN_ENDING}|${MANNER_ENDING}|${RARE_PARTICLE})`);
/** 오순절날 and 환난날 are its day; 오늘날 is nowadays. */
const goesOnAsDay = (text: string, from: number) =>
  text.charAt(from) === '날' && text.slice(Math.max(0, from - 2), from) !== '오늘';
const goesOnAsNoun = (text: string, from: number) =>
  STILL_THE_NOUN.test(text.slice(from, from + 2)) || goesOnAsDay(text, from);

const isHangul = (text: string) => /^[가-힣]+$/.test(text);

/** Whether a word goes on with nothing but endings and particles. The stem tells which particle may come first. */
function isParticleTail(text: string, from: number, stem?: string): boolean {
  let at = from;
  while (isHangul(text.charAt(at))) {
    const ending = TRAILING_ENDINGS.find((each) => text.startsWith(each, at));
    const step = ending?.length ?? koreanParticleLengthAt(text, at, at === from ? stem : undefined);
    if (!step) return false;
    at += step;
  }
  return true;
}

const DENSE_REACH = 30;

/** Text whose words run together, as scanned books and old prints have it. */
function isDenseHangulContext(text: string, position: number): boolean {
  const around = text.slice(Math.max(0, position - DENSE_REACH), position + DENSE_REACH);
  const syllables = around.match(/[가-힣]/g)?.length ?? 0;
  const blanks = around.match(/[ \n\t]/g)?.length ?? 0;
  return syllables >= 12 && blanks / syllables < 0.12;
}

interface HostWord {
  word: string;
  /** Where the term stands in it. */
  offset: number;
}

/** Calling or asking ends a word: where one goes on, as 엘리야가 does, the syllable belongs to a name. */
const PART_OF_NAME = /^[야냐](?=[가-힣])/;

/** Longer words that contain the term and mean something else: "요한복음" for "요한". */
function findHostWords(term: string, vocabulary: KrvVocabulary | null, stem?: string): HostWord[] {
  // The only 님 that honours nobody.
  const hosts: HostWord[] = term === '하나' ? [{ word: '하나님', offset: 0 }] : [];
  for (const word of vocabulary?.vocab ?? []) {
    let offset = word.indexOf(term);
    if (offset < 0 || word === term) continue;
    if (offset === 0 && isParticleTail(word, term.length, stem)) {
      if (PART_OF_NAME.test(word.slice(term.length))) hosts.push({ word: word.slice(0, term.length + 1), offset });
      continue;
    }
    for (; offset >= 0; offset = word.indexOf(term, offset + 1)) hosts.push({ word, offset });
  }
  return hosts;
}

/** Whether the term only arises where one word ends and another begins, as in "…가나" + "안에…". */
function isStraddledWordPair(text: string, position: number, term: string, { vocab }: KrvVocabulary): boolean {
  for (let split = 1; split < term.length; split++) {
    const second = [2, 3].map((length) => text.slice(position + split, position + split + length));
    if (!second.some((word) => vocab.has(word))) continue;
    for (const before of [1, 2, 3]) {
      const prefix = text.slice(Math.max(0, position - before), position);
      if (prefix.length < before || !isHangul(prefix)) break;
      if (vocab.has(prefix + term.slice(0, split))) return true;
    }
  }
  return false;
}

/** The only word whose particle the Korean Bible writes in the old way: "나라이 임하옵시며". */
const WITH_OLD_PARTICLE = '나라';

/** Counts a term of Hangul syllables as a word, with or without particles, also in text without spaces. */
export function countKoreanTerm(term: string, vocabulary: KrvVocabulary | null, { withAnyParticle = false } = {}) {
  const stem = withAnyParticle || term === WITH_OLD_PARTICLE ? undefined : term.slice(-1);
  const hosts = findHostWords(term, vocabulary, stem);

  function isMention(text: string, position: number): boolean {
    const end = position + term.length;
    const isStillNoun = goesOnAsNoun(text, end);
    const isHidden = ({ word, offset }: HostWord) =>
      position >= offset && !(isStillNoun && offset === 0) && text.startsWith(word, position - offset);
    if (hosts.some(isHidden)) return false;
    const endsWell =
      !isHangul(text.charAt(end)) ||
      isStillNoun ||
      koreanParticleLengthAt(text, end, stem) > 0 ||
      isParticleTail(text, end, stem);
    let wordStart = position;
    while (isHangul(text.charAt(wordStart - 1))) wordStart--;
    const prefix = text.slice(wordStart, position);
    if (!prefix) return endsWell || isDenseHangulContext(text, position);
    if (vocabulary && isStraddledWordPair(text, position, term, vocabulary)) return false;
    if (isDenseHangulContext(text, position)) return true;
    return vocabulary !== null && endsWell && (prefix.length === 1 || isParticleTail(prefix, 0));
  }

  return (text: string, limit: number): number => {
    let count = 0;
    for (let at = text.indexOf(term); at >= 0 && count < limit; at = text.indexOf(term, at + 1)) {
      if (isMention(text, at)) count++;
    }
    return count;
  };
}
