export type TooltipSide = 'top' | 'bottom' | 'left' | 'right';

/** The least distance to the window's edges, and the distance between a control and its bubble. */
const TOOLTIP_VIEWPORT_MARGIN = 8;
const TOOLTIP_GAP = 12;

const inWindow = (start: number, length: number, windowLength: number) =>
  Math.max(TOOLTIP_VIEWPORT_MARGIN, Math.min(start, windowLength - length - TOOLTIP_VIEWPORT_MARGIN));

/** Puts a bubble on the side of its control that has room for it, in window coordinates. */
export function placeTooltip(
  anchor: Pick<DOMRect, 'top' | 'bottom' | 'left' | 'right'>,
  width: number,
  height: number,
  preferred: TooltipSide,
): { top: number; left: number; pos: TooltipSide } {
  const around = TOOLTIP_GAP + TOOLTIP_VIEWPORT_MARGIN;
  const room = {
    top: anchor.top - around,
    bottom: innerHeight - anchor.bottom - around,
    left: anchor.left - around,
    right: innerWidth - anchor.right - around,
  };
  const need = { top: height, bottom: height, left: width, right: width };
  const sides: TooltipSide[] = [preferred, preferred === 'top' ? 'bottom' : 'top', 'right', 'left'];
  const pos =
    sides.find((side) => room[side] >= need[side]) ??
    sides.reduce((best, side) => (room[side] > room[best] ? side : best));

  const centred = { left: (anchor.left + anchor.right - width) / 2, top: (anchor.top + anchor.bottom - height) / 2 };
  const start = {
    top: { ...centred, top: anchor.top - TOOLTIP_GAP - height },
    bottom: { ...centred, top: anchor.bottom + TOOLTIP_GAP },
    left: { ...centred, left: anchor.left - TOOLTIP_GAP - width },
    right: { ...centred, left: anchor.right + TOOLTIP_GAP },
  }[pos];
  return { top: inWindow(start.top, height, innerHeight), left: inWindow(start.left, width, innerWidth), pos };
}
