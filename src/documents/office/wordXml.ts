import { decodeEntities, scanMarkup, type Tag } from './markup';
import { officeError } from './officeErrors';
import { tidyExtractedText } from './pages';

/** What the tags of a word processor mean for the text; all names in lower case. */
export interface Vocabulary {
  text: string;
  paragraph: string;
  cell: string;
  row: string;
  /** Tags that stand for a character. */
  breaks: ReadonlyMap<string, string>;
  notes: readonly string[];
  /** False for a note that only draws the line above the others. */
  isNote?(openingTag: string): boolean;
  /** Elements that go with all they hold. */
  leftOut: ReadonlySet<string>;
  /** Two marks between which text was deleted. */
  deleted?: { from: string; to: string };
}

/** The body or a note, while it is being written. */
class Story {
  private readonly pieces: string[] = [];
  /** Held back, since a cell's last paragraph ends in the cell's tab alone. */
  private paragraphEnd = '';

  constructor(readonly isKept = true) {}

  add(text: string): void {
    this.pieces.push(this.paragraphEnd, text);
    this.paragraphEnd = '';
  }

  /** A text box or a table may begin in the middle of a line; its first word isn't part of the word before. */
  beginParagraph(): void {
    if (this.pieces.at(-1)?.slice(-1).trim()) this.paragraphEnd ||= '\n';
  }

  endParagraph(): void {
    this.paragraphEnd = '\n\n';
  }

  endCell(): void {
    this.paragraphEnd = '';
    this.add('\t');
  }

  finish(): string {
    return tidyExtractedText(this.pieces.join(''));
  }
}

/** One pass over the tags of a DOCX or HWPX part. */
export function readWordXml(xml: string, words: Vocabulary): { body: string; notes: string[] } {
  const notes: string[] = [];
  const outer: Story[] = [];
  let story = new Story();
  let leftOut = { name: '', depth: 0 };
  let inText = false;
  let isDeleted = false;

  function open({ name, source }: Tag) {
    if (name === words.text) inText = true;
    else if (name === words.paragraph) story.beginParagraph();
    else if (words.leftOut.has(name)) leftOut = { name, depth: 1 };
    else if (words.notes.includes(name)) {
      outer.push(story);
      story = new Story(words.isNote?.(source));
    }
  }

  function close({ name }: Tag) {
    if (name === words.text) inText = false;
    else if (name === words.paragraph) story.endParagraph();
    else if (name === words.cell) story.endCell();
    else if (name === words.row) story.add('\n');
    else if (words.notes.includes(name) && outer.length) {
      if (story.isKept) notes.push(story.finish());
      story = outer.pop() ?? story;
    }
  }

  scanMarkup(xml, {
    text(text) {
      if (inText && !isDeleted && !leftOut.depth) story.add(decodeEntities(text));
    },
    tag(tag) {
      const { name, kind } = tag;
      if (leftOut.depth) {
        if (name === leftOut.name && kind !== 'empty') leftOut.depth += kind === 'open' ? 1 : -1;
        return;
      }
      if (kind === 'close') return close(tag);
      if (kind === 'open') open(tag);
      if (name === words.deleted?.from || name === words.deleted?.to) isDeleted = name === words.deleted.from;
      const character = words.breaks.get(name);
      if (character && !isDeleted) story.add(character);
    },
  });
  // Else the rest of the text would be missing without a word.
  if (leftOut.depth || outer.length) throw officeError('damaged');
  return { body: story.finish(), notes: notes.filter(Boolean) };
}
