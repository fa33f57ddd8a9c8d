// What a deck stores of its motion. Times are seconds.
import { fieldsOf, isPlainObject } from '../../platform';
import { clampedIf, entriesOf, flagIf, oneOf, ownEntry, present, readMap, textIf, unlessEmpty } from './fields';
import { type ItemIndexMap, remapItemKey, remapItemKeys } from './itemKeys';

export const MIN_SPEED = 0.5;
export const MAX_SPEED = 2;
export const MIN_EFFECT_SECONDS = 0.01;
export const MAX_EFFECT_SECONDS = 59.99;
export const MAX_DELAY_SECONDS = 59.99;
export const MAX_ADVANCE_SECONDS = 3600;
export const MIN_PATH_SCALE = 0.25;
export const MAX_PATH_SCALE = 4;

/** Never a slide id or an element key of the record: every object has them. */
export const MOTION_RESERVED_KEYS: readonly string[] = ['__proto__', 'constructor', 'prototype'];

export const MOTION_INTENSITIES = ['none', 'subtle', 'standard', 'lively'] as const;
// biome-ignore format: reads as a list
export const MOTION_STYLE_IDS = ['editorial', 'minimal', 'pastel', 'poster', 'seasonal', 'typeset', 'journey', 'magazine'] as const;
export type MotionIntensity = (typeof MOTION_INTENSITIES)[number];
export type MotionStyleId = (typeof MOTION_STYLE_IDS)[number];
export type EffectStart = 'click' | 'with' | 'after';
export type TextBuild = 'whole' | 'word' | 'letter' | 'para';
export type TransitionSpeed = 'slow' | 'med' | 'fast';
export type LineRange = [first: number, last: number];

export interface TransitionChoice {
  id: string;
  variant?: string;
  dur?: number;
  /** In place of a duration, in plans of older decks. Never stored. */
  spd?: TransitionSpeed;
  advanceAfter?: number;
}

export type AfterEffect = { kind: 'dim'; color: string } | { kind: 'hide' | 'hideOnNextClick' };

export interface EffectChoice {
  effect: string;
  variant?: string;
  start?: EffectStart;
  dur?: number;
  delay?: number;
  build?: TextBuild;
  /** How far apart words or letters start, in percent of `dur`. */
  unitGapPct?: number;
  repeat?: number | 'untilNextClick' | 'untilEnd';
  rewind?: boolean;
  smoothStart?: number;
  smoothEnd?: number;
  bounceEnd?: number;
  after?: AfterEffect;
  reverse?: boolean;
  pathScale?: number;
  pathReverse?: boolean;
  level?: number;
  /** The element whose click starts the effect. Only the exported file plays these. */
  trigger?: string;
  /** The lines of each paragraph of a build by paragraph. Added by the plan, never stored. */
  ranges?: LineRange[];
}

/** The user's own choices for one slide. */
export interface SlideMotion {
  transition?: 'off' | TransitionChoice;
  effects?: Record<string, 'off' | EffectChoice>;
  order?: string[];
}

/** One transition and one liveliness for a whole deck, as earlier releases had it. */
export interface LegacyMotion {
  transition: 'off' | TransitionChoice;
  elements: 'none' | 'subtle' | 'lively';
}

export interface MotionSettings {
  intensity: MotionIntensity;
  /** A factor on all durations: more is slower. */
  speed: number;
  buildMode: 'auto' | 'click';
}

export interface DeckMotion extends MotionSettings {
  v: 1;
  styleId?: MotionStyleId;
  advance: { mode: 'click' } | { mode: 'auto'; seconds: number };
  slides: Record<string, SlideMotion>;
  legacy?: LegacyMotion;
}

