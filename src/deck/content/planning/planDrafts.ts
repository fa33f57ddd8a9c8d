import { withPartCounter } from '../../compose/continuations';
import { chunkTextBySentences, splitIntoBalancedGroups } from '../../layouts/splitText';
import { present } from '../../model/fields';
import type { SlideContent } from '../../model/slideContent';
import type { SlideIntent, SourceKind } from '../../model/slideSpec';
import { MOST_ITEMS_OF_PLAN_INTENT, type PlanIntent, type PlannedSlide } from './answerFormats';
import { countChars } from './manuscript';
import { verseLinesInRange } from './verseRange';

/** A slide before it has a layout and an id. */
export interface SlideDraft {
  intent: SlideIntent;
  sourceKind: SourceKind;
  content: SlideContent;
  /** Counted from 1. */
  continuation?: { index: number; total: number };
}

export interface DraftOptions {
  paragraphs: readonly string[];
  /** The sermon's own passage, and its lines. */
  reference: string;
  bibleLines: readonly string[];
  /** The verses of any other reference, where they are known. */
  lookupVerses?(reference: string): string[] | null;
  include: Record<'title' | 'verses' | 'outline' | 'body' | 'conclusion', boolean>;
  maxBackgrounds?: number;
}

/** A longer passage is read from the Bible. */
const MOST_VERSES_QUOTED = 10;
const WITH_BACKGROUND: readonly PlanIntent[] = ['cover', 'section', 'prayer', 'closing'];
// biome-ignore format: reads as a table
const SOURCE_KIND_OF: Partial<Record<PlanIntent, SourceKind>> = {
  cover: 'title', prayer: 'conclusion', closing: 'conclusion', section: 'outline', statement: 'outline', steps: 'outline', timeline: 'outline',
};

type Piece = { intent: SlideIntent } & Omit<SlideContent, 'notes'>;

/** Two chunks a slide, where both fit. */
function verseSlides(lines: string[]): string[][] {
  const slides: string[][] = [];
  for (const chunk of lines.flatMap((line) => chunkTextBySentences(line, 220))) {
    const last = slides.at(-1);
    if (last?.length === 1 && countChars([...last, chunk]) <= 420) last.push(chunk);
    else slides.push([chunk]);
  }
  return slides;
}

function piecesOf(slide: PlannedSlide, options: DraftOptions): { sourceKind: SourceKind; pieces: Piece[] } {
  const { items, verseRef: reference, emphasis } = slide;
  const heading = slide.heading || reference || '';
  const lines = verseLinesInRange(reference ?? '', options.reference, options.bibleLines);
  if (slide.intent === 'quote' && reference) {
    const found = options.lookupVerses?.(reference) ?? [];
    const quoted = lines ?? (found.length <= MOST_VERSES_QUOTED ? found : []);
    const slides = quoted.length ? verseSlides(quoted) : [[reference]];
    return {
      sourceKind: 'verse',
      pieces: slides.map((texts) => ({
        intent: 'verse',
        heading,
        items: texts.map((text) => ({ label: '', text })),
        reference,
      })),
    };
  }
  if (slide.intent === 'verseExplain' && lines) {
    const rest = splitIntoBalancedGroups(items.slice(2), 2);
    const explained: Piece = {
      intent: 'verseExplain',
      heading,
      items: [{ label: '', text: lines.join('\n') }, ...items.slice(0, 2)],
      reference,
    };
    return {
      sourceKind: 'verse',
      pieces: [
        explained,
        ...rest.map(
          (items, i): Piece => ({
            intent: 'summary',
            heading: withPartCounter(heading, i + 2, rest.length + 1),
            items,
          }),
        ),
      ],
    };
  }
  const planned = slide.intent === 'verseExplain' ? (items.length > 1 ? 'summary' : 'statement') : slide.intent;
  const intent = planned === 'cover' ? 'title' : planned === 'closing' ? 'section' : planned;
  const sourceKind = SOURCE_KIND_OF[planned] ?? 'body';
  if (!items.length)
    return { sourceKind, pieces: heading ? [{ intent: intent === 'title' ? intent : 'section', heading, items }] : [] };
  const groups = splitIntoBalancedGroups(items, MOST_ITEMS_OF_PLAN_INTENT[planned]);
  return {
    sourceKind,
    pieces: groups.map((items, i) => ({
      intent,
      heading: withPartCounter(heading, i + 1, groups.length),
      items,
      reference,
      emphasis,
    })),
  };
}

/** Every paragraph ends up in someone's notes: with the slides that cite it, else with the ones it stands after. */
function notesOfGroups(sources: readonly (readonly number[])[], paragraphs: readonly string[]): string[] {
  const numbers = paragraphs.map((_, i) => i + 1);
  const groups = sources.map((own) => [...own]);
  groups.forEach((group, i) => {
    if (group.length) return;
    const after = Math.max(...(groups.slice(0, i).findLast(({ length }) => length) ?? [0]));
    const before = Math.min(...(sources.slice(i).find(({ length }) => length) ?? [Infinity]));
    group.push(...numbers.filter((n) => n > after && n < before));
  });
  const held = new Set(groups.flat());
  for (const n of numbers) if (!held.has(n)) (groups.findLast((group) => Math.min(...group) < n) ?? groups[0])?.push(n);
  return groups.map((group) => paragraphs.filter((text, i) => text && group.includes(i + 1)).join('\n\n'));
}

/** Writes into the specs. */
export function assignSpeakerNotes(
  entries: readonly { spec: { content: SlideContent }; source: readonly number[] }[],
  paragraphs: readonly string[],
): void {
  if (!paragraphs.length) return;
  for (const [i, notes] of notesOfGroups(
    entries.map(({ source }) => source),
    paragraphs,
  ).entries())
    entries[i]!.spec.content.notes = notes;
}

export function planToSlideDrafts(
  { slides }: { slides: readonly PlannedSlide[] },
  options: DraftOptions,
): { specs: SlideDraft[]; backgrounds: (string | null)[] } {
  let backgroundsLeft = options.maxBackgrounds ?? 3;
  const groups = slides.flatMap((slide) => {
    const { sourceKind, pieces } = piecesOf(slide, options);
    if (!options.include[sourceKind === 'verse' ? 'verses' : sourceKind]) return [];
    const background =
      slide.background && WITH_BACKGROUND.includes(slide.intent) && backgroundsLeft-- > 0 ? slide.background : null;
    return pieces.length ? { sourceKind, pieces, background, source: slide.source } : [];
  });
  const notes = notesOfGroups(
    groups.map(({ source }) => source),
    options.paragraphs,
  );
  return {
    specs: groups.flatMap(({ sourceKind, pieces }, group) =>
      pieces.map(({ intent, ...content }, i) => ({
        intent,
        sourceKind,
        content: present({ ...content, notes: notes[group]! }),
        ...(pieces.length > 1 && { continuation: { index: i + 1, total: pieces.length } }),
      })),
    ),
    backgrounds: groups.flatMap(({ pieces, background }) => pieces.map((_, i) => (i ? null : background))),
  };
}
