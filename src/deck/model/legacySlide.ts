import { fieldsOf } from '../../platform';
import { coercedText, entriesOf, oneOf, ownEntry, textIf } from './fields';
import { type LayoutId, readShowing, readSlideId, type SlideIntent, type SlideSpec, SOURCE_KINDS } from './slideSpec';

interface LegacyLook {
  intent: SlideIntent;
  layout: LayoutId;
  labelled?: true;
  mostItems?: number;
}

const BY_KIND: Record<string, LegacyLook> = {
  title: { intent: 'title', layout: 'titleCenter' },
  verse: { intent: 'verse', layout: 'verseQuote' },
};
const BY_VISUAL: Record<string, LegacyLook> = {
  hero: { intent: 'statement', layout: 'statementHero', mostItems: 2 },
  cards: { intent: 'summary', layout: 'cardsRow', labelled: true },
  flow: { intent: 'steps', layout: 'stepsChevron', labelled: true },
  quote: { intent: 'quote', layout: 'verseQuote' },
};
const LIST: LegacyLook = { intent: 'summary', layout: 'bulletsText' };

/** A slide of version 2. Its layout is locked, so that it keeps looking as it did. */
export function convertLegacySlide(raw: unknown, index: number): SlideSpec | null {
  const slide = fieldsOf(raw);
  const kind = oneOf(slide.kind, SOURCE_KINDS);
  if (!kind) return null;
  const { intent, layout, labelled, mostItems } =
    BY_KIND[kind] ?? ownEntry(BY_VISUAL, coercedText(slide.visual)) ?? LIST;
  const lines = entriesOf(slide.lines)
    .map(coercedText)
    .filter((line) => line.trim());
  const labels = labelled ? entriesOf(slide.cardLabels) : [];
  return {
    v: 3,
    id: readSlideId(slide, kind, index),
    intent,
    layout,
    layoutLocked: true,
    content: {
      heading: coercedText(slide.heading),
      items: lines.slice(0, mostItems).map((text, i) => ({ label: coercedText(labels[i]), text })),
      notes: textIf(slide.notes) ?? lines.join('\n'),
    },
    sourceKind: kind,
    ...readShowing(slide),
  };
}
