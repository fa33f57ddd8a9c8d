/** Texts that the user mended by hand, with what they became. */
export type LearnedCorrections = ReadonlyMap<string, string>;

export const NO_CORRECTIONS: LearnedCorrections = new Map();

/** Longer texts go first, so that a short one doesn't spoil them. */
export function applyOcrLearnedCorrections(text: string, corrections: LearnedCorrections): string {
  if (!text.trim() || !corrections.size) return text;
  return [...corrections]
    .sort(([a], [b]) => b.length - a.length)
    .reduce(
      (result, [original, corrected]) => (original ? result.replaceAll(original, () => corrected) : result),
      text,
    );
}
