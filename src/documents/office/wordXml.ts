import { decodeEntities, readXmlAttribute, scanMarkup, type Tag } from './markup';
import { officeError } from './officeErrors';
import { tidyExtractedText } from './pages';

/** What the tags of a word processor mean for the text; all names in lower case. */
export interface Vocabulary {
  text: readonly string[];
  /** Elements whose words stand in an attribute. */
  textAttributes?: ReadonlyMap<string, string>;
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

/** Counts the depth, since a deletion or a text box may hold another. Most of a file's tags are passed over here. */
function endOfElement(xml: string, { name, source, end }: Tag): number {
  const written = source.slice(1, 1 + name.length);
  for (let at = end, depth = 1; ; ) {
    const found = xml.indexOf(written, at);
    // Else the rest of the text would be missing without a word.
    if (found < 0) throw officeError('damaged');
    at = found + written.length;
    const closes = xml.startsWith('</', found - 2);
    if (!(closes || xml[found - 1] === '<') || !' \t\r\n>'.includes(xml[at] ?? '/')) continue;
    at = xml.indexOf('>', at) + 1 || xml.length;
    if (xml[at - 2] !== '/') depth += closes ? -1 : 1;
    if (depth === 0) return at;
  }
}

/** One pass over the tags of a DOCX or HWPX part. */
export function readWordXml(xml: string, words: Vocabulary): { body: string; notes: string[] } {
  const notes: string[] = [];
  const outer: Story[] = [];
  let story = new Story();
  let inText = false;
  let isDeleted = false;

  function open({ name, source }: Tag) {
    if (words.text.includes(name)) inText = true;
    else if (name === words.paragraph) story.beginParagraph();
    else if (words.notes.includes(name)) {
      outer.push(story);
      story = new Story(words.isNote?.(source));
    }
  }

  function close({ name }: Tag) {
    if (words.text.includes(name)) inText = false;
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
      if (inText && !isDeleted) story.add(decodeEntities(text));
    },
    tag(tag) {
      const { name, kind } = tag;
      if (kind === 'open' && words.leftOut.has(name)) return endOfElement(xml, tag);
      if (kind === 'close') return close(tag);
      if (kind === 'open') open(tag);
      if (name === words.deleted?.from || name === words.deleted?.to) isDeleted = name === words.deleted.from;
      const attribute = words.textAttributes?.get(name);
      if (attribute && !isDeleted) {
        story.beginParagraph();
        story.add(decodeEntities(readXmlAttribute(tag.source, attribute) ?? ''));
        story.endParagraph();
      }
      const character = words.breaks.get(name);
      if (character && !isDeleted) story.add(character);
    },
  });
  if (outer.length) throw officeError('damaged');
  return { body: story.finish(), notes: notes.filter(Boolean) };
}
