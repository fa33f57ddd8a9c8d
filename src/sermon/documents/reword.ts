// Other words in a text, with all that is as it was left alone: its other lines, and the markup of its other words.
import { escapeHtml } from '../../platform';
import { decodeBasicEntities } from '../text/plainText';

/**
 * Which of `one` stand in `other` too, in the same order: from the place in one to that in the other. `alike` says how much
 * two are the same, from 0 to 1.
 */
export function commonPairs<Item>(
  one: readonly Item[],
  other: readonly Item[],
  alike: (a: Item, b: Item) => number,
): Map<number, number> {
  const pairs = new Map<number, number>();
  let start = 0;
  while (start < one.length && start < other.length && alike(one[start]!, other[start]!) === 1)
    pairs.set(start, start++);
  const ends: [number, number][] = [];
  let [i, j] = [one.length, other.length];
  while (i > start && j > start && alike(one[i - 1]!, other[j - 1]!) === 1) ends.push([--i, --j]);

  const [a, b] = [one.slice(start, i), other.slice(start, j)];
  const best = Array.from({ length: a.length + 1 }, () => new Float64Array(b.length + 1));
  const scores = a.map((x) => b.map((y) => alike(x, y)));
  const paired = (x: number, y: number) => (scores[x]![y] ? scores[x]![y]! + best[x + 1]![y + 1]! : -1);
  for (let x = a.length - 1; x >= 0; x--)
    for (let y = b.length - 1; y >= 0; y--) best[x]![y] = Math.max(paired(x, y), best[x + 1]![y]!, best[x]![y + 1]!);
  for (let [x, y] = [0, 0]; x < a.length && y < b.length; ) {
    if (best[x]![y] === paired(x, y)) pairs.set(start + x++, start + y++);
    else if (best[x]![y] === best[x + 1]![y]) x++;
    else y++;
  }
  for (const [x, y] of ends.reverse()) pairs.set(x, y);
  return pairs;
}

interface Change {
  from: number;
  to: number;
  text: string;
}

/** What makes `now` of `was`, word by word. Of two words that begin or end alike only the rest is changed. */
function changedWords(was: string, now: string): Change[] {
  const wordsOf = (text: string): string[] => text.match(/\s|\S+/g) ?? [];
  const [old, words] = [wordsOf(was), wordsOf(now)];
  const changes: Change[] = [];
  let [at, next, from] = [0, 0, 0];
  for (const [end, wordsEnd] of [...commonPairs(old, words, (a, b) => Number(a === b)), [old.length, words.length]]) {
    const [gone, text] = [old.slice(at, end).join(''), words.slice(next, wordsEnd).join('')];
    let [start, same] = [0, 0];
    while (start < Math.min(gone.length, text.length) && gone[start] === text[start]) start++;
    while (same < Math.min(gone.length, text.length) - start && gone.at(-1 - same) === text.at(-1 - same)) same++;
    if (gone !== text)
      changes.push({ from: from + start, to: from + gone.length - same, text: text.slice(start, text.length - same) });
    from += gone.length + (old[end!]?.length ?? 0);
    [at, next] = [end! + 1, wordsEnd! + 1];
  }
  return changes;
}

/** A block of HTML with another text. Bold words and footnotes stay, and so do pictures. */
export function reword(html: string, now: string): string {
  const parts = (html.match(/<[^<>]+>|&#?\w+;|./gs) ?? []).map((part) => {
    if (/^<br\b/i.test(part)) return { part, text: '\n' };
    return { part, text: /^<./.test(part) ? '' : decodeBasicEntities(part).replace('\n', ' ') };
  });
  const changes = changedWords(parts.map(({ text }) => text).join(''), now);
  const written = (change?: Change) => escapeHtml(change?.text ?? '').replaceAll('\n', '<br>');
  let at = 0;
  return parts
    .map(({ part, text }) => {
      if (!text) return part;
      const [start, end] = [at, at + text.length];
      at = end;
      const isGone = changes.some(({ from, to }) => from <= start && start < to);
      // In the place of the first letter that goes, or else right behind the one before.
      const before = changes.find(({ from, to }) => from === start && (to > start || !start));
      const behind = changes.find(({ from, to }) => from === end && to === end);
      return written(before) + (isGone ? '' : part) + written(behind);
    })
    .join('');
}
