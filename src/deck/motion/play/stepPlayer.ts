import type { SceneMotion } from '../sceneMotion';
import {
  createAfterEffectAnimations,
  createStepAnimations,
  type PlayOptions,
  type PreparedGroup,
  type PreparedItem,
  prepareSceneAnimations,
} from './stepAnimations';

const CLICK_GAP_MS = 400;

/** Settles when all have finished or been cancelled. */
export const allEnded = async (animations: readonly Animation[]): Promise<void> =>
  void (await Promise.allSettled(animations.map(({ finished }) => finished)));

const isEntrance = ({ entry }: PreparedItem) => entry.cls === 'entr';

/** What a group hides when a step ends, and what its start dims or hides of the group before. */
const afterEffects = (groups: PreparedGroup[], index: number, offsetMs: number): Animation[] => [
  ...groups[index]!.items.flatMap((item) =>
    item.choice.after?.kind === 'hide' ? createAfterEffectAnimations(item, offsetMs + item.endMs) : [],
  ),
  ...(groups[index - 1]?.items ?? []).flatMap((item) =>
    item.choice.after?.kind === 'hide' ? [] : createAfterEffectAnimations(item, offsetMs),
  ),
];

export type SlideAnimationPlayer = ReturnType<typeof createSlideAnimationPlayer>;

/** Plays a drawn slide click by click. What has yet to enter is hidden from the moment the player exists. */
export function createSlideAnimationPlayer(root: Element, plan: SceneMotion, options: PlayOptions) {
  const groups = prepareSceneAnimations(root, plan, options);
  const entrances = groups.map(({ items }) =>
    items.filter(isEntrance).flatMap((item) => createStepAnimations(item, 0)),
  );
  const others: (Animation[] | undefined)[] = [];

  function animationsOf(index: number): Animation[] {
    const group = groups[index];
    if (!group) return [];
    others[index] ??= [
      ...group.items.flatMap((item) => (isEntrance(item) ? [] : createStepAnimations(item, 0))),
      ...afterEffects(groups, index, 0),
    ];
    return [...entrances[index]!, ...others[index]];
  }
  function finishGroup(index: number): void {
    for (const animation of animationsOf(index)) animation.finish();
  }
  function resetGroup(index: number): void {
    for (const animation of others[index] ?? []) animation.cancel();
    others[index] = undefined;
    for (const animation of entrances[index] ?? []) {
      animation.pause();
      animation.currentTime = 0;
    }
  }
  return {
    playGroup(index: number): Promise<void> {
      const animations = animationsOf(index);
      for (const animation of animations) {
        animation.currentTime = 0;
        animation.play();
      }
      return allEnded(animations);
    },
    /** The slide as it stands after so many groups. */
    showPlayed(count: number): void {
      for (const index of groups.keys()) (index < count ? finishGroup : resetGroup)(index);
    },
    dispose(): void {
      for (const animation of [...entrances.splice(0), ...others.splice(0)].flat()) animation?.cancel();
      groups.length = 0;
    },
  };
}

export function clickGroupOffsets(
  groups: readonly { auto: boolean; endMs: number }[],
  gapMs = CLICK_GAP_MS,
): { offsets: number[]; totalMs: number } {
  let totalMs = 0;
  const offsets = groups.map(({ endMs }, i) => {
    totalMs += (i ? gapMs : 0) + endMs;
    return totalMs - endMs;
  });
  return { offsets, totalMs };
}

/** Plays a whole slide with a pause for each click; with `seekMs` it stands still at that moment. The caller cancels them. */
export function playSceneAnimations(
  root: Element,
  plan: SceneMotion,
  options: PlayOptions & { seekMs?: number },
): Animation[] {
  const groups = prepareSceneAnimations(root, plan, options);
  const animations = clickGroupOffsets(groups).offsets.flatMap((offsetMs, i) => [
    ...groups[i]!.items.flatMap((item) => createStepAnimations(item, offsetMs)),
    ...afterEffects(groups, i, offsetMs),
  ]);
  for (const animation of animations) {
    if (options.seekMs === undefined) animation.play();
    else animation.currentTime = options.seekMs;
  }
  return animations;
}
