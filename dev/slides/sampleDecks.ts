import {
  attachSlideBases,
  baseDeckMotion,
  DEFAULT_MOTION_SETTINGS,
  type DeckRecord,
  type EffectChoice,
  loadMotionLibrary,
  type SlideLocale,
  type SlideMotion,
  type SlideSpec,
  type SourceKind,
} from '../../src/deck';
import { sampleSermon } from './sermon';

// biome-ignore format: reads as a list
const SERVICE = [
  'titleCenter-3', 'verseQuote-3', 'bigIdeaHero-2', 'questionHero-1', 'pointPillars-3', 'pointDetail-3', 'verseExplainSplit-3', 'pointDivider-1',
  'flowArrows-4', 'contrastTwoCol-2', 'sectionBand-1', 'photoSplit-2', 'quoteCard-1', 'cardsRow-4', 'timelineLine-6', 'cycleRing-4',
  'pyramidStack-3', 'numberBars-3', 'checklist-4', 'prayer',
];
const KINDS: Record<string, SourceKind> = { title: 'title', verse: 'verse', prayer: 'conclusion' };

/** The slides that a manuscript gives. */
export function sermonSlides(locale: SlideLocale): SlideSpec[] {
  const all = sampleSermon(locale);
  return SERVICE.map((id) => all.find((slide) => slide.id === id)!).map((slide) => ({
    ...slide,
    sourceKind: KINDS[slide.intent] ?? 'body',
    content: {
      ...slide.content,
      notes: `${slide.content.heading}\n\n${slide.content.items.map(({ text }) => text).join('\n')}`,
    },
    ...(slide.intent === 'section' && { imageId: 'landscape', imagePlacement: 'background' }),
    ...(slide.layout === 'photoSplit' && { imageId: 'landscape' }),
  }));
}

/** The Korean manuscript on Saturday night: a new heading, an item before the others, and a new point. */
export const changedSermonSlides = (): SlideSpec[] =>
  sermonSlides('ko').flatMap((slide) => {
    const { content } = slide;
    if (slide.id === 'contrastTwoCol-2') return { ...slide, content: { ...content, heading: '두 종류의 목자' } };
    if (slide.id === 'checklist-4')
      return {
        ...slide,
        content: { ...content, items: [{ label: '새벽', text: '목자의 이름 부르기' }, ...content.items] },
      };
    if (slide.id !== 'quoteCard-1') return slide;
    const items = [{ label: '', text: '잃은 한 마리를 끝까지 찾으십니다' }];
    return [
      slide,
      {
        ...slide,
        id: 'newPoint',
        intent: 'statement',
        layout: 'statementHero',
        content: { heading: '찾으시는 목자', items, notes: '' },
      },
    ];
  });

const deckOf = (slides: SlideSpec[], own: Record<string, SlideMotion> = {}): DeckRecord => ({
  v: 3,
  edited: false,
  perSlideEdited: true,
  slideSize: '16x9',
  slides: attachSlideBases(slides),
  motion: { ...baseDeckMotion(DEFAULT_MOTION_SETTINGS), slides: own },
});

// biome-ignore format: reads as a list
const OPTIONS: Partial<EffectChoice>[] = [
  { build: 'word' }, { build: 'letter', rewind: true }, { repeat: 2, smoothStart: 0.3 }, { repeat: 'untilNextClick' }, { bounceEnd: 0.5 },
  { after: { kind: 'dim', color: '#999999' } }, { after: { kind: 'hide' } }, { after: { kind: 'hideOnNextClick' } }, { trigger: 'heading' },
];

/** A slide for each variant of each transition; they take the effects in turn, and then the options of an effect. */
async function motionDeck(): Promise<DeckRecord> {
  const { effects, transitions } = await loadMotionLibrary();
  const cards = sampleSermon('ko').find(({ id }) => id === 'cardsRow-2')!;
  const own: Record<string, SlideMotion> = {};
  const slides = transitions.transitions.map(({ key, id, variant }, i) => {
    const effect = effects.effects[i];
    const choice: EffectChoice = effect
      ? { effect: effect.id, variant: effect.variant }
      : { effect: 'entr.fly', ...OPTIONS[i % OPTIONS.length] };
    own[key] = {
      transition: { id, variant, dur: 1 },
      effects: { 'items.1.body': { ...choice, start: 'click', dur: 1 } },
    };
    const items = [
      { label: 'transition', text: key },
      { label: 'effect', text: effect?.key ?? `fly ${Object.keys(choice).slice(1).join(' ')}` },
    ];
    return {
      ...cards,
      id: key,
      content: { heading: `${i + 1}. 움직임`, items, notes: '' },
      ...(i % 2 && { imageId: 'landscape', imagePlacement: 'background' as const }),
    };
  });
  const deck = deckOf(slides, own);
  return { ...deck, motion: { ...deck.motion!, legacy: { transition: { id: 'fade' }, elements: 'none' } } };
}

export const SAMPLE_DECKS = {
  korean: async () => deckOf(sermonSlides('ko')),
  changed: async () => deckOf(changedSermonSlides()),
  english: async () => deckOf(sermonSlides('en')),
  motion: motionDeck,
};
export type SampleName = keyof typeof SAMPLE_DECKS;
