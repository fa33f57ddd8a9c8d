import { type LineReading, readingsOf } from './bibles/lineReadings';

/** What a line names when the text of that place stands below it. */
function placeIn(line: string): LineReading | undefined {
  const [first] = line ? readingsOf(line) : [];
  return first?.verse && first.chapter && !first.text ? first : undefined;
}

/**
 * Below "열왕기상 17:8-16" stand its verses: right there, or with their numbers up to the last, or in no more paragraphs
 * than there are verses. A sermon on them has points and paragraphs of its own.
 */
export function isOnOnePassage(lines: readonly string[]): boolean {
  const places = lines.flatMap((line, at) => {
    const place = placeIn(line);
    return place ? { at, first: place.verse ?? 0, last: place.lastVerse ?? place.verse ?? 0 } : [];
  });
  const [passage] = places;
  if (!passage || places.length > 1) return false;
  const below = lines.slice(passage.at + 1);
  const numberOf = (line: string) => (line && readingsOf(line)[0]?.verse) || 0;
  // "See Gen. 3:15" is a note of the verses above it.
  if (lines.slice(0, passage.at).some(numberOf)) return false;
  if (below[0] && !numberOf(below[0])) return false;
  const numbers = below.map(numberOf).filter(Boolean);
  if (numbers.length > 1) return !numbers.includes(passage.last);
  // One more says who copied them.
  const paragraphs = below.filter((line, at) => line && !below[at - 1]).length;
  return paragraphs > passage.last - passage.first + 2;
}
