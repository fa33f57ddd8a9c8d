// Finds the words of a passage that a quotation means, however badly they are remembered.
import type { InstalledPassage } from './installedBible';
import { lettersOf } from './likeVerse';

function pairsOf(text: string): Set<string> {
  const letters = lettersOf(text);
  return new Set([...letters].map((_, at) => letters.slice(at, at + 2)).slice(0, -1));
}

/** How many of their pairs of neighbouring letters two texts share: 1 for all, 0 for none. */
function likeness(quoted: string, text: string): number {
  const [ours, theirs] = [pairsOf(quoted), pairsOf(text)];
  const shared = [...ours].filter((pair) => theirs.has(pair)).length;
  return (2 * shared) / (ours.size + theirs.size || 1);
}

/** Translations choose either: "나는 생명의 떡이니", "내가 곧 생명의 떡이니". */
const I = /^(?:나는|내가)$/;

/** From 0 for the same word to 1 for one that begins otherwise. Korean words change at their ends. */
function difference(word: string, other: string): number {
  if (word === other || (I.test(word) && I.test(other))) return 0;
  let same = 0;
  while (same < word.length && word[same] === other[same]) same++;
  return 1 - same / Math.max(word.length, other.length);
}

/** What it costs when a quotation leaves a word of the text out, or adds one. A replaced one costs its difference. */
const LEFT_OUT = 0.5;
const ADDED = 1.2;

/** The stretch of a text that fits the quotation best. */
function stretchMeant(quoted: string, words: readonly string[]): readonly [start: number, end: number] {
  const letters = words.map(lettersOf);
  // For each place in the text: how badly the quotation so far fits when it ends there, and where it began.
  let row = Array.from({ length: words.length + 1 }, (_, start) => ({ cost: 0, start }));
  for (const word of quoted.split(/\s+/).map(lettersOf).filter(Boolean)) {
    const next = [{ cost: row[0]!.cost + ADDED, start: 0 }];
    for (const [at, other] of letters.entries()) {
      const ways = [
        { ...row[at]!, cost: row[at]!.cost + difference(word, other) },
        { ...row[at + 1]!, cost: row[at + 1]!.cost + ADDED },
        { ...next[at]!, cost: next[at]!.cost + LEFT_OUT },
      ];
      next.push(ways.reduce((best, way) => (way.cost < best.cost ? way : best)));
    }
    row = next;
  }
  const end = row.reduce((best, { cost }, at) => (cost < row[best]!.cost ? at : best), 0);
  return [row[end]!.start, end];
}

/** Without the title of a psalm, which stands in brackets before its first verse. */
const versesOf = ({ bible_verses }: InstalledPassage): string[] =>
  bible_verses.map(({ text }) => text.trim().replace(/^\[[^\]]*\]\s*/, ''));

export const isPartOf = (quoted: string, passage: InstalledPassage, spelt = lettersOf): boolean => {
  const letters = spelt(versesOf(passage).join(''));
  return quoted.split(/…|\.{3}/).every((part) => letters.includes(spelt(part)));
};

/** Older Bibles write "있을찌어다" for today's "있을지어다". */
export const inTodaysSpelling = (text: string): string => lettersOf(text).replaceAll('찌', '지');

const areAlike = (word: string, other: string): boolean =>
  word === other || (difference(word, other) < 1 && likeness(word, other) > 0);

/** A rest for the singers of a psalm, which quotations leave out. */
const SELAH = /\s*[(<[]셀라[)>\]]|(?<=\p{P}) Selah\b\.?/gu;

/** A verse as people quote it: without brackets around all of it, as in "(For we walk by faith, not by sight:)". */
const saidOf = (verse: string): string => verse.replace(SELAH, '').replace(/^\(([^()]*)\)$/, '$1');

const SIGNS_AT_END = /[\s.,;:!?…]*$/;
/** A quotation that lacks less than this share at the end of a verse, or of a sentence in it, means all of it. */
const REST = 0.2;
/** A first word of a verse that is no longer than this, as "For", is meant even when the quotation lacks it. */
const SHORT_WORD = 3;
/** Announces what somebody says in a verse. Most quotations begin behind it: "가로되 주 예수를 믿으라". */
const OPENS_SPEECH = /^(?:가라사대|가로되|(?:이르|말하|말씀하|대답하)시?되)$/;
/** The Bible's words may not begin with one of these for another word: "and thy neighbour" for "Love thy neighbour". */
const JOINS = /^(?:and|but|for|n?or)$/;
const ENDS_SENTENCE = /(?:[다라냐랴뇨요까꼬자]|는[가고]|소서)$/;
/** Stands behind what somebody says in a verse, which is whole without it: "… 받으실찌니이다 하고", "… 보노라 한대". */
const CLOSES_SPEECH = /^[하한할함][가-힣]+$/;

