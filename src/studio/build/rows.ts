// From the cards of a sermon to the rows of a slide: whole sentences, lists and stanzas.
import { chunkTextBySentences, groupEvenly, splitSlideSentences, widthInLetters } from '../../deck';
import { joinParagraphs, nonEmptyLines } from '../../sermon';
import type { Card } from './sermonParts';
import { isListLine } from './slideText';

export const linesOf = (cards: readonly Card[]): Card[] =>
  cards.flatMap((card) =>
    nonEmptyLines(card.text).map((text) => ({ paragraph: text, sources: [card], ...card, text })),
  );

/** After each part, how many letters were read. */
function lettersRead(parts: readonly string[]): number[] {
  let read = 0;
  return parts.map((part) => (read += part.replace(/\s/g, '').length));
}

/** A sentence that is too long for one piece shows at its seams that it goes on. `lines` are what the pieces say. */
export function withSeams(pieces: readonly string[], lines: readonly string[]): string[] {
  const sentenceEnds = lettersRead(lines.flatMap(splitSlideSentences));
  // A Chinese sentence ends without a blank.
  const endsHere = (at: number) => /[。！？]["'”’」』)]*$/.test(pieces[at]!);
  const goesOn = lettersRead(pieces).map((end, at) => !sentenceEnds.includes(end) && !endsHere(at));
  return pieces.map((piece, at) => {
    const isOpen = goesOn[at] && !/[.!?…]["'”’」』)]*$/.test(piece);
    const shown = isOpen ? `${piece.replace(/[\s,;:—–-]+$/, '')}…` : piece;
    return goesOn[at - 1] ? `…${shown}` : shown;
  });
}

/** Whole sentences, up to this width under one label. */
export const divided = (cards: readonly Card[], length: number): Card[] =>
  linesOf(cards).flatMap((line) =>
    withSeams(chunkTextBySentences(line.text, length), [line.text]).map((text) => ({ ...line, text })),
  );

/** The notes say each line of the manuscript once, and one that is repeated there as often. */
export function joined(cards: readonly Card[], separator: string): Card {
  const sources = [...new Set(cards.flatMap((card) => card.sources ?? card))];
  return {
    label: '',
    text: cards.map(({ text }) => text).join(separator),
    notes: joinParagraphs(sources.map(({ notes }) => notes)),
    sources,
  };
}

const fullness = (length: number) => (cards: readonly Card[]) => widthInLetters(joined(cards, ' ').text) / length;

/** What a slide holds in type that the last row of the church can read. Latin lines are shorter and stand closer. */
const ROOM = { korean: { letters: 31, lines: 9.2 }, latin: { letters: 30, lines: 11.2 } };

export function slideFullness(rows: readonly Card[]): number {
  const { letters, lines } = rows.some(({ text }) => /\p{Script=Hangul}/u.test(text)) ? ROOM.korean : ROOM.latin;
  const ofText = linesOf(rows).reduce((sum, { text }) => sum + Math.max(1, widthInLetters(text) / letters + 0.4), 0);
  const labels = new Set(rows.flatMap(({ label }) => label || [])).size;
  return (ofText + labels + (rows.length - 1) / 2) / lines;
}

/** "둘째, 길을 닦으십시오.": it names what follows. */
const NAMES_NEXT =
  /^(?:첫째|둘째|셋째|넷째|다섯째|여섯째|일곱째|(?:first|second|third|fourth|fifth)(?:ly)?[,:]).{0,60}$/i;

/** In slides: a paragraph stays together where that costs none, and what leads to the next words is never last. */
export function costOfCut(before: Card, after: Card): number {
  const last = before.text.split('\n').at(-1)!;
  if (/[:：]$/.test(last) || NAMES_NEXT.test(last)) return 2;
  return before.paragraph !== undefined && before.paragraph === after.paragraph ? 0.1 : 0;
}

const isShortLine = ({ text }: Card, length: number) => widthInLetters(text) <= length / 2;

export function splitWhere<Item>(items: readonly Item[], isBreak: (item: Item, before: Item) => boolean): Item[][] {
  const groups: Item[][] = [];
  for (const [at, item] of items.entries()) {
    if (at && !isBreak(item, items[at - 1]!)) groups.at(-1)!.push(item);
    else groups.push([item]);
  }
  return groups;
}

export const endsSentence = ({ text }: Card) => /[.!?…:]["'”’」』)]*$/.test(text);
export const isMarked = ({ text }: Card) => isListLine(text);
const isList = (lines: readonly Card[]) =>
  lines.every(isMarked) ? lines.length > 1 : lines.length > 2 && !lines.some(endsSentence);

/** Lines that belong together already. */
const isWhole = ({ text }: Card) => text.includes('\n');
const endsWhole = (card: Card) => isWhole(card) && endsSentence(card);

/** The lines of a list, a table or a song stand by themselves, with what leads to them. */
function withListsApart(lines: readonly Card[]): Card[][] {
  const runs = splitWhere(
    lines,
    (line, before) =>
      isMarked(line) !== isMarked(before) || (!isMarked(line) && endsSentence(line) !== endsSentence(before)),
  );
  const starts = runs.flatMap((run, at) => {
    const next = runs[at + 1];
    const lead = isWhole(run[0]!) ? run[0] : runs[at - 1]?.at(-1);
    // What leads to another list is the last line of this one.
    return isList(run) ? [lead ?? run[0], next && !isList(next) ? next[0] : undefined] : [];
  });
  return splitWhere(lines, (line, before) => starts.includes(line) || isWhole(line) || endsWhole(before));
}

const GOES_ON = /[,;:：]$/;
const NAMES_SOURCE = /^[—–―]\s*\S/;

/** The lines of a stanza, and a quotation with what leads to it and whom it is from. */
const withVersesWhole = (lines: readonly Card[]): Card[] =>
  splitWhere(
    lines,
    (line, before) => isMarked(line) || !(GOES_ON.test(before.text) || NAMES_SOURCE.test(line.text)),
  ).map((together) => joined(together, '\n'));

/** The last sentence of a paragraph that leads to the short lines below it stands with them. */
const withLeadApart = (lines: readonly Card[], isShort: (line: Card) => boolean): Card[] =>
  lines.flatMap((line, at) => {
    const next = lines[at + 1];
    const sentences =
      !isShort(line) && next && isShort(next) && /[:：]$/.test(line.text) ? splitSlideSentences(line.text) : [];
    const lead = sentences.pop();
    return lead && sentences.length
      ? [
          { ...line, text: sentences.join(' ') },
          { ...line, text: lead },
        ]
      : [line];
  });

/** A paragraph, or short lines that belong together: a list, a song, a part of a talk. */
interface Passage {
  lines: Card[];
  isParagraph?: true;
}

function passagesOf(cards: readonly Card[], length: number): Passage[] {
  const isShort = (line: Card) => isShortLine(line, length);
  return splitWhere(
    withLeadApart(linesOf(cards), isShort),
    (line, before) => isShort(line) !== isShort(before),
  ).flatMap((lines): Passage[] =>
    isShort(lines[0]!)
      ? withListsApart(withVersesWhole(lines)).map((group) => ({ lines: group }))
      : lines.map((line) => ({ lines: [line], isParagraph: true })),
  );
}

const wholeRows = (cards: readonly Card[], length: number): Card[] =>
  passagesOf(cards, length).flatMap(({ lines, isParagraph }) =>
    isParagraph
      ? divided(lines, length)
      : groupEvenly(lines, 6, fullness(length)).map((together) => joined(together, '\n')),
  );

/** A church follows some twenty slides. A manuscript that is longer than this shows only so many letters on them. */
const LONGEST_SHOWN_WHOLE = 3700;
const MOST_SHOWN = 2600;
/** A short sentence takes a row as well. */
const sizeOf = (sentence: string) => Math.max(60, widthInLetters(sentence));
const sum = (sizes: readonly number[]) => sizes.reduce((total, size) => total + size, 0);

/** How much of these texts stands on slides. In steps, so that a small change to a sermon leaves its other slides alone. */
export function shareShown(texts: readonly string[]): number {
  if (sum(texts.map(widthInLetters)) <= LONGEST_SHOWN_WHOLE) return 1;
  const sizes = texts.flatMap((text) => nonEmptyLines(text).flatMap(splitSlideSentences).map(sizeOf));
  return Math.ceil((40 * MOST_SHOWN) / sum(sizes)) / 40;
}

const isTalk = ([first, ...others]: readonly Card[]) =>
  !!first && !isWhole(first) && others.every((line) => endsSentence(line) && !isMarked(line) && !isWhole(line));

/** Of each list of pieces the first can be shown without the others; a list or a song is shown whole or not at all. */
const piecesOf = ({ lines, isParagraph }: Passage, length: number): Card[][] => {
  if (isParagraph) return lines.map((line) => splitSlideSentences(line.text).map((text) => ({ ...line, text })));
  return isTalk(lines) ? groupEvenly(lines, 6, fullness(2 * length)) : [[joined(lines, '\n')]];
};

/** A long list goes on on the next slide. */
const partsForSlides = (row: Card): Card[] =>
  groupEvenly(linesOf([row]), 12, (lines) => slideFullness([joined(lines, '\n')])).map((lines) => ({
    ...row,
    text: joined(lines, '\n').text,
  }));

/** The first sentences of the paragraphs, which say what they are about. The notes keep all of it. */
function leadingRows(cards: readonly Card[], length: number, share: number): Card[] {
  const rows: Card[] = [];
  /** What is said before the first row. */
  let unshown: Card[] = [];
  let room = 0;
  for (const pieces of passagesOf(cards, length).flatMap((passage) => piecesOf(passage, length))) {
    room += share * sum(pieces.map(({ text }) => sizeOf(text)));
    const said = { ...joined([...unshown, ...pieces], ''), text: '' };
    const before = rows.length;
    for (const { text } of pieces) {
      // A sentence that would have to be divided is heard, not read.
      if (!text.includes('\n') && widthInLetters(text) > 1.6 * length) continue;
      if (sizeOf(text) > 2 * room && rows.length) break;
      rows.push(...partsForSlides({ ...said, text }));
      room -= sizeOf(text);
    }
    const last = rows.at(-1);
    if (last && rows.length === before) rows[before - 1] = joined([last, said], '');
    unshown = last ? [] : [said];
  }
  return rows.length ? rows : wholeRows(cards, length);
}

/** `share` is what `shareShown` found for the whole sermon. */
export const rowsOf = (cards: readonly Card[], length: number, share: number): Card[] =>
  share === 1 ? wholeRows(cards, length) : leadingRows(cards, length, share);
