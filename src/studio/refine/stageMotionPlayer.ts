/*
 * Plays a slide's effects on the stage and reports whether they are idle, playing or done. Calling
 * play stores a run, an effect hands that run to playInPlace, and its end marks the run as done. A
 * new scene, a new plan or unmounting aborts it.
 */
import { type RefObject, useEffect, useState } from 'react';
import {
  loadMotionLibrary,
  playSceneAnimations,
  prefersReducedMotion,
  type SceneMotion,
  type SlideScene,
  textBuildSplits,
} from '../../deck';
import { wait } from '../../platform';

export const playTitle = (plan: SceneMotion | undefined) =>
  !plan ? 'playSlideExcluded' : plan.steps.length ? 'playSlideTitle' : 'playSlideNone';

const nextFrame = () => new Promise(requestAnimationFrame);

/** Plays a slide's own effects where it is drawn, and leaves it still. A failure only ends it early. */
export async function playInPlace(
  view: HTMLElement,
  scene: SlideScene,
  plan: SceneMotion,
  signal: AbortSignal,
): Promise<void> {
  try {
    const [lib] = await Promise.all([loadMotionLibrary(), document.fonts.ready]);
    await nextFrame();
    // The signal may have been aborted during the waits above, before there were animations to
    // cancel.
    signal.throwIfAborted();
    const animations = playSceneAnimations(view, plan, { reduceMotion: prefersReducedMotion(), scene, lib });
    signal.addEventListener('abort', () => {
      for (const animation of animations) animation.cancel();
    });
    // A cancelled animation rejects its finished promise; allSettled waits for the others
    // regardless.
    await Promise.allSettled(animations.map(({ finished }) => finished));
    await wait(400, { signal });
  } catch {
    // The slide stands as it is.
  }
}

export function useStageMotionPlayer(
  scene: SlideScene,
  plan: SceneMotion | undefined,
  view: RefObject<HTMLElement | null>,
) {
  const [run, setRun] = useState<{ scene: SlideScene; plan: SceneMotion; done?: true } | null>(null);
  // A run belongs to the scene and plan it began with, so it is dropped during render once either
  // is replaced.
  if (run && (run.scene !== scene || run.plan !== plan)) setRun(null);
  useEffect(() => {
    if (!run || run.done || !view.current) return;
    const playing = new AbortController();
    // An aborted run must not mark itself done, or it would overwrite a newer one.
    void playInPlace(view.current, run.scene, run.plan, playing.signal).then(
      () => playing.signal.aborted || setRun({ ...run, done: true }),
    );
    return () => playing.abort();
  }, [run, view]);
  const state = !run ? 'idle' : run.done ? 'done' : 'playing';
  return {
    state,
    split: state === 'playing' ? textBuildSplits(scene, plan) : undefined,
    // Each call makes a new object, so a replay of the same plan triggers the effect again.
    play: () => setRun(plan?.steps.length ? { scene, plan } : null),
  } as const;
}
