import {
  chunkTextBySentences,
  type DeckContext,
  type LayoutId,
  layoutOrDefault,
  splitIntoBalancedGroups,
} from '../../deck';
import { containsHangul } from '../../platform';
import { joinParagraphs } from '../../sermon';
import { buildDeckFromSpecs, type SlideSpecSeed } from './deckFromSpecs';
import {
  type BuilderInput,
  type Card,
  type CardRun,
  type SermonParts,
  type SlideLabels,
  sermonParts,
} from './sermonParts';
import { cleanSlideText, slideLines } from './slideText';

const budgetOf = (layout: LayoutId) => layoutOrDefault(layout).charBudget;

/** The budgets count Korean letters. Latin ones are about half as wide, and their sentences twice as long. */
const widthFactor = (text: string) => (containsHangul(text) ? 1 : 1.8);

function splitItemToBudget(card: Card, layout: LayoutId): Card[] {
  const length = budgetOf(layout).itemText * widthFactor(card.text);
  return chunkTextBySentences(card.text, length).map((text) => ({ ...card, text }));
}

type Grouping = Pick<SlideSpecSeed, 'intent' | 'sourceKind'> & {
  heading: string;
  perSlide: number;
  notesPrefix?: string;
};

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
  const lines = verseLines.length ? verseLines.map((line) => line.replace(/^0+(?=\d)/, '')) : [reference];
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

function keyMessageCards({ keyMessage }: SermonParts): Card[] {
  if (!keyMessage) return [];
  const { text, explanation, notes, isRunningText } = keyMessage;
  const pieces = (text: string) => splitItemToBudget({ label: '', text, notes }, 'statementHero');
  return isRunningText ? pieces(text).slice(0, 1) : [text, explanation].flatMap(pieces);
}

function outlineSlides(parts: SermonParts, labels: SlideLabels) {
  const { keyMessage, outline, shape, introduction, main } = parts;
  if (keyMessage) {
    return groupedSlides(keyMessageCards(parts), {
      intent: 'statement',
      sourceKind: 'outline',
      heading: labels.keyMessage,
      perSlide: 2,
    });
  }
  const opensInstead = !shape && !outline.length;
  const lines = opensInstead
    ? slideLines(introduction)
        .slice(0, 3)
        .map((text) => ({ label: '', text, notes: text }))
    : outline;
  const cards = lines.flatMap((card) => splitItemToBudget(card, 'stepsChevron'));
  return groupedSlides(cards, {
    intent: opensInstead && cards.length < 2 ? 'statement' : 'steps',
    sourceKind: 'outline',
    heading: labels.outlineTitle,
    perSlide: 4,
    notesPrefix: shape ? introduction : main,
  });
}

/** Of three cards beside each other, one with more than this would be set too small for the last row. */
const MOST_IN_A_THIRD = 75;

/** Running text goes on after its first words where these stand as the key message. */
function bodyAfterKeyMessage(parts: SermonParts): CardRun[] {
  const [said] = parts.keyMessage?.isRunningText ? keyMessageCards(parts) : [];
  const [first, ...runs] = parts.bodyRuns;
  if (!said || !first?.isRunningText || !first.cards[0]?.text.startsWith(said.text)) return parts.bodyRuns;
  const [card, ...cards] = first.cards;
  return [{ ...first, cards: [{ ...card!, text: card!.text.slice(said.text.length).trim() }, ...cards] }, ...runs];
}

const bodySlides = (bodyRuns: readonly CardRun[], labels: SlideLabels): SlideSpecSeed[] =>
  bodyRuns.flatMap(({ heading, cards, isRunningText }) => {
    const pieces = cards.flatMap((card) => splitItemToBudget(card, 'cardsRow'));
    return groupedSlides(
      isRunningText ? pieces.map((card, at) => ({ ...card, label: `${labels.lineLabel} ${at + 1}` })) : pieces,
      {
        intent: 'summary',
        sourceKind: 'body',
        heading,
        perSlide: pieces.some(({ text }) => text.length > MOST_IN_A_THIRD * widthFactor(text)) ? 2 : 3,
      },
    );
  });

function closingSlides({ conclusion, prayer }: SermonParts, labels: SlideLabels): SlideSpecSeed[] {
  const pieces = (label: string, notes: string, layout: LayoutId) =>
    splitItemToBudget({ label, text: cleanSlideText(notes), notes }, layout);
  const sourceKind = 'conclusion';
  return [
    ...groupedSlides(pieces(labels.applicationLabel, conclusion, 'statementHero'), {
      intent: 'application',
      sourceKind,
      heading: labels.conclusionTitle,
      perSlide: 2,
    }),
    ...groupedSlides(pieces('', prayer, 'bulletsText'), {
      intent: 'prayer',
      sourceKind,
      heading: labels.prayerTitle,
      perSlide: 5,
    }),
  ];
}

export function buildRuleBasedSlideSpecs(input: BuilderInput): SlideSpecSeed[] {
  const { include, labels } = input;
  const parts = sermonParts(input);
  return [
    ...(include.title ? [titleSlide(parts)] : []),
    ...(include.verses ? verseSlides(parts, labels) : []),
    ...(include.outline ? outlineSlides(parts, labels) : []),
    ...(include.body ? bodySlides(include.outline ? bodyAfterKeyMessage(parts) : parts.bodyRuns, labels) : []),
    ...(include.conclusion ? closingSlides(parts, labels) : []),
  ];
}

export const buildRuleBasedDeck = (input: BuilderInput, context?: DeckContext) =>
  buildDeckFromSpecs(buildRuleBasedSlideSpecs(input), context);
