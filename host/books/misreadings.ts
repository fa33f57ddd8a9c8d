// An AI that mends the text of a scanned page may change letters that were read wrongly, and nothing else.
import { withAcceptedChanges } from '../../src/documents/restore';

/** Letters that a reader takes for each other. */
const ALIKE = ['lijtf1|!', 'oaceq0', 'unv', 'hb', 'gy9', 'sz5'];
/** Of a Korean syllable the first, second or third letter. */
const ALIKE_IN_SYLLABLE = [
  [0, '마바아하'],
  [0, '사자차싸짜'],
  [0, '가카까'],
  [0, '나다라타따'],
  [1, '아야어여이'],
  [1, '애얘에예'],
  [1, '오요우유으'],
  [2, '암압앙앟'],
  [2, '안앋알앝'],
  [2, '앗앚앛았'],
  [2, '악앜앆'],
] as const;

const SHAPES = new Map([
  ...ALIKE.flatMap((letters) => [...letters].map((letter) => [letter, letters.charAt(0)] as const)),
  ...ALIKE_IN_SYLLABLE.flatMap(([place, syllables]) => {
    const letters = [...syllables].map((syllable) => syllable.normalize('NFD').charAt(place));
    return letters.map((letter) => [letter, letters[0]!] as const);
  }),
]);

/** The same for words that look the same on a bad scan. */
const shapeOf = (text: string): string =>
  [
    ...text
      .toLowerCase()
      .normalize('NFD')
      .replace(/rn/g, 'm')
      .replace(/vv/g, 'w')
      .replace(/cl/g, 'd')
      .replace(/ii/g, 'u'),
  ]
    .map((letter) => SHAPES.get(letter) ?? letter)
    .join('')
    .replace(/[^\p{L}\p{N}]/gu, '');

/** "0f" holds none. */
const figuresOf = (text: string): string => (text.match(/\d[\d.,:]*\d|(?<![a-z])\d(?![a-z])/gi) ?? []).join(' ');

/** What stands for the end of a line and of a paragraph while the words are compared. */
const [LINE, PARAGRAPH] = ['\uE000', '\uE001'];

const isMisreading = ({ original, corrected }: { original: string; corrected: string }): boolean => {
  const [read, mended] = [original, corrected].map((text) => text.replaceAll(' ', '')) as [string, string];
  return [shapeOf, figuresOf, (text: string) => text.replace(/[^\uE000\uE001]/g, '')].every(
    (part) => part(read) === part(mended),
  );
};

const inOneLine = (text: string) =>
  text
    .trim()
    .replace(/\s*\n\s*\n\s*/g, ` ${PARAGRAPH} `)
    .replace(/\s*\n\s*/g, ` ${LINE} `);

/** The page with those of an AI's changes that mend a letter or a blank. */
export const withMendedLetters = (page: string, answer: string): string =>
  withAcceptedChanges(inOneLine(page), inOneLine(answer), isMisreading)
    .replace(/ ?\uE001 ?/g, '\n\n')
    .replace(/ ?\uE000 ?/g, '\n');
