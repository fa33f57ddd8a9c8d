import type { AsideKind } from '../asides';
import { decodeEntities, readXmlAttribute, scanMarkup, type Tag } from '../markup';
import { officeError } from '../officeErrors';
import { tidyExtractedText } from '../pages';

/** What the tags of a word processor mean for the text; all names in lower case. */
export interface Vocabulary {
  text: readonly string[];
  /** Elements whose words stand in an attribute. */
  textAttributes?: ReadonlyMap<string, string>;
  /** Elements that are drawn as a sign among the words, which their opening tag tells. */
  signs?: ReadonlyMap<string, (openingTag: string) => string>;
  paragraph: string;
  cell: string;
  row: string;
  /** Tags that stand for a character. */
  breaks: ReadonlyMap<string, string>;
  notes: readonly string[];
  /** What stands among the text and doesn't belong to it. */
  asides?: ReadonlyMap<string, AsideKind>;
  /** False for a note that only draws the line above the others. */
  isNote?(openingTag: string): boolean;
  /** Elements that go with all they hold. */
  leftOut: ReadonlySet<string>;
  /** A word with a smaller one above it, and the smaller one; in plain text that one follows in brackets. */
  ruby: { whole: string; above: string };
  /** The element that tells which list a paragraph belongs to. */
  listed: string;
  /** The element that tells the look of some words, for who wants that. */
  looks?: string;
  /** What stands at the end of a row, for who wants to tell it from other lines. */
  rowEnd?: string;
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

  /** An empty first cell mustn't take along the end of the paragraph above the table. */
  beginCell(): void {
    this.beginParagraph();
    this.add('');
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

/**
 * One pass over the tags of a DOCX or HWPX part. `markOf` gives what stands before a paragraph or some words, such as
 * the number in a list, from the inside of the element that tells it.
 */
export function readWordXml(
  xml: string,
  words: Vocabulary,
  markOf?: (inside: string, element: string) => string,
): { body: string; notes: string[]; asides: [AsideKind, string][] } {
  const notes: string[] = [];
  const asides: [AsideKind, string][] = [];
  const isApart = (name: string) => words.notes.includes(name) || words.asides?.has(name);
  const outer: Story[] = [];
  let story = new Story();
  let inText = false;
  let isDeleted = false;
  let above = '';

  function addListMark(inside: string) {
    const mark = markOf && !isDeleted && markOf(inside, words.listed);
    if (mark) story.add(`${mark} `);
  }

  function open({ name, source }: Tag) {
    if (words.text.includes(name)) inText = true;
    if (name === words.paragraph) story.beginParagraph();
    else if (name === words.cell) story.beginCell();
    else if (name === words.ruby.above || isApart(name)) {
      outer.push(story);
      story = new Story(words.isNote?.(source));
    }
  }

  function close({ name }: Tag) {
    if (words.text.includes(name)) inText = false;
    if (name === words.paragraph) story.endParagraph();
    else if (name === words.cell) story.endCell();
    else if (name === words.row) story.add(`${words.rowEnd ?? ''}\n`);
    else if (name === words.ruby.above && outer.length) {
      above = story.finish();
      story = outer.pop() ?? story;
    } else if (name === words.ruby.whole) {
      if (above) story.add(`(${above})`);
      above = '';
    } else if (isApart(name) && outer.length) {
      const aside = words.asides?.get(name);
      if (aside) asides.push([aside, story.finish()]);
      else if (story.isKept) notes.push(story.finish());
      story = outer.pop() ?? story;
    }
  }

  scanMarkup(xml, {
    text(text) {
      if (inText && !isDeleted) story.add(decodeEntities(text));
    },
    tag(tag) {
      const { name, kind } = tag;
      if (kind === 'open' && words.leftOut.has(name)) {
        const end = endOfElement(xml, tag);
        if (name === words.listed) addListMark(xml.slice(tag.end, end));
        else if (name === words.looks) story.add(markOf?.(xml.slice(tag.end, end), name) ?? '');
        return end;
      }
      if (kind === 'close') return close(tag);
      if (kind === 'open') {
        open(tag);
        if (name === words.listed) addListMark(tag.source);
      }
      if (name === words.deleted?.from || name === words.deleted?.to) isDeleted = name === words.deleted.from;
      const attribute = words.textAttributes?.get(name);
      if (attribute && !isDeleted) {
        story.beginParagraph();
        // Hangul writes a line's end there as the picture of one.
        story.add(decodeEntities(readXmlAttribute(tag.source, attribute) ?? '').replace(/␍?␊/g, '\n'));
        story.endParagraph();
      }
      const character = words.breaks.get(name) ?? words.signs?.get(name)?.(tag.source);
      if (character && !isDeleted) story.add(character);
    },
  });
  if (outer.length) throw officeError('damaged');
  return { body: story.finish(), notes: notes.filter(Boolean), asides };
}
