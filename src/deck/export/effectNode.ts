// One effect of a slide's timing: the library's XML with the user's choices written into it.
import type { Vertex } from '../compose/geometry';
import { clamp, clampedIf, roundTo } from '../model/fields';
import { type AfterEffect, type EffectChoice, MAX_PATH_SCALE, MIN_PATH_SCALE } from '../model/motionRecord';
import { fillEffectXml, type MotionEffect } from '../motion/library/lookup';
import type { StepPlay } from '../motion/schedule';
import type { ShapeInfo } from './namedShapes';
import { xmlAttributes } from './pptxPackage';

export interface TimingItem extends StepPlay {
  shape: ShapeInfo;
  entry: MotionEffect;
  choice: EffectChoice;
  /** How many effects the shape had before this one. */
  grp: number;
}

export const ON_SLIDE = '<p:tgtEl><p:sldTgt/></p:tgtEl>';
const NUMBER = /-?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?/gi;
const NUMBERS_OF_COMMAND: Record<string, number> = { M: 2, L: 2, l: 2, C: 6, c: 6, Z: 0, E: 0 };

/** From its end, and relative to that. Nothing for a path that isn't one run of lines and curves. */
function reversedPath(path: string): string | undefined {
  const segments: Vertex[][] = [];
  let [start, current]: [Vertex, Vertex] = [
    [0, 0],
    [0, 0],
  ];
  let ending = '';
  for (const [, command = '', operands = ''] of path.matchAll(/([a-z])((?:[^a-z]|(?<=\d)e(?=[-+\d]))*)/gi)) {
    const numbers = (operands.match(NUMBER) ?? []).map(Number);
    if (numbers.length !== NUMBERS_OF_COMMAND[command] || (command === 'M' && segments.length)) return undefined;
    const [x, y] = /[lc]/.test(command) ? current : [0, 0];
    const points = numbers.flatMap((value, i): Vertex[] => (i % 2 ? [] : [[x + value, y + numbers[i + 1]!]]));
    if (!points.length) ending += ` ${command}`;
    if (command === 'Z' && current.join() !== start.join()) points.push(start);
    if (command === 'M') start = points[0]!;
    else if (points.length) segments.push([current, ...points.slice(0, -1)]);
    current = points.at(-1) ?? current;
  }
  const [endX, endY] = current;
  const drawn = segments
    .reverse()
    .map((points) =>
      [points.length > 1 ? 'C' : 'L', ...points.reverse().flatMap(([x, y]) => [x - endX, y - endY])].join(' '),
    );
  return drawn.length ? `M 0 0 ${drawn.join(' ')}${ending}` : undefined;
}

export function transformMotionPath(path: string, scale: number | undefined, reverse: boolean | undefined): string {
  const factor = clampedIf(scale, MIN_PATH_SCALE, MAX_PATH_SCALE) ?? 1;
  return ((reverse && reversedPath(path)) || path).replace(NUMBER, (number) =>
    String(roundTo(Number(number) * factor, 5)),
  );
}

function afterEffectXml(after: AfterEffect, target: string, effectId: string): string {
  const node = `<p:cTn dur="1" fill="hold" display="0" masterRel="${after.kind === 'hide' ? 'sameClick' : 'nextClick'}" afterEffect="1"`;
  const timing =
    after.kind === 'hide'
      ? `${node}><p:stCondLst><p:cond evt="end" delay="0"><p:tn val="${effectId}"/></p:cond></p:stCondLst></p:cTn>`
      : `${node}/>`;
  const behaviour = (attribute: string) =>
    `<p:cBhvr override="childStyle">${timing}<p:tgtEl>${target}</p:tgtEl><p:attrNameLst><p:attrName>${attribute}</p:attrName></p:attrNameLst></p:cBhvr>`;
  if (after.kind !== 'dim')
    return `<p:set>${behaviour('style.visibility')}<p:to><p:strVal val="hidden"/></p:to></p:set>`;
  const color = /^#([0-9a-f]{6})$/i.exec(after.color)?.[1]?.toUpperCase() ?? '808080';
  return `<p:animClr clrSpc="rgb" dir="cw">${behaviour('ppt_c')}<p:to><a:srgbClr val="${color}"/></p:to></p:animClr>`;
}

function outerAttributes({ choice, repeat, shape, grp }: TimingItem, withP14: boolean): string {
  const [accel, decel] = [clamp(choice.smoothStart ?? 0), clamp(choice.smoothEnd ?? 0)];
  const share = (value: number, whole = Math.max(1, accel + decel)) =>
    value > 0 && Math.round((100_000 * value) / whole);
  return xmlAttributes({
    repeatCount: typeof choice.repeat === 'string' ? 'indefinite' : repeat && Math.round(1000 * repeat),
    accel: share(accel),
    decel: share(decel),
    fill: choice.rewind ? 'remove' : 'hold',
    grpId: shape.kind === 'sp' && grp,
    'p14:presetBounceEnd': withP14 && share(clamp(choice.bounceEnd ?? 0), 1),
  });
}

export function effectNodeXml(item: TimingItem, nextId: () => number, withP14: boolean): string {
  const { entry, choice, shape, paragraph, build } = item;
  const whole = `<p:spTgt spid="${shape.spid}"/>`;
  const target = paragraph
    ? `<p:spTgt spid="${shape.spid}"><p:txEl><p:pRg st="${paragraph[0]}" end="${paragraph[1]}"/></p:txEl></p:spTgt>`
    : whole;
  const until =
    choice.repeat === 'untilNextClick'
      ? `<p:endCondLst><p:cond evt="onNext" delay="0">${ON_SLIDE}</p:cond></p:endCondLst>`
      : '';
  const iterate =
    build === 'word' || build === 'letter'
      ? `<p:iterate type="${build === 'word' ? 'wd' : 'lt'}"><p:tmPct val="${Math.round(1000 * item.gapPct)}"/></p:iterate>`
      : '';
  const xml = fillEffectXml(entry, { ...item, nextId, shapeId: shape.spid, nodeType: `${item.start}Effect` })
    .replace(/(?<= path=")[^"]*/g, (path) =>
      entry.cls === 'path' ? transformMotionPath(path, choice.pathScale, choice.pathReverse) : path,
    )
    .replaceAll(whole, target)
    .replace(' fill="hold" grpId="0"', outerAttributes(item, withP14))
    .replace('</p:stCondLst>', `</p:stCondLst>${until}${iterate}`);
  if (!choice.after || entry.cls === 'exit') return xml;
  return xml.replace(
    /<\/p:cTn><\/p:par>$/,
    `<p:subTnLst>${afterEffectXml(choice.after, target, /\d+/.exec(xml)![0])}</p:subTnLst>$&`,
  );
}
