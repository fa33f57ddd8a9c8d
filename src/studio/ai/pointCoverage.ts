// Whether every point of a sermon reached the AI's analysis, which rewords their titles.
import type { SermonAnalysis } from '../../deck';
import { collapseSpaces, pickLocaleText } from '../../platform';

/**
 * The place in this list and the two below gives the value: index 0 is point 1.
 */
const KOREAN = ['첫', '둘', '셋', '넷', '다섯', '여섯', '일곱', '여덟', '아홉', '열'];
const ENGLISH = ['first', 'second', 'third', 'fourth', 'fifth', 'sixth', 'seventh', 'eighth', 'ninth', 'tenth'];
const ROMAN = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X'];
const STOP = '[,，:.)\\-–—]';

/**
 * The first pattern that fits a line wins. Markers of one kind are counted together, so "첫째" and
 * "Point 1" are the same ordinal.
 */
const MARKERS: { kind: string; pattern: RegExp; value(found: string): number }[] = [
  {
    kind: 'ordinal',
    pattern: new RegExp(`^(${KOREAN.join('|')}) *번?째(?:[로는은](?=[\\s,:]))?`),
    value: (word) => KOREAN.indexOf(word) + 1,
  },
  {
    kind: 'ordinal',
    pattern: /^([두세네]) *번째(?:[로는은](?=[\s,:]))?/,
    // These forms start at two: "세 번째" has index 1 and gives 3.
    value: (word) => '두세네'.indexOf(word) + 2,
  },
  {
    kind: 'ordinal',
    pattern: new RegExp(`^(${ENGLISH.join('|')})(?:ly)?(?: *${STOP}| +point\\b)`, 'i'),
    // The pattern ignores case, the list doesn't.
    value: (word) => ENGLISH.indexOf(word.toLowerCase()) + 1,
  },
  { kind: 'ordinal', pattern: new RegExp(`^[Pp]oint +([1-9]\\d?)(?:${STOP}|\\s|$)`), value: Number },
  { kind: 'number', pattern: /^(1[0-2]|0?[1-9])[.)]\s+(?=\S)/, value: Number },
  {
    kind: 'roman',
    pattern: new RegExp(`^([Ⅰ-Ⅹ]|${ROMAN.join('|')})[.)]\\s*(?=\\S)`),
    // NFKC turns the single character "Ⅳ" into the letters "IV", which the list can find.
    value: (numeral) => ROMAN.indexOf(numeral.normalize('NFKC')) + 1,
  },
];

/**
 * Counts distinct values within each kind and returns the largest count, so a repeated heading
 * adds nothing. Lines with "1.", "2.", "첫째", "둘째" and "셋째" give 3, not 5.
 */
export function countPointMarkers(manuscript: string): number {
  const seen: Record<string, Set<number>> = {};
  for (const line of manuscript.split('\n').map((each) => each.trim())) {
    const marker = MARKERS.find(({ pattern }) => pattern.test(line));
    if (marker) seen[marker.kind] = new Set(seen[marker.kind]).add(marker.value(marker.pattern.exec(line)![1]!));
  }
  return Math.max(0, ...Object.values(seen).map(({ size }) => size));
}

/**
 * Drops a leading marker, spaces, punctuation and case: "1. Go, and tell!" becomes "goandtell".
 */
export function normalizePointTitle(title: string): string {
  const marker = MARKERS.find(({ pattern }) => pattern.test(title.trim()));
  return title
    .trim()
    .replace(marker?.pattern ?? '', '')
    .replace(/[\s\p{P}\p{S}]/gu, '')
    .toLowerCase();
}

/** What all titles begin and end with tells none of them apart. */
export function commonAffixes(texts: readonly string[]): { prefix: string; suffix: string } {
  // A single title would be its own prefix and suffix, so fewer than two texts yield no affixes.
  const [first = ''] = texts.length < 2 ? [] : texts;
  // From the full length down to 1, so the first hit below is the longest.
  const lengths = Array.from(first, (_, at) => first.length - at);
  const prefix =
    lengths.map((n) => first.slice(0, n)).find((start) => texts.every((text) => text.startsWith(start))) ?? '';
  const suffix = lengths.map((n) => first.slice(-n)).find((end) => texts.every((text) => text.endsWith(end))) ?? '';
  // At least two characters of each title must remain to compare. The suffix is tested together
  // with the prefix, as both are cut.
  const leaves = (cut: string) => texts.every((text) => text.length - cut.length >= 2);
  return { prefix: leaves(prefix) ? prefix : '', suffix: leaves(prefix + suffix) ? suffix : '' };
}

