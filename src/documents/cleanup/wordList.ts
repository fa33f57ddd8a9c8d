export const words = (list: string): readonly string[] => list.trim().split(/\s+/);

/** Words of equal length keep their order. */
export const longestFirst = (list: Iterable<string>): string[] => [...list].sort((a, b) => b.length - a.length);

/** Finds the longest listed word that stands at a position. */
export function longestWordFinder(list: Iterable<string>): (text: string, at: number) => string | undefined {
  const byFirstLetter = new Map<string, string[]>();
  for (const word of longestFirst(list)) {
    const letter = word.charAt(0);
    const same = byFirstLetter.get(letter);
    if (same) same.push(word);
    else byFirstLetter.set(letter, [word]);
  }
  return (text, at) => byFirstLetter.get(text.charAt(at))?.find((word) => text.startsWith(word, at));
}
