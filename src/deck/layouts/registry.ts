import type { SlideContent } from '../model/slideContent';
import type { LayoutId, SlideIntent } from '../model/slideSpec';
import type { DeckTheme } from '../themes/deckTheme';
import { photoSplit, questionHero, sectionBand, statementHero, titleCenter } from './covers';
import { cycleRing, flowArrows, pyramidStack, stepsChevron, timelineLine } from './diagrams';
import type { LayoutBuilder, SlideFace } from './layoutContext';
import { bulletsText, cardsRow, checklist, contrastTwoCol, iconGrid, qaStack, textRows } from './lists';
import { bigNumber, hasComparableQuantities, hasShortFigures, numberBars, recapNumbers, statCallout } from './numbers';
import { quoteCard, verseExplainSplit, verseQuote } from './scripture';
import { bigIdeaHero, pointDetail, pointDivider, pointPillars } from './structure';

type SurfaceRule = (slide: { theme: DeckTheme; intent: SlideIntent; itemCount: number }) => SlideFace | undefined;

export interface LayoutDefinition {
  id: LayoutId;
  /** What a family's skin calls such a slide. */
  section: readonly [korean: string, english: string];
  /** Best first. */
  intents: readonly SlideIntent[];
  minItems: number;
  maxItems: number;
  charBudget: { heading: number; itemText: number; total: number };
  supportsRightImage: boolean;
  /** A layout with such a rule is offered only when the content is known. */
  accepts?: (content: SlideContent) => boolean;
  surface?: SurfaceRule;
  build: LayoutBuilder;
}

interface Row extends Omit<LayoutDefinition, 'minItems' | 'maxItems' | 'charBudget' | 'supportsRightImage'> {
  items: [fewest: number, most: number];
  chars: [heading: number, itemText: number, total: number];
  fullWidth?: true;
}

const coverFace: SurfaceRule = ({ theme }) => (theme.decor.titleStyle === 'bleed' ? 'bleed' : undefined);
const prayerFace: SurfaceRule = ({ theme, intent, itemCount }) => (theme.decor.titleStyle === 'bleed' && intent === 'prayer' && itemCount === 1 ? 'dark' : undefined);

