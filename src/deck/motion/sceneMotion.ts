import type { EffectChoice, LineRange, TransitionChoice } from '../model/motionRecord';
import type { SlideScene } from '../model/slideScene';
import type { SceneNode } from '../scene/sceneNode';
import { type BuildUnit, lineParagraphIndexes } from '../text/textLines';

export interface MotionStep {
  nodeKey: string;
  source: 'auto' | 'user';
  choice: EffectChoice;
}

/** How one slide comes in and builds up, on screen and in the file alike. The deck's speed is already in it. */
export interface SceneMotion {
  transition: TransitionChoice | null;
  steps: MotionStep[];
}

export const findSceneNode = (scene: SlideScene, key: string): SceneNode | undefined =>
  scene.nodes.find((node) => node.key === key);

/** The lines of each paragraph that says something; nothing for a text of fewer than two. */
export function paragraphLineRanges(node: SceneNode | undefined): LineRange[] | undefined {
  if (node?.kind !== 'text') return undefined;
  const ranges = new Map<number, LineRange>();
  lineParagraphIndexes(node)?.forEach((paragraph, line) => {
    // A blank line between two verses must not cost a click.
    if (node.lines[line]!.trim()) ranges.set(paragraph, [ranges.get(paragraph)?.[0] ?? line, line]);
  });
  return ranges.size > 1 ? [...ranges.values()] : undefined;
}

/** The texts that `SlideSvg` must draw in words or letters for a plan. */
export function textBuildSplits(
  scene: SlideScene | undefined,
  plan: SceneMotion | undefined,
): Record<string, BuildUnit> | undefined {
  const splits = plan?.steps.flatMap(({ nodeKey, choice: { build } }) =>
    (build === 'word' || build === 'letter') && scene && findSceneNode(scene, nodeKey)?.kind === 'text'
      ? [[nodeKey, build] as const]
      : [],
  );
  return splits?.length ? Object.fromEntries(splits) : undefined;
}

/** Short fades, and nothing that moves. */
export const reducedMotionPlan = ({ transition, steps }: SceneMotion): SceneMotion => ({
  transition: transition && { ...transition, id: 'fade', variant: undefined, dur: 0.2 },
  steps: steps.flatMap(({ choice: { variant, repeat, rewind, after, ...choice }, ...step }) => {
    if (/^(emph|path)\./.test(choice.effect)) return [];
    const effect = choice.effect.startsWith('exit.') ? 'exit.fade' : 'entr.fade';
    return { ...step, choice: { ...choice, effect, dur: 0.2, build: choice.build === 'para' ? 'para' : 'whole' } };
  }),
});

export const prefersReducedMotion = (forced?: boolean): boolean =>
  !!forced || !!globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches;
