/*
 * Turns a compact table of PowerPoint effects into a catalogue with one entry for each variant of
 * each effect. The fragments of animation XML are put together when the module loads, so the
 * helpers and constants must stand above the table that uses them. On request, each row is then
 * expanded: its variants get their preset numbers, and their behaviours are wrapped into a
 * complete effect. The XML stays a template, with marks such as {{D}} and {{ID}} still to be
 * filled in.
 */
import {
  arrive,
  effectXml,
  filter,
  flicker,
  follow,
  HIDE,
  move,
  recolour,
  SHOW,
  scale,
  travel,
  turn,
} from './effectXml';
import { type EffectCatalog, type EffectClass, type MotionEffect, variantKey } from './lookup';

/** PowerPoint's numbers for the variants. Directions are sums of top 1, right 2, bottom 4 and left 8. */
// biome-ignore format: reads as a table
const SUBTYPES: Record<string, number> = {
  fromTop: 1, fromRight: 2, fromTopRight: 3, fromBottom: 4, fromBottomRight: 6, fromLeft: 8, fromTopLeft: 9, fromBottomLeft: 12,
  vertical: 5, horizontal: 10, in: 16, out: 32, verticalIn: 21, horizontalIn: 26, verticalOut: 37, horizontalOut: 42,
  outBottom: 36, inSlightly: 272, outSlightly: 288, inCenter: 528,
};

/**
 * One row of the table. The same presetID may occur in several classes, as 10 does for the
 * entrance and the exit fade, so it identifies an effect only together with its class.
 */
interface EffectFamily {
  /**
   * The part before the dot becomes the effect's class, which decides whether showing or hiding is
   * added.
   */
  id: `${EffectClass}.${string}`;
  presetID: number;
  /**
   * The default duration in milliseconds. Spans inside `plays` are measured against it, so
   * changing it means changing them too. At 0 the effect counts as not scalable.
   */
  ms: number;
  name: [korean: string, english: string];
  /** The behaviours, or those of each variant. An entrance's showing and an exit's hiding are added. */
  plays: string | Record<string, string>;
  /** When it is not the first. */
  usual?: string;
  /**
   * Used when SUBTYPES has no number for the variant, as with an effect that has no variants. Left
   * out, it is 0.
   */
  subtype?: number;
  /**
   * Reported as `repro`: "similar" when set, "same" otherwise.
   */
  similar?: true;
  flash?: true;
}

/**
 * Keeps the order of the list, which matters: without `usual`, the first variant is the default.
 */
const each = (variants: string[], play: (variant: string) => string) =>
  Object.fromEntries(variants.map((variant) => [variant, play(variant)]));
/**
 * The variant serves as both key and filter argument: filters('box', 'in', 'out') gives `in` with
 * box(in) and `out` with box(out).
 */
const filters = (name: string, ...variants: string[]) => each(variants, (variant) => filter(`${name}(${variant})`));
const FADE = filter('fade');
const SIDES = ['fromTop', 'fromRight', 'fromBottom', 'fromLeft'];
const DIRECTIONS = [
  'fromTop',
  'fromRight',
  'fromTopRight',
  'fromBottom',
  'fromBottomRight',
  'fromLeft',
  'fromTopLeft',
  'fromBottomLeft',
];
/**
 * The wipe direction that belongs to each side, for entrance and exit alike.
 */
const EDGES: Record<string, string> = { fromTop: 'up', fromRight: 'right', fromBottom: 'down', fromLeft: 'left' };
/**
 * Peek needs the reverse of the wipe's direction, because the shape moves while it is uncovered:
 * from the bottom it shifts upwards under wipe(up).
 */
const OPPOSITE_EDGES: Record<string, string> = {
  fromTop: 'down',
  fromRight: 'left',
  fromBottom: 'up',
  fromLeft: 'right',
};

/**
 * Positions are those of the shape's centre, so half a width beyond the edge puts it just out of
 * sight: a shape 0.2 wide starts at -0.1 or 1.1. A purely vertical direction keeps the shape's own
 * x.
 */