export interface MeantWords {
  /** The Bible's words, with the punctuation that the quotation ends with. For half a verse only that half. */
  words: string;
  likeness: number;
  /** From the beginning of a verse to the end of one. */
  isWhole: boolean;
  /** From one punctuation mark to another: "Set your affection on things above, not on things" isn't. */
  isPhrase: boolean;
  /** Begins as the quotation does, not "world to condemn the world" for "not to condemn the world". */
  startsAlike: boolean;
  /** Ends with the quotation's last word, so that the sentence doesn't break off. */
  endsAlike: boolean;
}

export function meantWords(quotation: string, passage: InstalledPassage): MeantWords {
  const quoted = quotation.replace(SELAH, '');
  const verses = versesOf(passage).map((verse) => saidOf(verse).split(/\s+/).filter(lettersOf));
  const words = verses.flat();
  const edges = [0];
  for (const { length } of verses) edges.push(edges.at(-1)! + length);
  const [from, to] = stretchMeant(quoted, words);
  const lengthOf = (first: number, last: number) => lettersOf(words.slice(first, last).join('')).length;
  const verseEnd = edges.find((edge) => edge >= to)!;
  const verseStart = edges.findLast((edge) => edge < verseEnd) ?? 0;
  const isAllSaid =
    to < verseEnd &&
    ENDS_SENTENCE.test(words[to - 1] ?? '') &&
    words.slice(to, verseEnd).every((word) => CLOSES_SPEECH.test(lettersOf(word)));
  const sentenceEnd = words.findIndex((word, at) => at >= to - 1 && /[.?!]$/.test(word)) + 1;
  const remembered = [
    [verseStart, verseEnd],
    [from, sentenceEnd],
  ] as const;
  const nearly = remembered.find(([first, last]) => lengthOf(to, last) < REST * lengthOf(first, last));
  const end = isAllSaid ? to : (nearly?.[1] ?? to);
  // In the middle of a sentence a verse is whole without its "And": John tells us that “the Word became flesh”.
  const isInSentence = /^[a-z]/.test(quoted);
  const isOpened = (at: number) => isInSentence && edges.includes(at - 1) && JOINS.test(lettersOf(words[at - 1] ?? ''));
  const first = !isInSentence && edges.includes(from - 1) && lengthOf(from - 1, from) <= SHORT_WORD ? from - 1 : from;
  const firstQuoted = quoted.trim().split(/\s+/, 1).map(lettersOf).join('');
  const opening = words[first] ?? '';
  // If our Bible lacks the quotation's first word, the end of the sentence before was taken for it, and is left out:
  // "구하옵소서" for "대개" in “대개 나라와 권세와 …”.
  const isEndBefore =
    first === from && !edges.includes(first) && ENDS_SENTENCE.test(opening) && difference(firstQuoted, opening) === 1;
  const isLeftOut = isEndBefore || (OPENS_SPEECH.test(opening) && opening !== firstQuoted);
  const start = isLeftOut && first + 1 < end ? first + 1 : first;
  const [lastQuoted, last] = [quoted.trim().split(/\s+/).at(-1) ?? '', words[to - 1] ?? ''];
  // A quotation with a full stop needs words that end a sentence. “…주셨다”고 하십니다 has none: its sentence goes on.
  const breaksOff = /[가-힣][.!?]$/.test(lastQuoted) && !ENDS_SENTENCE.test(words[end - 1] ?? '');
  const said = words.slice(start, end).join(' ');
  const meant = said.split('(').length === said.split(')').length ? said : said.replace(/[()]/g, '');
  const firstWord = lettersOf(words[start] ?? '');
  // Korean Bibles have no punctuation, so that a phrase may begin and end at any word.
  const isAtSign = (at: number) => edges.includes(at) || isOpened(at) || /[가-힣]$|\p{P}$/u.test(words[at - 1] ?? '');
  return {
    words: meant.replace(SIGNS_AT_END, '') + (SIGNS_AT_END.exec(quoted)?.[0] ?? ''),
    likeness: likeness(quoted, meant),
    isWhole: (edges.includes(start) || isOpened(start)) && (isAllSaid || edges.includes(end)),
    isPhrase: isAtSign(start) && isAtSign(end),
    startsAlike: areAlike(firstQuoted, firstWord) || (isAtSign(start) && (start !== from || !JOINS.test(firstWord))),
    endsAlike: !breaksOff && (difference(lettersOf(lastQuoted), lettersOf(last)) < 1 || likeness(lastQuoted, last) > 0),
  };
}
