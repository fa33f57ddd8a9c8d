// The entrances of decks that still have the one motion setting of earlier releases.
import type { EffectChoice } from '../model/motionRecord';
import { isAnimatable, type SlideScene } from '../model/slideScene';
import type { SceneNode } from '../scene/sceneNode';
import { type MotionStep, paragraphLineRanges } from './sceneMotion';

const STILL_ROLES = ['background', 'chrome', 'heading', 'subheading', 'image'];

/** The layout's elements, each run ending with a body text. */
export function entranceGroups(scene: SlideScene): SceneNode[][] {
  // The last run is the open one that nodes are added to, so there must be one from the start.
  const runs: SceneNode[][] = [[]];
  for (const node of scene.nodes) {
    if (STILL_ROLES.includes(node.role) || node.id.includes(':c:n')) continue;
    runs.at(-1)!.push(node);
    if (node.kind === 'text' && node.role === 'body') runs.push([]);
  }
  const last = runs.pop()!;
  // Leftover shapes without text or icon join the group before them: a rect, a body text and a
  // line make one group of three. With no group before them, they are dropped.
  if (last.some(({ kind }) => kind === 'text' || kind === 'icon')) runs.push(last);
  else runs.at(-1)?.push(...last);
  return runs;
}

export function autoEntranceSteps(scene: SlideScene, elements: 'subtle' | 'lively'): MotionStep[] {
  const groups = isAnimatable(scene) ? entranceGroups(scene) : [];
  // A slide with more than 12 groups gets no entrances at all, rather than the first 12.
  if (groups.length > 12) return [];
  return groups.flatMap((group) => {
    // Building by paragraph needs a group of one element, and just the lively choice below uses
    // it.
    const ranges = group.length === 1 ? paragraphLineRanges(group[0]) : undefined;
    const hasShapes = group.some(({ kind }) => kind === 'rect' || kind === 'icon');
    const lively = hasShapes
      ? { effect: 'entr.fly', variant: 'fromBottom' }
      : { effect: 'entr.wipe', variant: 'fromLeft' };
    // Subtle groups follow one another by themselves; each lively group waits for a click.
    const choice: EffectChoice =
      elements === 'subtle'
        ? { effect: 'entr.fade', start: 'after', dur: 0.5, delay: 0.15, build: 'whole' }
        : {
            ...lively,
            start: 'click',
            dur: 0.5,
            delay: 0,
            ...(ranges ? { build: 'para', ranges } : { build: 'whole' }),
          };
    // A node without a key cannot be targeted and is skipped. Those after the first start with it,
    // so the group moves as one.
    return group.flatMap(({ key }, i): MotionStep[] =>
      key ? [{ nodeKey: key, source: 'auto', choice: i ? { ...choice, start: 'with' } : choice }] : [],
    );
  });
}