const outsideX = (from: string) =>
  from.includes('Left') ? '0-#ppt_w/2' : from.includes('Right') ? '1+#ppt_w/2' : '#ppt_x';
/**
 * The vertical counterpart. A corner such as "fromTopLeft" matches in both functions and so moves
 * diagonally.
 */
const outsideY = (from: string) =>
  from.includes('Top') ? '0-#ppt_h/2' : from.includes('Bottom') ? '1+#ppt_h/2' : '#ppt_y';
/**
 * Both axes are animated even for a straight flight, where one of them runs from the shape's place
 * to the same place.
 */
const FLY_IN = each(DIRECTIONS, (from) => arrive('ppt_x', outsideX(from)) + arrive('ppt_y', outsideY(from)));
/**
 * The variants keep their "from" names, but here they tell the side by which the shape leaves:
 * "fromBottom" ends below the slide.
 */
const FLY_OUT = each(
  DIRECTIONS,
  (to) => move('ppt_x', ['#ppt_x', outsideX(to)]) + move('ppt_y', ['#ppt_y', outsideY(to)]),
);

/**
 * Pairs the position with the size along the same axis. Meant for the four sides: a corner would
 * count as vertical.
 */
const axisOf = (side: string) =>
  /Top|Bottom/.test(side) ? (['ppt_y', 'ppt_h'] as const) : (['ppt_x', 'ppt_w'] as const);
/** From beside its place, by a share of its own size. */
const fromBeside = (side: string, share: string) => {
  // Top and left lie towards smaller coordinates, hence the minus. For "fromBottom" and "*1.125"
  // the start is #ppt_y+#ppt_h*1.125, and the end is #ppt_y.
  const [place, size] = axisOf(side);
  return arrive(place, `#${place}${/Top|Left/.test(side) ? '-' : '+'}#${size}${share}`);
};
/**
 * Zero is returned as a number, which is written as a float value; other factors become a formula
 * such as 0.67*#ppt_w.
 */
const sized = (size: string, factor: number) => (factor ? `${factor}*#${size}` : 0);
const growFrom = (factor: number) => arrive('ppt_w', sized('ppt_w', factor)) + arrive('ppt_h', sized('ppt_h', factor));
/**
 * The reverse of growFrom: starts at the shape's own size and ends at the factor.
 */
const growTo = (factor: number) =>
  move('ppt_w', ['#ppt_w', sized('ppt_w', factor)]) + move('ppt_h', ['#ppt_h', sized('ppt_h', factor)]);
/**
 * Each turn is relative to where the one before it ended, so the degrees must add up to 0 for the
 * shape to end upright. Teeter's 2, -4, 4, -4, 2 passes through 2, -2, 2, -2 and 0, and five turns
 * of 200 ms fill its 1000 ms.
 */
const rock = (degrees: number[], ms: number) => degrees.map((by, i) => turn(by, { at: i * ms, dur: ms })).join('');
/**
 * Speeds up over the first half and slows down over the second; the two shares may not exceed
 * 100000 together.
 */
const SMOOTH = { timing: 'accel="50000" decel="50000"' };

/**
 * One full turn whose radius shrinks with 1-$. At $ = 0 the formulas give x = 0 and y = 1, the
 * slide's lower left corner; at $ = 1 the added term vanishes and the shape stands in its own
 * place.
 */
const SPIRAL =
  growFrom(0) +
  follow('ppt_x', '#ppt_x+(cos(-2*pi*(1-$))*-#ppt_x-sin(-2*pi*(1-$))*(1-#ppt_y))*(1-$)') +
  follow('ppt_y', '#ppt_y+(sin(-2*pi*(1-$))*-#ppt_x+cos(-2*pi*(1-$))*(1-#ppt_y))*(1-$)');
/**
 * The names tell the direction of the zoom, so "out" starts at four times the size and shrinks.
 * For "outBottom" the centre starts at 1+2*#ppt_h: at fourfold height, half the shape is 2*#ppt_h,
 * so its top edge just touches the slide's bottom.
 */
