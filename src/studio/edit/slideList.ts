import { type DeckRecord, filledItems, nextLayoutForIntent, recordDroppedSlide, type SlideSpec } from '../../deck';
import { slideMotionOf, withSlideMotion } from '../motion/motionEdits';

type Slides = Pick<DeckRecord, 'slides' | 'motion' | 'dropped'>;

export function copySlideId(slides: readonly SlideSpec[], id: string): string {
  const base = id.replace(/-c\d+$/, '');
  let number = 1;
  while (slides.some((slide) => slide.id === `${base}-c${number}`)) number++;
  return `${base}-c${number}`;
}

export function duplicateSlide<Deck extends Slides>(deck: Deck, id: string): Deck {
  const { slides, motion } = deck;
  const at = slides.findIndex((slide) => slide.id === id);
  if (at < 0) return deck;
  const copy = { ...slides[at]!, id: copySlideId(slides, id), edited: true };
  return {
    ...deck,
    slides: slides.toSpliced(at + 1, 0, copy),
    motion: motion && withSlideMotion(motion, copy.id, slideMotionOf(motion, id)),
  };
}

export function removeSlideFromDeck<Deck extends Slides>(deck: Deck, id: string): Deck {
  const { slides, motion, dropped } = deck;
  const gone = slides.find((slide) => slide.id === id);
  if (!gone) return deck;
  return {
    ...deck,
    slides: slides.filter((slide) => slide !== gone),
    motion: motion && withSlideMotion(motion, id, undefined),
    dropped: recordDroppedSlide(dropped, gone),
  };
}

/** The slide takes the place that the other one had. */
export function reorderSlide(slides: SlideSpec[], fromId: string, toId: string): SlideSpec[] {
  const [from = -1, to = -1] = [fromId, toId].map((id) => slides.findIndex((slide) => slide.id === id));
  return from < 0 || to < 0 || from === to ? slides : slides.toSpliced(from, 1).toSpliced(to, 0, slides[from]!);
}

export function neighbourSlideId(slides: readonly SlideSpec[], id: string, step: number): string | undefined {
  const at = slides.findIndex((slide) => slide.id === id);
  return at < 0 ? undefined : slides[at + step]?.id;
}

export function cycleSlideLayout(slide: SlideSpec): SlideSpec {
  const items = filledItems(slide.content.items);
  return {
    ...slide,
    layout: nextLayoutForIntent(slide.intent, items.length, slide.layout, { ...slide.content, items }),
    layoutLocked: true,
  };
}
