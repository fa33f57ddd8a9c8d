// The entrance of each element that the user has given none, by what the element is.
import { ownEntry, present, roundTo } from '../model/fields';
import { itemIndexOfKey } from '../model/itemKeys';
import type { DeckMotion, EffectChoice, EffectStart, MotionSettings } from '../model/motionRecord';
import type { SlideScene } from '../model/slideScene';
import type { SceneNode } from '../scene/sceneNode';
import { type ActiveIntensity, type MotionRole, type MovingSlide, slideMotionRole } from './motionDefaults';
import type { MotionStep } from './sceneMotion';
import { INTENSITY_DURATION_FACTORS, motionStyleFor, type PresetEffect, type StyleMotionPreset } from './stylePresets';

/**
 * Above this count a run of ornaments gets no steps at all, whereas a sequence of paths is cut to
 * its first 24.
 */
const MOST_ORNAMENTS = 24;
/**
 * Takes the place of the preset's card effect at lively intensity; the stagger still comes from
 * the preset.
 */
const LIVELY_CARD = { effect: 'entr.fly', variant: 'fromBottom', dur: 0.45 };
const FLASH = { effect: 'emph.flashBulb', dur: 0.6 };
const GROW = { effect: 'emph.growShrink', dur: 0.5 };
/**
 * The order in which the parts of one item enter. A part with another name comes after these.
 */
const ITEM_PARTS = ['card', 'deco', 'number', 'icon', 'title', 'line', 'body', 'caption'];
const GROUND_PARTS = ['motif', 'panel', 'wash', 'frame', 'band', 'bg', 'background', 'margin', 'grid', 'texture'];

// biome-ignore format: reads as a list
type MotionClass = 'label' | 'heading' | 'rule' | 'sub' | 'statement' | 'verse' | 'ref' | 'decor' | 'path' | 'dot' | 'card' | 'number' | 'icon' | 'line' | 'text' | 'extra';

/**
 * A part without `item` is loose: it enters by its class in the slide's own sequence, not in the
 * run of an item.
 */
export interface MotionPart {
  cls: MotionClass;
  node: SceneNode;
  item?: number;
  /** "card", "title", "body" and so on, within its item. */
  sub?: string;
}

/**
 * Judges a shape by its share of the slide. On a 1000 by 500 scene, a 400 by 6 bar is a path (at
 * most 8 thick, at least 30 long) and a 20 by 20 square is a dot (at most 35). The path test goes
 * first, so a 32 by 6 dash is a path.
 */
function geometryClass({ kind, box: { w, h } }: SceneNode, scene: SlideScene): MotionClass | undefined {
  if (kind === 'line' || (Math.min(w, h) <= 0.016 * scene.height && Math.max(w, h) >= 0.03 * scene.width))
    return 'path';
  return Math.max(w, h) <= 0.035 * scene.width ? 'dot' : undefined;
}

/**
 * Undefined leaves the node still. The key must exist, which classifyMotionNode checks before
 * calling.
 */
function classOutsideItems(node: SceneNode, scene: SlideScene): MotionClass | undefined {
  const [first, second = ''] = node.key!.split('.');
  switch (first) {
    case 'chrome':
    case 'background':
    case 'layout':
    case 'items':
      return undefined;
    case 'heading':
      return second === 'rule' ? 'rule' : 'heading';
    case 'label':
      return 'label';
    case 'subheading':
      return 'sub';
    case 'statement':
      return second === 'main' ? 'statement' : 'text';
    case 'scripture':
      return second === 'body' ? 'verse' : 'ref';
    case 'decor': {
      // A decoration is ground by its name or by covering more than 30% of the slide, and then
      // gets no entrance.
      const isGround = GROUND_PARTS.includes(second) || node.box.w * node.box.h > 0.3 * scene.width * scene.height;
      if (isGround || node.kind === 'image' || node.kind === 'text') return undefined;
      return geometryClass(node, scene) === 'path' ? 'path' : 'decor';
    }
    default:
      return node.kind === 'text' || node.kind === 'icon' ? 'extra' : undefined;
  }
}

/** `headerItem` is what the keys count as an item, but is the slide's own label and number. */
export function classifyMotionNode(node: SceneNode, scene: SlideScene, headerItem?: number): MotionPart | undefined {
  if (!node.key || node.key.startsWith('!!') || node.role === 'background' || node.role === 'chrome') return undefined;
  const item = itemIndexOfKey(node.key);
  const sub = node.key.split('.')[2] ?? '';
  // Compared with null because 0 is a valid item index.
  if (item === null) {
    const cls = classOutsideItems(node, scene);
    return cls && { cls, node };
  }
  if (node.kind === 'image') return undefined;
  if (item !== headerItem)
    return {
      cls:
        ownEntry<MotionClass>({ card: 'card', deco: 'card', number: 'number', icon: 'icon', line: 'line' }, sub) ??
        'text',
      node,
      item,
      sub,
    };
  // The header item's parts are returned without `item`, which makes them loose. Names missing
  // here, such as "card", and a deco that is neither path nor dot stay still.
  const cls = ownEntry<MotionClass | undefined>(
    {
      title: 'label',
      number: 'number',
      line: 'path',
      deco: geometryClass(node, scene),
      body: 'text',
      caption: 'text',
      icon: 'icon',
    },
    sub,
  );
  return cls && { cls, node };
}