const tokenIf = (value: unknown) => textIf(value, /^[\w.:-]{1,80}$/);
const isFree = (key: string) => !MOTION_RESERVED_KEYS.includes(key);
const isElementKey = (key: unknown): key is string =>
  typeof key === 'string' && /^[\w.#-]{1,120}$/.test(key) && isFree(key);
const durationIf = (value: unknown) => clampedIf(value, MIN_EFFECT_SECONDS, MAX_EFFECT_SECONDS);

export function normalizeTransitionChoice(raw: unknown): TransitionChoice | undefined {
  const choice = fieldsOf(raw);
  const id = tokenIf(choice.id);
  if (!id) return undefined;
  const advanceAfter = clampedIf(choice.advanceAfter, 0, MAX_ADVANCE_SECONDS);
  return present({ id, variant: tokenIf(choice.variant), dur: durationIf(choice.dur), advanceAfter });
}

const transitionOrOff = (raw: unknown) => (raw === 'off' ? raw : normalizeTransitionChoice(raw));

export function normalizeAfterEffect(raw: unknown): AfterEffect | undefined {
  const { kind, color } = fieldsOf(raw);
  if (kind === 'dim') return { kind, color: textIf(color, /^#[0-9a-f]{6}$/i) ?? '#808080' };
  return kind === 'hide' || kind === 'hideOnNextClick' ? { kind } : undefined;
}

export function normalizeEffectChoice(raw: unknown): EffectChoice | undefined {
  const choice = fieldsOf(raw);
  const effect = tokenIf(choice.effect);
  if (!effect) return undefined;
  return present<EffectChoice>({
    effect,
    variant: tokenIf(choice.variant),
    start: oneOf(choice.start, ['click', 'with', 'after']),
    dur: durationIf(choice.dur),
    delay: clampedIf(choice.delay, 0, MAX_DELAY_SECONDS),
    build: oneOf(choice.build, ['whole', 'word', 'letter', 'para']),
    unitGapPct: clampedIf(choice.unitGapPct, 0, 100),
    repeat: oneOf(choice.repeat, ['untilNextClick', 'untilEnd']) ?? clampedIf(choice.repeat, 1, 100),
    rewind: flagIf(choice.rewind),
    smoothStart: clampedIf(choice.smoothStart, 0, 1),
    smoothEnd: clampedIf(choice.smoothEnd, 0, 1),
    bounceEnd: clampedIf(choice.bounceEnd, 0, 1),
    after: normalizeAfterEffect(choice.after),
    reverse: flagIf(choice.reverse),
    pathScale: clampedIf(choice.pathScale, MIN_PATH_SCALE, MAX_PATH_SCALE),
    pathReverse: flagIf(choice.pathReverse),
    level: oneOf(choice.level, [1, 2, 3, 4, 5]),
    trigger: isElementKey(choice.trigger) ? choice.trigger : undefined,
  });
}

export function normalizeSlideMotion(raw: unknown): SlideMotion | undefined {
  const { transition, effects, order } = fieldsOf(raw);
  const chosen = readMap<'off' | EffectChoice>(
    effects,
    (choice, key) => isElementKey(key) && (choice === 'off' ? choice : normalizeEffectChoice(choice)),
  );
  return unlessEmpty(
    present<SlideMotion>({
      transition: transitionOrOff(transition),
      effects: unlessEmpty(chosen),
      order: unlessEmpty([...new Set(entriesOf(order).filter(isElementKey))]),
    }),
  );
}

export function normalizeLegacyMotion(raw: unknown): LegacyMotion | undefined {
  const legacy = fieldsOf(raw);
  const transition = transitionOrOff(legacy.transition);
  return transition && { transition, elements: oneOf(legacy.elements, ['subtle', 'lively']) ?? 'none' };
}

export function normalizeMotionSettings(raw: unknown): MotionSettings {
  const { intensity, speed, buildMode } = fieldsOf(raw);
  return {
    intensity: oneOf(intensity, MOTION_INTENSITIES) ?? 'subtle',
    speed: clampedIf(speed, MIN_SPEED, MAX_SPEED) ?? 1,
    buildMode: buildMode === 'click' ? buildMode : 'auto',
  };
}

/** @public */
export const DEFAULT_MOTION_SETTINGS: Readonly<MotionSettings> = { intensity: 'subtle', speed: 1, buildMode: 'auto' };

export function normalizeDeckMotion(raw: unknown): DeckMotion | undefined {
  if (!isPlainObject(raw)) return undefined;
  const { mode, seconds } = fieldsOf(raw.advance);
  return present<DeckMotion>({
    v: 1,
    ...normalizeMotionSettings(raw),
    styleId: oneOf(raw.styleId, MOTION_STYLE_IDS),
    advance: mode === 'auto' ? { mode, seconds: clampedIf(seconds, 0, MAX_ADVANCE_SECONDS) ?? 3 } : { mode: 'click' },
    slides: readMap(raw.slides, (slide, id) => /^.{1,120}$/s.test(id) && isFree(id) && normalizeSlideMotion(slide)),
    legacy: normalizeLegacyMotion(raw.legacy),
  });
}

/** Lets a slide's effects follow its items. The same record when none of them moved. */
export function remapSlideMotionKeys(motion: SlideMotion | undefined, indexMap: ItemIndexMap): SlideMotion | undefined {
  if (!motion) return undefined;
  const follow = (key: string) => remapItemKey(key, indexMap) ?? undefined;
  const effects = Object.entries(motion.effects ?? {}).map(
    ([key, choice]) =>
      [
        key,
        choice !== 'off' && choice.trigger ? present({ ...choice, trigger: follow(choice.trigger) }) : choice,
      ] as const,
  );
  if (
    keysInSlideMotion(motion)
      .concat(motion.order ?? [])
      .every((key) => follow(key) === key)
  )
    return motion;
  return unlessEmpty(
    present<SlideMotion>({
      transition: motion.transition,
      effects: remapItemKeys(Object.fromEntries(effects), indexMap),
      order: unlessEmpty(motion.order?.flatMap((key) => follow(key) ?? []) ?? []),
    }),
  );
}

/** The elements that have an effect or start one. */
export const keysInSlideMotion = (motion: SlideMotion | undefined): string[] =>
  Object.entries(motion?.effects ?? {}).flatMap(([key, choice]) =>
    choice !== 'off' && choice.trigger ? [key, choice.trigger] : key,
  );

/** The deck's record after the items of one slide moved; the same record when that changes nothing. */
export function remapDeckMotion(
  motion: DeckMotion | undefined,
  slideId: string,
  indexMap: ItemIndexMap,
): DeckMotion | undefined {
  const before = ownEntry(motion?.slides, slideId);
  const after = remapSlideMotionKeys(before, indexMap);
  if (!motion || after === before) return motion;
  const { [slideId]: _, ...others } = motion.slides;
  return { ...motion, slides: after ? { ...motion.slides, [slideId]: after } : others };
}
