// What the slides of an analysis take from the Bible and from the manuscript itself.
import { chunkTextBySentences } from '../../deck';
import { collapseSpaces } from '../../platform';

const lengthOf = (pieces: readonly string[]) => pieces.join('').length;

/** As few slides as hold them, and the fullest as light as it can be. */
export function groupVerseLines(lines: readonly string[]): string[][] {
  const pieces = lines.flatMap((line) => chunkTextBySentences(line, 220));
  const fullest = (groups: string[][]) => Math.max(0, ...groups.map(lengthOf));
  const best: string[][][] = [[]];
  for (let end = 1; end <= pieces.length; end++) {
    const ways = [1, 2, 3]
      .filter((size) => size <= end && (size === 1 || lengthOf(pieces.slice(end - size, end)) <= 420))
      .map((size) => [...best[end - size]!, pieces.slice(end - size, end)]);
    best.push(ways.sort((a, b) => a.length - b.length || fullest(a) - fullest(b))[0]!);
  }
  return best.at(-1)!;
}

/** Lines of a passage over two chapters begin with "52:13" in place of "13". */
function placeOf(line = ''): { chapter: string; verse: number } {
  const [, chapter = '', verse] = /^(\d+:)?(\d+)/.exec(line) ?? [];
  return { chapter, verse: Number(verse) };
}

export function narrowVerseReference(reference: string, kept: readonly string[]): string | undefined {
  const [first, last] = [placeOf(kept[0]), placeOf(kept.at(-1))];
  const start = /^(.*?\d+\s*[:：])\s*\d+(?:\s*[-~–]\s*(?:\d+\s*[:：]\s*)?\d+)?\s*절?$/.exec(reference.trim())?.[1];
  if (!start || !first.verse || !last.verse) return undefined;
  if (last.chapter !== first.chapter) return `${start}${first.verse}-${last.chapter}${last.verse}`;
  return `${start}${first.verse}${last.verse > first.verse ? `-${last.verse}` : ''}`;
}

/** As much of a passage as fits on a point's slide. */
export function pointVerse(reference: string, lines: readonly string[]): { label: string; text: string } {
  const kept = lines.slice(0, 3).filter((_, at) => at === 0 || lengthOf(lines.slice(0, at + 1)) <= 240);
  return {
    label: (kept.length < lines.length && narrowVerseReference(reference, kept)) || reference,
    text: kept.join('\n'),
  };
}

const AMEN = /아멘[.!\s"'”’)]*$/;
const INVITATION = /(?:함께\s*)?기도\s*(?:하겠습니다|합시다|드리겠습니다|하시겠습니다)|let us pray/i;

/** `prayer` is the one that the sermon is known to end with: it may have several paragraphs. */
export function findClosingPrayer(
  paragraphs: readonly string[],
  prayer = '',
): { text: string; source: number[] } | undefined {
  const last = paragraphs.at(-1)?.trim() ?? '';
  const isPrayer = (text: string) => collapseSpaces(text) === collapseSpaces(prayer);
  const known = prayer ? paragraphs.findLastIndex((_, at) => isPrayer(paragraphs.slice(at).join(' '))) : -1;
  if (known < 0 && !AMEN.test(last)) return undefined;
  const isInvited = known < 0 && last.replace(AMEN, '').trim().length < 8;
  const guessed = isInvited
    ? paragraphs.slice(0, -1).findLastIndex((paragraph) => INVITATION.test(paragraph))
    : paragraphs.length - 1;
  const start = known < 0 ? guessed : known;
  if (start < 0 || start < paragraphs.length - 16) return undefined;
  const whole = paragraphs
    .slice(start)
    .map((paragraph) => paragraph.trim())
    .join(' ');
  const text = isInvited ? whole.slice(whole.search(INVITATION)) : whole;
  return text.length <= 400 ? { text, source: paragraphs.slice(start).map((_, at) => start + at + 1) } : undefined;
}
