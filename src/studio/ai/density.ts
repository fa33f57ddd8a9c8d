// How many of the slides that an analysis could fill are kept.
import type { SlideIntent } from '../../deck';
import type { SlideSpecSeed } from '../fromSermon/deckFromSpecs';

export type Density = 'short' | 'normal' | 'detailed';

export interface TieredSpecEntry {
  spec: SlideSpecSeed;
  /** The manuscript's paragraphs, from 1. */
  source: readonly number[];
  /** Essential, usual, extra. */
  tier: 0 | 1 | 2;
  /**
   * In a normal deck a filler of tier 1 comes in only to reach the minimum; in a detailed one
   * fillers are the first to go.
   */
  filler?: boolean;
}

/**
 * The least and the most slides, scaled by the sermon's length; 0 minutes means unknown and scales
 * nothing. A normal sermon of 40 minutes that isn't `multi` gets [10, 13] times 1.2, so [12, 16].
 */
export function densitySlideRange(multi: boolean, density: Density, minutes = 0): [number, number] {
  const [least = 0, most = 0] = { short: [8, 10], normal: multi ? [14, 17] : [10, 13], detailed: [18, 22] }[density];
  const factor = minutes <= 0 ? 1 : minutes <= 15 ? 0.8 : minutes <= 34 ? 1 : minutes <= 50 ? 1.2 : 1.35;
  const minimum = Math.max(6, Math.round(least * factor));
  return [minimum, Math.max(minimum, Math.min(30, Math.round(most * factor)))];
}

interface Wish {
  density: Density;
  multi: boolean;
  pointCount: number;
  targetMinutes?: number;
}

/**
 * Starts from what the density calls for, fills up to the minimum, then cuts down to the maximum.
 */
export function keptEntries(
  entries: readonly TieredSpecEntry[],
  { density, multi, pointCount, targetMinutes }: Wish,
): Set<TieredSpecEntry> {
  const [least, usualMost] = densitySlideRange(multi, density, targetMinutes);
  const most = usualMost + (density === 'normal' && multi && pointCount >= 6 ? 1 : 0);
  const ofIntent = (intent: SlideIntent) => entries.filter(({ spec }) => spec.intent === intent);
  const kept = new Set(
    entries.filter(
      ({ tier, filler }) => tier === 0 || density === 'detailed' || (density === 'normal' && tier === 1 && !filler),
    ),
  );

  for (const entry of entries.filter(({ tier, filler }) => tier === 1 && !!filler === (density === 'normal'))) {
    // Recap slides come in together, so the minimum may be overshot.
    if (kept.size < least)
      for (const each of entry.spec.intent === 'recap' ? ofIntent('recap') : [entry]) kept.add(each);
  }
  const oneByOne = (list: TieredSpecEntry[]) => list.map((entry) => [entry]);
  // What may go, in this order. The members of an inner list leave together, whatever their tier.
  const dispensable = {
    short: [ofIntent('recap')],
    normal: [
      ...oneByOne(ofIntent('number')),
      ofIntent('divider'),
      ...oneByOne(ofIntent('prayer')),
      ...oneByOne(multi ? [] : ofIntent('qa')),
      ofIntent('recap'),
    ],
    detailed: oneByOne(entries.filter(({ filler }) => filler).reverse()),
  };
  // The size is checked before each group, not within it. Once the groups run out, the result may
  // still exceed the maximum.
  for (const together of dispensable[density]) if (kept.size > most) for (const entry of together) kept.delete(entry);
  return kept;
}
