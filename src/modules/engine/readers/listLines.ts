// The lines of a list, told by how they stand: further in, or below an empty line.
import { unwrapped, wrappedLines } from './wrappedLines';

export interface ListLine {
  /** Its place in the file. */
  at: number;
  /** Its place among the filled lines. */
  index: number;
  text: string;
  /** Further in than the first line. */
  isInside: boolean;
  /** Below an empty line. */
  isApart: boolean;
  /** Right below the letter of the entries that follow. */
  isBelowLetter: boolean;
}

const LETTERS = '[ㄱ-ㅎA-Z가나다라마바사아자차카타파하]';
/** "ㄱ", "- B -", "[가]", "ㄱ ~ ㄷ": headings between the entries. */
const LETTER = new RegExp(`^[^\\p{L}\\d]*${LETTERS}(?:\\s*[~–-]?\\s*${LETTERS})?[^\\p{L}\\d]*$`, 'u');

export const ENDS_SENTENCE = /[.!?…][)"'”’\]]*$/;

export class ListText {
  readonly lines: readonly ListLine[];
  readonly letters: readonly string[];
  private readonly trimmed: readonly string[];
  private isWrapped: ((at: number) => boolean) | undefined;

  constructor(written: readonly string[]) {
    this.trimmed = written.map((line) => line.trim());
    const indentOf = (line: string) => line.length - line.trimStart().length;
    const filled = written.flatMap((line, at) => (this.trimmed[at] ? [{ at, indent: indentOf(line) }] : []));
    const outermost = Math.min(...filled.slice(0, 100).map(({ indent }) => indent));
    const letters = filled.filter(
      ({ at, indent }) => LETTER.test(this.trimmed[at] ?? '') && (indent === outermost || !this.trimmed[at - 1]),
    );
    const places = new Set(letters.map(({ at }) => at));
    const isLetter = (at: number) => places.has(at);
    this.letters = letters.map(({ at }) => this.trimmed[at] ?? '');
    this.lines = filled
      .filter(({ at }) => !isLetter(at))
      .map(({ at, indent }, index) => ({
        at,
        index,
        text: this.trimmed[at] ?? '',
        isInside: indent > outermost,
        isApart: !this.trimmed[at - 1] || isLetter(at - 1),
        isBelowLetter: isLetter(at - 1) || (!this.trimmed[at - 1] && isLetter(at - 2)),
      }));
  }

  /** Some lines as one text: what was wrapped goes on with the line above it, and so does a sentence that stands further in. */
  join(first: string, more: readonly ListLine[]): string {
    this.isWrapped ??= wrappedLines(this.trimmed);
    return more
      .reduce((text, { at, text: line, isInside }) => {
        const goesOn = this.isWrapped?.(at) || (isInside && text && this.trimmed[at - 1] && !ENDS_SENTENCE.test(text));
        return text + (goesOn ? unwrapped(this.trimmed, at) : `\n\n${line}`);
      }, first)
      .trim();
  }
}
