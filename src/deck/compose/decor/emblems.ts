import { mixHex, WHITE } from '../../scene/colors';
import { pointOnCircle, squareAround, stroke, veil } from '../../scene/primitives';
import { glassPane } from './cardGlass';
import type { SymbolCanvas } from './symbolCanvas';

/** The template's own icon in a window, a seal or a halo. */
export function emblem(s: SymbolCanvas): void {
  const { accent, small, c } = s;
  const { a, cx, cy } = s.box;
  const own = s.place.theme.style.emblem;
  if (!own) return;
  const fill = s.place.onDeep ? mixHex(c.deep, c.deepAccent, 0.16) : s.point(0).soft;
  const d = a * (small ? 0.78 : 0.7);
  const icon = (y: number, side: number) => s.icon(squareAround(cx, y, side), own.icon, accent, { strokeWidth: small ? 1.6 : 1.4 });
  if (own.frame === 'window') {
    const [w, h, gap, foot] = [0.8 * d, 1.12 * d, 0.045 * a, small ? 0 : 0.08 * a];
    const [top, left, right, sill] = [cy - h / 2, cx - w / 2 - gap, cx + w / 2 + gap, cy + h / 2 + gap];
    s.arched([cx - w / 2, top, w, h], fill);
    s.arc([left, top - gap, w + 2 * gap, w + 2 * gap], [180, 360, 0.012], veil(accent, 30));
    for (const x of [left, right]) s.line([x, top + w / 2, x, sill], accent, 1);
    s.line([left - foot, sill, right + foot, sill], accent, 1);
    icon(top + 0.62 * w, 0.5 * w);
  } else if (own.frame === 'seal') {
    s.circle(cx, cy, 0.9 * d, { fill });
    s.circle(cx, cy, 1.08 * d, { line: stroke(accent, 1.5) });
    s.circle(cx, cy, 0.96 * d, { line: stroke(accent, 0.75, 35) });
    for (const side of [-1, 1]) s.rect(squareAround(cx + side * 0.54 * d, cy, 0.04 * a), { fill: accent, rotate: 45 });
    icon(cy, 0.46 * d);
  } else {
    s.circle(cx, cy, d, { fill });
    s.circle(cx, cy, 1.16 * d, { line: stroke(accent, 1, 45) });
    if (!small) s.arc(squareAround(cx, cy, 1.32 * d), [200, 340, 0.006], veil(accent, 55));
    if (!small) for (const angle of [150, 30, 260]) s.circle(...pointOnCircle(cx, cy, 0.58 * d, angle), 0.03 * a, { fill: veil(accent, 15) });
    icon(cy, 0.48 * d);
  }
}

type Tile = readonly [column: number, row: number, kind: 'soft' | 'solid' | 'disc' | 'ring', point: number, icon?: string];
const HEART: Tile = [0, 0, 'soft', 0, 'heart'];
const HAND: Tile = [1, 1, 'solid', 0, 'hand-heart'];
const SHIELD: Tile = [1, 2, 'soft', 2, 'shield-check'];
const TILES: Record<'full' | 'sparse' | 'least', Tile[]> = {
  full: [HEART, [1, 0, 'disc', 1], [0, 1, 'ring', 2], HAND, [2, 1, 'soft', 3, 'message-square-quote'], SHIELD, [2, 2, 'disc', 0]],
  sparse: [HEART, HAND, [2, 1, 'disc', 1], SHIELD],
  least: [HEART, HAND, [2, 2, 'disc', 1]],
};

/** Tiles in the colours of the sermon's points. */
export function blocks(s: SymbolCanvas): void {
  const { a, cx, cy } = s.box;
  const { style, elevation } = s.place.theme;
  const density = style.tune?.symbolDensity ? (s.small ? 'least' : 'sparse') : 'full';
  const [side, pitch] = [0.3 * a, 0.37 * a];
  const shadow = elevation && { blur: 14, offset: 3, opacity: 0.1, color: s.c.heading };
  // From edge to edge, since a line from the centres would show through glass.
  if (density !== 'least') s.line([cx - pitch + 0.43 * side, cy - pitch + 0.43 * side, cx, cy], s.c.border, 1.25, { dash: 'dash' });
  if (density === 'full') s.line([cx, cy, cx + pitch - side / 2, cy], s.c.border, 1.25, { dash: 'dash' });
  for (const [column, row, kind, point, icon] of TILES[density]) {
    const { soft, deep } = s.point(point);
    const square = (share: number) => squareAround(cx + (column - 1) * pitch, cy + (row - 1) * pitch, share * side);
    if (kind === 'soft') s.rect(square(1), { radius: 0.22 * side, ...(style.cardGlass ? glassPane(soft, style.cardGlass) : { fill: soft }) });
    if (kind === 'solid') s.rect(square(1), { radius: 0.22 * side, fill: deep, shadow });
    if (kind === 'disc') s.ellipse(square(0.7), { fill: veil(deep, 10) });
    if (kind === 'ring') s.arc(square(0.8), [0, 270, 0.16], deep);
    if (icon) s.icon(square(0.4), icon, kind === 'solid' ? WHITE : deep, { strokeWidth: 1.7 });
  }
}