const ZOOM_IN = {
  in: growFrom(0),
  out: growFrom(4),
  outBottom: growFrom(4) + arrive('ppt_x', 0.5) + arrive('ppt_y', '1+2*#ppt_h'),
  inSlightly: growFrom(0.67),
  outSlightly: growFrom(1.33),
  inCenter: growFrom(0) + arrive('ppt_x', 0.5) + arrive('ppt_y', 0.5),
};
/**
 * As an exit, "in" grows to four times the size and "out" shrinks to nothing. "in" stands first,
 * which is why the table names "out" as the usual variant.
 */
const ZOOM_OUT = {
  in: growTo(4),
  out: growTo(0),
  outBottom: growTo(0) + move('ppt_y', ['#ppt_y', '1+#ppt_h/2']),
  inSlightly: growTo(1.33),
  outSlightly: growTo(0.67),
  inCenter: growTo(4) + move('ppt_x', ['#ppt_x', 0.5]) + move('ppt_y', ['#ppt_y', 0.5]),
};
/**
 * Overshoots by 0.03 of the slide's height during the first 900 ms and sinks back in the last 100.
 * The second move must begin where the first one ends, or the shape would jump.
 */
const RISE_UP =
  FADE +
  move('ppt_y', ['#ppt_y+1', '#ppt_y-.03'], { dur: 900, timing: 'decel="100000"' }) +
  arrive('ppt_y', '#ppt_y-.03', { at: 900, dur: 100, timing: 'accel="100000"' });
/**
 * Slides in from the left for 600 ms, then leans to -1 and straightens up again within the
 * remaining 400, reaching the full slant halfway through.
 */
const ZIP = arrive('ppt_x', '0-#ppt_w/2', { dur: 600 }) + move('xshear', [0, -1, 0], { at: 600, dur: 400 });

