// Word measures in twentieths of a point ("twips"), and writes colours as six hex digits.

const TWIPS_PER_PX = 15;
const TWO_CM = 1134;

export const PAGE = {
  size: { width: 11906, height: 16838 },
  margin: { top: TWO_CM, right: TWO_CM, bottom: TWO_CM, left: TWO_CM },
};
export const TEXT_WIDTH_PX = Math.floor((PAGE.size.width - 2 * TWO_CM) / TWIPS_PER_PX);

export const pixels = (length: string): number => Math.max(0, Number.parseFloat(length) || 0);
export const twips = (px: number): number => Math.round(px * TWIPS_PER_PX);

/** A computed colour as it shows on white paper; undefined for a transparent one. */
export function wordColor(color: string): string | undefined {
  const [red = 0, green = 0, blue = 0, alpha = 1] = color.match(/[\d.]+/g)?.map(Number) ?? [];
  if (!color.startsWith('rgb') || alpha === 0) return undefined;
  const onWhite = (value: number) => Math.round(value * alpha + 255 * (1 - alpha));
  return [red, green, blue].map((value) => onWhite(value).toString(16).padStart(2, '0')).join('');
}

export function shadingOf({ backgroundColor }: CSSStyleDeclaration) {
  const fill = wordColor(backgroundColor);
  return fill && fill !== 'ffffff' ? ({ type: 'clear', color: 'auto', fill } as const) : undefined;
}

// The nodes belong to a frame, so `instanceof` knows none of them.
export const isElement = (node: Node): node is HTMLElement => node.nodeType === Node.ELEMENT_NODE;
export const styleOf = (element: Element): CSSStyleDeclaration => getComputedStyle(element);