/**
 * "abc" gives "ab" and "bc"; a single character stands for itself, and an empty text gives none.
 */
const bigrams = (text: string) =>
  text.length === 1 ? [text] : Array.from(text.slice(1), (_, at) => text.slice(at, at + 2));

export function bigramDice(a: string, b: string): number {
  const [own, others] = [bigrams(a), bigrams(b)];
  const total = own.length + others.length;
  // A matched pair is taken out of the other list, so a repeated pair counts only as often as both
  // texts have it. "abab" and "abc" share one of 3 + 2 pairs: 2 / 5 = 0.4.
  const shared = own.filter((pair) => others.includes(pair) && others.splice(others.indexOf(pair), 1));
  return total && (2 * shared.length) / total;
}

/**
 * Expects both texts normalized, and compares what is left of them without the common affixes.
 */
export function matchesPointTitle(
  expected: string,
  candidate: string,
  { prefix, suffix }: ReturnType<typeof commonAffixes>,
): boolean {
  const core = (text: string) =>
    text.slice(text.startsWith(prefix) ? prefix.length : 0, text.length - (text.endsWith(suffix) ? suffix.length : 0));
  const [shorter = '', longer = ''] = [expected, candidate].map(core).sort((a, b) => a.length - b.length);
  // A text made up of nothing but the common words can't tell which point it means.
  if (!shorter) return false;
  if (bigramDice(shorter, longer) >= 0.6) return true;
  // The looser tests below are open only to a candidate that carries a common affix, if the titles
  // have one.
  if ((prefix || suffix) && !(prefix && candidate.startsWith(prefix)) && !(suffix && candidate.endsWith(suffix)))
    return false;
  const pairs = [...new Set(bigrams(shorter))];
  // Dice marks down a difference in length: "hope" in "hopeforthelost" reaches only 6 / 16, yet is
  // contained and matches.
  return (
    (shorter.length >= 2 && longer.includes(shorter)) ||
    (pairs.length >= 3 && pairs.filter((pair) => longer.includes(pair)).length >= 0.6 * pairs.length)
  );
}

interface Sermon {
  /** The lines of the outline. */
  structure: readonly string[];
  manuscript: string;
  sermonType?: string;
}

/**
 * Compares the outline's titles with the points, or only their numbers if there is no outline.
 */
export function checkPointCoverage(
  analysis: Pick<SermonAnalysis, 'points' | 'sermonType'>,
  { structure, manuscript, sermonType }: Sermon,
) {
  const type = sermonType || analysis.sermonType;
  if (type === 'one-point' || type === 'narrative') return { source: 'none', missing: [] };
  const titles = structure
    .map((line) => collapseSpaces(line.split(' — ')[0]!))
    .filter(Boolean)
    .slice(0, 12);
  if (!titles.length) {
    const count = countPointMarkers(manuscript);
    // Markers tell how many points there are, not which were dropped, so the last ones are
    // reported: 4 markers and 2 points give 3 and 4. A lone marker proves no list.
    const numbers = Array.from({ length: count < 2 ? 0 : count }, (_, at) => at + 1).slice(analysis.points.length);
    return {
      source: count < 2 ? 'none' : 'markers',
      missing: numbers.map((n) => pickLocaleText(`${n}번째 대지`, `Point ${n}`)),
    };
  }
  const affixes = commonAffixes(titles.map(normalizePointTitle));
  // Each point can answer for one title only; otherwise one broad point could hide several missing
  // ones.
  const unmatched = new Set(analysis.points);
  const missing = titles.filter((title) => {
    const wanted = normalizePointTitle(title);
    const point = [...unmatched].find(
      ({ keyword, title, oneLine }) =>
        (keyword && normalizePointTitle(keyword) === wanted) ||
        [title, oneLine].some((text) => matchesPointTitle(wanted, normalizePointTitle(text), affixes)),
    );
    // `delete` is true for a point just found, so a matched title is filtered out and its point
    // used up.
    return !point || !unmatched.delete(point);
  });
  return { source: 'saved', missing };
}