// biome-ignore format: reads as a table
const FAMILIES: EffectFamily[] = [
  { id: 'entr.custom', presetID: 0, ms: 0, name: ['사용자 지정', 'Custom'], plays: '' },
  { id: 'entr.appear', presetID: 1, ms: 0, name: ['나타내기', 'Appear'], plays: '' },
  { id: 'entr.fly', presetID: 2, ms: 500, name: ['날아오기', 'Fly In'], plays: FLY_IN, usual: 'fromBottom', similar: true },
  { id: 'entr.blinds', presetID: 3, ms: 500, name: ['블라인드', 'Blinds'], plays: filters('blinds', 'vertical', 'horizontal'), usual: 'horizontal' },
  { id: 'entr.box', presetID: 4, ms: 2000, name: ['상자', 'Box'], plays: filters('box', 'in', 'out') },
  { id: 'entr.checkerboard', presetID: 5, ms: 500, name: ['바둑판 무늬', 'Checkerboard'], plays: { vertical: filter('checkerboard(down)'), horizontal: filter('checkerboard(across)') }, usual: 'horizontal', similar: true },
  { id: 'entr.circle', presetID: 6, ms: 2000, name: ['원', 'Circle'], plays: filters('circle', 'in', 'out') },
  { id: 'entr.crawl', presetID: 7, ms: 5000, name: ['기어들기', 'Crawl In'], plays: FLY_IN, usual: 'fromBottom', similar: true },
  { id: 'entr.diamond', presetID: 8, ms: 2000, name: ['다이아몬드', 'Diamond'], plays: filters('diamond', 'in', 'out') },
  { id: 'entr.dissolve', presetID: 9, ms: 500, name: ['디졸브', 'Dissolve In'], plays: filter('dissolve'), similar: true },
  { id: 'entr.fade', presetID: 10, ms: 500, name: ['밝기 변화', 'Fade'], plays: FADE },
  { id: 'entr.flashOnce', presetID: 11, ms: 1000, name: ['한 번 깜박이기', 'Flash Once'], plays: HIDE, flash: true },
  { id: 'entr.peek', presetID: 12, ms: 500, name: ['엿보기', 'Peek In'], plays: each(SIDES, (side) => fromBeside(side, '*1.125') + filter(`wipe(${OPPOSITE_EDGES[side]})`)), usual: 'fromBottom', similar: true },
  { id: 'entr.plus', presetID: 13, ms: 2000, name: ['더하기', 'Plus'], plays: filters('plus', 'in', 'out') },
  { id: 'entr.randomBars', presetID: 14, ms: 500, name: ['임의 막대', 'Random Bars'], plays: filters('randombar', 'vertical', 'horizontal'), usual: 'horizontal', similar: true },
  { id: 'entr.spiral', presetID: 15, ms: 1000, name: ['나선형 회전', 'Spiral In'], plays: SPIRAL, similar: true },
  { id: 'entr.split', presetID: 16, ms: 500, name: ['나누기', 'Split'], plays: { verticalIn: filter('barn(inVertical)'), horizontalIn: filter('barn(inHorizontal)'), verticalOut: filter('barn(outVertical)'), horizontalOut: filter('barn(outHorizontal)') } },
  { id: 'entr.stretch', presetID: 17, ms: 500, name: ['늘이기', 'Stretch'], plays: { ...each(SIDES, (side) => fromBeside(side, '/2') + arrive(axisOf(side)[1], 0)), horizontal: arrive('ppt_w', 0) }, usual: 'horizontal', similar: true },
  { id: 'entr.strips', presetID: 18, ms: 500, name: ['줄무늬', 'Strips'], plays: { fromTopRight: filter('strips(upRight)'), fromBottomRight: filter('strips(downRight)'), fromTopLeft: filter('strips(upLeft)'), fromBottomLeft: filter('strips(downLeft)') }, usual: 'fromBottomLeft' },
  { id: 'entr.swivel', presetID: 19, ms: 5000, name: ['회전', 'Swivel'], plays: { vertical: follow('ppt_h', '#ppt_h*sin(2.5*pi*$)'), horizontal: follow('ppt_w', '#ppt_w*sin(2.5*pi*$)') }, usual: 'horizontal', similar: true },
  { id: 'entr.wedge', presetID: 20, ms: 2000, name: ['쐐기', 'Wedge'], plays: filter('wedge') },
  { id: 'entr.wheel', presetID: 21, ms: 2000, name: ['휠', 'Wheel'], plays: filter('wheel(1)'), subtype: 1 },
  { id: 'entr.wipe', presetID: 22, ms: 500, name: ['닦아내기', 'Wipe'], plays: each(SIDES, (side) => filter(`wipe(${EDGES[side]})`)), usual: 'fromBottom' },
  { id: 'entr.zoom', presetID: 23, ms: 500, name: ['기본 확대/축소', 'Basic Zoom'], plays: ZOOM_IN, similar: true },
  { id: 'entr.zip', presetID: 34, ms: 1000, name: ['휙 들어오기', 'Zip'], plays: ZIP, similar: true },
  { id: 'entr.riseUp', presetID: 37, ms: 1000, name: ['떠오르기', 'Rise Up'], plays: RISE_UP },
  { id: 'entr.ascend', presetID: 42, ms: 1000, name: ['올라오기', 'Float Up'], plays: FADE + arrive('ppt_y', '#ppt_y+.1') },
  { id: 'entr.fadedZoom', presetID: 53, ms: 500, name: ['확대/축소', 'Zoom'], plays: { in: growFrom(0) + FADE } },

  { id: 'emph.growShrink', presetID: 6, ms: 2000, name: ['크게/작게', 'Grow/Shrink'], plays: scale(150) },
  { id: 'emph.spin', presetID: 8, ms: 2000, name: ['회전', 'Spin'], plays: turn(360) },
  { id: 'emph.darken', presetID: 24, ms: 500, name: ['어둡게 만들기', 'Darken'], plays: recolour(-12.549, -25.098), similar: true },
  { id: 'emph.flashBulb', presetID: 26, ms: 500, name: ['펄스', 'Pulse'], plays: flicker() + scale(105, { dur: 250, timing: 'autoRev="1"' }) },
  { id: 'emph.teeter', presetID: 32, ms: 1000, name: ['흔들기', 'Teeter'], plays: rock([2, -4, 4, -4, 2], 200) },
  { id: 'emph.wave', presetID: 34, ms: 500, name: ['물결', 'Wave'], plays: travel('L 0 -0.04', { dur: 250, timing: `${SMOOTH.timing} autoRev="1"` }) + rock([4, -4, -4, 4], 125), similar: true },

  { id: 'exit.appear', presetID: 1, ms: 0, name: ['사라지기', 'Disappear'], plays: '' },
  { id: 'exit.fly', presetID: 2, ms: 500, name: ['날아가기', 'Fly Out'], plays: FLY_OUT, usual: 'fromBottom', similar: true },
  { id: 'exit.dissolve', presetID: 9, ms: 500, name: ['디졸브', 'Dissolve Out'], plays: filter('dissolve', 'out'), similar: true },
  { id: 'exit.fade', presetID: 10, ms: 500, name: ['밝기 변화', 'Fade'], plays: filter('fade', 'out') },
  { id: 'exit.wipe', presetID: 22, ms: 500, name: ['닦아내기', 'Wipe'], plays: each(SIDES, (side) => filter(`wipe(${EDGES[side]})`, 'out')), usual: 'fromBottom' },
  { id: 'exit.zoom', presetID: 23, ms: 500, name: ['기본 확대/축소', 'Basic Zoom'], plays: ZOOM_OUT, usual: 'out', similar: true },

  { id: 'path.left', presetID: 35, ms: 2000, name: ['왼쪽으로', 'Left'], plays: travel('L -0.25 0', SMOOTH) },
  { id: 'path.arcDown', presetID: 37, ms: 2000, name: ['아래쪽 원호', 'Arc Down'], plays: travel('C 0.06 0.09 0.19 0.09 0.25 0', SMOOTH) },
  { id: 'path.zigzag', presetID: 38, ms: 2000, name: ['지그재그', 'Zigzag'], plays: travel('L 0.04 0.1 L 0.08 0 L 0.125 0.1 L 0.17 0 L 0.21 0.1 L 0.25 0', SMOOTH) },
  { id: 'path.down', presetID: 42, ms: 2000, name: ['아래로', 'Down'], plays: travel('L 0 0.25', SMOOTH) },
  { id: 'path.right', presetID: 63, ms: 2000, name: ['오른쪽으로', 'Right'], plays: travel('L 0.25 0', SMOOTH) },
  { id: 'path.up', presetID: 64, ms: 2000, name: ['위로', 'Up'], plays: travel('L 0 -0.25', SMOOTH) },
];

