const LEAST_LINES = 20;
const NARROWEST = 30;

/**
 * Tells for each line whether a program wrapped it off the one before: its first word had no room there. Never so in a
 * text whose lines end where their writers ended them.
 */
export function wrappedLines(lines: readonly string[]): (at: number) => boolean {
  const lengths = lines.map((line) => line.length).filter(Boolean);
  // A few lines may stick out: a long word, a table.
  const width = [...lengths].sort((a, b) => a - b)[Math.floor(lengths.length * 0.98)] ?? 0;
  const full = lengths.filter((length) => length >= width * 0.8).length;
  if (lengths.length < LEAST_LINES || width < NARROWEST || full * 4 < lengths.length) return () => false;
  return (at) => {
    const [before, line] = [lines[at - 1], lines[at]];
    return Boolean(before && line) && `${before} ${line?.split(' ', 1)[0]}`.length > width;
  };
}
