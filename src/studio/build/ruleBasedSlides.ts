import {
  chunkTextBySentences,
  type DeckContext,
  groupEvenly,
  type LayoutId,
  layoutOrDefault,
  splitIntoBalancedGroups,
  splitSlideSentences,
  widthInLetters,
} from '../../deck';
import { type PassageReference, readPassages } from '../../scripture/references';
import { joinParagraphs, localizeReference, nonEmptyLines } from '../../sermon';
import { buildDeckFromSpecs, type SlideSpecSeed } from './deckFromSpecs';
import {
  type BuilderInput,
  type Card,
  type CardRun,
  type SermonParts,
  type SlideLabels,
  sermonParts,
} from './sermonParts';
import { cleanSlideLine, isListLine, withoutCallToPrayer } from './slideText';

const budgetOf = (layout: LayoutId) => layoutOrDefault(layout).charBudget;

type Kind = Pick<SlideSpecSeed, 'intent' | 'sourceKind'> & { heading: string };
type Grouping = Kind & { perSlide: number; notesPrefix?: string };

const groupedSlides = (
  cards: readonly Card[],
  { heading, perSlide, notesPrefix, ...kind }: Grouping,
): SlideSpecSeed[] =>
  splitIntoBalancedGroups(cards, perSlide).map((group, at, { length }) => ({
    ...kind,
    content: {
      heading: length > 1 ? `${heading} (${at + 1}/${length})` : heading,
      items: group.map(({ label, text }) => ({ label, text })),
      notes: joinParagraphs([notesPrefix, ...new Set(group.map(({ notes }) => notes))]),
    },
  }));

const linesOf = (cards: readonly Card[]): Card[] =>
  cards.flatMap((card) => nonEmptyLines(card.text).map((text) => ({ ...card, text })));

/** Whole sentences, up to this width under one label. */
const divided = (cards: readonly Card[], length: number): Card[] =>
  linesOf(cards).flatMap((line) => chunkTextBySentences(line.text, length).map((text) => ({ ...line, text })));

const joined = (cards: readonly Card[], separator: string): Card => ({
  label: '',
  text: cards.map(({ text }) => text).join(separator),
  notes: joinParagraphs([...new Set(cards.map(({ notes }) => notes))]),
});

const fullness = (length: number) => (cards: readonly Card[]) => widthInLetters(joined(cards, ' ').text) / length;

/** What a slide of rows holds, so that the last row of the church can still read it. */
const MOST_LETTERS_IN_ROWS = 230;
const LETTERS_IN_LINE = 30;
/** Latin letters are still read at a size at which Korean ones run together. */
const roomOf = (text: string) => widthInLetters(text) * (/\p{Script=Hangul}/u.test(text) ? 1 : 0.85);

/** On the slide a short line takes as much room as a full one. */
const rowFullness = (length: number) => (rows: readonly Card[]) =>
  linesOf(rows).reduce((sum, { text }) => sum + Math.max(LETTERS_IN_LINE, roomOf(text)), 0) / length;

const isShortLine = ({ text }: Card, length: number) => widthInLetters(text) <= length / 2;

function splitWhere<Item>(items: readonly Item[], isBreak: (item: Item, before: Item) => boolean): Item[][] {
  const groups: Item[][] = [];
  for (const [at, item] of items.entries()) {
    if (at && !isBreak(item, items[at - 1]!)) groups.at(-1)!.push(item);
    else groups.push([item]);
  }
  return groups;
}