/**
 * Makes one catalogue entry per variant. The box effect, for example, yields "in" with subtype 16
 * as its default and "out" with subtype 32.
 */
function expand({
  id,
  presetID,
  ms,
  name: [ko, en],
  plays,
  usual,
  subtype = 0,
  similar,
  flash,
}: EffectFamily): MotionEffect[] {
  const cls = id.split('.')[0] as EffectClass;
  // A plain string counts as a single variant with an empty name, which is then left out of the
  // entry.
  return Object.entries(typeof plays === 'string' ? { '': plays } : plays).map(([variant, behaviours], i) => {
    // Shared by the entry and its XML, so that both carry the same numbers.
    const preset = { cls, presetID, presetSubtype: SUBTYPES[variant] ?? subtype };
    // The order inside the XML matters: an entrance first makes the shape visible, then plays. An
    // exit plays first and hides the shape 1 ms before its end. Motion paths get neither, and
    // cannot be split by word or letter.
    return {
      key: variantKey(id, variant),
      id,
      ...(variant && { variant }),
      ...preset,
      isDefaultVariant: usual ? variant === usual : !i,
      defaultDur: ms,
      scalable: ms > 0,
      text: { word: cls !== 'path', letter: cls !== 'path' },
      name: { ko, en },
      flags: flash ? { flash } : {},
      repro: similar ? 'similar' : 'same',
      xml: effectXml(preset, (cls === 'entr' ? SHOW : '') + behaviours + (cls === 'exit' ? HIDE : '')),
    };
  });
}

/**
 * Expands the table anew on each call, so callers get separate entries.
 */
export const expandEffectFamilies = (): EffectCatalog => ({ effects: FAMILIES.flatMap(expand) });
