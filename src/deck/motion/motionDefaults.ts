/*
 * Works out how a deck and its slides move where the user has not decided it. A stored motion
 * record is the starting point; without one, the older preferences are turned into a record. For a
 * slide's automatic transition, layout and intent give a role, and the role picks from the style's
 * preset. The scaling functions then apply the deck's speed and fill in defaults. Nothing is
 * changed in place: callers get new objects or the ones they passed in.
 */
import { clamp, ownEntry, roundTo } from '../model/fields';
import {
  type DeckMotion,
  type EffectChoice,
  MAX_DELAY_SECONDS,
  MAX_EFFECT_SECONDS,
  MIN_EFFECT_SECONDS,
  type MotionSettings,
  type TransitionChoice,
  type TransitionSpeed,
} from '../model/motionRecord';
import type { SlideScene } from '../model/slideScene';
import type { SlideSpec } from '../model/slideSpec';
import { INTENSITY_DURATION_FACTORS, motionStyleFor, type StyleMotionPreset } from './stylePresets';

/** The studio's preferences from before decks had a motion record. */
export interface LegacyMotionPrefs {
  /**
   * These are free strings: an unknown transition counts as `off`, an unknown animation as `none`
   * and an unknown speed as 1.
   */
  transition?: string;
  animation?: string;
  transitionSpeed?: string;
}
/** All that motion needs to know of a slide. */
export type MovingSlide = Pick<SlideSpec, 'id'> & Partial<Pick<SlideSpec, 'layout' | 'intent' | 'transition'>>;
export type ActiveIntensity = keyof typeof INTENSITY_DURATION_FACTORS;

/**
 * No entry has a `dur`, so the deck's speed reaches these choices as a speed name, through the
 * `legacy` case of `scaleTransitionChoice`.
 */
const LEGACY_TRANSITIONS: Record<string, TransitionChoice> = {
  fade: { id: 'fade' },
  push: { id: 'push', variant: 'u' },
  wipe: { id: 'wipe', variant: 'l' },
  split: { id: 'split', variant: 'horz.out' },
};
const legacyTransition = (name = '') => ownEntry(LEGACY_TRANSITIONS, name) ?? ('off' as const);

export const baseDeckMotion = ({ intensity, speed, buildMode }: MotionSettings): DeckMotion => ({
  v: 1,
  intensity,
  speed,
  buildMode,
  advance: { mode: 'click' },
  slides: {},
});

/**
 * Push, slow and lively become intensity `lively`, speed 1.5 and build mode `click`, with the push
 * kept under `legacy`.
 */
export function motionFromLegacyPrefs(prefs: LegacyMotionPrefs, slides: readonly MovingSlide[]): DeckMotion {
  const transition = legacyTransition(prefs.transition);
  const elements = prefs.animation === 'subtle' || prefs.animation === 'lively' ? prefs.animation : 'none';
  // A slide whose own value is unknown or off still gets an entry, with `off`, so it can differ
  // from the deck's transition.
  const own = slides.flatMap((slide) =>
    slide.transition ? [[slide.id, { transition: legacyTransition(slide.transition) }] as const] : [],
  );
  const hasTransition = transition !== 'off' || own.some(([, slide]) => slide.transition !== 'off');
  // Intensity `none` would make `autoTransitionForSlide` return null, so a deck with transitions
  // but no element animation gets `subtle`. `legacy.elements` still says `none`.
  const base = baseDeckMotion({
    intensity: elements === 'none' && hasTransition ? 'subtle' : elements,
    speed: ownEntry({ slow: 1.5, fast: 0.6 }, prefs.transitionSpeed ?? '') ?? 1,
    buildMode: elements === 'lively' ? 'click' : 'auto',
  });
  return { ...base, slides: Object.fromEntries(own), legacy: { transition, elements } };
}

/** A deck that never had any motion settings moves subtly. */
export function defaultDeckMotion(prefs: LegacyMotionPrefs, slides: readonly MovingSlide[]): DeckMotion {
  const motion = motionFromLegacyPrefs(prefs, slides);
  // One slide entry is enough to keep the converted record, even if it says `off`. Otherwise the
  // result has no `legacy` part, but the speed preference survives.
  return motion.intensity !== 'none' || Object.keys(motion.slides).length
    ? motion
    : baseDeckMotion({ intensity: 'subtle', speed: motion.speed, buildMode: 'auto' });
}

export function upgradeLegacyMotion(motion: DeckMotion): DeckMotion {
  const { legacy, ...rest } = motion;
  // A record without `legacy` also returns here, since undefined differs from `off`. So `legacy`
  // is known to exist in the second test and below it.
  if (legacy?.transition !== 'off' || legacy.elements !== 'none') return motion;
  return { ...rest, intensity: rest.intensity === 'none' ? 'subtle' : rest.intensity };
}

export const effectiveDeckMotion = (
  { motion, slides }: { motion?: DeckMotion; slides: readonly MovingSlide[] },
  prefs: LegacyMotionPrefs,
): DeckMotion => (motion ? upgradeLegacyMotion(motion) : defaultDeckMotion(prefs, slides));