/**
 * The edges are excluded: in a 4 by 2 box at 0, 0, a centre at 2, 1 is held and one at 4, 1 is
 * not.
 */
const holdsCentre = ({ box }: SceneNode, inner: SceneNode): boolean => {
  const [x, y] = [inner.box.x + inner.box.w / 2 - box.x, inner.box.y + inner.box.h / 2 - box.y];
  return x > 0 && x < box.w && y > 0 && y < box.h;
};

function headerItemOf(scene: SlideScene, role: MotionRole): number | undefined {
  const keys = scene.nodes.map(({ key }) => key ?? '');
  const hasHeader =
    role === 'divider' || ((role === 'statement' || role === 'closing') && keys.includes('statement.main'));
  // Without item keys Math.min gives Infinity, which equals no item's index.
  return hasHeader ? Math.min(...keys.flatMap((key) => itemIndexOfKey(key) ?? [])) : undefined;
}

/**
 * Steps are pushed in playing order, and one that starts "with" joins the step pushed before it,
 * so moving a block changes what it is timed against. Cover and closing slides begin with their
 * ornaments; on other slides these come last.
 */
export function buildAutoSteps(
  scene: SlideScene,
  role: MotionRole,
  p: StyleMotionPreset,
  intensity: ActiveIntensity,
  buildMode: MotionSettings['buildMode'],
): MotionStep[] {
  const [lively, strong] = [intensity === 'lively', intensity !== 'subtle'];
  const card = lively ? LIVELY_CARD : p.card;
  // biome-ignore format: reads as a table
  const effects: Record<MotionClass, PresetEffect | null> = {
    label: p.label, sub: p.label, ref: p.label, heading: p.heading, rule: p.line, path: p.line, line: p.line, statement: p.statement,
    verse: p.verse, decor: p.decor, dot: p.decor, icon: p.icon, number: p.number, card, text: card, extra: card,
  };
  const header = headerItemOf(scene, role);
  // Parts whose effect is null in the preset are dropped here, which is why effects[cls] can be
  // read below without a check.
  const parts = scene.nodes
    .flatMap((node) => classifyMotionNode(node, scene, header) ?? [])
    .filter(({ cls }) => effects[cls]);
  // Ordered by the classes as given, then by their place in the scene.
  const loose = (...classes: MotionClass[]) =>
    classes.flatMap((cls) => parts.filter((part) => part.cls === cls && part.item === undefined));

  const steps: MotionStep[] = [];
  // The duration comes from the effect even if `choice` has one, and the intensity factor scales
  // both it and the delay.
  const add = (
    part: MotionPart,
    choice: Partial<EffectChoice> = {},
    { effect, variant, dur }: PresetEffect = effects[part.cls]!,
  ) => {
    const timed = (seconds: number) => roundTo(seconds * INTENSITY_DURATION_FACTORS[intensity], 3);
    const whole = present<EffectChoice>({
      effect,
      variant,
      start: 'after',
      build: 'whole',
      ...choice,
      dur: timed(dur),
      delay: timed(choice.delay ?? 0),
    });
    steps.push({ nodeKey: part.node.key!, source: 'auto', choice: whole });
  };
  // In seconds before scaling, capped at 1: with a stagger of 0.15, position 4 waits 0.6 and
  // position 8 waits 1, not 1.2.
  const staggered = (position: number, stagger: number) => Math.min(position * stagger, 1);
  const together = (run: MotionPart[], stagger: number, start: EffectStart = 'after') => {
    for (const [i, part] of run.entries()) add(part, { start: i ? 'with' : start, delay: staggered(i, stagger) });
  };
  const ornaments = (withPaths: boolean) => {
    const run = withPaths ? loose('decor', 'path', 'dot') : loose('decor', 'dot');
    if (run.length > MOST_ORNAMENTS) return;
    together(run, p.decorStagger);
    // Decor comes first in the run, so this test fails only when there is none. The flash is a
    // second step on a node that has already entered.
    if (p.symbolPulse && strong && run[0]?.cls === 'decor') add(run[0], {}, FLASH);
  };

  const opensOrCloses = role === 'cover' || role === 'closing';
  if (opensOrCloses && p.pathSeq) for (const part of loose('path').slice(0, MOST_ORNAMENTS)) add(part);
  // Paths that were drawn one by one just above must not enter again with the ornaments.
  if (opensOrCloses) ornaments(!p.pathSeq);
  for (const part of loose('number')) {
    add(part);
    if (role === 'divider' && strong) add(part, {}, FLASH);
  }
  const verse = loose('verse')[0]?.node;
  // These cards belong to items but enter with the verse, so the item loop below leaves them out.
  const behindVerse = parts.filter(
    ({ cls, node }) => verse && cls === 'card' && node.kind === 'rect' && holdsCentre(node, verse),
  );
  // Often the reference stands on the verse's card, too.
  const isOnCard = ({ node }: MotionPart) => behindVerse.some((card) => holdsCentre(card.node, node));
  const titles = loose('label', 'heading', 'rule', 'sub');
  const free = titles.filter((part) => !isOnCard(part));
  for (const part of free.filter(({ cls }) => cls === 'label')) add(part);
  // Headings precede rules here, so a rule follows 0.25 s into the heading's entrance, unless it
  // is the first and has nothing to wait for.
  for (const [i, part] of free.filter(({ cls }) => cls === 'heading' || cls === 'rule').entries())
    add(part, { start: i ? 'with' : 'after', delay: i && part.cls === 'rule' ? 0.25 : 0 });
  for (const part of free.filter(({ cls }) => cls === 'sub')) add(part);
  const gap = p.statement.gapPct ?? 12;
  // Only statement and closing slides build the text in pieces. Lively halves the gap between
  // letters but keeps at least 4: 12 becomes 6, and 6 becomes 4.
  for (const part of loose('statement')) {
    if (role !== 'statement' && role !== 'closing') add(part, {}, p.heading);
    else
      add(
        part,
        lively ? { build: 'letter', unitGapPct: Math.max(4, Math.round(gap / 2)) } : { build: 'word', unitGapPct: gap },
      );
  }
  // An empty card would wait for its words.
  together(behindVerse, p.card.stagger);
  for (const part of titles.filter(isOnCard)) add(part, { start: 'with' });
  const verses = loose('verse');
  // Pairs by position: the first verse takes the number of item 0, the second that of item 1. A
  // verse without one gets undefined.
  const verseNumbers = verses.map((_, at) => parts.find(({ cls, item }) => cls === 'number' && item === at));
  for (const [at, part] of verses.entries()) {
    const number = verseNumbers[at];
    // A number takes over this start and its verse then joins it, so the pair appears together.
    const start = at === 0 && behindVerse.length ? 'with' : 'after';
    if (number) add(number, { start });
    add(part, {
      start: number ? 'with' : start,
      build: part.node.kind === 'text' && part.node.lines.length > 1 ? 'para' : 'whole',
    });
  }
  for (const part of loose('ref')) add(part);

  // Appending the part's own name means indexOf always finds it: "title" ranks 4, an unlisted name
  // 8.
  const rank = ({ sub = '' }: MotionPart) => [...ITEM_PARTS, sub].indexOf(sub);
  for (const item of [...new Set(parts.flatMap((part) => part.item ?? []))].sort((a, b) => a - b)) {
    // Cards and numbers that entered with the verses would otherwise get a second entrance.
    const run = parts
      .filter((part) => part.item === item && !behindVerse.includes(part) && !verseNumbers.includes(part))
      .sort((a, b) => rank(a) - rank(b));
    // With click builds, one click brings in the whole item, since its other parts start with the
    // first.
    together(run, p.card.stagger, buildMode === 'click' ? 'click' : 'after');
    if (role !== 'apply' || !strong) continue;
    run.forEach((part, i) => {
      const isMark =
        part.cls === 'icon' ||
        (part.sub === 'deco' && Math.max(part.node.box.w, part.node.box.h) <= 0.08 * scene.width);
      // The delay is the part's own stagger plus its entrance, so it grows once it has arrived: at
      // position 2 with a stagger of 0.1 and a 0.5 s entrance, after 0.7 s before scaling.
      if (isMark) add(part, { start: 'with', delay: staggered(i, p.card.stagger) + effects[part.cls]!.dur }, GROW);
    });
  }
  together(loose('extra'), p.card.stagger);
  if (!opensOrCloses) ornaments(true);
  return steps;
}

export function autoStepsForSlide(
  scene: SlideScene,
  slide: MovingSlide,
  { styleId, intensity, buildMode }: DeckMotion,
  family: string | undefined,
): MotionStep[] {
  const preset = motionStyleFor(styleId, family);
  // Ruling out "none" also narrows the intensity to what buildAutoSteps accepts.
  return preset && intensity !== 'none'
    ? buildAutoSteps(scene, slideMotionRole(slide.layout, slide.intent), preset, intensity, buildMode)
    : [];
}
