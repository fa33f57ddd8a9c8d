export const clampNumber = (value: number, low: number, high: number): number => Math.min(high, Math.max(low, value));
export const clampScore = (value: number): number => Math.round(clampNumber(value, 0, 100));
export const countMatches = (text: string, pattern: RegExp): number => text.match(pattern)?.length ?? 0;

export function medianOfPositive(values: readonly number[], fallback: number): number {
  const sorted = values.filter((value) => Number.isFinite(value) && value > 0).sort((a, b) => a - b);
  const middle = (sorted.length - 1) / 2;
  return ((sorted[Math.floor(middle)] ?? fallback) + (sorted[Math.ceil(middle)] ?? fallback)) / 2;
}

/** From 0 to 94: sentences and paragraphs raise it, lost letters lower it. */
export function computeLocalOcrQualityScore(given: string): number {
  const text = given.trim();
  if (!text) return 0;
  const structure = 2 * countMatches(text, /[.!?。！？؟]/g) + 3 * text.split(/\n{2,}/).filter(Boolean).length;
  return clampScore(76 + Math.min(18, structure) - (55 * countMatches(text, /[\uFFFD□]/g)) / [...text].length);
}
