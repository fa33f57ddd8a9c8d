// Turns the timing that PowerPoint plays for an effect into tracks, and tells the element's state at any moment of them.
import type { Vertex } from '../../compose/geometry';
import { ownEntry } from '../../model/fields';
import { fillEffectXml, type MotionEffect } from '../library/lookup';
import { type FilterSpec, parseFilterSpec } from './clipShapes';
import { type ColorChange, readAnimColor, readHsl } from './colorTracks';
import { compileFormulaOrNull, type Formula, type FormulaVariables } from './formulas';
import { type PathOptions, parseMotionPath } from './motionPath';
import {
  childOf,
  DEGREE,
  endOf,
  numberOf,
  PERCENT,
  parseTimingXml,
  readTimeNode,
  type Timing,
  type TimingElement,
  timeFilterAt,
  timeProgress,
} from './timingXml';

const CHANNELS = { ppt_x: 'x', ppt_y: 'y', ppt_w: 'w', ppt_h: 'h', 'style.rotation': 'rot', xshear: 'skew' } as const;
const COLOR_TARGETS = { 'style.color': 'text', fillcolor: 'fill', 'stroke.color': 'stroke' } as const;
type Channel = (typeof CHANNELS)[keyof typeof CHANNELS];
type Ends<Value> = { from?: Value; to?: Value; by?: Value };

interface AnimTrack extends Ends<Formula | null> {
  kind: 'anim';
  channel: Channel;
  values: { tm: number; value: Formula | null; fmla: Formula | null }[];
  sum: boolean;
  discrete: boolean;
}

type Behaviour =
  | { kind: 'set'; visible: boolean }
  | AnimTrack
  | { kind: 'filter'; spec: FilterSpec; out: boolean }
  | ({ kind: 'scale' } & Ends<Vertex>)
  | ({ kind: 'rot' } & Ends<number>)
  | { kind: 'motion'; at(progress: number): Vertex }
  | { kind: 'clr'; change: ColorChange };
export type Track = Behaviour & { timing: Timing };

const ends = <Value>(read: (name: string) => Value | undefined): Ends<Value> => ({
  from: read('from'),
  to: read('to'),
  by: read('by'),
});

function readBehaviour(element: TimingElement, path?: PathOptions): Behaviour | undefined {
  const { attributes } = element;
  const animated = childOf(element, 'cBhvr', 'attrNameLst', 'attrName')?.text.trim() ?? '';
  const valueIn = (holder: TimingElement | undefined) => holder?.children[0]?.attributes.val;
  switch (element.name) {
    case 'set':
      return animated === 'style.visibility'
        ? { kind: 'set', visible: valueIn(childOf(element, 'to')) === 'visible' }
        : undefined;
    case 'anim': {
      const channel = ownEntry<Channel>(CHANNELS, animated);
      const values = (childOf(element, 'tavLst')?.children ?? [])
        .map((tav) => ({
          tm: numberOf(tav, 'tm', PERCENT) ?? 0,
          value: compileFormulaOrNull(valueIn(childOf(tav, 'val'))),
          fmla: compileFormulaOrNull(tav.attributes.fmla),
        }))
        .sort((a, b) => a.tm - b.tm);
      const sum = childOf(element, 'cBhvr')?.attributes.additive === 'sum';
      return (
        channel && {
          kind: 'anim',
          channel,
          values,
          sum,
          discrete: attributes.calcmode === 'discrete',
          ...ends((name) => compileFormulaOrNull(attributes[name])),
        }
      );
    }
    case 'animEffect':
      return { kind: 'filter', spec: parseFilterSpec(attributes.filter ?? ''), out: attributes.transition === 'out' };
    case 'animScale': {
      const factors = (pair?: TimingElement): Vertex | undefined =>
        pair && [numberOf(pair, 'x', PERCENT) ?? 1, numberOf(pair, 'y', PERCENT) ?? 1];
      return { kind: 'scale', ...ends((name) => factors(childOf(element, name))) };
    }
    case 'animRot':
      return { kind: 'rot', ...ends((name) => numberOf(element, name, DEGREE)) };
    case 'animMotion':
      return attributes.path ? { kind: 'motion', at: parseMotionPath(attributes.path, path).at } : undefined;
    case 'animClr': {
      const [target, by] = [ownEntry<ColorChange['target']>(COLOR_TARGETS, animated), childOf(element, 'by', 'hsl')];
      const { from, to } = ends((name) => readAnimColor(childOf(element, name)));
      return (
        target && {
          kind: 'clr',
          change: { target, space: attributes.clrSpc === 'hsl' ? 'hsl' : 'rgb', from, to, byHsl: by && readHsl(by) },
        }
      );
    }
    default:
      return undefined;
  }
}

