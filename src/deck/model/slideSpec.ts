import { type Fields, fieldsOf, isPlainObject } from '../../platform';
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../scene/tokens';
import { type ElementStyle, normalizeElementStyles } from './elementStyle';
import { hashIf, oneOf, present, textIf, trueIf } from './fields';
import { normalizeSlideContent, type SlideContent } from './slideContent';

export type LayoutWarning =
  | { code: 'overflow' | 'wordBreak' | 'margin' | 'sparse'; nodeId: string }
  | { code: 'small'; nodeId: string; pt: number }
  | { code: 'contrast'; nodeId: string; ratio: number; required: number }
  | { code: 'overlap'; a: string; b: string };

export interface IntentDefinition {
  /** What such a slide usually holds; what it can hold is up to its layout. */
  minItems: number;
  maxItems: number;
  label: string;
  defaultIcon?: string;
}

const intent = (minItems: number, maxItems: number, label: string, defaultIcon?: string): IntentDefinition => ({
  minItems,
  maxItems,
  label,
  defaultIcon,
});

/** What a slide can be for. */
export const SLIDE_INTENTS = {
  title: intent(0, 3, '제목'),
  section: intent(0, 1, '구분'),
  statement: intent(1, 2, '핵심 문장'),
  verse: intent(1, 2, '본문 낭독', 'book-open'),
  verseExplain: intent(1, 3, '본문과 설명'),
  quote: intent(1, 1, '인용'),
  contrast: intent(2, 2, '대조', 'scale'),
  steps: intent(2, 5, '단계', 'footprints'),
  timeline: intent(2, 6, '연대', 'hourglass'),
  iconGrid: intent(3, 6, '아이콘 격자'),
  checklist: intent(2, 6, '체크리스트', 'circle-check'),
  number: intent(1, 3, '숫자', 'star'),
  qa: intent(1, 3, '질문과 답', 'message-circle'),
  summary: intent(1, 4, '요약'),
  application: intent(1, 4, '적용', 'target'),
  prayer: intent(1, 5, '기도', 'hand-heart'),
  bigIdea: intent(1, 2, '주제문'),
  pillars: intent(2, 5, '대지 개요'),
  pointDetail: intent(1, 3, '대지 상세'),
  flow: intent(3, 5, '흐름', 'footprints'),
  question: intent(1, 2, '중심 질문', 'message-circle'),
  recap: intent(2, 5, '다시 보기'),
  cycle: intent(3, 4, '순환'),
  pyramid: intent(3, 3, '피라미드'),
  divider: intent(1, 1, '대지 구분'),
};
export type SlideIntent = keyof typeof SLIDE_INTENTS;

// biome-ignore format: reads as a list
export const LAYOUT_IDS = [
  'titleCenter', 'sectionBand', 'statementHero', 'bulletsText', 'verseQuote', 'verseExplainSplit', 'quoteCard',
  'cardsRow', 'stepsChevron', 'timelineLine', 'iconGrid', 'checklist', 'contrastTwoCol', 'qaStack', 'bigNumber',
  'numberBars', 'bigIdeaHero', 'pointPillars', 'pointDetail', 'flowArrows', 'questionHero', 'recapNumbers',
  'cycleRing', 'pyramidStack', 'pointDivider', 'statCallout', 'photoSplit', 'textRows',
] as const;
export type LayoutId = (typeof LAYOUT_IDS)[number];

/** Slides are composed wide and scaled afterwards. */
export const SLIDE_SIZES = {
  '16x9': { width: 10, height: 5.625, scale: 0.75, pptxLayout: 'LAYOUT_16x9' },
  wide: { width: SLIDE_WIDTH, height: SLIDE_HEIGHT, scale: 1, pptxLayout: 'LAYOUT_WIDE' },
} as const;
export type SlideSize = keyof typeof SLIDE_SIZES;
export const DEFAULT_SLIDE_SIZE: SlideSize = '16x9';
export const isSlideSize = (value: unknown): value is SlideSize => value === '16x9' || value === 'wide';
export const normalizeSlideSize = (value: unknown): SlideSize => (isSlideSize(value) ? value : DEFAULT_SLIDE_SIZE);

