// Every change of a deck's motion: from one record to the next.
import {
  baseDeckMotion,
  clamp,
  type DeckMotion,
  type EffectChoice,
  MAX_ADVANCE_SECONDS,
  MAX_DELAY_SECONDS,
  MAX_EFFECT_SECONDS,
  MAX_SPEED,
  MIN_EFFECT_SECONDS,
  MIN_SPEED,
  MOTION_RESERVED_KEYS,
  type MotionIntensity,
  type MotionSettings,
  type MotionStyleId,
  present,
  roundTo,
  type SlideMotion,
  type TransitionChoice,
  unlessEmpty,
} from '../../deck';
import { isSameValue } from '../values';

export type Transition = 'off' | TransitionChoice;
export type Effect = 'off' | EffectChoice;

/** An element of a slide. */
export interface MotionTarget {
  slideId: string;
  key: string;
}

const isUsable = (key: string) => key !== '' && !MOTION_RESERVED_KEYS.includes(key);
const finiteOr = (value: number, usual: number) => (Number.isFinite(value) ? value : usual);

export const slideMotionOf = ({ slides }: DeckMotion, id: string): SlideMotion | undefined =>
  Object.hasOwn(slides, id) ? slides[id] : undefined;

export const setMotionIntensity = (motion: DeckMotion, intensity: MotionIntensity): DeckMotion =>
  motion.intensity === intensity ? motion : present({ ...motion, intensity, legacy: undefined });

export const setMotionStyle = (motion: DeckMotion, styleId: MotionStyleId | undefined): DeckMotion =>
  motion.styleId === styleId ? motion : present({ ...motion, styleId, legacy: undefined });

export const setMotionSpeed = (motion: DeckMotion, speed: number): DeckMotion => ({
  ...motion,
  speed: clamp(finiteOr(speed, 1), MIN_SPEED, MAX_SPEED),
});
export const setBuildMode = (motion: DeckMotion, buildMode: DeckMotion['buildMode']): DeckMotion => ({
  ...motion,
  buildMode,
});

export const setAdvance = (motion: DeckMotion, mode: 'click' | 'auto', seconds = 5): DeckMotion => ({
  ...motion,
  advance: mode === 'click' ? { mode } : { mode, seconds: clamp(finiteOr(seconds, 5), 1, MAX_ADVANCE_SECONDS) },
});

export const resetDeckMotion = (motion: DeckMotion, defaults: MotionSettings, family?: MotionStyleId): DeckMotion =>
  setMotionStyle(baseDeckMotion(defaults), motion.styleId ?? family);

/** From -1, the slowest, to 1. */
export const speedToSlider = (speed: number): number =>
  roundTo(-Math.log2(clamp(speed > 0 ? speed : 1, MIN_SPEED, MAX_SPEED)), 2);
export const sliderToSpeed = (position: number): number =>
  Math.abs(position) <= 0.06 ? 1 : roundTo(2 ** -clamp(position, -1, 1), 3);

export function withSlideMotion(motion: DeckMotion, id: string, entry: SlideMotion | undefined): DeckMotion {
  const compact =
    entry &&
    unlessEmpty(
      present({
        transition: entry.transition,
        effects: unlessEmpty(entry.effects),
        order: unlessEmpty(entry.order),
      }),
    );
  if (!isUsable(id) || isSameValue(compact, slideMotionOf(motion, id))) return motion;
  const { [id]: _, ...others } = motion.slides;
  return { ...motion, slides: compact ? { ...others, [id]: compact } : others };
}

export const setSlideTransition = (motion: DeckMotion, id: string, transition: Transition | undefined): DeckMotion =>
  withSlideMotion(motion, id, { ...slideMotionOf(motion, id), transition });

export const setTransitionForSlides = (
  motion: DeckMotion,
  ids: readonly string[],
  transition: Transition,
): DeckMotion => ids.reduce((soFar, id) => setSlideTransition(soFar, id, transition), motion);

export const resetSlideMotion = (motion: DeckMotion, id: string): DeckMotion => withSlideMotion(motion, id, undefined);

export function setElementEffect(
  motion: DeckMotion,
  { slideId, key }: MotionTarget,
  effect: Effect | undefined,
): DeckMotion {
  if (!isUsable(key)) return motion;
  const entry = slideMotionOf(motion, slideId);
  const { [key]: _, ...others } = entry?.effects ?? {};
  return withSlideMotion(motion, slideId, { ...entry, effects: effect ? { ...others, [key]: effect } : others });
}

export const resetElementEffect = (motion: DeckMotion, target: MotionTarget): DeckMotion =>
  setElementEffect(motion, target, undefined);

/** Over the user's own effect, else over `base`. An undefined field of the patch is removed. */
export function patchElementEffect(
  motion: DeckMotion,
  target: MotionTarget,
  base: EffectChoice | undefined,
  patch: Partial<EffectChoice>,
): DeckMotion {
  const own = slideMotionOf(motion, target.slideId)?.effects?.[target.key];
  const { effect, dur, delay, ranges: _, ...others } = { ...(own && own !== 'off' ? own : base), ...patch };
  if (!effect) return motion;
  return setElementEffect(
    motion,
    target,
    present({
      ...others,
      effect,
      dur: dur === undefined ? dur : clamp(dur, MIN_EFFECT_SECONDS, MAX_EFFECT_SECONDS),
      delay: delay && clamp(delay, 0, MAX_DELAY_SECONDS),
    }),
  );
}

export function moveElementInOrder(
  motion: DeckMotion,
  { slideId, key }: MotionTarget,
  order: readonly string[],
  step: -1 | 1,
): DeckMotion {
  const at = order.indexOf(key);
  const neighbour = order[at + step];
  if (at < 0 || !neighbour || !isUsable(key)) return motion;
  return withSlideMotion(motion, slideId, {
    ...slideMotionOf(motion, slideId),
    order: order.with(at, neighbour).with(at + step, key),
  });
}

export const deckHasMotionOverrides = ({ legacy, slides }: DeckMotion): boolean =>
  !!legacy || Object.keys(slides).length > 0;

export const motionSettingsDiffer = (motion: DeckMotion, defaults: MotionSettings) => ({
  intensity: motion.intensity !== defaults.intensity,
  speed: motion.speed !== defaults.speed,
  buildMode: motion.buildMode !== defaults.buildMode,
  advance: motion.advance.mode !== 'click',
});

export function effectFieldOverridden(
  own: Effect | undefined,
  auto: EffectChoice | undefined,
  field: keyof EffectChoice,
): boolean {
  if (!own) return false;
  return own === 'off' ? field === 'effect' : !isSameValue(own[field], auto?.[field]);
}
