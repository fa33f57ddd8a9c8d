// When each step plays. The players, the exporter and the estimate of a slide's time all ask here, so they agree.
import { clamp, clampedIf } from '../model/fields';
import {
  type EffectChoice,
  type EffectStart,
  type LineRange,
  MAX_DELAY_SECONDS,
  MAX_EFFECT_SECONDS,
  MIN_EFFECT_SECONDS,
  type TextBuild,
} from '../model/motionRecord';
import type { SlideScene } from '../model/slideScene';
import { type EffectCatalog, findEffectEntry, type MotionEffect } from './library/lookup';
import { findSceneNode, type MotionStep } from './sceneMotion';

export const secondsToMs = (seconds: number): number => Math.round(seconds * 1000);

export interface BuildUnits {
  words: number;
  letters: number;
  paragraphs: number;
}

let segmenter: Intl.Segmenter | undefined;

/** As PowerPoint counts: a run of punctuation is a word, and so is "3:16". */
function countWords(text: string): number {
  if (!Intl.Segmenter) return text.match(/[\p{L}\p{N}\p{M}]+|[^\s\p{L}\p{N}\p{M}]+/gu)?.length ?? 0;
  segmenter ??= new Intl.Segmenter('ko', { granularity: 'word' });
  const kinds = Array.from(segmenter.segment(text), ({ segment, isWordLike }) =>
    isWordLike ? 'w' : segment.trim() ? 'p' : ' ',
  );
  return kinds.join('').match(/w|p+/g)?.length ?? 0;
}

export function countBuildUnits(paragraphs: readonly string[]): BuildUnits {
  const text = paragraphs.join(' ');
  return {
    words: countWords(text.replace(/(?<=\d):(?=\d)/g, '.')),
    letters: text.match(/\S/gu)?.length ?? 0,
    paragraphs: paragraphs.length,
  };
}

export function buildSpanMs(durMs: number, build: TextBuild, gapPct: number, units: BuildUnits): number {
  const count = build === 'word' ? units.words : build === 'letter' ? units.letters : 1;
  return Math.round(durMs + ((Math.max(count, 1) - 1) * durMs * gapPct) / 100);
}

export interface TimelineEntry {
  start: EffectStart;
  delayMs: number;
  /** Of one play, with all its words or letters. */
  spanMs: number;
  repeat?: number;
}

export interface ClickGroup {
  /** It doesn't wait for a click; only a slide's first group can be so. */
  auto: boolean;
  inners: { startMs: number; steps: number[] }[];
  endMs: number;
}

export const stepEndMs = ({ delayMs, spanMs, repeat = 1 }: TimelineEntry): number =>
  delayMs + spanMs * Math.max(1, repeat);

export function groupStepsByClick(entries: readonly TimelineEntry[]): ClickGroup[] {
  const groups: ClickGroup[] = [];
  entries.forEach((entry, index) => {
    if (entry.start === 'click' || !index) groups.push({ auto: entry.start !== 'click', inners: [], endMs: 0 });
    const group = groups.at(-1)!;
    if (entry.start === 'after' || !group.inners.length) group.inners.push({ startMs: group.endMs, steps: [] });
    const inner = group.inners.at(-1)!;
    inner.steps.push(index);
    group.endMs = Math.max(group.endMs, inner.startMs + stepEndMs(entry));
  });
  return groups;
}

/** An element as PowerPoint sees it. Each of its lines is a paragraph there. */
export interface AnimatedShape {
  kind: 'sp' | 'pic' | 'cxn' | 'grp';
  text?: BuildUnits;
  lineCount?: number;
}

export const sceneShapeLookup =
  (scene: SlideScene) =>
  (key: string): AnimatedShape | undefined => {
    const node = findSceneNode(scene, key);
    if (node?.kind === 'text')
      return { kind: 'sp', text: countBuildUnits(node.paragraphs), lineCount: node.lines.length };
    return node && { kind: ({ rect: 'sp', image: 'pic', icon: 'pic', line: 'cxn' } as const)[node.kind] };
  };

/** One play of a step: all of it, or one paragraph. */
export interface StepPlay extends TimelineEntry {
  durMs: number;
  build: TextBuild;
  gapPct: number;
  paragraph?: LineRange;
}

export const stepRepeatCount = ({ repeat }: EffectChoice): number | undefined =>
  typeof repeat === 'number' && repeat > 1 ? Math.min(repeat, 100) : undefined;

type EffectRules = Pick<MotionEffect, 'scalable' | 'defaultDur' | 'text'>;

