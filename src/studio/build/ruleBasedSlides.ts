import {
  chunkTextBySentences,
  type DeckContext,
  groupTexts,
  type LayoutId,
  layoutOrDefault,
  splitIntoBalancedGroups,
} from '../../deck';
import { containsHangul } from '../../platform';
import { joinParagraphs, nonEmptyLines } from '../../sermon';
import { buildDeckFromSpecs, type SlideSpecSeed } from './deckFromSpecs';
import {
  type BuilderInput,
  type Card,
  type CardRun,
  type SermonParts,
  type SlideLabels,
  sermonParts,
} from './sermonParts';
import { cleanSlideText } from './slideText';

const budgetOf = (layout: LayoutId) => layoutOrDefault(layout).charBudget;

/** The budgets count Korean letters. Latin ones are about half as wide, and their sentences twice as long. */
const widthFactor = (text: string) => (containsHangul(text) ? 1 : 1.8);

type Kind = Pick<SlideSpecSeed, 'intent' | 'sourceKind'> & { heading: string };

/** As much as is read at a glance from the last row. */
const ONE_THOUGHT = 84;

/** Whole sentences in large type, slide by slide. Short lines, as of a talk, stand under each other. */
function thoughtSlides(cards: readonly Card[], { heading, ...seed }: Kind): SlideSpecSeed[] {
  const slides: SlideSpecSeed[] = [];
  const kind = seed.intent === 'prayer' ? seed : ({ ...seed, layoutHint: 'statementHero' } as const);
  const add = (texts: readonly string[], { label, notes }: Card) => {
    for (const text of texts)
      slides.push({ ...kind, content: { heading, items: [{ label, text }], notes: notes || text } });
  };
  for (const card of cards) {
    const short: string[] = [];
    const addShort = () => add(groupTexts(short.splice(0), ONE_THOUGHT * widthFactor(card.text), '\n'), card);
    for (const line of nonEmptyLines(card.text)) {
      const length = ONE_THOUGHT * widthFactor(line);
      if (line.length <= length) short.push(line);
      else {
        addShort();
        add(chunkTextBySentences(line, length), { ...card, notes: card.notes || line });
      }
    }
    addShort();
  }
  return slides;
}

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

const unlabelled = (text: string) => ({ label: '', text });

const titleSlide = ({ title, coverLines }: SermonParts): SlideSpecSeed => ({
  intent: 'title',
  sourceKind: 'title',
  content: { heading: title, items: coverLines.map(unlabelled), notes: [title, ...coverLines].join('\n') },
});

function verseSlides({ verseLines, reference }: SermonParts, labels: SlideLabels): SlideSpecSeed[] {
  if (!verseLines.length) {
    const kind = { intent: 'statement', sourceKind: 'verse', heading: labels.verseTitle } as const;
    return thoughtSlides([{ ...unlabelled(reference), notes: '' }], kind);
  }
  const lines = verseLines.map((line) => line.replace(/^0+(?=\d)/, ''));
  const { itemText, total } = budgetOf('verseQuote');
  const groups: string[][] = [];
  for (const piece of lines.flatMap((line) => chunkTextBySentences(line, itemText))) {
    const last = groups.at(-1);
    if (last?.length === 1 && last[0]!.length + piece.length <= total) last.push(piece);
    else groups.push([piece]);
  }
  return groups.map((pieces) => ({
    intent: 'verse',
    sourceKind: 'verse',
    content: { heading: labels.verseTitle, items: pieces.map(unlabelled), reference, notes: lines.join('\n') },
  }));
}

function outlineSlides({ keyMessage, outline, shape, introduction, main }: SermonParts, labels: SlideLabels) {
  const kind = { sourceKind: 'outline' } as const;
  if (keyMessage) {
    const { heading, text, explanation, notes, isRunningText } = keyMessage;
    const slides = thoughtSlides([{ label: '', text, notes }], { ...kind, intent: 'statement', heading });
    if (isRunningText) return slides.slice(0, 1);
    // A longer explanation follows in the body.
    const isShort = explanation && explanation.length <= ONE_THOUGHT * widthFactor(explanation);
    if (isShort && slides.length === 1) slides[0]!.content.items.push(unlabelled(explanation));
    return slides;
  }
  const { itemText } = budgetOf('stepsChevron');
  const cards = outline.flatMap((card) =>
    chunkTextBySentences(card.text, itemText * widthFactor(card.text)).map((text) => ({ ...card, text })),
  );
  return groupedSlides(cards, {
    ...kind,
    intent: 'steps',
    heading: labels.outlineTitle,
    perSlide: 4,
    notesPrefix: shape ? introduction : main,
  });
}

/** Of three cards beside each other, one with more than this would be set too small for the last row. */
const MOST_IN_A_THIRD = 75;

function bodySlides({ heading, cards, isRunningText }: CardRun): SlideSpecSeed[] {
  const kind = { intent: 'summary', sourceKind: 'body', heading } as const;
  if (isRunningText)
    return thoughtSlides([{ label: '', text: cards.map(({ text }) => text).join('\n'), notes: '' }], kind);
  const filled = cards.filter(({ text }) => text);
  const longest = Math.max(...filled.map(({ text }) => text.length / widthFactor(text)));
  if (filled.length < 2 || longest > budgetOf('cardsRow').itemText) return thoughtSlides(filled, kind);
  return groupedSlides(filled, { ...kind, perSlide: longest > MOST_IN_A_THIRD ? 2 : 3 });
}

function closingSlides({ conclusion, prayer }: SermonParts, labels: SlideLabels): SlideSpecSeed[] {
  const card = (label: string, notes: string) => [{ label, text: cleanSlideText(notes), notes }];
  const kind = { sourceKind: 'conclusion' } as const;
  return [
    ...thoughtSlides(card(labels.applicationLabel, conclusion), {
      ...kind,
      intent: 'application',
      heading: labels.conclusionTitle,
    }),
    ...thoughtSlides(card('', prayer), { ...kind, intent: 'prayer', heading: labels.prayerTitle }),
  ];
}

export function buildRuleBasedSlideSpecs(input: BuilderInput): SlideSpecSeed[] {
  const { include, labels } = input;
  const parts = sermonParts(input);
  const body = parts.bodyRuns.flatMap(bodySlides);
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
