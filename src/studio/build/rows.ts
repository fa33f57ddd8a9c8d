// From the cards of a sermon to the rows of a slide: whole sentences, lists and stanzas.
import { chunkTextBySentences, groupEvenly, splitSlideSentences, widthInLetters } from '../../deck';
import { joinParagraphs, nonEmptyLines } from '../../sermon';
import type { Card } from './sermonParts';
import { isListLine } from './slideText';
import { leadsOn, leansBack, SAYS_LITTLE, sumsUp, thoughtOf, turns } from './thoughts';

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
const ROOM = { korean: { letters: 26, lines: 8.1 }, latin: { letters: 26, lines: 8.8 } };

export function slideFullness(rows: readonly Card[]): number {
  const { letters, lines } = rows.some(({ text }) => /\p{Script=Hangul}/u.test(text)) ? ROOM.korean : ROOM.latin;
  const ofText = linesOf(rows).reduce((sum, { text }) => sum + Math.ceil(widthInLetters(text) / letters + 0.1), 0);
  const labels = new Set(rows.flatMap(({ label }) => label || [])).size;
  return (ofText + 0.65 * labels + 0.4 * (rows.length - 1)) / lines;
}

/** "둘째, 길을 닦으십시오.": it names what follows. */
const NAMES_NEXT =
  /^(?:첫째|둘째|셋째|넷째|다섯째|여섯째|일곱째|(?:first|second|third|fourth|fifth)(?:ly)?[,:]).{0,60}$/i;

