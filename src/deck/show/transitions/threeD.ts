import { clamp } from '../../model/fields';
import { times } from '../../motion/play/clipShapes';
import { EASE_STANDARD } from '../../motion/play/keyframes';
import { directionOf, type LayerEffect, type LayerMoves } from './transitionPlan';

type Pose = (p: number, w: number, h: number) => [transform: string, opacity?: number];

const effect = (pose: Pose, transformOrigin = '50% 50%'): LayerEffect => ({
  build: (w, h) => times(21, (k) => pose(k / 20, w, h)).map(([transform, opacity = 1]) => ({ transform, opacity })),
  easing: EASE_STANDARD,
  style: { backfaceVisibility: 'hidden', transformOrigin },
});
const both = (outgoing: Pose, incoming: Pose, origin?: string): LayerMoves => ({
  outgoing: effect(outgoing, origin),
  incoming: effect(incoming, origin),
});
const seenFrom = (distance: number, x = 0, z = 0) => `perspective(${distance}px) translate3d(${x}px, 0px, ${z}px)`;

/** The two slides are faces of a box that turns. */
function prism(variant: string): LayerMoves {
  const { x, y } = directionOf(variant.split('.')[0]);
  const sign = variant.includes('isInverted') ? -1 : 1;
  const face =
    (quarters: (p: number) => number): Pose =>
    (p, w, h) => {
      const depth = variant.includes('isContent') ? 0 : (sign * (x ? w : h)) / 2;
      const angle = 90 * sign * (x || y) * quarters(p);
      return [
        `${seenFrom(2.2 * Math.max(w, h), 0, -depth)} ${x ? `rotateY(${angle}deg)` : `rotateX(${-angle}deg)`} translateZ(${depth}px)`,
      ];
    };
  return both(
    face((p) => p),
    face((p) => p - 1),
  );
}

function leaves(isDoor: boolean, vertical: boolean): LayerMoves {
  const facets = [-1, 1].map((side) => {
    const [hinge, turn] = [`${50 + 50 * side}%`, (isDoor === vertical ? side : -side) * (isDoor ? 100 : 95)];
    const [before, after] = side < 0 ? ['0%', '50%'] : ['50%', '0%'];
    const pose: Pose = (p, w, h) => [
      `${seenFrom(1.8 * Math.max(w, h))} rotate${vertical ? 'Y' : 'X'}(${turn * p}deg)`,
      isDoor ? 1 : clamp((1 - p) / 0.45),
    ];
    return {
      clip: vertical ? `inset(0% ${after} 0% ${before})` : `inset(${before} 0% ${after} 0%)`,
      fx: effect(pose, !isDoor ? undefined : vertical ? `${hinge} 50%` : `50% ${hinge}`),
    };
  });
  return { facets, incomingOnTop: false };
}

export function threeDTransition(id: string, variant = ''): LayerMoves | undefined {
  const n = directionOf(variant.split('.')[0]).x || -1;
  const s = variant.startsWith('out') ? -1 : 1;
  const arc = (p: number) => Math.sin(Math.PI * p);
  switch (id) {
    case 'prism':
      return prism(variant);
    case 'gallery':
    case 'conveyor': {
      const angle = n * (id === 'gallery' ? 38 : 55);
      const away = (x: number, degrees: number, far: number, w: number) =>
        `${seenFrom(1.6 * w, x * w * far, -0.35 * w * far)} rotateY(${degrees * far}deg) scale(${1 - 0.15 * far})`;
      return both(
        (p, w) => [away(0.62 * n, -angle, p, w), 1 - 0.55 * p * p],
        (p, w) => [away(-0.9 * n, angle, 1 - p, w), 0.4 + 0.6 * p],
      );
    }
    case 'flip':
      return {
        ...both(
          (p, w) => [`${seenFrom(1.8 * w)} rotateY(${180 * n * p}deg)`],
          (p, w) => [`${seenFrom(1.8 * w)} rotateY(${180 * n * (p - 1)}deg)`],
        ),
        incomingOnTop: false,
      };
    case 'switch':
      return both(
        (p, w) => [
          `${seenFrom(1.8 * w, n * w * (0.55 * arc(p) + 0.1 * p), -0.5 * w * arc(p))} rotateY(${-20 * n * arc(p)}deg)`,
          1 - 0.9 * p,
        ],
        (p, w) => [
          `${seenFrom(1.8 * w, -n * w * (0.55 * arc(p) + 0.1 * (1 - p)), 0.25 * w * arc(p))} rotateY(${20 * n * arc(p)}deg)`,
          0.1 + 0.9 * p,
        ],
      );
    case 'flythrough': {
      const bounce = (p: number) => (p > 0.5 && variant.includes('hasBounce') ? 1 + 0.06 * arc(p) : 1);
      const moves = both(
        (p, w) => [seenFrom(1.2 * w, 0, 0.9 * s * w * p), clamp(1 - 1.6 * p)],
        (p, w) => [`${seenFrom(1.2 * w, 0, 0.9 * s * w * (p - 1))} scale(${bounce(p)})`, clamp(1.6 * p)],
      );
      return { ...moves, incomingOnTop: s > 0 };
    }
    case 'warp': {
      const warped = (far: number, w: number) =>
        `${seenFrom(1.4 * w, 0, 0.7 * s * w * far)} rotateZ(${6 * s * far}deg)`;
      return both(
        (p, w) => [warped(p, w), 1 - p],
        (p, w) => [warped(p - 1, w), p],
      );
    }
    case 'ferris':
      return both(
        (p) => [`rotate(${55 * n * p}deg)`, 1 - 0.7 * p],
        (p) => [`rotate(${55 * n * (p - 1)}deg)`, 0.3 + 0.7 * p],
        '50% 260%',
      );
    case 'doors':
    case 'window':
      return leaves(id === 'doors', variant !== 'horz');
    default:
      return undefined;
  }
}
