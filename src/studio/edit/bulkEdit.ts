// One kind of text, changed on many slides at once.
import {
  clamp,
  type LayoutId,
  nodeAnchor,
  type SceneNode,
  type SlideScene,
  type SlideSpec,
  type TextNode,
} from '../../deck';
import { isSameValue } from '../values';
import {
  clearElementStyle,
  SIZE_MAX_PT,
  SIZE_MIN_PT,
  type StylePatch,
  setElementStyle,
  toHalves,
} from './elementStyles';

// biome-ignore format: reads as a list
export const BULK_TERMS = ['title', 'subtitle', 'statement', 'scripture', 'reference', 'quote', 'pointNumber', 'itemTitle', 'body', 'caption'] as const;
export type BulkTerm = (typeof BULK_TERMS)[number];

export type BulkEdit =
  | { kind: 'patch'; patch: StylePatch }
  | { kind: 'size'; delta: number }
  | { kind: 'sizePt'; pt: number }
  | { kind: 'clear' };

type Terms = Partial<Record<string, BulkTerm>>;
const BY_KEY: Terms = {
  heading: 'title',
  subheading: 'subtitle',
  label: 'subtitle',
  'statement.main': 'statement',
  'scripture.body': 'scripture',
  'scripture.ref': 'reference',
};
const BY_ITEM_PART: Terms = { number: 'pointNumber', title: 'itemTitle', body: 'body', caption: 'caption' };
const BY_ROLE: Terms = { ...BY_ITEM_PART, heading: 'title', subheading: 'subtitle', label: 'itemTitle' };

export function bulkTermOf({ kind, key, role }: SceneNode, layout: LayoutId): BulkTerm | undefined {
  if (kind !== 'text' || !key || /^(?:!!|background\.|chrome)/.test(key) || role === 'background' || role === 'chrome')
    return undefined;
  const quote = layout === 'quoteCard' && role === 'body' ? 'quote' : undefined;
  return (
    BY_KEY[key.replace(/\.\d+$/, '')] ??
    quote ??
    BY_ITEM_PART[/^items\.\d+\.([a-z]+)/.exec(key)?.[1] ?? ''] ??
    BY_ROLE[role]
  );
}

export interface BulkElement {
  slide: SlideSpec;
  node: TextNode;
  key: string;
}

interface Chosen {
  slideIds: readonly string[];
  /** One element of the only chosen slide. */
  key?: string | null;
}

/** The chosen text, else those of the chosen slides, or of all when none is chosen. */
export function bulkElements(slides: readonly SlideSpec[], scenes: readonly SlideScene[], { slideIds, key }: Chosen) {
  const byTerm = new Map<BulkTerm, BulkElement[]>(BULK_TERMS.map((term) => [term, []]));
  for (const [at, slide] of slides.entries()) {
    if (slideIds.length && !slideIds.includes(slide.id)) continue;
    for (const node of scenes[at]?.nodes ?? []) {
      if (key && node.key !== key) continue;
      const term = bulkTermOf(node, slide.layout);
      if (term && node.kind === 'text') byTerm.get(term)!.push({ slide, node, key: node.key! });
    }
  }
  return new Map([...byTerm].filter(([, elements]) => elements.length));
}

function common<Value>(elements: readonly BulkElement[], read: (element: BulkElement) => Value): Value | null {
  const [first = null, ...others] = new Set(elements.map(read));
  return others.length ? null : first;
}

export const commonFontSize = (elements: readonly BulkElement[]) =>
  common(elements, ({ node }) => toHalves(node.fontSize));
export const commonAlign = (elements: readonly BulkElement[]) => common(elements, ({ node }) => node.align);
export const commonHangIndent = (elements: readonly BulkElement[]) =>
  common(elements, ({ slide, node, key }) => slide.styles?.[key]?.hangIndent ?? (node.hang ? 'auto' : 0));

function edited(slide: SlideSpec, { node, key }: BulkElement, edit: BulkEdit): SlideSpec {
  if (edit.kind === 'clear') return clearElementStyle(slide, key);
  if (edit.kind === 'patch') return setElementStyle(slide, key, edit.patch, nodeAnchor(node));
  const pt = edit.kind === 'size' ? toHalves(node.fontSize) + edit.delta : edit.pt;
  return setElementStyle(
    slide,
    key,
    { sizePt: clamp(toHalves(pt), SIZE_MIN_PT, SIZE_MAX_PT), sizeStep: undefined },
    nodeAnchor(node),
  );
}

/** Slides that it leaves as they were stay the same objects. */
export const applyBulkEdit = (
  slides: readonly SlideSpec[],
  elements: readonly BulkElement[],
  edit: BulkEdit,
): SlideSpec[] =>
  slides.map((slide) => {
    const changed = elements
      .filter((element) => element.slide === slide)
      .reduce((soFar, element) => edited(soFar, element, edit), slide);
    return isSameValue(changed, slide) ? slide : { ...changed, edited: true };
  });
