import { resolvePassageFromCitationLine } from './parsePassageReference';
import type { PassageReference } from './passageReference';
import { type NamedPassage, readNamedPassage, readTypedReference, readWholeBook } from './typedReference';

export interface PassageReading {
  passages: NamedPassage[];
  /** The words that name no passage. Who needs every passage, as a slide does, asks whether this is empty. */
  unread: string;
}

const NEXT_CHAPTER = String.raw`\d+\s*[:장편]`;
const NEXT_BOOK = String.raw`(?:[1-3]\s?)?(?![장편절])\p{L}`;
/** A comma also stands between verses: "롬 8:1, 28", but "롬 8:1, 9:1" and "요 3:16, 롬 5:8" are two passages. */
const BETWEEN = new RegExp(
  String.raw`\s*[;\n/|·&]\s*|\s(?:및|그리고|and)\s|(?<=[\d장편절])[과와]\s|\s*,\s*(?=${NEXT_BOOK}|${NEXT_CHAPTER})`,
  'iu',
);
const withoutBrackets = (text: string) =>
  text
    .trim()
    .replace(/^[[(]+/, '')
    .replace(/^([^[(]*?)[\])]+$/, '$1');
const WITH_WORDS = /^(.*\d\s?[장편절]?)[\s.]+(\D+)$/su;

const VERSION =
  /(?<=[\d장편절])(?:,?\s+[A-Z]{1,4}[VBT]|\s*[([](?:[A-Z]{1,4}[VBT](?:ue)?|[가-힣\s]+(?:개정판?|한글판?|번역|성경))[)\]])$/;

/** The passage of "Luke 15:11-24 (NIV)", "Luke 15:11-24, ESV", "눅 15:11-24 (개역개정)". */
export const withoutVersion = (text: string): string => text.replace(VERSION, '');

/** Reads every passage that a sermon names: "요한복음 3:16; 로마서 5:8", "시편 23편 1-6절", "롬 8:28, 9:1", "갈라디아서". */
export function readPassages(text: string): PassageReading {
  const passages: NamedPassage[] = [];
  const unread: string[] = [];
  for (const part of text.normalize('NFC').split(BETWEEN)) {
    const named = withoutBrackets(part);
    if (!named) continue;
    const [, numbers = '', words = ''] = WITH_WORDS.exec(named) ?? [];
    // "4:1" after "요 3:16" is in the same book.
    const book = /^\d+\s*[:장편]/.test(named) ? passages.at(-1)?.book : '';
    const read = (written: string) => readNamedPassage(`${book ?? ''} ${written}`);
    const passage = read(named) ?? readWholeBook(named);
    const inWords = passage ?? read(numbers);
    if (inWords) passages.push(inWords);
    if (!passage) unread.push(inWords ? words : named);
  }
  return { passages, unread: unread.join(' ') };
}

/**
 * The passages to look up for a text: "마 5:1-2; 눅 6:20", "로마서 8장 28-30절 말씀". A book alone is too long for that, and a
 * list that can't be read whole is none.
 */
export function passagesToLookUp(text: string): PassageReference[] {
  const typed = readTypedReference(text);
  if (typed) return [typed];
  const { passages, unread } = readPassages(text);
  const named = passages.flatMap(({ whole, ...passage }) => (whole === 'book' ? [] : passage));
  if (named.length && !/\d/.test(unread)) return named;
  return [resolvePassageFromCitationLine(text) ?? []].flat();
}
