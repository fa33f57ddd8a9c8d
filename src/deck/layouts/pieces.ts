import { SLATE } from '../scene/colors';
import { type Paint, type Place, stroke, toBox, veil } from '../scene/primitives';
import { type Fill, fitsBadly, type Shadow, type TextNode } from '../scene/sceneNode';
import { HEADING_BAND_HEIGHT } from '../scene/tokens';
import { ctr, edit, fixedLabel, type LayoutCanvas, mid, numeral } from './canvas';
import { splitEyebrowTitle } from './items';
import type { LayoutContext } from './layoutContext';
import type { TextStyle } from './textNode';

export const usesBoxContainer = (ctx: LayoutContext): boolean => ctx.theme.decor.container === 'box' && !ctx.face;
export const usesPaperCards = (ctx: LayoutContext): boolean => ctx.theme.decor.cardStyle === 'paper' && !ctx.overlay;
export const hasSquareNumbers = (ctx: LayoutContext): boolean => ctx.theme.style.numberShape === 'square';

export const numberBadgeShape = (ctx: LayoutContext, radius = 0.08): Paint => (hasSquareNumbers(ctx) ? { radius } : { shape: 'ellipse' });

export const softShadow = (ctx: LayoutContext): Shadow | undefined =>
  ctx.theme.elevation === 'soft' && !ctx.overlay && !ctx.face ? { blur: 8, offset: 2.5, opacity: 0.16, color: SLATE } : undefined;

export const tintFill = ({ theme, overlay }: LayoutContext, transparency: number, onPhoto: number): Fill =>
  overlay ? veil(theme.colors.overlay, onPhoto) : veil(theme.colors.primary, transparency);

const HEADING = { role: 'heading', bold: true, ...mid, ...edit } as const;

export function plainHeading(s: LayoutCanvas, text: string, style: Partial<TextStyle> = {}): TextNode | undefined {
  return s.text([s.B.x, s.B.y, s.B.w, HEADING_BAND_HEIGHT], text, { ...HEADING, step: 'h1', color: s.c.heading, maxLines: 2, ...style });
}

export function ruledHeading(s: LayoutCanvas, text: string): void {
  const heading = s.text([s.B.x, s.B.y, s.B.w, 0.55], text, { ...HEADING, step: 'h2', color: s.ink(s.c.primary), maxLines: 1 });
  if (heading) s.bar([s.B.x, s.B.y + 0.62, 0.9, 0.05]);
}

/** "첫째 · 목자의 공급" stands as a small line over a large one, if the large one fits. */
export function eyebrowHeading(s: LayoutCanvas, text: string): void {
  const { B, c } = s;
  const parts = splitEyebrowTitle(text);
  const style = { ...HEADING, step: 'h1', color: c.heading, maxLines: 1 } as const;
  const title = parts && s.probe([B.w, 0.61], parts.title, style);
  if (parts && title && !fitsBadly(title)) {
    s.text([B.x, B.y, B.w, 0.34], parts.eyebrow, { ...fixedLabel(17, c.primary), valign: 'bottom' });
    s.text([B.x, B.y + 0.34, B.w, 0.61], parts.title, style);
  } else plainHeading(s, text);
}

export function cardBackground(s: LayoutCanvas, place: Place): void {
  const { ctx, c } = s;
  const shadow = softShadow(ctx);
  if (usesPaperCards(ctx)) {
    s.rect(place, { role: 'container', radius: s.radius(0.05), fill: c.paper, line: stroke(c.border, 1), shadow });
    s.bar({ ...toBox(place), h: 0.07 });
  } else {
    const fill = shadow ? c.surface : tintFill(ctx, 91, 8);
    s.rect(place, { role: 'container', radius: s.radius(0.1), fill, line: stroke(c.primary, 1.1, ctx.overlay ? 18 : 45), shadow });
  }
}

/** The tinted panel around a statement. */
export function statementPanel(s: LayoutCanvas, place: Place, transparency = 90): void {
  const line = stroke(s.c.primary, 1.4, s.ctx.overlay ? 20 : 45);
  s.rect(place, { role: 'container', radius: s.ctx.theme.radius.card, fill: tintFill(s.ctx, transparency, 10), line });
}

export function addNumberBadge(s: LayoutCanvas, place: Place, number: number | string, pt: number): void {
  s.rect(place, { ...numberBadgeShape(s.ctx), fill: s.c.primary });
  s.text(place, String(number), { ...numeral(pt, s.c.onPrimary), ...ctr });
}
