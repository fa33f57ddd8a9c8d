import type { IconNode as IconDrawing } from 'lucide';
import { base64FromBytes } from '../../platform';
import { CORE_DRAWINGS, EXTRA_DRAWINGS } from './iconDrawings';

const DRAWINGS = new Map<string, IconDrawing>(Object.entries({ ...CORE_DRAWINGS, ...EXTRA_DRAWINGS }));

/** What an AI plan may choose from. */
export const CORE_SLIDE_ICONS: readonly string[] = Object.keys(CORE_DRAWINGS);
/** @public */
export const EXTRA_SLIDE_ICONS: readonly string[] = Object.keys(EXTRA_DRAWINGS);
export const SLIDE_ICON_NAMES: readonly string[] = [...DRAWINGS.keys()];

export const isSlideIconName = (value: unknown): value is string => typeof value === 'string' && DRAWINGS.has(value);

/** The item's own icon, else that of the slide's intent. An unknown own icon gives none. */
export function itemIcon(item: { icon?: string }, ctx: { defaultIcon?: string }): string | undefined {
  const name = item.icon ?? ctx.defaultIcon;
  return isSlideIconName(name) ? name : undefined;
}

/** The SVG elements of an icon, on a grid of 24; none for an unknown name. */
export const iconNodeData = (name: string): IconDrawing => DRAWINGS.get(name) ?? [];

const attributes = (values: object): string =>
  Object.entries(values)
    .map(([name, value]) => `${name}="${String(value).replaceAll('&', '&amp;').replaceAll('"', '&quot;')}"`)
    .join(' ');

export function iconSvgMarkup(name: string, color: string, strokeWidth = 2, size = 96): string {
  const frame = { xmlns: 'http://www.w3.org/2000/svg', viewBox: '0 0 24 24', width: size, height: size, fill: 'none' };
  const pen = {
    stroke: `#${color}`,
    'stroke-width': strokeWidth,
    'stroke-linecap': 'round',
    'stroke-linejoin': 'round',
  };
  const children = iconNodeData(name).map(([tag, values]) => `<${tag} ${attributes(values)}/>`);
  return `<svg ${attributes({ ...frame, ...pen })}>${children.join('')}</svg>`;
}

export const iconDataUri = (name: string, color: string, strokeWidth = 2): string =>
  `data:image/svg+xml;base64,${base64FromBytes(new TextEncoder().encode(iconSvgMarkup(name, color, strokeWidth)))}`;
