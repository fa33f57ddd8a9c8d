/** The share of a row of RGBA pixels that differs from its own ground. */
export function rowInkRatio(row: Uint8ClampedArray, width: number): number {
  const samples: number[] = [];
  const counts = new Map<number, number>();
  const channel = (x: number, index: number) => row[x * 4 + index] ?? 0;
  for (let x = Math.floor(width * 0.04); x < Math.ceil(width * 0.96); x += 2) {
    if (!channel(x, 3)) continue;
    const colour = ((channel(x, 0) >> 4) << 8) | ((channel(x, 1) >> 4) << 4) | (channel(x, 2) >> 4);
    counts.set(colour, (counts.get(colour) ?? 0) + 1);
    samples.push(x);
  }
  const [ground] = [...counts].reduce((most, entry) => (entry[1] > most[1] ? entry : most), [0, 0]);
  const distance = (x: number, index: number) => Math.abs(channel(x, index) - ((ground >> (8 - 4 * index)) & 15) * 17);
  const ink = samples.filter((x) => distance(x, 0) + distance(x, 1) + distance(x, 2) > 72);
  return samples.length ? ink.length / samples.length : 0;
}

/** An almost empty row as late on the page as can be; the page's end where there is none. */
export function findPageBreakRow(inkOfRow: (row: number) => number, start: number, pageHeight: number): number {
  const end = start + pageHeight;
  const depth = Math.min(420, Math.max(180, Math.floor(pageHeight * 0.18)));
  const earliest = Math.max(start + Math.floor(pageHeight * 0.78), end - depth);
  let best = { row: end, ink: Number.POSITIVE_INFINITY };
  for (let row = end - 1; row >= earliest && best.ink > 0.002; row--) {
    const ink = inkOfRow(row);
    if (ink < best.ink) best = { row, ink };
  }
  return best.ink <= 0.012 ? best.row : end;
}
