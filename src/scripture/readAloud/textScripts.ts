const LETTERS = {
  hangul: /[\uAC00-\uD7AF\u1100-\u11FF]/g,
  hebrew: /[\u0590-\u05FF]/g,
  greek: /[\u0370-\u03FF\u1F00-\u1FFF]/g,
  arabic: /[\u0600-\u06FF]/g,
  cjk: /[\u4E00-\u9FFF]/g,
  japanese: /[\u3040-\u30FF]/g,
  cyrillic: /[\u0400-\u04FF]/g,
  latin: /[A-Za-z]/g,
} as const;

export type TextScript = keyof typeof LETTERS;

/** How many letters a text has of each script, the scripts always in the same order. */
export const countScripts = (text: string): ReadonlyMap<TextScript, number> =>
  new Map((Object.keys(LETTERS) as TextScript[]).map((script) => [script, text.match(LETTERS[script])?.length ?? 0]));

/** The part of `total` that each script has; 0 for an empty text. */
export function scriptShares(text: string, total: number): (script: TextScript) => number {
  const counts = countScripts(text);
  return (script) => (counts.get(script) ?? 0) / (total || 1);
}
