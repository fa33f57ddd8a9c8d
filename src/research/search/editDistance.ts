/** Insertions, deletions, substitutions and swaps, also with edits between the swapped letters: "ca" to "abc" takes 2. */
export function damerauLevenshteinDistance(from: string, to: string): number {
  const width = to.length + 1;
  const table = new Uint16Array((from.length + 1) * width);
  const at = (row: number, column: number) => table[row * width + column] ?? 0;
  for (let column = 0; column < width; column++) table[column] = column;
  const lastRowOf = new Map<string, number>();
  for (let row = 1; row <= from.length; row++) {
    table[row * width] = row;
    let lastMatch = 0;
    for (let column = 1; column < width; column++) {
      const isSame = from[row - 1] === to[column - 1];
      const lastRow = lastRowOf.get(to.charAt(column - 1)) ?? 0;
      const swapped =
        lastRow && lastMatch ? at(lastRow - 1, lastMatch - 1) + row - lastRow + column - lastMatch - 1 : Infinity;
      const replaced = at(row - 1, column - 1) + Number(!isSame);
      table[row * width + column] = Math.min(replaced, swapped, at(row, column - 1) + 1, at(row - 1, column) + 1);
      if (isSame) lastMatch = column;
    }
    lastRowOf.set(from.charAt(row - 1), row);
  }
  return at(from.length, to.length);
}
