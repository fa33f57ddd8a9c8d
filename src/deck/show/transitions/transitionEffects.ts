import { clampedIf, oneOf, ownEntry } from '../../model/fields';
import { MAX_EFFECT_SECONDS, MIN_EFFECT_SECONDS, type TransitionChoice } from '../../model/motionRecord';
import {
  type FilterSpec,
  filterClipPolygon,
  isMaskSupported,
  polygonOnGrid,
  shapeClip,
  splitClip,
  times,
  wipeInset,
  wipeMask,
} from '../../motion/play/clipShapes';
import { EASE_OUT, EASE_STANDARD } from '../../motion/play/keyframes';
import { secondsToMs } from '../../motion/schedule';
import { threeDTransition } from './threeD';
import {
  directionOf,
  type GlKind,
  type GlTransitionSpec,
  type LayerEffect,
  type LayerMoves,
  type TransitionPlan,
} from './transitionPlan';

export const TRANSITION_SPEED_MS = { slow: 1000, med: 700, fast: 500 };

const plays = (keyframes: Keyframe[], easing = 'linear', span?: LayerEffect['span']): LayerEffect => ({
  build: () => keyframes,
  easing,
  span,
});
const fadeIn = (span?: LayerEffect['span']) => plays([{ opacity: 0 }, { opacity: 1 }], 'linear', span);
const revealed = (frameAt: (p: number) => Keyframe, steps = 1): LayerMoves => ({
  incoming: plays(times(steps + 1, (k) => frameAt(k / steps))),
});
const THROUGH_BLACK = {
  outgoing: plays([{ opacity: 1 }, { opacity: 0 }], 'linear', [0, 0.5]),
  incoming: fadeIn([0.5, 1]),
};

export function transitionFilterShape(id: string, variant = ''): FilterSpec | undefined {
  const axis = variant === 'vert' ? 'vertical' : 'horizontal';
  const filters: Record<string, FilterSpec> = {
    blinds: { name: id, arg: axis },
    comb: { name: id, arg: axis },
    randomBar: { name: 'randombar', arg: axis },
    checker: { name: 'checkerboard', arg: variant === 'vert' ? 'down' : 'across' },
    dissolve: { name: id, arg: '' },
    wedge: { name: id, arg: '' },
    strips: { name: id, arg: ownEntry({ ru: 'upRight', ld: 'downLeft', rd: 'downRight' }, variant) ?? 'upLeft' },
    wheel: { name: id, arg: variant },
    wheelReverse: { name: 'wheel', arg: variant },
  };
  return ownEntry(filters, id);
}

// biome-ignore format: reads as a table
const GL_KINDS: Record<string, GlKind> = {
  'p15.fallOver': 'fallOver', 'p15.drape': 'drape', 'p15.curtains': 'curtains', 'p15.wind': 'wind', 'p15.prestige': 'prestige',
  'p15.fracture': 'fracture', 'p15.crush': 'crush', 'p15.peelOff': 'peel', 'p15.pageCurlSingle': 'curlSingle',
  'p15.pageCurlDouble': 'curlDouble', 'p15.airplane': 'airplane', 'p15.origami': 'origami',
  vortex: 'vortex', ripple: 'ripple', glitter: 'glitter', honeycomb: 'honeycomb', shred: 'shredStrips',
};

export function glTransitionSpec(id: string, variant = ''): GlTransitionSpec | undefined {
  const [first = '', second] = variant.split('.');
  const kind = id === 'shred' && first === 'rectangle' ? 'shredRects' : ownEntry(GL_KINDS, id);
  const shape = ownEntry({ ripple: first || 'center', glitter: second || 'diamond', shred: second || 'in' }, id) ?? '';
  return (
    kind && {
      kind,
      dir: oneOf(first, [...'lrud']) ?? (id === 'glitter' ? 'r' : 'l'),
      invX: variant.includes('invX'),
      shape,
    }
  );
}

