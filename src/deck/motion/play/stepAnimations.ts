// The browser's animations for the steps of a drawn slide. All are made paused.
import { clamp } from '../../model/fields';
import type { SlideScene } from '../../model/slideScene';
import type { MotionLibrary } from '../library/lookup';
import { findSceneNode, reducedMotionPlan, type SceneMotion } from '../sceneMotion';
import { type ScheduledGroup, type ScheduleItem, sceneShapeLookup, scheduleSceneSteps } from '../schedule';
import { colorAt } from './colorTracks';
import { type EffectKeyframes, effectKeyframes } from './keyframes';
import { timingKeyframes } from './timingKeyframes';

export interface PlayOptions {
  scene: SlideScene;
  lib: MotionLibrary;
  reduceMotion?: boolean;
}

export interface PreparedItem extends ScheduleItem {
  frames: EffectKeyframes;
  targets: Element[];
  /** The targets are words, letters or lines. */
  inUnits: boolean;
  /** Among the items of its group that clip. */
  clipRank: number;
}
export type PreparedGroup = Omit<ScheduledGroup, 'items'> & { items: PreparedItem[] };

/** Their own timing would blow the element up many times over the slide. */
const BUILT_IN_ONLY = ['entr.zip', 'entr.zoom:out', 'entr.zoom:outBottom'];
const CLIPS_AT_ONCE = 12;
const SHAPES = 'path, rect, circle, ellipse, polygon, polyline, line';
const TEXTS = 'text, tspan';

export const keyedElement = (root: Element, key: string): SVGElement | undefined =>
  [...root.querySelectorAll<SVGElement>('[data-key]')].find((element) => element.dataset.key === key);

export function stepTargets(
  element: Element,
  { build, paragraph, choice }: ScheduleItem,
): { targets: Element[]; inUnits: boolean } {
  const [first, last] = paragraph ?? [0, Infinity];
  const place = (line: Element, index: number) =>
    choice.ranges?.length || !paragraph ? index : Number(line.getAttribute('data-para'));
  const all = build === 'whole' ? [] : [...element.querySelectorAll(paragraph ? '[data-para]' : '[data-u]')];
  const units = all.filter((unit, i) => place(unit, i) >= first && place(unit, i) <= last);
  return units.length ? { targets: units, inUnits: true } : { targets: first ? [] : [element], inUnits: false };
}

export const scheduleScene = (plan: SceneMotion, { scene, lib, reduceMotion }: PlayOptions): ScheduledGroup[] =>
  scheduleSceneSteps(reduceMotion ? reducedMotionPlan(plan) : plan, sceneShapeLookup(scene), lib.effects);

export function prepareSceneAnimations(root: Element, plan: SceneMotion, options: PlayOptions): PreparedGroup[] {
  const { scene } = options;
  return scheduleScene(plan, options).map((group) => {
    let clips = 0;
    const items = group.items.flatMap((item) => {
      const { entry, durMs, nodeKey, choice } = item;
      const element = keyedElement(root, nodeKey);
      if (!element) return [];
      Object.assign(element.style, { transformBox: 'fill-box', transformOrigin: '50% 50%' });
      const context = { slideW: scene.width, slideH: scene.height, bbox: findSceneNode(scene, nodeKey)?.box };
      const path = { scale: choice.pathScale, reverse: choice.pathReverse };
      const imported = BUILT_IN_ONLY.includes(entry.key)
        ? undefined
        : timingKeyframes(entry, durMs, context, { ...choice, path });
      const frames = imported ?? effectKeyframes(entry.id, entry.variant, context);
      return { ...item, frames, ...stepTargets(element, item), clipRank: frames.clip ? clips++ : 0 };
    });
    return { ...group, items };
  });
}

function pausedAnimation(target: Element, keyframes: Keyframe[], options: KeyframeAnimationOptions): Animation {
  const animation = target.animate(keyframes, options);
  animation.pause();
  // Else the browser throws away an entrance that a later effect covers, and going back finds nothing to undo.
  animation.persist();
  return animation;
}

const painted = (targets: Element[], kinds: string): Element[] =>
  targets.flatMap((target) => [...(target.matches(kinds) ? [target] : []), ...target.querySelectorAll(kinds)]);

export const createColorAnimations = ({ frames, targets, startMs }: PreparedItem, offsetMs: number): Animation[] =>
  (frames.colors ?? []).flatMap((track) =>
    painted(targets, track.target === 'text' ? TEXTS : SHAPES).flatMap((element) => {
      const property = track.target === 'stroke' ? 'stroke' : 'fill';
      const own = /^rgba?\((\d+), (\d+), (\d+)/.exec(getComputedStyle(element)[property]);
      if (!own && !track.from) return [];
      const keyframes = track.samples.map((progress) => ({
        [property]: colorAt(track, own ? [+own[1]!, +own[2]!, +own[3]!] : [0, 0, 0], progress),
      }));
      return pausedAnimation(element, keyframes, {
        duration: track.durMs,
        delay: offsetMs + startMs + track.startMs,
        fill: track.hold ? 'both' : 'backwards',
      });
    }),
  );

export function createStepAnimations(item: PreparedItem, offsetMs: number): Animation[] {
  const { entry, choice, frames, durMs, inUnits } = item;
  const fill = entry.cls === 'entr' ? 'both' : frames.hold && !choice.rewind ? 'forwards' : 'none';
  const wanted = typeof choice.repeat === 'string' ? clamp(Math.ceil(3000 / durMs), 2, 20) : (item.repeat ?? 1);
  const iterations = entry.flags.flash ? Math.min(wanted, 3) : wanted;
  const delay = offsetMs + item.startMs + 60 * Math.max(0, item.clipRank + 1 - CLIPS_AT_ONCE);
  const gapMs = inUnits && item.build !== 'para' ? (durMs * item.gapPct) / 100 : 0;
  const keyframes = (inUnits && frames.unit) || frames.keyframes;
  return [
    ...item.targets.map((target, i) =>
      pausedAnimation(target, keyframes, {
        duration: durMs,
        delay: delay + i * gapMs,
        easing: frames.easing,
        fill,
        iterations,
      }),
    ),
    ...createColorAnimations(item, offsetMs),
  ];
}

export function createAfterEffectAnimations(
  { choice: { after }, entry, targets }: PreparedItem,
  delay: number,
): Animation[] {
  if (!after || entry.cls === 'exit') return [];
  if (after.kind !== 'dim')
    return targets.map((target) =>
      pausedAnimation(target, [{ opacity: 1 }, { opacity: 0 }], { duration: 1, delay, fill: 'forwards' }),
    );
  return painted(targets, `${TEXTS}, ${SHAPES}`)
    .filter((element) => getComputedStyle(element).fill !== 'none')
    .map((element) => pausedAnimation(element, [{ fill: after.color }], { duration: 400, delay, fill: 'forwards' }));
}
