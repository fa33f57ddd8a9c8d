import { pickLocaleText } from '../../platform';
import { layoutCandidatesForIntent } from '../layouts/choice';
import { filledItems } from '../layouts/items';
import { layoutOrDefault } from '../layouts/registry';
import { chunkTextBySentences, splitIntoBalancedGroups } from '../layouts/splitText';
import { present } from '../model/fields';
import { type ItemIndexMap, remapItemKeys } from '../model/itemKeys';
import { slideBase } from '../model/slideBases';
import { type SlideItem, slideContentKey } from '../model/slideContent';
import type { LayoutId, SlideSpec } from '../model/slideSpec';

export const withPartCounter = (heading: string, part: number, parts: number): string =>
  parts > 1 && heading.trim() ? `${heading.trim()} (${part}/${parts})` : heading;

/** The slide's own layout where that is locked or has room for so many items. */
export function layoutForItemCount({ layout, layoutLocked, intent }: SlideSpec, count: number): LayoutId {
  const { minItems, maxItems } = layoutOrDefault(layout);
  return layoutLocked || (count >= minItems && count <= maxItems)
    ? layout
    : layoutCandidatesForIntent(intent, count)[0]!;
}

export function makeContinuationSlide(
  spec: SlideSpec,
  items: SlideItem[],
  { partIndex, partCount, indexMap }: { partIndex: number; partCount: number; indexMap: ItemIndexMap },
): SlideSpec {
  const { qa, base, content, ...slide } = spec;
  const continued = partIndex ? `${content.heading} ${pickLocaleText('(계속)', '(cont.)')}` : content.heading;
  const heading = /\(\d+\/\d+\)\s*$/.test(content.heading)
    ? continued
    : withPartCounter(content.heading, partIndex + 1, partCount);
  const part = present({
    ...slide,
    id: partIndex ? `${spec.id}.${partIndex + 1}` : spec.id,
    layout: layoutForItemCount(spec, items.length),
    content: { ...content, heading, items },
    styles: remapItemKeys(spec.styles, indexMap),
  });
  const isAsGenerated =
    base &&
    slideContentKey(base.content) === slideContentKey(content) &&
    (base.layout === spec.layout || !spec.layoutLocked);
  if (!isAsGenerated) return part;
  // Notes written by hand must not come to count as generated.
  const fresh = slideBase(part);
  return {
    ...part,
    base: present({ ...fresh, content: { ...fresh.content, notes: base.content.notes }, notesHash: base.notesHash }),
  };
}

const halves = <Item>(list: readonly Item[]): Item[][] => splitIntoBalancedGroups(list, Math.ceil(list.length / 2));

/** Two slides for one: half of the items each, or half of the only item's sentences. */
export function splitIntoContinuations(spec: SlideSpec): SlideSpec[] | undefined {
  const all = spec.content.items;
  const filled = filledItems(all);
  const [only] = filled;
  if (spec.intent === 'title' || !only) return undefined;
  const part = (items: SlideItem[], sources: SlideItem[], partIndex: number) => {
    const indexMap = (old: number) =>
      old >= all.length ? old : sources.includes(all[old]!) ? sources.indexOf(all[old]!) : null;
    return makeContinuationSlide(spec, items, { partIndex, partCount: 2, indexMap });
  };
  if (filled.length > 1) return halves(filled).map((items, i) => part(items, items, i));
  const chunks = [layoutOrDefault(spec.layout).charBudget.itemText, Math.max(20, Math.ceil(only.text.length / 2) + 8)]
    .map((length) => chunkTextBySentences(only.text, length))
    .find(({ length }) => length > 1);
  return chunks && halves(chunks).map((half, i) => part([{ ...only, text: half.join(' ') }], filled, i));
}