const endsSentence = ({ text }: Card) => /[.!?…:]["'”’」』)]*$/.test(text);
const isMarked = ({ text }: Card) => isListLine(text);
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

/** Short lines, as of a talk, stand together. */
function rowsOf(cards: readonly Card[], length: number): Card[] {
  const isShort = (line: Card) => isShortLine(line, length);
  return splitWhere(
    withLeadApart(linesOf(cards), isShort),
    (line, before) => isShort(line) !== isShort(before),
  ).flatMap((lines) =>
    isShort(lines[0]!)
      ? withListsApart(withVersesWhole(lines)).flatMap((group) =>
          groupEvenly(group, 6, fullness(length)).map((together) => joined(together, '\n')),
        )
      : divided(lines, length),
  );
}

const MOST_ROWS = 3;
const MOST_IN_LARGE_TYPE = 84;

/** A single thought, which is set large. */
const isShort = ([row, ...others]: readonly Card[]) =>
  !others.length && !!row && widthInLetters(row.text) <= MOST_IN_LARGE_TYPE && !linesOf([row]).some(isMarked);

/** The stanza of a hymn. */
const isStanza = (row: Card) => linesOf([row]).filter((line) => !endsSentence(line) && !isMarked(line)).length > 3;

/** Running text: up to three pieces under each other over the full width, so that the last row can still read them. */
function textSlides(cards: readonly Card[], { heading, ...kind }: Kind): SlideSpecSeed[] {
  const { itemText } = budgetOf('textRows');
  const parts = splitWhere(rowsOf(cards, itemText), (row, before) => isStanza(row) || isStanza(before));
  // A prayer is said slowly, in large type.
  const mostRows = kind.intent === 'prayer' ? 1 : MOST_ROWS;
  const slides = parts.flatMap((rows) => groupEvenly(rows, mostRows, rowFullness(MOST_LETTERS_IN_ROWS)));
  return slides.map((rows) => ({
    ...kind,
    layoutHint: kind.intent === 'prayer' ? 'bulletsText' : isShort(rows) ? 'statementHero' : 'textRows',
    content: { heading, items: rows.map(({ text }) => unlabelled(text)), notes: joined(rows, '').notes },
  }));
}

const unlabelled = (text: string) => ({ label: '', text });

const titleSlide = ({ title, coverLines, service }: SermonParts): SlideSpecSeed => ({
  intent: 'title',
  sourceKind: 'title',
  content: {
    heading: title,
    items: coverLines.map(unlabelled),
    ...(service && { service }),
    notes: [title, ...coverLines].join('\n'),
  },
});

/** Each passage of the sermon with its lines. Where they can't be told apart, all stand under what the sermon names. */
function linesByPassage(lines: readonly string[], reference: string) {
  const { passages } = readPassages(reference);
  const groups = passages.map((passage) => ({ passage, lines: [] as string[] }));
  let at = 0;
  for (const line of lines) {
    const verse = Number.parseInt(line, 10);
    const holds = ({ passage: { startVerse, endVerse, verseRanges = [] } }: (typeof groups)[number]) =>
      verse >= startVerse && verse <= Math.max(endVerse, ...verseRanges.map((range) => range.endVerse));
    // Verses count up: after 시 103:14 the 11 of "고후 13:11-13" is the next passage's.
    const isNext = (i: number) => i > at || verse > Number.parseInt(groups[i]?.lines.at(-1) ?? '0', 10);
    const next = groups.findIndex((group, i) => i >= at && isNext(i) && holds(group));
    if (next < 0) return [{ lines: [...lines] }];
    at = next;
    groups[at]!.lines.push(line);
  }
  return groups.some(({ passage }) => passage.endChapter) ? [{ lines: [...lines] }] : groups;
}

/** "시편 23:1-2" of "시편 23편". */
function referenceOf(
  passage: PassageReference | undefined,
  pieces: readonly string[],
  { reference, locale }: SermonParts,
) {
  const numbers = pieces.flatMap((piece) => Number.parseInt(piece, 10) || []);
  if (!passage || !numbers.length) return reference;
  const verses = [...new Set([numbers[0], numbers.at(-1)])].join('-');
  return localizeReference(`${passage.book} ${passage.chapter}:${verses}`, locale);
}

/** The church reads them aloud, also from the last row. */
const MOST_IN_TWO_VERSES = 130;

function verseSlides(parts: SermonParts, labels: SlideLabels): SlideSpecSeed[] {
  const { verseLines, reference } = parts;
  if (!verseLines.length) {
    const kind = { intent: 'statement', sourceKind: 'verse', heading: labels.verseTitle } as const;
    return reference ? groupedSlides([{ ...unlabelled(reference), notes: reference }], { ...kind, perSlide: 1 }) : [];
  }
  const lines = verseLines.map((line) => line.replace(/^0+(?=\d)/, ''));
  const { itemText } = budgetOf('verseQuote');
  return linesByPassage(lines, reference).flatMap(
    ({ passage, lines: own }: { passage?: PassageReference; lines: string[] }) => {
      const groups: string[][] = [];
      for (const piece of own.flatMap((line) => chunkTextBySentences(line, itemText))) {
        const last = groups.at(-1);
        if (last?.length === 1 && widthInLetters(last[0] + piece) <= MOST_IN_TWO_VERSES) last.push(piece);
        else groups.push([piece]);
      }
      return groups.map(
        (group): SlideSpecSeed => ({
          intent: 'verse',
          sourceKind: 'verse',
          content: {
            heading: labels.verseTitle,
            items: group.map(unlabelled),
            reference: referenceOf(passage, group, parts),
            notes: lines.join('\n'),
          },
        }),
      );
    },
  );
}

function outlineSlides({ keyMessage, outline, shape, introduction, main }: SermonParts, labels: SlideLabels) {
  const kind = { sourceKind: 'outline' } as const;
  if (keyMessage) {
    const { heading, text, explanation, notes } = keyMessage;
    const cards = divided([{ label: '', text, notes }], budgetOf('statementHero').itemText);
    // A longer explanation follows in the body.
    const isShort = explanation && widthInLetters(explanation) <= budgetOf('cardsRow').itemText;
    if (isShort && cards.length === 1) cards.push({ label: '', text: explanation, notes });
    const [first, ...more] = cards;
    // What is said about the message at length is text like any other.
    if (first && more.length > 1)
      return [
        ...groupedSlides([first], { ...kind, intent: 'statement', heading, perSlide: 1 }),
        ...textSlides(more, { ...kind, intent: 'summary', heading }),
      ];
    return groupedSlides(cards, { ...kind, intent: 'statement', heading, perSlide: 2 });
  }
  const titles = outline.map(({ text, notes }) => ({ label: text, text: '', notes }));
  return groupedSlides(titles, {
    ...kind,
    intent: 'pillars',
    heading: labels.outlineTitle,
    perSlide: 4,
    notesPrefix: shape ? introduction : main,
  });
}

/** Of three cards beside each other, one with more than this would be set too small for the last row. */
const MOST_IN_A_THIRD = 60;
/** Of a slide whose rows have labels beside them. */
const MOST_BESIDE_LABELS = 220;

function labelledSlides(cards: readonly Card[], kind: Kind, inRows: boolean): SlideSpecSeed[] {
  const { itemText } = budgetOf('cardsRow');
  const pieces = cards.flatMap((card) => rowsOf([card], itemText).map((row) => ({ ...row, label: card.label })));
  if (!inRows) return groupedSlides(pieces, { ...kind, perSlide: 3 });
  return groupEvenly(pieces, MOST_ROWS, rowFullness(MOST_BESIDE_LABELS)).flatMap((rows) =>
    groupedSlides(rows, { ...kind, perSlide: MOST_ROWS }).map((slide) => ({ ...slide, layoutHint: 'textRows' })),
  );
}

function bodySlides(runs: readonly CardRun[]): SlideSpecSeed[] {
  // All points look alike.
  const inRows = runs.some(({ cards }) => cards.some(({ text }) => widthInLetters(text) > MOST_IN_A_THIRD));
  return runs.flatMap(({ heading, cards, point, isRunningText }) => {
    const kind = { intent: 'summary', sourceKind: 'body', heading } as const;
    const slides = isRunningText ? textSlides(cards, kind) : labelledSlides(cards, kind, inRows);
    if (point) for (const { content } of slides) content.items[0]!.value = point;
    return slides;
  });
}

function closingSlides({ conclusion, prayer }: SermonParts, labels: SlideLabels): SlideSpecSeed[] {
  const card = (notes: string) => [
    { label: '', text: nonEmptyLines(withoutCallToPrayer(notes)).map(cleanSlideLine).join('\n'), notes },
  ];
  const kind = { sourceKind: 'conclusion' } as const;
  return [
    ...textSlides(card(conclusion), { ...kind, intent: 'application', heading: labels.conclusionTitle }),
    ...textSlides(card(prayer), { ...kind, intent: 'prayer', heading: labels.prayerTitle }),
  ];
}

export function buildRuleBasedSlideSpecs(input: BuilderInput): SlideSpecSeed[] {
  const { include, labels } = input;
  const parts = sermonParts(input);
  const body = bodySlides(parts.bodyRuns);
  const { keyMessage, outline, bodyRuns } = parts;
  // A sermon that states neither points nor a message opens with its first words.
  const opensWithText = !!bodyRuns[0]?.isRunningText && (keyMessage ? keyMessage.isRunningText : !outline.length);
  const opening = opensWithText && include.outline ? body.splice(0, 1) : [];
  return [
    ...(include.title ? [titleSlide(parts)] : []),
    ...(include.verses ? verseSlides(parts, labels) : []),
    ...(include.outline && !opensWithText ? outlineSlides(parts, labels) : []),
    ...opening.map((slide): SlideSpecSeed => ({ ...slide, intent: 'statement', sourceKind: 'outline' })),
    ...(include.body ? body : []),
    ...(include.conclusion ? closingSlides(parts, labels) : []),
  ];
}

export const buildRuleBasedDeck = (input: BuilderInput, context?: DeckContext) =>
  buildDeckFromSpecs(buildRuleBasedSlideSpecs(input), context);
