// Reads what the AI answered: "hv.slide-plan/1" and "hv.sermon-analysis/1".

import { withoutOwnName, withoutSigns } from '../../../ai';
import { type Fields, fieldsOf, isPlainObject } from '../../../platform';
import { isNowhereInBible } from '../../../scripture/references';
import { withoutOrdinal } from '../../../sermon';
import { entriesOf, oneOf, present, textIf, unlessEmpty } from '../../model/fields';
import type { SlideItem } from '../../model/slideContent';
import { backgroundPromptIf } from '../../model/slideSpec';
import { CORE_SLIDE_ICONS } from '../../scene/icons';
import { cleanPlanText } from './manuscript';

// biome-ignore format: reads as a table
export const MOST_ITEMS_OF_PLAN_INTENT = {
  cover: 3, section: 1, statement: 2, quote: 1, verseExplain: 2, contrast: 2, steps: 5, timeline: 6,
  qa: 3, iconGrid: 6, checklist: 6, number: 3, summary: 4, prayer: 3, closing: 1,
};
export type PlanIntent = keyof typeof MOST_ITEMS_OF_PLAN_INTENT;

export interface PlannedSlide {
  intent: PlanIntent;
  heading: string;
  items: SlideItem[];
  verseRef?: string;
  emphasis?: string[];
  /** The prompt for a picture. */
  background?: string;
  /** The numbers of the manuscript's paragraphs, from 1. */
  source: number[];
}

export const answerText = (value: unknown): string => cleanPlanText(withoutSigns(textIf(value) ?? ''));

const first = (count: number, list: unknown) => entriesOf(list).slice(0, count);

/** No word is cut in half: the slides show these texts large. */
function cut(length: number, value: unknown, shorten = (text: string) => text): string {
  const text = shorten(answerText(value));
  const start = text.slice(0, length);
  const end = start.lastIndexOf(' ');
  return start === text || end < 0 ? start : `${start.slice(0, end).replace(/[\s,;:–—-]+$/, '')}…`;
}

/** The slides number the points themselves, and have a mark for each action. */
const unnumbered = (text: string) => text.replace(/^(?:(?:\d{1,2}|[IVX]{1,4})[.)]\s+(?![A-Z]\.)|[①-⑳]\s*)/, '');

const upTo = (length: number, value: unknown) => (answerText(value).length <= length && answerText(value)) || undefined;
const iconIf = (value: unknown) => oneOf(answerText(value), CORE_SLIDE_ICONS);
const verseRefOf = (value: unknown) => (isNowhereInBible(answerText(value)) ? '' : answerText(value).slice(0, 40));
const distinct = (texts: (string | undefined)[]) => [...new Set(texts.flatMap((text) => text || []))];

const paragraphNumbers = (list: unknown[], paragraphCount: number): number[] =>
  [...new Set(list)]
    .filter((n): n is number => Number.isInteger(n) && Number(n) >= 1 && Number(n) <= paragraphCount)
    .sort((a, b) => a - b);

function readPlannedSlide(slide: Fields, paragraphCount: number): PlannedSlide[] {
  const intent = oneOf(slide.intent, Object.keys(MOST_ITEMS_OF_PLAN_INTENT) as PlanIntent[]);
  const isOfNoVerse =
    (intent === 'quote' || intent === 'verseExplain') && isNowhereInBible(answerText(slide.verse_ref));
  if (!intent || isOfNoVerse) return [];
  const heading = answerText(slide.heading);
  const items = first(6, slide.items)
    .map(fieldsOf)
    .map(({ label, text, icon, value }) =>
      present({ label: answerText(label), text: answerText(text), icon: iconIf(icon), value: upTo(12, value) }),
    )
    .filter(({ text }) => text);
  const pool = [heading, ...items.map(({ label, text }) => `${label} ${text}`)].join(' ');
  const phrases = distinct(entriesOf(slide.emphasis).map((phrase) => upTo(40, phrase))).filter((phrase) =>
    pool.includes(phrase),
  );
  const { wanted, prompt } = fieldsOf(slide.background);
  return [
    present({
      intent,
      heading,
      items,
      verseRef: upTo(40, verseRefOf(slide.verse_ref)),
      emphasis: unlessEmpty(phrases.slice(0, 4)),
      background: wanted === true ? backgroundPromptIf(textIf(prompt)?.trim()) : undefined,
      source: paragraphNumbers(entriesOf(slide.source), paragraphCount),
    }),
  ];
}