export function resolveStep(choice: EffectChoice, { text, lineCount }: AnimatedShape, effect: EffectRules): StepPlay[] {
  const seconds = clampedIf(choice.dur, MIN_EFFECT_SECONDS, MAX_EFFECT_SECONDS);
  const durMs = effect.scalable && seconds ? secondsToMs(seconds) : Math.max(effect.defaultDur, 1);
  const allowed = {
    whole: true,
    word: effect.text.word,
    letter: effect.text.letter,
    para: !!text && text.paragraphs > 1,
  };
  const build = text && choice.build && allowed[choice.build] ? choice.build : 'whole';
  const gapPct = clamp(choice.unitGapPct ?? 10, 0, 100);
  const delayMs = secondsToMs(clamp(choice.delay ?? 0, 0, MAX_DELAY_SECONDS));
  const spanMs = text ? buildSpanMs(durMs, build, gapPct, text) : durMs;
  const play = {
    start: choice.start ?? 'after',
    delayMs,
    durMs,
    build,
    gapPct,
    spanMs,
    repeat: stepRepeatCount(choice),
  };
  if (!text || build !== 'para') return [play];
  const units = choice.ranges?.length
    ? choice.ranges.filter(([first, last]) => first >= 0 && first <= last && last < (lineCount ?? text.paragraphs))
    : Array.from({ length: text.paragraphs }, (_, i): LineRange => [i, i]);
  return (choice.reverse ? units.reverse() : units).map((paragraph) => ({ ...play, paragraph }));
}

export interface ResolvedStep<Shape> extends MotionStep {
  shape: Shape;
  entry: MotionEffect;
  plays: StepPlay[];
}

/** The steps that can be played, and the keys of the others. PowerPoint builds a shape either by paragraph or not at all so. */
export function resolveSteps<Shape extends AnimatedShape>(
  steps: readonly MotionStep[],
  shapeOf: (key: string) => Shape | undefined,
  effects: EffectCatalog,
) {
  const [resolved, dropped]: [ResolvedStep<Shape>[], string[]] = [[], []];
  const byParagraph = new Map<string, boolean>();
  for (const step of steps) {
    const { nodeKey, choice } = step;
    const [shape, entry] = [shapeOf(nodeKey), findEffectEntry(effects, choice.effect, choice.variant)];
    const plays =
      shape && entry && (!choice.trigger || shapeOf(choice.trigger)) ? resolveStep(choice, shape, entry) : [];
    const isPara = plays[0]?.build === 'para';
    if (!shape || !entry || !plays.length || (byParagraph.get(nodeKey) ?? isPara) !== isPara) dropped.push(nodeKey);
    else {
      byParagraph.set(nodeKey, isPara);
      resolved.push({ ...step, shape, entry, plays });
    }
  }
  return { resolved, dropped };
}

export interface ScheduleItem extends StepPlay {
  nodeKey: string;
  entry: MotionEffect;
  choice: EffectChoice;
  /** Within its click group. */
  startMs: number;
  endMs: number;
}

export interface ScheduledGroup {
  auto: boolean;
  items: ScheduleItem[];
  endMs: number;
}

/** Steps that a click on an element starts play only in the exported file. */
export function scheduleSceneSteps(
  { steps }: { steps: readonly MotionStep[] },
  shapeOf: (key: string) => AnimatedShape | undefined,
  effects: EffectCatalog,
): ScheduledGroup[] {
  const { resolved } = resolveSteps(
    steps.filter(({ choice }) => !choice.trigger),
    shapeOf,
    effects,
  );
  const plays = resolved.flatMap(({ nodeKey, entry, choice, plays }) =>
    plays.map((play) => ({ ...play, nodeKey, entry, choice })),
  );
  return groupStepsByClick(plays).map(({ auto, inners, endMs }) => ({
    auto,
    endMs,
    items: inners.flatMap(({ startMs, steps }) =>
      steps
        .map((i) => plays[i]!)
        .map((play) => ({ ...play, startMs: startMs + play.delayMs, endMs: startMs + stepEndMs(play) })),
    ),
  }));
}

/** The estimate is made before the library is loaded. */
const ANY_EFFECT: EffectRules = { scalable: true, defaultDur: 500, text: { word: true, letter: true } };

/** How long a slide's steps take when no click is waited for. */
export function slideMotionSeconds(steps: readonly MotionStep[], scene: SlideScene): number {
  const shapeOf = sceneShapeLookup(scene);
  const plays = steps.flatMap(({ nodeKey, choice }) =>
    choice.trigger ? [] : resolveStep(choice, shapeOf(nodeKey) ?? { kind: 'sp' }, ANY_EFFECT),
  );
  return groupStepsByClick(plays).reduce((sum, { endMs }) => sum + endMs, 0) / 1000;
}
