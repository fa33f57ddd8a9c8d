/*
 * Works out, apart from any interface, what each press in the passage picker does to the choice. A
 * choice is opened from a passage or from nothing, every press gives a new copy, and chosenPassage
 * turns it back into a passage, or into null while it is incomplete. The range in progress lives
 * in start, endChapter and end, apart from the finished ones in ranges. A null end means that only
 * a start is chosen, a null endChapter that the range stays in its own chapter.
 */
import {
  chapterCountOfBook,
  type PassageReference,
  type VerseRange,
  versesInChapter,
} from '../../scripture/references';

export type PickerStep = 'book' | 'chapter' | 'verse' | 'endChapter' | 'endVerse';

/** What is chosen while the picker is open; a passage comes out only at its end. */
export interface PassageChoice {
  readonly step: PickerStep;
  readonly book: string | null;
  readonly chapter: number | null;
  readonly start: number | null;
  /** Only when the passage runs into a later chapter. */
  readonly endChapter: number | null;
  readonly end: number | null;
  /** The finished ranges while several are being chosen. */
  readonly ranges: readonly VerseRange[] | null;
}

export const MOST_RANGES = 3;

const NOTHING = { book: null, chapter: null, start: null, endChapter: null, end: null, ranges: null };
const NO_VERSES = { start: null, endChapter: null, end: null };

/**
 * Of several ranges the last becomes the one in progress: 3:1-3, 5 opens with start 5 and 1-3 in
 * ranges. A single verse opens with a null end, so a later verse can extend it. 3:5-4:5 must keep
 * its end although both verses are 5, or it would count as unfinished.
 */
export function openChoice(passage: PassageReference | null, step: PickerStep): PassageChoice {
  if (!passage) return { ...NOTHING, step };
  const { book, chapter, endChapter = null, verseRanges = [] } = passage;
  const isList = verseRanges.length > 1;
  const { startVerse, endVerse } = (isList && verseRanges.at(-1)) || passage;
  return {
    step,
    book,
    chapter,
    start: startVerse,
    endChapter,
    end: endVerse !== startVerse || endChapter ? endVerse : null,
    ranges: isList ? verseRanges.slice(0, -1) : null,
  };
}

export const chooseBook = (book: string): PassageChoice => ({ ...NOTHING, book, step: 'chapter' });

/**
 * Only a lone start can be extended. With 3:1-2 open, 5 starts anew, and a 3 after it starts anew
 * again because it lies before 5.
 */
function chooseVerse(choice: PassageChoice, verse: number): PassageChoice {
  const { start, end, endChapter } = choice;
  const isOpen = start !== null && end === null && endChapter === null;
  return isOpen && verse >= start ? { ...choice, end: verse } : { ...choice, ...NO_VERSES, start: verse };
}

/** A press on a number of the grid. */
export function chooseNumber(choice: PassageChoice, number: number): PassageChoice {
  switch (choice.step) {
    case 'chapter':
      return { ...NOTHING, book: choice.book, chapter: number, step: 'verse' };
    case 'endChapter':
      // An end verse from before may not exist in the chapter chosen now, so it has to be pressed
      // again.
      return { ...choice, endChapter: number === choice.chapter ? null : number, end: null, step: 'endVerse' };
    case 'endVerse':
      return { ...choice, end: number };
    default:
      return chooseVerse(choice, number);
  }
}

export function previousChoice(choice: PassageChoice): PassageChoice {
  switch (choice.step) {
    case 'endVerse':
      return { ...choice, step: 'endChapter' };
    case 'endChapter':
      // Going back before an end verse is chosen drops the later chapter, else chosenPassage would
      // go on giving null.
      return { ...choice, step: 'verse', endChapter: choice.end === null ? null : choice.endChapter };
    case 'verse':
      return { ...choice, step: 'chapter' };
    default:
      return { ...choice, step: 'book' };
  }
}

/**
 * For 3:16-4:2 this gives 16 to 2, which makes sense only together with endChapter. That is why
 * addRange clears such an end first and keeps 16 alone.
 */
const currentRange = ({ start, end }: PassageChoice): VerseRange[] =>
  start === null ? [] : [{ startVerse: start, endVerse: end ?? start }];

export const chosenRanges = (choice: PassageChoice): VerseRange[] => [
  ...(choice.ranges ?? []),
  ...currentRange(choice),
];

/** Puts the range aside and starts the next one. Ranges lie in one chapter, so an end in a later one is dropped. */
export const addRange = (choice: PassageChoice): PassageChoice => ({
  ...choice,
  ...NO_VERSES,
  ranges: chosenRanges(choice.endChapter === null ? choice : { ...choice, end: null }),
});

/** How many numbers the grid has. */
export function gridSize({ step, book, chapter, endChapter }: PassageChoice): number {
  if (!book) return 0;
  if (step === 'chapter' || step === 'endChapter') return chapterCountOfBook(book);
  return versesInChapter(book, (step === 'endVerse' && endChapter) || (chapter ?? 1));
}

export function isOffered({ step, chapter, start, endChapter }: PassageChoice, number: number): boolean {
  if (step === 'endChapter') return number >= (chapter ?? 1);
  return step !== 'endVerse' || endChapter !== null || number >= (start ?? 1);
}

/** The first and last number that the grid marks. */
export function markedNumbers({ step, chapter, start, endChapter, end }: PassageChoice): [number, number] | null {
  // A verse is marked only in the grid of its own chapter: for 3:16-4:2 the verse step marks 16
  // and the endVerse step marks 2.
  const [first, last] = {
    book: [null, null],
    chapter: [chapter, null],
    verse: [start, endChapter === null ? end : null],
    endChapter: [chapter, endChapter],
    endVerse: [endChapter === null ? start : end, end],
  }[step];
  return first === null || first === undefined ? null : [first, last ?? first];
}

/** The passage, once enough is chosen for one. */
export function chosenPassage(choice: PassageChoice): PassageReference | null {
  const { step, book, chapter, endChapter, end } = choice;
  const [first, ...others] = chosenRanges(choice);
  if (!book || !chapter || !first || step === 'endChapter') return null;
  // The endVerse step needs an end even within one chapter, whereas at the verse step a lone start
  // is already a passage of one verse.
  if ((step === 'endVerse' || endChapter !== null) && end === null) return null;
  const passage = { book, chapter, ...first };
  if (endChapter !== null) return { ...passage, endChapter };
  return others.length ? { ...passage, verseRanges: [first, ...others] } : passage;
}
