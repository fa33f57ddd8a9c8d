const LEAST_LINES = 20;
const NARROWEST = 30;

/**
 * Tells for each line whether a program wrapped it off the one before: its first word had no room there. Never so in a
 * text whose lines end where their writers ended them.
 */
export function wrappedLines(
  lines: readonly string[],
  lengthOf = (text: string) => text.length,
): (at: number) => boolean {
  const lengths = lines.map(lengthOf).filter(Boolean);
  // A few lines may stick out: a long word, a table.
  const width = [...lengths].sort((a, b) => a - b)[Math.floor(lengths.length * 0.98)] ?? 0;
  const full = lengths.filter((length) => length >= width * 0.8).length;
  if (lengths.length < LEAST_LINES || width < NARROWEST || full * 4 < lengths.length) return () => false;
  // Once for all: a reader with several forms asks for each line again and again.
  const wrapped = lines.map((line, at) => {
    const before = lines[at - 1];
    return Boolean(before && line) && lengthOf(before ?? '') + 1 + lengthOf(line.split(' ', 1)[0] ?? '') > width;
  });
  return (at) => wrapped[at] ?? false;
}

/** The lines from one place up to another as text: a wrapped line goes on with its paragraph, any other begins one. */
export const paragraphsOf = (
  lines: readonly string[],
  isWrapped: (at: number) => boolean,
  from: number,
  to = lines.length,
): string =>
  lines
    .slice(from, to)
    .map((line, index) => (isWrapped(from + index) ? ` ${line}` : `\n\n${line}`))
    .join('');