// biome-ignore format: reads as a table
const ROLES = [
  { role: 'cover', layouts: ['titleCenter'], intents: ['title'] },
  { role: 'divider', layouts: ['pointDivider'], intents: ['section', 'divider'] },
  { role: 'scripture', layouts: ['verseQuote', 'verseExplainSplit'], intents: ['verse', 'verseExplain'] },
  { role: 'statement', layouts: ['statementHero', 'bigIdeaHero', 'questionHero', 'quoteCard'], intents: ['statement', 'bigIdea', 'question', 'quote'] },
  { role: 'overview', layouts: ['pointPillars'], intents: ['pillars', 'summary', 'iconGrid', 'recap'] },
  { role: 'body', layouts: ['pointDetail', 'contrastTwoCol', 'qaStack', 'photoSplit'], intents: ['pointDetail', 'contrast', 'qa'] },
  { role: 'flow', layouts: ['stepsChevron', 'timelineLine', 'flowArrows', 'cycleRing', 'pyramidStack'], intents: ['flow', 'steps', 'timeline', 'cycle', 'pyramid'] },
  { role: 'number', layouts: ['bigNumber', 'numberBars', 'statCallout', 'recapNumbers'], intents: ['number'] },
  { role: 'apply', layouts: ['checklist'], intents: ['application', 'checklist'] },
] as const;
export type MotionRole = (typeof ROLES)[number]['role'] | 'closing' | 'other';

/**
 * The order of the checks decides: prayer beats any layout, and a known layout beats the intent.
 * `bigNumber` with the intent `summary` is `number`, while `cardsRow`, which no row lists, falls
 * through to the intent and becomes `overview`.
 */
export function slideMotionRole(layout: string | undefined, intent: string | undefined): MotionRole {
  if (intent === 'prayer') return 'closing';
  if (layout === 'sectionBand') return intent === 'title' ? 'cover' : 'divider';
  const row =
    ROLES.find(({ layouts }) => layouts.some((id) => id === layout)) ??
    ROLES.find(({ intents }) => intents.some((id) => id === intent));
  return row?.role ?? 'other';
}

export function autoTransitionChoice(
  role: MotionRole,
  { tr }: StyleMotionPreset,
  intensity: ActiveIntensity,
  morph: boolean,
): TransitionChoice {
  // A transition for the role wins even when a morph is possible; a style without `tr.morph` falls
  // back to its base.
  const chosen = ownEntry(tr, role) ?? (morph ? tr.morph : undefined) ?? tr.base;
  return { ...chosen, dur: roundTo(chosen.dur * INTENSITY_DURATION_FACTORS[intensity], 3) };
}

/**
 * True when a key beginning with `!!` occurs in both scenes. The first slide has no previous scene
 * and gives false.
 */
const sharesMorphKeys = (previous: SlideScene | undefined, scene: SlideScene): boolean =>
  !!previous?.nodes.some(({ key }) => key?.startsWith('!!') && scene.nodes.some((node) => node.key === key));

export function autoTransitionForSlide(
  scene: SlideScene,
  previous: SlideScene | undefined,
  slide: MovingSlide,
  motion: DeckMotion,
  family: string | undefined,
): TransitionChoice | null {
  const preset = motionStyleFor(motion.styleId, family);
  if (!preset || motion.intensity === 'none') return null;
  return autoTransitionChoice(
    slideMotionRole(slide.layout, slide.intent),
    preset,
    motion.intensity,
    sharesMorphKeys(previous, scene),
  );
}

/**
 * Speed multiplies durations, so a larger number is slower: 1.5 is `slow`, 1 is `med` and 0.6 is
 * `fast`.
 */
export const speedName = (speed: number): TransitionSpeed => (speed >= 1.4 ? 'slow' : speed <= 0.7 ? 'fast' : 'med');

const scaledDuration = (seconds: number, speed: number) =>
  clamp(seconds * speed, MIN_EFFECT_SECONDS, MAX_EFFECT_SECONDS);

export function scaleTransitionChoice(choice: TransitionChoice, speed: number, legacy = false): TransitionChoice {
  if (choice.dur !== undefined) return { ...choice, dur: scaledDuration(choice.dur, speed) };
  // The spread comes last so that a `spd` already in the choice wins over the derived one.
  return legacy ? { spd: speedName(speed), ...choice } : choice;
}

/**
 * An empty choice at speed 2 lasts 0.5 × 2 = 1 second with no delay. Limits apply after scaling,
 * so speed cannot push a value past them.
 */
export const scaleEffectChoice = (choice: EffectChoice, speed: number): EffectChoice => ({
  ...choice,
  dur: scaledDuration(choice.dur ?? 0.5, speed),
  delay: clamp((choice.delay ?? 0) * speed, 0, MAX_DELAY_SECONDS),
  start: choice.start ?? 'after',
  build: choice.build ?? 'whole',
});
