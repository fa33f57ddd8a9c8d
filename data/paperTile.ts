// Makes the hanji tile of the slides, the same at every run: node scripts/run.mjs data/paperTile.ts
import { writeFileSync } from 'node:fs';
import { deflateSync } from 'node:zlib';

const SIDE = 256;
/** The palette's entry for the bare background; lower is darker. */
const PLAIN = 8;

let seed = 20_240_512;
function random(): number {
  seed = (seed * 48_271) % 0x7fffffff;
  return seed / 0x7fffffff;
}
const between = (low: number, high: number) => low + random() * (high - low);

const tones = new Float64Array(SIDE * SIDE).fill(PLAIN);

/** Spreads over the four nearest pixels and wraps around the edges, so that the tile has no seam. */
function dab(x: number, y: number, amount: number): void {
  for (const column of [Math.floor(x), Math.floor(x) + 1])
    for (const row of [Math.floor(y), Math.floor(y) + 1])
      tones[(row & (SIDE - 1)) * SIDE + (column & (SIDE - 1))]! +=
        amount * (1 - Math.abs(x - column)) * (1 - Math.abs(y - row));
}

/** A gently bent strand that thins out at both ends. */
function fibre(length: number, tone: number): void {
  let [x, y, heading, bend] = [between(0, SIDE), between(0, SIDE), between(0, 2 * Math.PI), between(-0.03, 0.03)];
  for (let step = 0; step < length; step++) {
    dab(x, y, tone * Math.sin((Math.PI * step) / length));
    bend = 0.95 * bend + between(-0.02, 0.02);
    heading += bend;
    x += Math.cos(heading);
    y += Math.sin(heading);
  }
}

// The felt of short fibres, the long pale ones of the mulberry's bast, and a few darker shreds of its bark.
for (let i = 0; i < 1100; i++) fibre(between(8, 26), between(-1.3, 1.3));
for (let i = 0; i < 90; i++) fibre(between(40, 120), between(2, 5.5));
for (let i = 0; i < 70; i++) fibre(between(25, 80), -between(1.5, 3.5));
for (let i = 0; i < 14; i++) fibre(between(4, 10), -between(3, 6));

const indexAt = (at: number) => Math.max(0, Math.min(15, Math.round(tones[at]!)));
const scanlines = Array.from({ length: SIDE }, (_, row) => [
  0,
  ...Array.from(
    { length: SIDE / 2 },
    (_, pair) => indexAt(row * SIDE + 2 * pair) * 16 + indexAt(row * SIDE + 2 * pair + 1),
  ),
]);
const packed = deflateSync(Uint8Array.from(scanlines.flat()), { level: 9 }).toString('base64');

writeFileSync(
  'src/deck/compose/decor/paperTile.ts',
  `/** Written by data/paperTile.ts: the compressed rows of a PNG of 256 × 256 palette entries. */\nexport const PAPER_TILE =\n  '${packed}';\n`,
);
