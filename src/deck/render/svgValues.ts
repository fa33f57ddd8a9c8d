import { useId } from 'react';
import { colorChannels } from '../scene/colors';
import type { Point } from '../scene/sceneNode';

export const cssHexColor = (color: string): string => `#${color}`;

export const rgbaFromHex = (color: string, alpha: number): string =>
  `rgba(${colorChannels(color).join(', ')}, ${alpha})`;

/** Many slides stand in one page, so what a drawing refers to by id needs an id of its own. */
export const useSvgId = (prefix: string): string => prefix + useId().replace(/[^A-Za-z0-9]/g, '');

/** A triangle as long as it is wide, with its tip on `to`. */
export function arrowHeadPoints(from: Point, to: Point, lineWidth: number): string {
  const scale = Math.max(0.1, (lineWidth * 3) / 72) / (Math.hypot(to.x - from.x, to.y - from.y) || 1);
  const [dx, dy] = [(to.x - from.x) * scale, (to.y - from.y) * scale];
  return `${to.x},${to.y} ${to.x - dx - dy / 2},${to.y - dy + dx / 2} ${to.x - dx + dy / 2},${to.y - dy - dx / 2}`;
}