export function collectBehaviorTracks(element: TimingElement, baseMs: number, path?: PathOptions): Track[] {
  if (element.name === 'par' || element.name === 'seq') {
    const { start } = readTimeNode(childOf(element, 'cTn'), baseMs);
    return (
      childOf(element, 'cTn', 'childTnLst')?.children.flatMap((child) => collectBehaviorTracks(child, start, path)) ??
      []
    );
  }
  const behaviour = readBehaviour(element, path);
  return behaviour ? [{ ...behaviour, timing: readTimeNode(childOf(element, 'cBhvr', 'cTn'), baseMs) }] : [];
}

export interface CompiledEffect {
  cls: MotionEffect['cls'];
  tracks: Track[];
  totalMs: number;
  accel: number;
  decel: number;
}

export const expandFragmentXml = (entry: MotionEffect, durMs: number): string =>
  fillEffectXml(entry, { nextId: () => 0, shapeId: 1, nodeType: 'afterEffect', delayMs: 0, durMs });

const compiled = new Map<string, CompiledEffect>();

export function compileTimingFragment(
  entry: MotionEffect,
  durMs: number,
  path?: PathOptions,
): CompiledEffect | undefined {
  const key = [entry.key, durMs, path?.scale, path?.reverse].join('|');
  if (compiled.has(key)) return compiled.get(key);
  const root = parseTimingXml(expandFragmentXml(entry, durMs));
  if (root?.name !== 'par') return undefined;
  const { start, accel, decel } = readTimeNode(childOf(root, 'cTn'), 0);
  const tracks = collectBehaviorTracks(root, -start, path).sort((a, b) => a.timing.start - b.timing.start);
  if (compiled.size > 400) compiled.clear();
  return compiled
    .set(key, {
      cls: entry.cls,
      tracks,
      totalMs: Math.max(1, ...tracks.map(({ timing }) => endOf(timing))),
      accel,
      decel,
    })
    .get(key);
}

export function animValueAt(
  { values, from, to, by, discrete }: AnimTrack,
  progress: number,
  variables: FormulaVariables,
  fallback: number,
): number {
  if (!values.length) {
    const start = from?.(variables) ?? fallback;
    return start + (to ? to(variables) - start : (by?.(variables) ?? 0)) * progress;
  }
  const result = timeFilterAt(
    progress,
    values.map(({ tm, value }) => [tm, value?.(variables) ?? 0]),
    discrete,
  );
  return values.find(({ fmla }) => fmla)?.fmla?.({ ...variables, $: result }) ?? result;
}

/** The element's centre and size, in shares of the slide. */
export type BaseBox = Record<'x' | 'y' | 'w' | 'h', number>;

export interface ElementState extends Record<Channel, number> {
  visible: boolean;
  opacity: number;
  scale: Vertex;
  offset: Vertex;
  clip?: { spec: FilterSpec; coverage: number };
}

export function evaluateTracksAt(effect: CompiledEffect, ms: number, base: BaseBox): ElementState {
  const variables = { ppt_x: base.x, ppt_y: base.y, ppt_w: base.w, ppt_h: base.h };
  const state: ElementState = {
    ...base,
    rot: 0,
    skew: 0,
    visible: effect.cls !== 'entr',
    opacity: 1,
    scale: [1, 1],
    offset: [0, 0],
  };
  effect.tracks.forEach((track, index) => {
    const now = timeProgress(track.timing, ms);
    if (track.kind === 'filter') {
      const done = now?.progress ?? 0;
      const coverage = track.out ? 1 - done : done;
      if (track.spec.name === 'fade') state.opacity *= coverage;
      else if (track.spec.name !== 'image') state.clip = { spec: track.spec, coverage };
    }
    if (now && track.kind === 'set') state.visible = track.visible;
    if (!now || (now.ended && !track.timing.hold)) return;
    const p = now.progress;
    const atStart = () =>
      evaluateTracksAt({ ...effect, tracks: effect.tracks.slice(0, index) }, track.timing.start, base);
    const toward = (from: number, to: number) => from + (to - from) * p;
    if (track.kind === 'anim') {
      const { channel, values, from, to, by, sum } = track;
      const isRelative = !values.length && by && !to && !from;
      const value = animValueAt(track, p, variables, isRelative || from || values.length ? 0 : atStart()[channel]);
      state[channel] = (isRelative || sum ? state[channel] : 0) + value;
    } else if (track.kind === 'rot')
      state.rot =
        track.to === undefined && track.by
          ? state.rot + track.by * p
          : toward(track.from ?? state.rot, track.to ?? state.rot);
    else if (track.kind === 'scale')
      for (const axis of [0, 1] as const) {
        if (track.to) state.scale[axis] = toward((track.from ?? atStart().scale)[axis], track.to[axis]);
        else if (track.by) state.scale[axis] = (track.from ?? state.scale)[axis] * toward(1, track.by[axis]);
      }
    else if (track.kind === 'motion') for (const axis of [0, 1] as const) state.offset[axis] += track.at(p)[axis];
  });
  return state;
}
