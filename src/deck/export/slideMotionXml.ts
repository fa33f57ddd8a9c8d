// A slide's transition and its tree of time nodes: click groups, in them runs of steps that start together, in those the effects.
import type { MotionLibrary } from '../motion/library/lookup';
import type { MotionStep, SceneMotion } from '../motion/sceneMotion';
import { type ClickGroup, groupStepsByClick, resolveSteps } from '../motion/schedule';
import { effectNodeXml, ON_SLIDE, type TimingItem } from './effectNode';
import { collectNamedShapes, type ShapeInfo } from './namedShapes';
import { xmlAttributes } from './pptxPackage';
import { alternateContent, buildTransitionXml } from './transitionXml';

function timeNodeTree(main: TimingItem[], triggered: Map<number, TimingItem[]>, withP14: boolean): string {
  let lastId = 2;
  const nextId = () => ++lastId;
  // The children are made after the id is taken: ids count up in the order of the document.
  const par = (conditions: string, children: () => string) =>
    `<p:par><p:cTn id="${nextId()}" fill="hold"><p:stCondLst>${conditions}</p:stCondLst><p:childTnLst>${children()}</p:childTnLst></p:cTn></p:par>`;
  const runs = (items: TimingItem[], { inners }: ClickGroup) =>
    inners
      .map(({ startMs, steps }) =>
        par(`<p:cond delay="${Math.round(startMs)}"/>`, () =>
          steps.map((i) => effectNodeXml(items[i]!, nextId, withP14)).join(''),
        ),
      )
      .join('');
  const sequence = (content: string) => `<p:seq concurrent="1" nextAc="seek">${content}</p:seq>`;

  const clicks = groupStepsByClick(main).map((group) =>
    par(
      `<p:cond delay="indefinite"/>${group.auto ? '<p:cond evt="onBegin" delay="0"><p:tn val="2"/></p:cond>' : ''}`,
      () => runs(main, group),
    ),
  );
  const mainSequence = sequence(
    `<p:cTn id="2" dur="indefinite" nodeType="mainSeq"><p:childTnLst>${clicks.join('')}</p:childTnLst></p:cTn>` +
      `<p:prevCondLst><p:cond evt="onPrev" delay="0">${ON_SLIDE}</p:cond></p:prevCondLst><p:nextCondLst><p:cond evt="onNext" delay="0">${ON_SLIDE}</p:cond></p:nextCondLst>`,
  );
  const interactive = [...triggered].map(([spid, list]) => {
    const items = list.map(
      (item, i): TimingItem => ({ ...item, start: !i ? 'click' : item.start === 'click' ? 'with' : item.start }),
    );
    const onClick = `<p:cond evt="onClick" delay="0"><p:tgtEl><p:spTgt spid="${spid}"/></p:tgtEl></p:cond>`;
    return sequence(
      `<p:cTn id="${nextId()}" restart="whenNotActive" fill="hold" evtFilter="cancelBubble" nodeType="interactiveSeq"><p:stCondLst>${onClick}</p:stCondLst>` +
        '<p:endSync evt="end" delay="0"><p:rtn val="all"/></p:endSync>' +
        `<p:childTnLst>${par('<p:cond delay="0"/>', () => runs(items, groupStepsByClick(items)[0]!))}</p:childTnLst></p:cTn><p:nextCondLst>${onClick}</p:nextCondLst>`,
    );
  });
  const sequences = (main.length ? mainSequence : '') + interactive.join('');
  return `<p:tnLst><p:par><p:cTn id="1" dur="indefinite" restart="never" nodeType="tmRoot"><p:childTnLst>${sequences}</p:childTnLst></p:cTn></p:par></p:tnLst>`;
}

export function buildTimingXml(
  steps: readonly MotionStep[],
  shapeOf: (key: string) => ShapeInfo | undefined,
  library: MotionLibrary,
): { xml: string; dropped: string[] } {
  const { resolved, dropped } = resolveSteps(steps, shapeOf, library.effects);
  if (!resolved.length) return { xml: '', dropped };
  const [main, triggered] = [[] as TimingItem[], new Map<number, TimingItem[]>()];
  let builds = '';
  resolved.forEach(({ shape, entry, choice, plays }, i) => {
    const grp = resolved.slice(0, i).filter((earlier) => earlier.shape === shape).length;
    const items = plays.map((play) => ({ ...play, shape, entry, choice, grp }));
    const trigger = choice.trigger && shapeOf(choice.trigger)?.spid;
    if (trigger) triggered.set(trigger, [...(triggered.get(trigger) ?? []), ...items]);
    else main.push(...items);
    const paragraphs = plays[0]?.build === 'para' && {
      build: 'p',
      bldLvl: (choice.level ?? 1) > 1 && choice.level,
      rev: choice.reverse && 1,
    };
    if (shape.kind === 'sp')
      builds += `<p:bldP${xmlAttributes({ spid: shape.spid, grpId: grp, ...paragraphs, animBg: shape.hasBg && 1 })}/>`;
  });
  const timing = (withP14: boolean) =>
    `<p:timing>${timeNodeTree(main, triggered, withP14)}${builds && `<p:bldLst>${builds}</p:bldLst>`}</p:timing>`;
  const bounces = resolved.some(({ choice }) => choice.bounceEnd);
  return {
    xml: bounces ? alternateContent('p14', library.transitions.ns.p14, timing(true), timing(false)) : timing(false),
    dropped,
  };
}

/** `dropped` names the elements whose effect could not be written. */
export function addSlideMotion(
  slideXml: string,
  { transition, steps }: SceneMotion,
  library: MotionLibrary,
): { xml: string; dropped: string[] } {
  const shapes = collectNamedShapes(steps.length ? slideXml : '');
  // Further shapes of one key move with the first.
  const forEveryShape = steps.flatMap((step) => [
    step,
    ...(shapes.get(step.nodeKey) ?? []).slice(1).map(
      (_, i): MotionStep => ({
        ...step,
        nodeKey: `${step.nodeKey}#${i + 1}`,
        choice: { ...step.choice, start: 'with' },
      }),
    ),
  ]);
  const shapeOf = (name: string) => {
    const [key = '', repeat = 0] = name.split('#');
    return shapes.get(key)?.[Number(repeat)];
  };
  const { xml, dropped } = buildTimingXml(forEveryShape, shapeOf, library);
  const motion = (transition ? buildTransitionXml(transition, library.transitions) : '') + xml;
  return { xml: slideXml.replace('</p:clrMapOvr>', (end) => end + motion), dropped };
}