export function validateSlidePlan(plan: unknown, paragraphCount: number): { slides: PlannedSlide[] } | null {
  const { schema_version, slides } = fieldsOf(plan);
  if (schema_version !== 'hv.slide-plan/1' || entriesOf(slides).length > 24) return null;
  const usable = entriesOf(slides)
    .filter(isPlainObject)
    .flatMap((slide) => readPlannedSlide(slide, paragraphCount));
  return usable.length ? { slides: usable } : null;
}

export interface AnalysisPoint
  extends Record<'title' | 'oneLine' | 'verseRef' | 'explain' | 'illustration' | 'application' | 'keyword', string> {
  icon?: string;
  source: number[];
}
type Labelled = { label: string; text: string };

/** An empty text stands for what the sermon doesn't have. */
export interface SermonAnalysis {
  sermonType: 'one-point' | 'multi-point' | 'narrative' | 'topical';
  typeSource: 'given' | 'inferred';
  bigIdea: string;
  bigIdeaShort: string;
  centralQuestion: string;
  keyVerseRefs: string[];
  points: AnalysisPoint[];
  /** Two sides, or none. */
  contrast: Labelled[];
  questions: Labelled[];
  actions: string[];
  decisionCall: string;
  quotes: Labelled[];
  emphasis: string[];
}

const labelled = (count: number, list: unknown): Labelled[] =>
  first(count, list)
    .map(fieldsOf)
    .map(({ label, text }) => ({ label: cut(24, label), text: cut(160, text) }))
    .filter(({ text }) => text);

const readPoint = (point: Fields, paragraphCount: number): AnalysisPoint =>
  present({
    title: cut(40, point.title, (title) => withoutOrdinal(unnumbered(title))),
    oneLine: cut(120, point.one_line),
    verseRef: verseRefOf(point.verse_ref),
    explain: cut(160, point.explain),
    illustration: cut(120, point.illustration),
    application: cut(120, point.application, (text) => withoutOwnName(text, ['Application', '적용'])),
    keyword: cut(16, point.keyword),
    icon: iconIf(point.icon),
    source: paragraphNumbers(first(40, point.source), paragraphCount),
  });

export function validateSermonAnalysis(analysis: unknown, paragraphCount: number): SermonAnalysis | null {
  const raw = fieldsOf(analysis);
  const sermonType = oneOf(raw.sermon_type, ['one-point', 'multi-point', 'narrative', 'topical']);
  const [bigIdea, bigIdeaShort, decisionCall] = [
    cut(120, raw.big_idea),
    cut(48, raw.big_idea_short),
    cut(120, raw.decision_call),
  ];
  const points = first(8, raw.points)
    .map((point) => readPoint(fieldsOf(point), paragraphCount))
    .filter(({ title, oneLine }) => title && oneLine);
  if (raw.schema_version !== 'hv.sermon-analysis/1' || !sermonType || !bigIdea || !bigIdeaShort || !points.length)
    return null;
  const pool = [bigIdea, bigIdeaShort, ...points.map(({ oneLine }) => oneLine), decisionCall].join(' ').toLowerCase();
  const sides = labelled(2, raw.contrast);
  return {
    sermonType,
    typeSource: raw.type_source === 'given' ? 'given' : 'inferred',
    bigIdea,
    bigIdeaShort,
    centralQuestion: cut(100, raw.central_question),
    keyVerseRefs: distinct(first(3, raw.key_verse_refs).map(verseRefOf)),
    points,
    contrast: sides.length === 2 ? sides : [],
    questions: labelled(3, raw.questions),
    actions: first(5, raw.actions)
      .map((action) => unnumbered(cut(120, action)))
      .filter(Boolean),
    decisionCall,
    quotes: labelled(2, raw.quotes),
    emphasis: distinct(first(6, raw.emphasis).map((word) => cut(40, word))).filter((word) =>
      pool.includes(word.toLowerCase()),
    ),
  };
}
