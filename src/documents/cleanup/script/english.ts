import { longestFirst, longestWordFinder } from '../wordList';
import { ENGLISH_LEADING_WORDS, ENGLISH_SPLIT_WORDS, ENGLISH_WHOLE_WORDS } from './englishWords';

const SPLIT_WORDS = new Set(ENGLISH_SPLIT_WORDS);
const WHOLE_WORDS = new Set([...ENGLISH_SPLIT_WORDS, ...ENGLISH_WHOLE_WORDS]);
const matchKnownEnglishWordAt = longestWordFinder(ENGLISH_SPLIT_WORDS);
const LEADING_WORD = new RegExp(`^(${longestFirst(ENGLISH_LEADING_WORDS).join('|')})([a-z]{2,})$`, 'i');
const isWhole = (word: string): boolean => WHOLE_WORDS.has(word.toLowerCase());

/** The case of the text on a listed word: GOD, God, god. */
function matchWordCase(source: string, word: string): string {
  if (source === source.toUpperCase()) return word.toUpperCase();
  const first = source.charAt(0);
  return first === first.toUpperCase() ? first + word.slice(1) : word;
}

/** The known words that run together in a word; null unless they make up all of it, so that "shepherd" stays whole. */
function runTogetherWords(word: string): string[] | null {
  const lower = word.toLowerCase();
  const parts: string[] = [];
  let at = 0;
  // After the first two, what remains must be one word: the more cuts, the less likely.
  while (at < word.length) {
    const known = parts.length < 2 ? matchKnownEnglishWordAt(lower, at) : lower.slice(at);
    if (!known || !SPLIT_WORDS.has(known)) return null;
    parts.push(matchWordCase(word.slice(at, at + known.length), known));
    at += known.length;
  }
  return parts;
}

/** Splits words that run together: Godislove, thekingdom. */
export function splitEnglishRunWord(token: string): string {
  if (isWhole(token)) return token;
  const [, leading, rest = ''] = LEADING_WORD.exec(token) ?? [];
  const words = leading && runTogetherWords(rest);
  return (words ? [leading, ...words] : runTogetherWords(token))?.join(' ') ?? token;
}

const LEAST_GLUED = 2;
const ONE_IN = 50;

/** Splits run-together words where a page has many of them: one alone may be a name. */
export function splitGluedEnglish(page: string): string {
  const glued = new Map<string, string>();
  for (const [word] of page.matchAll(/\b[A-Za-z]{7,}\b/g)) {
    const split = splitEnglishRunWord(word);
    if (split !== word) glued.set(word, split);
  }
  const isDamaged = glued.size >= LEAST_GLUED && ONE_IN * glued.size >= (page.match(/\b[A-Za-z]+\b/g)?.length ?? 0);
  return isDamaged ? page.replace(/\b[A-Za-z]{7,}\b/g, (word) => glued.get(word) ?? word) : page;
}

/** Undoes letters that recognition mistook for others: forrned, G0D, worcl. */
export function fixEnglishOcrLetterConfusions(text: string): string {
  let wordsOfText: Set<string> | undefined;
  const standsInText = (word: string) => {
    wordsOfText ??= new Set(text.toLowerCase().match(/\b\w+\b/g));
    return wordsOfText.has(word);
  };
  const meantWord = (word: string, read: string, meant: string) => {
    const candidate = word.replace(read, meant);
    return !isWhole(word) && SPLIT_WORDS.has(candidate.toLowerCase()) ? candidate : word;
  };
  return text
    .replace(/\b[A-Za-z]*rn[A-Za-z]*\b/g, (word) => {
      const meant = meantWord(word, 'rn', 'm');
      // A text that also has the right word may mean this one as it is.
      return standsInText(meant.toLowerCase()) ? word : meant;
    })
    .replace(/\b[A-Z]+0[A-Z]+\b/g, (word) => meantWord(word, '0', 'O'))
    .replace(/\b[A-Za-z]*cl[A-Za-z]*\b/g, (word) => meantWord(word, 'cl', 'd'));
}
