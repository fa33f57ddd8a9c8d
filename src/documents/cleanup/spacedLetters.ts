import { atFirstUse } from './atFirstUse';
import { splitKnownWords } from './korean/knownWordSpacing';
import { ENGLISH_SPLIT_WORDS } from './script/englishWords';

const englishWords = atFirstUse(() => new Set(ENGLISH_SPLIT_WORDS));

/** A word that was extracted letter by letter; null where the letters may stand for themselves. */
type Joiner = (letters: string, isWidespread: boolean) => string | null;

const SCRIPTS: readonly (readonly [letter: string, least: number, join: Joiner])[] = [
  ['[A-Za-z]', 3, (word, isWidespread) => (isWidespread || englishWords().has(word.toLowerCase()) ? word : null)],
  ['[가-힣]', 6, (run) => splitKnownWords(run)?.join(' ') ?? null],
  ...['Cyrillic', 'Arabic', 'Hebrew', 'Han'].map(
    (script) =>
      [
        `\\p{Script=${script}}`,
        script === 'Han' ? 4 : 3,
        (word: string, isWidespread: boolean) => (isWidespread ? word : null),
      ] as const,
  ),
];

const RUNS = atFirstUse(() =>
  SCRIPTS.map(([letter, least, join]) => ({
    join,
    letters: new RegExp(letter, 'gu'),
    run: new RegExp(
      `(?<![\\p{L}\\p{M}\\p{N}])${letter}(?:[ \\t]${letter}(?![\\p{L}\\p{M}\\p{N}])){${least - 1},}`,
      'gu',
    ),
  })),
);

const countIn = (texts: readonly string[], letters: RegExp): number =>
  texts.reduce((sum, text) => sum + (text.match(letters)?.length ?? 0), 0);

/** Joins words that were extracted letter by letter, such as "G o d". An alphabet or a list of initials is none. */
export const collapseSpacedLetters = (page: string): string =>
  RUNS().reduce((text, { run, letters, join }) => {
    const runs = text.match(run);
    if (!runs) return text;
    const isWidespread = 3 * countIn(runs, letters) > countIn([text], letters);
    return text.replace(run, (spaced) => join(spaced.replace(/[ \t]/g, ''), isWidespread) ?? spaced);
  }, page);
