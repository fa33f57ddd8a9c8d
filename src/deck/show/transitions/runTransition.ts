import { allEnded } from '../../motion/play/stepPlayer';
import { cloneSlideLayer } from './captureLayer';
import { animateMorphPairs, type MorphPair } from './morph';
import type { LayerEffect, TransitionHandle, TransitionPlan } from './transitionPlan';

/** Plays between two layers that lie on each other. Their inline style is the runner's alone. */
export function runSlideTransition(
  plan: TransitionPlan,
  outgoing: HTMLElement,
  incoming: HTMLElement,
  pairs: readonly MorphPair[] = [],
): TransitionHandle {
  const { durMs, gl, facets } = plan;
  const undo: (() => void)[] = [outgoing, incoming].map((layer) => () => layer.removeAttribute('style'));
  let isOver = false;
  const stack = (incomingOnTop: boolean) => {
    outgoing.style.zIndex = incomingOnTop ? '1' : '2';
    incoming.style.zIndex = incomingOnTop ? '2' : '1';
  };

  function play(layer: HTMLElement, effect: LayerEffect | undefined): Animation[] {
    if (!effect) return [];
    const [from, to] = effect.span ?? [0, 1];
    Object.assign(layer.style, effect.style);
    const keyframes = effect.build(incoming.offsetWidth || 1280, incoming.offsetHeight || 720);
    return [
      layer.animate(keyframes, {
        duration: Math.max(1, durMs * (to - from)),
        delay: durMs * from,
        easing: effect.easing,
        fill: 'both',
      }),
    ];
  }

  function animateLayers(): Promise<void> {
    stack(plan.incomingOnTop);
    const animations = [
      ...play(outgoing, plan.outgoing),
      ...play(incoming, plan.incoming),
      ...animateMorphPairs(outgoing, incoming, pairs, durMs),
    ];
    for (const { clip, fx } of facets ?? []) {
      const facet = outgoing.parentElement!.appendChild(cloneSlideLayer(outgoing));
      Object.assign(facet.style, { zIndex: 3, clipPath: clip });
      undo.push(() => facet.remove());
      animations.push(...play(facet, fx));
    }
    // Not by `visibility`: the copies' paper pattern lives in this layer, and would inherit it.
    if (facets) outgoing.style.opacity = '0';
    undo.push(...animations.map((animation) => () => animation.cancel()));
    return allEnded(animations);
  }

  async function draw(spec: NonNullable<TransitionPlan['gl']>): Promise<void> {
    stack(false);
    try {
      const { runGlTransition } = await import('./glTransition');
      if (isOver) return;
      const drawn = await runGlTransition(spec, [outgoing, incoming], durMs);
      if (isOver) return drawn.finish();
      undo.push(drawn.finish);
      await drawn.finished;
    } catch (error) {
      console.info('[slides] The transition fades instead.', error);
      if (!isOver) await animateLayers();
    }
  }

  return {
    finished: durMs <= 0 ? Promise.resolve() : gl ? draw(gl) : animateLayers(),
    finish() {
      isOver = true;
      for (const step of undo.splice(0)) step();
    },
  };
}