/** In slides: a paragraph stays together where that costs none, and what leads to the next words is never last. */
export function costOfCut(before: Card, after: Card): number {
  if (before.isThought) {
    // Three resolutions belong together, and so do a question and its answer.
    if (NAMES_NEXT.test(before.text) && NAMES_NEXT.test(after.text)) return 0.5;
    return leadsOn(before.text) ? 1.1 : leansBack(after.text) ? 0.4 : 0;
  }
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
    let lead = sentences.pop();
    // "He thinks that he is looking for his father. In truth his father has been looking for him:"
    if (lead && turns(lead) && sentences.length > 1) lead = `${sentences.pop()} ${lead}`;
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
  isDialogue?: true;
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

/** A short word to the church is shown whole. Of a sermon the slides show a third, and never more than some twenty slides hold. */
const LONGEST_SHOWN_WHOLE = 700;
const MOST_SHOWN = { share: 13 / 40, letters: 2000 };
/** A short sentence takes a row as well. */
const LEAST = 40;
const sizeOf = (sentence: string) => Math.max(LEAST, widthInLetters(sentence));
const sum = (sizes: readonly number[]) => sizes.reduce((total, size) => total + size, 0);

/** How much of these texts stands on slides. In steps, so that a small change to a sermon leaves its other slides alone. */
export function shareShown(texts: readonly string[]): number {
  if (sum(texts.map(widthInLetters)) <= LONGEST_SHOWN_WHOLE) return 1;
  const sizes = texts.flatMap((text) => nonEmptyLines(text).flatMap(splitSlideSentences).map(sizeOf));
  return Math.min(MOST_SHOWN.share, Math.ceil((40 * MOST_SHOWN.letters) / sum(sizes)) / 40);
}

const isTalk = ([first, ...others]: readonly Card[]) =>
  !!first && !isWhole(first) && others.every((line) => endsSentence(line) && !isMarked(line) && !isWhole(line));

const isSpoken = ({ lines }: Passage) => lines.every(({ text }) => /^["“].*["”]$/.test(text));
const widthOf = ({ lines }: Passage) => widthInLetters(joined(lines, ' ').text);

/** Who asks and who answers can't be told apart. */
function withDialoguesWhole(passages: readonly Passage[], length: number): Passage[] {
  const isAnswer = (passage: Passage, before: Passage) =>
    isSpoken(passage) || (leadsOn(before.lines.at(-1)!.text) && widthOf(passage) <= 1.2 * length);
  return splitWhere(passages, (passage, before) => !isSpoken(before) || !isAnswer(passage, before)).map((together) =>
    together.length > 1 || (isSpoken(together[0]!) && together[0]!.lines.length > 1)
      ? { lines: together.flatMap(({ lines }) => lines), isDialogue: true }
      : together[0]!,
  );
}

/** Some write each sentence on a line of its own. */
const thoughtsOf = (passage: Passage, length: number): Passage[] =>
  !passage.isParagraph && !passage.isDialogue && isTalk(passage.lines)
    ? groupEvenly(passage.lines, 6, fullness(2 * length)).map((lines) => ({ lines }))
    : [passage];

/** A list, a song or a dialogue is shown whole. */
function shownOf(passage: Passage, length: number, next?: Passage): string {
  const { lines, isParagraph, isDialogue } = passage;
  // "But this is only a figure." is answered in what follows.
  if (isSpoken(passage) && widthOf(passage) < SAYS_LITTLE) return '';
  const isSummedUp = !!next && sumsUp(next.lines[0]!.text);
  if (isParagraph) return thoughtOf(splitSlideSentences(lines[0]!.text), ' ', length, isSummedUp);
  const texts = lines.map(({ text }) => text);
  return isTalk(lines) && !isDialogue ? thoughtOf(texts, '\n', length) : texts.join('\n');
}

/** In slides: it's rather set a little smaller than parted. */
const MOST_OF_A_SENTENCE = 1.2;

/** A long list goes on on the next slide, and so does a long sentence. */
function partsForSlides(row: Card, length: number): Card[] {
  const lines = linesOf([row]).flatMap((line) =>
    slideFullness([line]) > MOST_OF_A_SENTENCE ? divided([line], length) : line,
  );
  const isAsked = ({ text }: Card) => (leadsOn(text) ? 0.5 : 0);
  return groupEvenly(lines, 12, (together) => slideFullness([joined(together, '\n')]), isAsked).map((together) => ({
    ...row,
    text: joined(together, '\n').text,
  }));
}

const isNamed = ({ isParagraph }: Passage, { lines }: Passage) =>
  !!isParagraph && lines.length === 1 && NAMES_NEXT.test(lines[0]!.text);

/** What the paragraphs come down to. The notes keep all of it. */
function closingRows(cards: readonly Card[], length: number, share: number): Card[] {
  const passages = withDialoguesWhole(passagesOf(cards, length), length).flatMap((passage) =>
    thoughtsOf(passage, length),
  );
  // Only a very long sermon leaves out whole paragraphs.
  const showsEach = share === MOST_SHOWN.share;
  const most = length * Math.max(0.5, share / MOST_SHOWN.share);
  const rows: Card[] = [];
  /** What is said before the first row. */
  let unshown: Card[] = [];
  let room = 0;
  // "둘째, 길을 닦으십시오." says it for the paragraph that it names.
  const thoughts = splitWhere(passages, (passage, before) => !isNamed(passage, before));
  for (const [at, thought] of thoughts.entries()) {
    const lines = thought.flatMap((passage) => passage.lines);
    const text = shownOf(thought[0]!, most, thoughts[at + 1]?.[0]);
    const said = { ...joined([...unshown, ...lines], ''), text: '', isThought: true as const };
    room += share * sum(lines.flatMap((line) => splitSlideSentences(line.text)).map(sizeOf));
    // What comes last is remembered.
    if (text && (showsEach || !rows.length || thought === thoughts.at(-1) || sizeOf(text) <= 2 * room)) {
      rows.push(...partsForSlides({ ...said, text }, length));
      // A long quotation doesn't silence all that follows.
      room = Math.max(room - sizeOf(text), -LEAST);
      unshown = [];
    } else if (rows.length) rows.push({ ...said, ...joined([rows.pop()!, said], '') });
    else unshown = [said];
  }
  return rows.length ? rows : wholeRows(cards, length);
}

/** `share` is what `shareShown` found for the whole sermon. */
export const rowsOf = (cards: readonly Card[], length: number, share: number): Card[] =>
  share === 1 ? wholeRows(cards, length) : closingRows(cards, length, share);