function flatTransition(id: string, variant = ''): LayerMoves | undefined {
  const { x, y } = directionOf(variant.replace('thruBlk.', ''));
  const at = (share: number) => ({ translate: `${100 * x * share}% ${100 * y * share}%` });
  const leaving = (easing: string, span?: LayerEffect['span']) => plays([at(0), at(1)], easing, span);
  const arriving = (easing: string) => plays([at(-1), at(0)], easing);
  const isThroughBlack = variant.startsWith('thruBlk');
  switch (id) {
    case 'cut':
      return isThroughBlack ? { ...THROUGH_BLACK, durMs: 240 } : { durMs: 0 };
    case 'fade':
      return isThroughBlack ? THROUGH_BLACK : undefined;
    case 'push':
      return { outgoing: leaving(EASE_OUT), incoming: arriving(EASE_OUT) };
    case 'pan':
      return { outgoing: leaving(EASE_STANDARD), incoming: arriving(EASE_STANDARD) };
    case 'cover':
      return { incoming: arriving(EASE_OUT) };
    case 'pull':
      return { outgoing: leaving(EASE_OUT), incomingOnTop: false };
    case 'reveal':
      return {
        incomingOnTop: false,
        ...(isThroughBlack
          ? { outgoing: leaving(EASE_STANDARD, [0, 0.55]), incoming: fadeIn([0.55, 1]) }
          : { outgoing: leaving(EASE_STANDARD) }),
      };
    case 'wipe': {
      const side = x < 0 ? 'r' : x > 0 ? 'l' : y < 0 ? 'd' : 'u';
      return revealed((p) => (isMaskSupported() ? wipeMask(side, p) : { clipPath: wipeInset(side, 100 * (1 - p)) }));
    }
    case 'split':
      return revealed((p) => ({
        clipPath: splitClip(variant.startsWith('vert') ? 'y' : 'x', variant.endsWith('in') ? 'in' : 'out', p),
      }));
    case 'zoom':
      return revealed((p) => ({ clipPath: shapeClip('box', variant === 'in' ? 'in' : 'out', p) }));
    case 'circle':
    case 'diamond':
    case 'plus':
      return revealed((p) => ({ clipPath: shapeClip(id, 'out', p) }));
    case 'newsflash':
      return {
        incoming: plays(
          [
            { opacity: 0, scale: 0, rotate: '-720deg' },
            { opacity: 1, scale: 1, rotate: '0deg' },
          ],
          EASE_STANDARD,
        ),
      };
    case 'flash':
      return {
        outgoing: plays([{ filter: 'brightness(1)' }, { filter: 'brightness(5)' }], EASE_STANDARD, [0, 0.45]),
        incoming: plays(
          [
            { opacity: 0, filter: 'brightness(4)' },
            { opacity: 1, filter: 'brightness(1)' },
          ],
          'linear',
          [0.4, 1],
        ),
      };
    default: {
      const filter = transitionFilterShape(id, variant);
      const grid = id === 'wheelReverse' ? { x: 16, y: 0, w: -16, h: 9 } : { x: 0, y: 0, w: 16, h: 9 };
      return (
        filter && revealed((p) => ({ clipPath: polygonOnGrid(filterClipPolygon(filter, p, grid)!, 'nonzero') }), 16)
      );
    }
  }
}

/** A transition that we don't know fades. */
export function buildTransitionEffect(
  choice: TransitionChoice | null | undefined,
  { reduceMotion = false } = {},
): TransitionPlan {
  if (!choice || choice.id === 'none') return { durMs: 0, incomingOnTop: true };
  if (reduceMotion) return { durMs: 200, incoming: fadeIn(), incomingOnTop: true };
  const { id, variant, spd = 'med' } = choice;
  const seconds = clampedIf(choice.dur, MIN_EFFECT_SECONDS, MAX_EFFECT_SECONDS);
  const moves = flatTransition(id, variant) ??
    threeDTransition(id, variant) ?? { incoming: fadeIn(), morph: id === 'morph', gl: glTransitionSpec(id, variant) };
  return { durMs: seconds ? secondsToMs(seconds) : TRANSITION_SPEED_MS[spd], incomingOnTop: true, ...moves };
}
