import { splitSentences } from '../../platform';
import { FULL_WIDTH_CHAR } from '../text/charWidths';

/** How many Korean letters are as wide as this text: a Latin one is about half as wide. All budgets count these. */
export const widthInLetters = (text: string): number => (text.length + (text.match(FULL_WIDTH_CHAR)?.length ?? 0)) / 2;

/** Where a part of a text may end, and how much that is to be avoided. */
interface Cut {
  at: number;
  cost: number;
}

const CLOSERS = String.raw`["'”’」』)\]]*`;
export const splitSlideSentences = (text: string): string[] => splitSentences(text.replace(/\s+/g, ' ').trim()).map((sentence) => sentence.trim());

const IN_QUOTATION = /(?:“|(?:^|[\s([])")[^"”]*$/;
/** In single marks, which are also apostrophes: those within English words, or before a small letter, open and close nothing. */
const IN_SINGLE_MARKS = /(?:^|[\s([])[‘'](?=[\p{Lu}\p{Lo}])(?:[^’']|[’'](?=[a-z]))*$/u;
/** Whether a quotation goes on behind this text. */
export const isInQuotation = (text: string): boolean => IN_QUOTATION.test(text) || IN_SINGLE_MARKS.test(text);

const ASKS = new RegExp(String.raw`\?${CLOSERS}$`);
/** Whether a sentence belongs to the text before it: a quotation to who says it, and an answer to its question. */
export const isTiedTo = (sentence: string, before: string): boolean => isInQuotation(before) || ASKS.test(before) || /^["“]/.test(sentence);

/** Korean questions end in "-ㅂ니까" or "-ㄹ까", also with a full stop. "왔으니까." gives a reason. */
const ASKS_IN_KOREAN = new RegExp(String.raw`(?:\u11b8${'니'.normalize('NFD')}|\u11af)${'까'.normalize('NFD')}[.…]?${CLOSERS}$`);
/** Also an answer to a question without its sign. At the end of a paragraph such a one needs no answer. */
export const isTiedWithin = (sentence: string, before: string): boolean => isTiedTo(sentence, before) || ASKS_IN_KOREAN.test(before.slice(-9).normalize('NFD'));

/** The sentences of a text; those that belong together stay together up to this width. */
export function splitTiedSentences(text: string, most: number): string[] {
  const parts: string[] = [];
  for (const sentence of splitSlideSentences(text)) {
    const together = `${parts.at(-1)} ${sentence}`;
    if (parts.length && isTiedWithin(sentence, parts.at(-1)!) && widthInLetters(together) <= most) parts.splice(-1, 1, together);
    else parts.push(sentence);
  }
  return parts;
}

/** How wide a text is up to each of these places, and up to the next word. */
function widthsUpTo(text: string, places: readonly Cut[]): { end: number; start: number }[] {
  const widths = [0];
  for (const char of text) {
    const width = widths.at(-1)! + widthInLetters(char);
    for (let unit = 0; unit < char.length; unit++) widths.push(width);
  }
  const isBlank = (at: number) => /\s/.test(text.charAt(at));
  return places.map(({ at }) => {
    let [end, start] = [at, at];
    while (isBlank(end - 1)) end--;
    while (isBlank(start)) start++;
    return { end: widths[end]!, start: widths[start]! };
  });
}

/** Parts near this length. None is longer than `most` unless there is no place to cut it. */
function divideAt(text: string, cuts: readonly Cut[], length: number, most: number): string[] {
  const places = [{ at: 0, cost: 0 }, ...cuts, { at: text.length, cost: 0 }];
  const part = (from: number, to: number) => text.slice(places[from]!.at, places[to]!.at).trim();
  // Measured once: a word without blanks can be cut at each of its letters.
  const widths = widthsUpTo(text, places);
  const best = [{ cost: 0, from: 0 }];
  for (let to = 1; to < places.length; to++) {
    best.push({ cost: Infinity, from: to - 1 });
    for (let from = to - 1; from >= 0; from--) {
      const size = Math.max(0, widths[to]!.end - widths[from]!.start);
      if (size > most && from < to - 1) break;
      const cost = best[from]!.cost + (size / length - 1) ** 2 + places[to]!.cost;
      if (cost < best[to]!.cost) best[to] = { cost, from };
    }
  }
  const parts: string[] = [];
  for (let to = places.length - 1; to > 0; to = best[to]!.from) parts.unshift(part(best[to]!.from, to));
  return parts;
}

/** As few groups as hold these texts, and as even as they can be. One that is longer stands alone. */
export function groupTexts(texts: readonly string[], length: number, separator = ' '): string[] {
  const cuts: Cut[] = [];
  for (const text of texts.slice(0, -1)) cuts.push({ at: text.length + (cuts.length && cuts.at(-1)!.at + separator.length), cost: 0 });
  return texts.length ? divideAt(texts.join(separator), cuts, length, length) : [];
}

const CLAUSE_WORDS = 'but|because|which|who|whom|whose|where|when|while|if|unless|until|though|although|that';
/** The old Bible ends its sentences without a full stop. "아니라" goes on, and "에베소서" is a book. */
const OLD_ENDING = String.raw`(?:(?<!아)니라|[리노더지찌하말]라|느냐|[도이]다|(?<!베)소서)(?!\s[하한할함])`;
/** Not "그리고", which begins a clause, nor "좋다고 합니다" and "하고 있습니다", which go on. */
const KOREAN_ENDING =
  String.raw`(?:(?<=[가-힣]{2})(?<![다라냐자])고(?!\s(?:있|싶|계[시신십]|나[서면]))|(?<=[가-힣]{2})[며면]|(?<=[가-힣])(?:지만|[는은인한던]데|니까|므로|[어아여해]서|도록|거나|든지)|${OLD_ENDING})` +
  '(?<!(?<![가-힣])(?:그리고|그러면|그런데|그러므로|그러니까|하지만|그렇지만|그래서|따라서))';

/** The ends of clauses, best first; a blank between two other words is the last resort. */
const CLAUSE_ENDS: readonly (readonly [RegExp, number])[] = [
  [new RegExp(String.raw`[;:.!?…]${CLOSERS}(?=\s)|—`, 'gu'), 0],
  [new RegExp(String.raw`${KOREAN_ENDING},(?=\s)|[,，、]${CLOSERS}(?=\s(?:${CLAUSE_WORDS}|and|or|nor|for|so|yet|as|since)\s)`, 'gu'), 0.5],
  [new RegExp(String.raw`[,，、]${CLOSERS}(?=\s)|${KOREAN_ENDING}(?=\s)`, 'gu'), 1],
  [new RegExp(String.raw`(?=\s(?:${CLAUSE_WORDS})\s)`, 'gu'), 3],
  [/(?=\s(?:and|or)\s)/g, 5],
  [/(?=\s)/g, 50],
];

/** Chinese has no blanks, and neither have addresses. */
const ENDS_WITHOUT_BLANKS: typeof CLAUSE_ENDS = [
  [new RegExp(String.raw`[。！？；]${CLOSERS}(?=\S)`, 'gu'), 0],
  [/[，、：](?=\S)/gu, 1],
  [/[/&?_-](?=\S)/g, 100],
  [/.(?=\S)/gsu, 200],
];

function clauseEnds(sentence: string, length: number): Cut[] {
  const costs = new Map<number, number>();
  const hasBlanks = sentence.split(/\s/).every((word) => widthInLetters(word) <= length);
  for (const [end, cost] of hasBlanks ? CLAUSE_ENDS : [...CLAUSE_ENDS, ...ENDS_WITHOUT_BLANKS])
    for (const { index, 0: found } of sentence.matchAll(end)) {
      const at = index + found.length;
      if (!costs.has(at) && at < sentence.length) costs.set(at, cost);
    }
  return [...costs].map(([at, cost]) => ({ at, cost })).sort((a, b) => a.at - b.at);
}

/** Chunks of about this width. Only a much longer sentence is divided, where a clause of it ends. */
export function chunkTextBySentences(text: string, length: number): string[] {
  const most = 1.6 * length;
  const chunks: string[] = [];
  const whole: string[] = [];
  for (const sentence of splitTiedSentences(text, length)) {
    if (widthInLetters(sentence) <= most) {
      whole.push(sentence);
      continue;
    }
    chunks.push(...groupTexts(whole.splice(0), length), ...divideAt(sentence, clauseEnds(sentence, length), length, most));
  }
  return [...chunks, ...groupTexts(whole, length)];
}

/** As few groups of at most `size` as it takes, as even as they can be. */
export function splitIntoBalancedGroups<Item>(list: readonly Item[], size: number): Item[][] {
  const count = Math.ceil(list.length / Math.max(1, Math.floor(size)));
  const startOf = (group: number) => group * Math.floor(list.length / count) + Math.min(group, list.length % count);
  return Array.from({ length: count }, (_, group) => list.slice(startOf(group), startOf(group + 1)));
}

/**
 * As few groups as hold these, and as even as they can be: at most `size` in each, and a `fullness` of at most 1 unless
 * one alone is fuller. `costOfCut` is how many more groups it's worth not to part two items.
 */
export function groupEvenly<Item>(
  list: readonly Item[],
  size: number,
  fullness: (group: readonly Item[]) => number,
  costOfCut: (before: Item, after: Item) => number = () => 0,
): Item[][] {
  const best = [{ count: 0, cost: 0, from: 0 }];
  for (let to = 1; to <= list.length; to++) {
    const ends = Array.from({ length: Math.min(size, to) }, (_, back) => to - 1 - back).flatMap((from) => {
      const full = fullness(list.slice(from, to));
      const { count, cost } = best[from]!;
      const cut = from ? costOfCut(list[from - 1]!, list[from]!) : 0;
      return full <= 1 || from === to - 1 ? { count: count + 1 + cut, cost: cost + full ** 2, from } : [];
    });
    best.push(ends.sort((a, b) => a.count - b.count || a.cost - b.cost)[0]!);
  }
  const groups: Item[][] = [];
  for (let to = list.length; to > 0; to = best[to]!.from) groups.unshift(list.slice(best[to]!.from, to));
  return groups;
}
