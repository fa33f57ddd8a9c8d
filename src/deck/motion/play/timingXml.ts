// Reads the XML of an effect, and the clock of each of its time nodes.
import { clamp } from '../../model/fields';

export interface TimingElement {
  /** Without its prefix, as are the attributes' names. */
  name: string;
  attributes: Record<string, string | undefined>;
  children: TimingElement[];
  text: string;
}

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'" };
export const unescapeXml = (text: string): string =>
  text.replace(/&(lt|gt|amp|quot|apos);/g, (_, name: string) => ENTITIES[name]!);
const localName = (name: string) => name.slice(name.indexOf(':') + 1);

/** The browser's parser would need the namespaces, which a fragment doesn't declare. */
export function parseTimingXml(xml: string): TimingElement | undefined {
  const open: TimingElement[] = [{ name: '', attributes: {}, children: [], text: '' }];
  for (const [, closing, name, inside = '', text] of xml.matchAll(
    /<(\/?)([\w:]+)((?:"[^"]*"|'[^']*'|[^>"'])*)>|([^<]+)/g,
  )) {
    const parent = open.at(-1)!;
    if (text) parent.text += unescapeXml(text);
    else if (closing) open.length = Math.max(1, open.length - 1);
    else {
      const pairs = Array.from(inside.matchAll(/([\w:]+)\s*=\s*(["'])(.*?)\2/gs), ([, key, , value]) => [
        localName(key!),
        unescapeXml(value!),
      ]);
      const element = { name: localName(name!), attributes: Object.fromEntries(pairs), children: [], text: '' };
      parent.children.push(element);
      if (!inside.endsWith('/')) open.push(element);
    }
  }
  return open[0]!.children[0];
}

export const childOf = (element: TimingElement | undefined, ...path: string[]): TimingElement | undefined =>
  path.reduce((parent, name) => parent?.children.find((child) => child.name === name), element);

/** An attribute divided by its unit; nothing when it is absent or no number. */
export function numberOf(element: TimingElement | undefined, attribute: string, unit = 1): number | undefined {
  const value = Number.parseFloat(element?.attributes[attribute] ?? '');
  return Number.isFinite(value) ? value / unit : undefined;
}

export const PERCENT = 100_000;
export const DEGREE = 60_000;

type Pair = readonly [time: number, value: number];

export interface Timing {
  start: number;
  dur: number;
  accel: number;
  decel: number;
  autoRev: boolean;
  hold: boolean;
  repeat: number;
  filter: Pair[];
}

function readTimeFilter(text = ''): Pair[] {
  const pairs = text
    .split(';')
    .filter((pair) => pair.trim())
    .map((pair) => pair.split(',').map(Number.parseFloat));
  const isReadable = pairs.every((pair) => pair.length === 2 && pair.every(Number.isFinite));
  return isReadable ? pairs.map(([time, value]): Pair => [time!, value!]).sort(([a], [b]) => a - b) : [];
}

export function readTimeNode(node: TimingElement | undefined, baseMs: number): Timing {
  const condition = childOf(node, 'stCondLst')?.children.find(({ attributes }) => attributes.delay !== undefined);
  const { autoRev, fill, tmFilter } = node?.attributes ?? {};
  return {
    start: baseMs + (numberOf(condition, 'delay') ?? 0),
    dur: Math.max(1, numberOf(node, 'dur') ?? 1),
    accel: numberOf(node, 'accel', PERCENT) ?? 0,
    decel: numberOf(node, 'decel', PERCENT) ?? 0,
    autoRev: autoRev === '1' || autoRev === 'true',
    hold: fill !== 'remove',
    repeat: Math.max(1, numberOf(node, 'repeatCount', 1000) ?? 1),
    filter: readTimeFilter(tmFilter),
  };
}

export function accelDecel(t: number, accel: number, decel: number): number {
  const a = clamp(accel);
  const d = clamp(decel, 0, 1 - a);
  const peak = 1 / (1 - a / 2 - d / 2);
  if (t < a) return (peak * t * t) / (2 * a);
  return t > 1 - d ? 1 - (peak * (1 - t) ** 2) / (2 * d) : peak * (t - a / 2);
}

/** Between the pairs around a time; with `discrete`, the earlier one's value. Without pairs, the time itself. */
export function timeFilterAt(time: number, pairs: readonly Pair[], discrete = false): number {
  const next = pairs.findIndex(([at]) => at > time);
  if (next <= 0) return pairs.at(next)?.[1] ?? time;
  const [[fromTime, from], [toTime, to]] = [pairs[next - 1]!, pairs[next]!];
  return discrete ? from : from + ((to - from) * (time - fromTime)) / (toTime - fromTime);
}

export const endOf = ({ start, dur, autoRev, repeat }: Timing): number => start + dur * (autoRev ? 2 : 1) * repeat;

/** Nothing before the node starts. */
export function timeProgress(timing: Timing, ms: number): { progress: number; ended: boolean } | undefined {
  const { start, dur, autoRev, accel, decel, filter } = timing;
  if (ms < start) return undefined;
  const ended = ms >= endOf(timing);
  if (ended && autoRev) return { progress: 0, ended };
  const plays = ((ms - start) / dur) % (autoRev ? 2 : 1);
  return { progress: timeFilterAt(accelDecel(ended ? 1 : Math.min(plays, 2 - plays), accel, decel), filter), ended };
}
