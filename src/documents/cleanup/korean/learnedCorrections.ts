/** Texts that the user mended by hand, with what they became. */
export type LearnedCorrections = ReadonlyMap<string, string>;

export const NO_CORRECTIONS: LearnedCorrections = new Map();

/** A text passes through here several times: 예수 → 예수님 must leave 예수님 alone. */
function correct(text: string, original: string, corrected: string): string {
  const stretches = corrected.includes(original) ? text.split(corrected) : [text];
  return stretches.map((stretch) => stretch.replaceAll(original, () => corrected)).join(corrected);
}

/** Longer texts go first, so that a short one doesn't spoil them. */
export function applyOcrLearnedCorrections(text: string, corrections: LearnedCorrections): string {
  if (!text.trim() || !corrections.size) return text;
  return [...corrections]
    .sort(([a], [b]) => b.length - a.length)
    .reduce((result, [original, corrected]) => (original ? correct(result, original, corrected) : result), text);
}
