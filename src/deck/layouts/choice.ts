/*
 * Chooses a layout for a slide from its intent and its number of items. The candidates come from
 * the registry, ranked by how early each layout names the intent; stepping to the next layout and
 * planning a whole deck both build on that list.
 */
import type { SlideContent } from '../model/slideContent';
import type { LayoutId, SlideIntent } from '../model/slideSpec';
import { LAYOUT_REGISTRY, type LayoutDefinition } from './registry';

export const layoutTakes = (layout: LayoutDefinition, itemCount: number, content?: SlideContent): boolean =>
  itemCount >= layout.minItems && itemCount <= layout.maxItems && (!layout.accepts || (!!content && layout.accepts(content)));

/** Best first, and never empty. */
export function layoutCandidatesForIntent(intent: SlideIntent, itemCount: number, content?: SlideContent): LayoutId[] {
  const suited = LAYOUT_REGISTRY.filter((layout) => layout.intents.includes(intent) && layoutTakes(layout, itemCount, content));
  // `filter` has made a new array, so sorting in place leaves the registry's order alone.
  suited.sort((a, b) => a.intents.indexOf(intent) - b.intents.indexOf(intent));
  return suited.length ? suited.map(({ id }) => id) : ['bulletsText'];
}

export function nextLayoutForIntent(intent: SlideIntent, itemCount: number, current: LayoutId, content?: SlideContent): LayoutId {
  const candidates = layoutCandidatesForIntent(intent, itemCount, content);
  // A `current` that is no candidate has index -1, so the step lands on the first one.
  return candidates.length > 1 ? candidates[(candidates.indexOf(current) + 1) % candidates.length]! : current;
}

export interface LayoutWish {
  intent: SlideIntent;
  itemCount: number;
  /** Fixed by the user. */
  locked?: LayoutId;
  /** Suggested, as by an AI's plan. */
  hint?: string;
  content?: SlideContent;
  sourceKind?: string;
}

/** A layout for each slide; none comes three times in a row unless the slides belong together, as a passage's do, or ask for it. */
export function pickDeckLayouts(entries: readonly LayoutWish[]): LayoutId[] {
  const chosen: LayoutId[] = [];
  entries.forEach(({ intent, itemCount, locked, hint, content, sourceKind }, i) => {
    // A hint counts only if it is a candidate. The list made without content lacks layouts with an
    // `accepts` test; the one made with it adds those that pass.
    const hinted = [undefined, content].flatMap((known) => layoutCandidatesForIntent(intent, itemCount, known)).find((id) => id === hint);
    const [first = 'bulletsText', second = first] = layoutCandidatesForIntent(intent, itemCount);
    const continues = (sourceKind === 'body' || sourceKind === 'verse') && entries[i - 1]?.sourceKind === sourceKind && entries[i - 1]?.intent === intent;
    // After A, A the third slide gets `second`, which is A again where there is one candidate.
    const wouldBeThird = chosen[i - 1] === first && chosen[i - 2] === first;
    chosen.push(locked ?? hinted ?? (wouldBeThird && !continues ? second : first));
  });
  return chosen;
}
