// Effects made by hand, for where an effect's own timing yields nothing to play. A "px" is an inch of the slide.
import { ownEntry } from '../../model/fields';
import type { Box } from '../../scene/sceneNode';
import { shapeClip, splitClip, wipeInset } from './clipShapes';
import type { ColorTrack } from './colorTracks';

export const EASE_STANDARD = 'cubic-bezier(0.45, 0, 0.25, 1)';
export const EASE_OUT = 'cubic-bezier(0.22, 0.75, 0.3, 1)';

export interface EffectContext {
  slideW: number;
  slideH: number;
  bbox?: Box;
}

export interface EffectKeyframes {
  keyframes: Keyframe[];
  easing: string;
  /** The end state stays. */
  hold: boolean;
  clip: boolean;
  /** For the words, letters or lines of a text, which can't be moved one by one. */
  unit?: Keyframe[];
  colors?: ColorTrack[];
}

export const boxOf = ({ bbox, slideW, slideH }: EffectContext): Box => bbox ?? { x: 0, y: 0, w: slideW, h: slideH };

export const unitKeyframes = (cls: string): Keyframe[] | undefined =>
  cls === 'entr' || cls === 'exit'
    ? [{ fillOpacity: Number(cls === 'exit') }, { fillOpacity: Number(cls === 'entr') }]
    : undefined;

export function entranceKeyframes(
  name: string,
  variant: string | undefined,
  context: EffectContext,
): Omit<EffectKeyframes, 'hold'> {
  const from = variant?.toLowerCase() ?? '';
  const [x, y] = [
    Number(from.includes('right')) - Number(from.includes('left')),
    Number(from.includes('bottom')) - Number(from.includes('top')),
  ];
  const moving = (start: Keyframe, end: Keyframe) => ({ keyframes: [start, end], easing: EASE_OUT, clip: false });
  const rising = (inches: number) =>
    moving({ opacity: 0, translate: `0px ${inches}px` }, { opacity: 1, translate: '0px 0px' });
  const clipped = (at: (p: number) => string) => ({
    keyframes: [0, 1].map((p) => ({ clipPath: at(p) })),
    easing: 'linear',
    clip: true,
  });
  switch (name) {
    case 'wipe':
      return clipped((p) => wipeInset(x < 0 ? 'l' : x > 0 ? 'r' : y < 0 ? 'u' : 'd', 100 * (1 - p)));
    case 'fly': {
      const box = boxOf(context);
      const outside = (sign: number, start: number, size: number, slide: number) =>
        sign < 0 ? -(start + size) : sign * (slide - start);
      return moving(
        { translate: `${outside(x, box.x, box.w, context.slideW)}px ${outside(y, box.y, box.h, context.slideH)}px` },
        { translate: '0px 0px' },
      );
    }
    case 'ascend':
    case 'riseUp':
    case 'arcUp':
      return rising(0.55);
    case 'float':
    case 'glide':
      return rising(0.3);
    case 'descend':
      return rising(-0.55);
    case 'zoom':
    case 'fadedZoom':
      return moving(
        {
          opacity: 0,
          scale: ownEntry({ outslightly: 1.4, inslightly: 0.6 }, from) ?? (from.startsWith('out') ? 3 : 0),
        },
        { opacity: 1, scale: 1 },
      );
    case 'split':
      return clipped((p) =>
        splitClip(!from || from.startsWith('vertical') ? 'x' : 'y', from.endsWith('in') ? 'in' : 'out', p),
      );
    case 'circle':
    case 'diamond':
    case 'box':
    case 'plus':
      return clipped((p) => shapeClip(name, from === 'in' ? 'in' : 'out', p));
    default:
      return {
        keyframes: [{ opacity: 0 }, { opacity: 1 }],
        easing: name === 'appear' ? 'steps(1, jump-end)' : 'linear',
        clip: false,
      };
  }
}

const through = (property: string, ...values: (string | number)[]): Keyframe[] =>
  values.map((value) => ({ [property]: value }));
const filtered = (name: string, from: string | number, to: string | number) =>
  through('filter', `${name}(${from})`, `${name}(${to})`);

// biome-ignore format: reads as a table
const EMPHASES: [names: string, hold: boolean, keyframes: Keyframe[]][] = [
  ['flashBulb', false, [{ scale: 1, filter: 'brightness(1)' }, { scale: 1.08, filter: 'brightness(1.18)' }, { scale: 1, filter: 'brightness(1)' }]],
  ['growShrink', true, through('scale', 1, 1.5)],
  ['teeter', false, through('rotate', '0deg', '-6deg', '6deg', '-6deg', '6deg', '0deg')],
  ['spin', false, through('rotate', '0deg', '360deg')],
  ['flicker boldFlash', false, through('filter', 'brightness(1) hue-rotate(0deg)', 'brightness(1.3) hue-rotate(60deg)', 'brightness(1) hue-rotate(0deg)')],
  ['changeFillColor changeFontColor changeLineColor colorBlend complementaryColor complementaryColor2 contrastingColor growWithColor', true, filtered('hue-rotate', '0deg', '150deg')],
  ['darken', true, filtered('brightness', 1, 0.6)],
  ['lighten', true, filtered('brightness', 1, 1.4)],
  ['desaturate', true, filtered('saturate', 1, 0.15)],
  ['transparency', true, through('opacity', 1, 0.5)],
  ['blast verticalGrow', false, through('scale', 1, 1.15, 1)],
  ['wave shimmer', false, through('translate', '0px 0px', '0px -0.06px', '0px 0px', '0px 0.06px', '0px 0px')],
];

export function emphasisKeyframes(name: string): EffectKeyframes {
  const [, hold = false, keyframes = through('scale', 1, 1.05, 1)] =
    EMPHASES.find(([names]) => names.split(' ').includes(name)) ?? [];
  return { keyframes, hold, easing: EASE_STANDARD, clip: false };
}

export function effectKeyframes(
  effectId: string,
  variant: string | undefined,
  context: EffectContext,
): EffectKeyframes {
  const [cls = '', name = ''] = effectId.split('.');
  const unit = unitKeyframes(cls);
  if (!unit) return emphasisKeyframes(cls === 'emph' ? name : '');
  const { keyframes, ...entrance } = entranceKeyframes(name, variant, context);
  return { ...entrance, keyframes: cls === 'exit' ? keyframes.toReversed() : keyframes, hold: true, unit };
}
