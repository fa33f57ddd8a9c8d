import { type Fields, fieldsOf, isPlainObject } from '../../platform';
import { isSlideIconName } from '../scene/icons';
import { coercedText, entriesOf, fnv1a32Hex, oneOf, present, textIf, unlessEmpty } from './fields';

export interface SlideItem {
  label: string;
  text: string;
  icon?: string;
  /** The figure of a number layout, a divider's "2/3", or a point's "key", "verse" or "apply". */
  value?: string;
  /** The item in one word of at most 12 characters. */
  short?: string;
}

/** The cover's overview of the sermon. */
export interface SlideCover {
  lead: string;
  points: { word: string; title: string }[];
}

/** What a slide says. */
export interface SlideContent {
  heading: string;
  subheading?: string;
  items: SlideItem[];
  reference?: string;
  /** At most four phrases that stand out. */
  emphasis?: string[];
  /** How many points the sermon has, 1 to 6. */
  pointTotal?: number;
  cover?: SlideCover;
  /** The service that the cover names: "수요예배". */
  service?: string;
  notes: string;
}

const readItem = ({ label, text, icon, value, short }: Fields): SlideItem =>
  present({
    label: coercedText(label),
    text: coercedText(text),
    icon: isSlideIconName(icon) ? icon : undefined,
    value: textIf(value) || undefined,
    short: textIf(short, /^(?=.*\S).{1,12}$/s),
  });

function readCover({ lead, points }: Fields): SlideCover | undefined {
  const titled = entriesOf(points)
    .filter(isPlainObject)
    .map(({ word, title }) => ({ word: coercedText(word).slice(0, 12), title: coercedText(title).slice(0, 80) }))
    .filter(({ title }) => title.trim());
  return titled.length < 2 ? undefined : { lead: coercedText(lead).slice(0, 160), points: titled.slice(0, 5) };
}

export function normalizeSlideContent(raw: unknown): SlideContent {
  const content = fieldsOf(raw);
  const phrases = entriesOf(content.emphasis).flatMap((phrase) => textIf(phrase, /\S/) ?? []);
  return present({
    heading: coercedText(content.heading),
    subheading: textIf(content.subheading),
    items: entriesOf(content.items).filter(isPlainObject).map(readItem),
    reference: textIf(content.reference),
    emphasis: unlessEmpty(phrases.slice(0, 4)),
    pointTotal: oneOf(content.pointTotal, [1, 2, 3, 4, 5, 6]),
    cover: readCover(fieldsOf(content.cover)),
    service: textIf(content.service, /\S/),
    notes: coercedText(content.notes),
  });
}

/** What makes two slides say the same. Stored traces hold its hash, so its form is fixed. */
export const slideContentKey = ({ heading, subheading = '', reference = '', items }: SlideContent): string =>
  JSON.stringify([heading, subheading, reference, items.map(({ label, text }) => [label, text])]);

export const slideContentHash = (content: SlideContent): string => fnv1a32Hex(slideContentKey(content));

export const slideBodyText = ({ items, reference = '' }: SlideContent): string =>
  `${items.map(({ label, text }) => `${label} ${text}`).join(' ')} ${reference}`;