// biome-ignore format: reads as a table
const ROWS: Row[] = [
  { id: 'titleCenter', build: titleCenter, section: ['표지', 'Cover'], intents: ['title'], items: [0, 3], chars: [40, 40, 120], surface: coverFace },
  { id: 'sectionBand', build: sectionBand, section: ['구분', 'Section'], intents: ['section', 'title'], items: [0, 1], chars: [30, 80, 110], fullWidth: true },
  { id: 'statementHero', build: statementHero, section: ['핵심', 'Key'], intents: ['statement', 'application', 'summary'], items: [1, 2], chars: [30, 160, 220] },
  { id: 'bulletsText', build: bulletsText, section: ['정리', 'Notes'], intents: ['prayer', 'checklist', 'statement', 'application', 'summary'], items: [1, 7], chars: [40, 120, 600], surface: prayerFace },
  { id: 'verseQuote', build: verseQuote, section: ['본문', 'Text'], intents: ['verse', 'quote'], items: [1, 3], chars: [30, 220, 420] },
  { id: 'verseExplainSplit', build: verseExplainSplit, section: ['본문 풀이', 'Reading'], intents: ['verseExplain', 'verse'], items: [1, 3], chars: [30, 160, 360] },
  { id: 'quoteCard', build: quoteCard, section: ['인용', 'Quote'], intents: ['quote', 'statement', 'prayer'], items: [1, 1], chars: [30, 200, 230] },
  { id: 'cardsRow', build: cardsRow, section: ['요점', 'Key points'], intents: ['iconGrid', 'summary', 'application', 'contrast', 'steps'], items: [2, 4], chars: [40, 90, 320] },
  { id: 'stepsChevron', build: stepsChevron, section: ['단계', 'Steps'], intents: ['steps', 'timeline', 'flow'], items: [2, 5], chars: [40, 60, 260] },
  { id: 'timelineLine', build: timelineLine, section: ['흐름', 'Timeline'], intents: ['timeline', 'steps', 'flow'], items: [2, 6], chars: [40, 60, 300] },
  { id: 'iconGrid', build: iconGrid, section: ['요점', 'Highlights'], intents: ['iconGrid', 'summary', 'application', 'pillars', 'recap'], items: [3, 6], chars: [40, 60, 300] },
  { id: 'checklist', build: checklist, section: ['적용', 'Apply'], intents: ['checklist', 'application'], items: [2, 6], chars: [40, 80, 360] },
  { id: 'contrastTwoCol', build: contrastTwoCol, section: ['대조', 'Contrast'], intents: ['contrast'], items: [2, 2], chars: [40, 140, 300] },
  { id: 'qaStack', build: qaStack, section: ['묻고 답하기', 'Q&A'], intents: ['qa'], items: [1, 3], chars: [40, 140, 360] },
  { id: 'bigNumber', build: bigNumber, section: ['숫자', 'Number'], intents: ['number'], items: [1, 3], chars: [40, 60, 160] },
  { id: 'numberBars', build: numberBars, section: ['수치', 'Figures'], intents: ['number'], items: [2, 3], chars: [40, 60, 160], fullWidth: true, accepts: hasComparableQuantities },
  { id: 'bigIdeaHero', build: bigIdeaHero, section: ['주제', 'Big idea'], intents: ['bigIdea'], items: [1, 2], chars: [30, 80, 140] },
  { id: 'pointPillars', build: pointPillars, section: ['대지', 'Points'], intents: ['pillars'], items: [2, 5], chars: [30, 60, 280], fullWidth: true },
  { id: 'pointDetail', build: pointDetail, section: ['대지 풀이', 'Point'], intents: ['pointDetail'], items: [1, 3], chars: [40, 600, 800] },
  { id: 'flowArrows', build: flowArrows, section: ['흐름', 'Flow'], intents: ['flow'], items: [2, 5], chars: [30, 60, 280], fullWidth: true },
  { id: 'questionHero', build: questionHero, section: ['질문', 'Question'], intents: ['question'], items: [1, 2], chars: [30, 80, 160] },
  { id: 'recapNumbers', build: recapNumbers, section: ['다시 보기', 'Recap'], intents: ['recap'], items: [2, 5], chars: [30, 40, 200] },
  { id: 'cycleRing', build: cycleRing, section: ['순환', 'Cycle'], intents: ['cycle'], items: [3, 4], chars: [30, 60, 240], fullWidth: true },
  { id: 'pyramidStack', build: pyramidStack, section: ['단계', 'Layers'], intents: ['pyramid'], items: [3, 4], chars: [30, 60, 220], fullWidth: true },
  { id: 'pointDivider', build: pointDivider, section: ['대지', 'Point'], intents: ['divider'], items: [0, 1], chars: [30, 20, 50] },
  { id: 'statCallout', build: statCallout, section: ['숫자', 'Figure'], intents: ['number'], items: [1, 3], chars: [30, 110, 240], fullWidth: true, accepts: hasShortFigures },
  { id: 'photoSplit', build: photoSplit, section: ['사진', 'Photo'], intents: ['statement'], items: [1, 2], chars: [30, 120, 200], accepts: () => true },
  { id: 'textRows', build: textRows, section: ['말씀', 'Message'], intents: ['summary', 'application', 'prayer', 'statement'], items: [1, 3], chars: [40, 110, 300], accepts: () => true },
];

/** The order breaks ties between layouts that suit an intent equally. */
export const LAYOUT_REGISTRY: readonly LayoutDefinition[] = ROWS.map(({ items: [minItems, maxItems], chars: [heading, itemText, total], fullWidth, ...row }) => ({
  ...row,
  minItems,
  maxItems,
  charBudget: { heading, itemText, total },
  supportsRightImage: !fullWidth,
}));

export const findLayout = (id: string): LayoutDefinition | undefined => LAYOUT_REGISTRY.find((layout) => layout.id === id);

export const layoutOrDefault = (id: string): LayoutDefinition => findLayout(id) ?? findLayout('bulletsText')!;
