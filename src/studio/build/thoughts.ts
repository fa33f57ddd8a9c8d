// Which sentences of a paragraph stand on a slide. A row must be true when it's read alone.
import { groupEvenly, widthInLetters } from '../../deck';

const PRONOUN = '(?:he|him|his|himself|she|hers?|they|them|their|theirs)';
/** "You see him because …", "In truth his father …", but not "The master of his …" */
const ENGLISH_START = String.raw`(?:(?:you|we|i|in|to|when|then|if|do|does|did|how|what|why|because|before|after|at|on|by|with|from|for|as|see|know|truth|fact|all)\s+){0,3}`;
const ENGLISH_LINK =
  '(?:it|its|this|that|these|those|therein|and|but|so|nor|yet|then|no|yes|true|such|also|instead|rather|in truth|in fact)';
/** "그러나", "그분은", "우리에게도 이 네 가지가", "오히려", but not "이제" */
const KOREAN_LINK =
  '(?:그(?:는|가|의|를|에게|도|분|녀|들|때|곳|것|날|쪽|래서|러나|런데|러므로|러니|리고|러면|렇|런)|이(?:는|것|들|런|렇게|러한|번에는)|하지만|또한?\\s|오히려|게다가|결국|사실|따라서|왜냐하면|거기|여기서|바로|(?:\\S+\\s){0,2}(?:그|이)\\s)';
const LEANS_BACK = new RegExp(
  String.raw`^["“‘']?(?:${ENGLISH_START}${PRONOUN}\b|(?:\S+\s){1,2}(?:him|her|them)\b|${ENGLISH_LINK}\b|${KOREAN_LINK})|때문입니다[.!]?$`,
  'i',
);

/** It speaks of somebody or something that was named before: "He knows it, too.", "그러나 그분은 …" */
export const leansBack = (sentence: string): boolean => LEANS_BACK.test(sentence);

/** "But …", "No.": what it answers isn't yet the thought. */
const TURNS = /^["“‘']?(?:(?:but|no|yet|in truth|instead|rather)\b|그러나|그런데|하지만|오히려|도리어)/i;
export const turns = (sentence: string): boolean => TURNS.test(sentence);

const LEADS_ON = /[?:：]["'”’」』)]*$/;
export const leadsOn = (text: string): boolean => LEADS_ON.test(text);

/** "… he said.” ends what another sentence began. */
const isHalfQuoted = (text: string) =>
  (text.match(/"/g)?.length ?? 0) % 2 === 1 || text.match(/“/g)?.length !== text.match(/”/g)?.length;

export const SAYS_LITTLE = 24;

/** "That is what the cross is." speaks of more than the last words before it. */
const SUMS_UP = /^(?:(?:that|this) is (?:what|why|how|where)\b|(?:이|그)것이 바로)/i;
export const sumsUp = (text: string): boolean => SUMS_UP.test(text);

/**
 * The sentences next to each other that say best what a paragraph comes down to: all of a short one, mostly the last of
 * a long one, else its first. `length` is what fills a row. Of what is summed up next, as much is shown as a row holds.
 */
export function thoughtOf(sentences: readonly string[], separator: string, length: number, isSummedUp = false): string {
  let best = { text: '', cost: Infinity };
  for (let to = sentences.length; to > 0; to--)
    for (let from = to - 1; from >= 0; from--) {
      const text = sentences.slice(from, to).join(separator);
      const next = sentences[to];
      const fullness = widthInLetters(text) / length;
      if (2.5 * (fullness - 1) > best.cost) break;
      const cost =
        0.3 * (isSummedUp ? 1 - fullness : fullness) +
        2.5 * Math.max(0, fullness - 1) +
        (from ? (leansBack(sentences[from]!) ? 3 : 1.2) : 0) +
        (next ? (turns(next) ? 3 : 1.3) : 0) +
        (next && leadsOn(text) ? 2 : 0) +
        (isHalfQuoted(text) ? 5 : 0) +
        (widthInLetters(text) < SAYS_LITTLE ? 1 : 0);
      if (cost < best.cost) best = { text, cost };
    }
  return best.text;
}

/** Between clauses that are more than a few words: "… of wealth: it applies …", "… 기다리시고, 우리를 …" */
const SEAM =
  /(?<=.{40}[;:；：]["'”’」』)]*)\s(?!\d)(?=.{40})|(?<=.{20}[가-힣](?:[고며]|지만|는데),)(?<!그리고,)\s(?=.{20})/;

/** A sentence that would stand as a wall, in two or three rows: none has more than half of it, if its clauses allow. */
export function rowsOfSentence(sentence: string): string[] {
  const half = widthInLetters(sentence) / 2;
  return groupEvenly(sentence.split(SEAM), 12, (clauses) => widthInLetters(clauses.join(' ')) / half).map((clauses) =>
    clauses.join(' '),
  );
}
