// What an AI's slides quote from the Bible. A congregation can't check it, so a text that quotes what the Bible doesn't
// say is left out, and its slide or point goes on with the rest. This comes before the texts are cut to their lengths.
import { withTrueVersesDeep } from '../../../ai';
import { type Cancelable, type Fields, fieldsOf } from '../../../platform';
import { readTypedReference } from '../../../scripture/references';
import { entriesOf, textIf } from '../../model/fields';
import type { SermonInput } from './manuscript';
import type { DraftOptions } from './planDrafts';

type Sermon = SermonInput & Pick<DraftOptions, 'reference' | 'bibleLines'>;

function reader(
  { title, bigIdea = '', outline, reference, bibleLines, paragraphs }: Sermon,
  { signal }: Cancelable,
): <Part>(part: Part) => Promise<Part> {
  const given = [title, bigIdea, ...outline, ...bibleLines, ...paragraphs].join('\n');
  return (part) => withTrueVersesDeep(part, { passage: reference, given, isForAll: true, signal });
}

export async function planQuotingBible(plan: unknown, sermon: Sermon, options: Cancelable): Promise<Fields> {
  const read = reader(sermon, options);
  async function readItem(item: Fields, heading: string, intent: unknown): Promise<Fields> {
    const [label, text] = [textIf(item.label) ?? '', textIf(item.text) ?? ''];
    // The verse may be named above its words, and a quote's slide draws the marks around them.
    const name = [label, heading].find((above) => readTypedReference(above));
    const isBare = name && intent === 'quote' && !/["“「『‘]/.test(text);
    const [open, close] = isBare ? (['“', '”'] as const) : (['', ''] as const);
    const above = name ? `${name}\n` : '';
    const checked = await read(above + open + text + close);
    const named = await read(label);
    if (checked)
      return { ...item, label: named, text: checked.slice((above + open).length, checked.length - close.length) };
    // Alone, the name of who said it is no quote, and a question no answer.
    return { ...item, label: '', text: intent === 'quote' || intent === 'qa' ? '' : named };
  }
  async function readSlide(slide: Fields): Promise<Fields> {
    const { intent } = slide;
    const given = textIf(slide.heading) ?? '';
    const heading = (await read(given)) || (given && intent === 'cover' ? sermon.title : '');
    const written = entriesOf(slide.items)
      .map(fieldsOf)
      .filter(({ text }) => textIf(text)?.trim());
    const items = await Promise.all(written.map((item) => readItem(item, given, intent)));
    // One side of a contrast alone may be what the sermon denies.
    const isWhole = intent !== 'contrast' || items.every(({ text }) => text);
    return isWhole ? { ...slide, heading, items } : {};
  }
  const { slides, ...rest } = fieldsOf(plan);
  return { ...rest, slides: await Promise.all(entriesOf(slides).map(fieldsOf).map(readSlide)) };
}

export async function analysisQuotingBible(analysis: unknown, sermon: Sermon, options: Cancelable): Promise<Fields> {
  const { points, ...rest } = fieldsOf(analysis);
  const read = reader(sermon, options);
  async function readPoint(given: Fields): Promise<Fields> {
    const point = await read(given);
    if (!given.title || !given.one_line) return point;
    const texts = [point.title || point.keyword, point.one_line, point.explain].filter(Boolean);
    const [title, one_line = title, explain] = texts;
    return { ...point, title, one_line, explain };
  }
  return { ...(await read(rest)), points: await Promise.all(entriesOf(points).map(fieldsOf).map(readPoint)) };
}
