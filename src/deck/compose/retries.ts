// Finds for each new slide the layout in which it fits, and splits those that fit in none.
import { visitWithPauses } from '../../platform';
import { layoutCandidatesForIntent } from '../layouts/choice';
import { filledItems } from '../layouts/items';
import { layoutOrDefault } from '../layouts/registry';
import { present, unlessEmpty } from '../model/fields';
import type { SlideItem } from '../model/slideContent';
import type { SlideScene } from '../model/slideScene';
import { compactMarker, type LayoutId, type SlideSpec } from '../model/slideSpec';
import { composeCheckedScene } from './composeDeck';
import { splitIntoContinuations } from './continuations';
import type { DeckContext } from './deckContext';
import { countHardWarnings } from './layoutChecks';

const MAX_SPLIT_DEPTH = 3;

interface ScoredComposition {
  draft: SlideSpec;
  scene: SlideScene;
  hard: number;
  soft: number;
}

export interface RetryResult {
  drafts: SlideSpec[];
  scenes: SlideScene[];
  tries: number;
}

export const itemTextPath = (index: number): string => `content.items[${index}].text`;

/** The first of the longest; -1 without items. */
export function longestItemIndex(items: readonly SlideItem[], from = 0): number {
  const longest = Math.max(...items.slice(from).map(({ text }) => text.length));
  return items.findIndex(({ text }, i) => i >= from && text.length === longest);
}

export function charBudgetOverflows({
  layout,
  content: { heading, items },
}: SlideSpec): { path: string; length: number; budget: number }[] {
  const budget = layoutOrDefault(layout).charBudget;
  return [
    { path: 'content.heading', length: heading.length, budget: budget.heading },
    ...items.map(({ text }, i) => ({ path: itemTextPath(i), length: text.length, budget: budget.itemText })),
    {
      path: 'content.items',
      length: items.reduce((sum, { text }) => sum + text.length, heading.length),
      budget: budget.total,
    },
  ].filter(({ length, budget }) => length > budget);
}

export function shortenTargets(draft: SlideSpec, scene: SlideScene): string[] {
  const paths = charBudgetOverflows(draft).map(({ path }) => path);
  const { items } = draft.content;
  return paths.length || !items.length || !scene.warnings.length ? paths : [itemTextPath(longestItemIndex(items))];
}

export function scoreComposition(draft: SlideSpec, slideIndex: number, deck: DeckContext): ScoredComposition {
  const scene = composeCheckedScene(draft, slideIndex, deck);
  const hard = countHardWarnings(scene.warnings);
  return { draft, scene, hard, soft: scene.warnings.length - hard };
}

export const isBetterComposition = (a: ScoredComposition, b: ScoredComposition): boolean =>
  (a.hard - b.hard || a.soft - b.soft) < 0;

const variantOf = (spec: SlideSpec, layout: LayoutId, compact: unknown): SlideSpec =>
  present({ ...spec, layout, qa: compactMarker(compact) });

function candidatesFor(spec: SlideSpec): SlideSpec[] {
  const suited = spec.layoutLocked
    ? []
    : layoutCandidatesForIntent(spec.intent, filledItems(spec.content.items).length);
  const others = suited.filter(
    (layout) => layout !== spec.layout && !(spec.intent === 'statement' && layout === 'quoteCard'),
  );
  const own = variantOf(spec, spec.layout, true);
  const [normal, compact] = [false, true].map((isCompact) =>
    others.map((layout) => variantOf(spec, layout, isCompact)),
  );
  // The slides of the body should look alike, so they shrink before they change their layout.
  return spec.sourceKind === 'body' ? [own, ...normal!, ...compact!] : [...normal!, own, ...compact!];
}

export function composeWithRetries(spec: SlideSpec, slideIndex: number, deck: DeckContext, depth = 0): RetryResult {
  const checks = deck.prefs.qaEnabled !== false;
  let best = scoreComposition(spec, slideIndex, deck);
  let tries = 1;
  for (const candidate of checks ? candidatesFor(spec) : []) {
    if (!best.scene.warnings.length) break;
    const scored = scoreComposition(candidate, slideIndex, deck);
    tries++;
    if (isBetterComposition(scored, best)) best = scored;
  }
  const { draft, scene, hard } = best;
  const compact = draft.qa?.compact || undefined;
  const parts = (checks && hard && depth < MAX_SPLIT_DEPTH && splitIntoContinuations(draft)) || [];
  const results = parts.map((part, k) =>
    composeWithRetries(variantOf(part, part.layout, compact), slideIndex + k, deck, depth + 1),
  );
  for (const result of results) tries += result.tries;
  const scenes = results.flatMap((result) => result.scenes);
  if (scenes.length && countHardWarnings(scenes.flatMap(({ warnings }) => warnings)) < hard)
    return { drafts: results.flatMap(({ drafts }) => drafts), scenes, tries };
  const shorten = hard ? unlessEmpty(shortenTargets(draft, scene)) : undefined;
  return {
    drafts: [{ ...draft, qa: present({ warnings: scene.warnings, tries, compact, shorten }) }],
    scenes: [scene],
    tries,
  };
}

/** The slides to store. The parts of a slide are numbered through: id, id.2, id.3. Those in `settled` stay as they are. */
function* composeOneByOne(
  specs: readonly SlideSpec[],
  deck: DeckContext,
  settled: readonly SlideSpec[],
): Generator<SlideSpec> {
  const taken = new Set(specs.map(({ id }) => id));
  let at = 0;
  for (const spec of specs) {
    if (settled.includes(spec)) {
      at += 1;
      yield spec;
      continue;
    }
    const [first, ...later] = composeWithRetries(spec, at, deck).drafts;
    at += 1 + later.length;
    yield first!;
    let number = 2;
    for (const part of later) {
      while (taken.has(`${spec.id}.${number}`)) number++;
      taken.add(`${spec.id}.${number}`);
      yield { ...part, id: `${spec.id}.${number}` };
    }
  }
}

export const composeDeckDrafts = (
  specs: readonly SlideSpec[],
  deck: DeckContext,
  settled: readonly SlideSpec[] = [],
): SlideSpec[] => [...composeOneByOne(specs, deck, settled)];

/** The same for a whole new deck: a long manuscript gives hundreds of slides, which would hold up the page. */
export async function composeDeckDraftsWithPauses(
  specs: readonly SlideSpec[],
  deck: DeckContext,
  signal: AbortSignal,
): Promise<SlideSpec[]> {
  const drafts: SlideSpec[] = [];
  await visitWithPauses(composeOneByOne(specs, deck, []), (draft) => drafts.push(draft), signal);
  signal.throwIfAborted();
  return drafts;
}