export const SOURCE_KINDS = ['title', 'verse', 'outline', 'body', 'conclusion'] as const;
export type SourceKind = (typeof SOURCE_KINDS)[number];
export type ImagePlacement = 'background' | 'right' | 'full';
export type SlideTransition = 'none' | 'fade' | 'push' | 'wipe' | 'split';

export interface SlideQaRecord {
  warnings: LayoutWarning[];
  tries: number;
  compact?: boolean;
  /** Paths into the content of what is too long. */
  shorten?: string[];
}

/** The slide as it was last generated, so that a new generation can keep the user's edits. */
export interface SlideBase {
  content: SlideContent;
  layout: LayoutId;
  notesHash?: string;
}

/** One slide as it is edited and stored. Never changed in place: composed scenes are remembered by its identity. */
export interface SlideSpec {
  v: 3;
  id: string;
  intent: SlideIntent;
  layout: LayoutId;
  layoutLocked: boolean;
  content: SlideContent;
  sourceKind: SourceKind;
  included: boolean;
  imageId: string | null;
  imagePlacement: ImagePlacement;
  aiBackgroundPrompt?: string;
  transition?: SlideTransition;
  qa?: SlideQaRecord;
  styles?: Record<string, ElementStyle>;
  base?: SlideBase;
  edited?: boolean;
}

/** All of a slide's check record that outlives storage and edits. */
export const compactMarker = (compact: unknown): SlideQaRecord | undefined =>
  compact === true ? { warnings: [], tries: 0, compact } : undefined;

/** A duplicate that the user made: no manuscript knows of it. */
export const isDuplicateSlide = ({ id }: Pick<SlideSpec, 'id'>): boolean => /-c\d+$/.test(id);

export const backgroundPromptIf = (value: unknown): string | undefined => textIf(value, /^[ -~]{3,400}$/);

export function normalizeSlideBase(raw: unknown): SlideBase | undefined {
  const base = fieldsOf(raw);
  const layout = oneOf(base.layout, LAYOUT_IDS);
  if (!layout || !isPlainObject(base.content)) return undefined;
  return present({ content: normalizeSlideContent(base.content), layout, notesHash: hashIf(base.notesHash) });
}

/** The fields that both stored versions of a slide have. */
export const readSlideId = ({ id }: Fields, kind: SourceKind, index: number): string =>
  textIf(id, /\S/) ?? `${kind}-${index + 1}`;
export const readShowing = (slide: Fields): Pick<SlideSpec, 'included' | 'imageId' | 'imagePlacement'> => ({
  included: slide.included !== false,
  imageId: textIf(slide.imageId) || null,
  imagePlacement: oneOf(slide.imagePlacement, ['background', 'full']) ?? 'right',
});

/** Repairs wherever there is a default. Null for a slide whose intent or source is unknown. */
export function normalizeSlideSpec(raw: unknown, index: number): SlideSpec | null {
  const slide = fieldsOf(raw);
  const sourceKind = oneOf(slide.sourceKind, SOURCE_KINDS);
  const intent = oneOf(slide.intent, Object.keys(SLIDE_INTENTS) as SlideIntent[]);
  if (!sourceKind || !intent) return null;
  return present<SlideSpec>({
    v: 3,
    id: readSlideId(slide, sourceKind, index),
    intent,
    layout: oneOf(slide.layout, LAYOUT_IDS) ?? 'bulletsText',
    layoutLocked: slide.layoutLocked === true,
    content: normalizeSlideContent(slide.content),
    sourceKind,
    ...readShowing(slide),
    aiBackgroundPrompt: backgroundPromptIf(slide.aiBackgroundPrompt),
    transition: oneOf(slide.transition, ['none', 'fade', 'push', 'wipe', 'split']),
    qa: compactMarker(fieldsOf(slide.qa).compact),
    styles: normalizeElementStyles(slide.styles),
    base: normalizeSlideBase(slide.base),
    edited: trueIf(slide.edited),
  });
}
