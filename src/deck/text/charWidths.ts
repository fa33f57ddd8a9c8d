/** Counts 1 em in every face, as it does in PowerPoint's, even where ours sets it narrower. */
export const FULL_WIDTH_CHAR =
  /[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\u3000\uFF01-\uFF60\uFFE0-\uFFE6]/gu;

export const BOLD_WIDTH_FACTOR = 1.04;

type WidthTable = readonly (readonly [chars: RegExp, em: number])[];
const widthIn = (table: WidthTable, other: number) => (char: string) =>
  table.find(([chars]) => chars.test(char))?.[1] ?? other;

/** In em, while no font can be measured. */
export const tableCharWidth = widthIn(
  [
    [/[ \u00A0\t]/, 0.352],
    [/[WM]/, 1],
    [/[A-Z]/, 0.8],
    [/[a-z0-9]/, 0.62],
    [/[\\&%@—]/, 1.03],
    [/[+<=>^~]/, 0.72],
  ],
  0.65,
);

/** In em, where there is no canvas at all. */
export const estimateCharWidth = widthIn(
  [
    [/[ \u00A0\t]/, 0.28],
    [/[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u, 0.88],
    [/[A-Z]/, 0.62],
    [/[a-z0-9]/, 0.55],
    [/[\p{P}\p{S}]/u, 0.35],
  ],
  0.6,
);

// biome-ignore format: reads as a table
const WIDER_BY: [em: number, chars: string][] = [
  [0.01, 'Ð⁇'], [0.015, 'GH|¦ª'], [0.02, '¤°'], [0.025, '‹›'], [0.03, 'X'], [0.035, '@DOQYÒÓÔÕÖØÝ'], [0.04, 'g'],
  [0.045, '«º»'], [0.05, 'N½Ñ'], [0.055, '#/¼'], [0.06, 'V₫'], [0.065, '-A\u00ADÀÁÂÃÄÅ'], [0.07, '¾'], [0.08, '•'],
  [0.085, '©™\u302E\u302F'], [0.095, 'W'], [0.115, 'M'], [0.13, ' \u00A0'], [0.135, '—'], [0.14, '&'],
  [0.15, '+<=>^~¬№'], [0.235, '₩'], [0.28, '‰'], [0.38, '\\'], [0.445, '®'],
];

/** By how many em a character is wider in Malgun Gothic than in our measuring font. */
export const PROXY_WIDTH_CORRECTIONS: ReadonlyMap<string, number> = new Map(
  WIDER_BY.flatMap(([em, chars]) => [...chars].map((char) => [char, em] as const)),
);
