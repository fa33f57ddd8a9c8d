export const splitSlideSentences = (text: string): string[] =>
  text
    .replace(/\s+/g, ' ')
    .trim()
    .split(/(?<=[.!?。…]) /)
    .filter(Boolean);

/** Joins pieces while they stay within a length; `closes` ends a chunk early. */
function pack(pieces: readonly string[], length: number, closes: (chunk: string) => boolean = () => false): string[] {
  const chunks: string[] = [];
  for (const piece of pieces) {
    const last = chunks.at(-1);
    if (last && !closes(last) && last.length + 1 + piece.length <= length) chunks[chunks.length - 1] = `${last} ${piece}`;
    else chunks.push(piece);
  }
  return chunks;
}

/** A sentence in pieces of this length, after a comma where it has one. The last piece is no lonely word. */
function divideSentence(sentence: string, length: number): string[] {
  const endsClause = (piece: string) => piece.length >= 0.6 * length && /[,，、;]$/.test(piece);
  const pieces = pack(sentence.split(' '), length, endsClause);
  const end = pieces.slice(-2).join(' ');
  const evenEnd = pack(end.split(' '), 0.6 * end.length);
  const isLonely = (pieces.at(-1)?.length ?? 0) < length / 3 && evenEnd.length === 2;
  return isLonely ? [...pieces.slice(0, -2), ...evenEnd] : pieces;
}

/** Chunks of about this many characters. Only a much longer sentence is divided. */
export function chunkTextBySentences(text: string, length: number): string[] {
  const pieces = splitSlideSentences(text).flatMap((sentence) => (sentence.length > 1.6 * length ? divideSentence(sentence, length) : sentence));
  return pack(pieces, length);
}

/** As few groups of at most `size` as it takes, as even as they can be. */
export function splitIntoBalancedGroups<Item>(list: readonly Item[], size: number): Item[][] {
  const count = Math.ceil(list.length / Math.max(1, Math.floor(size)));
  const startOf = (group: number) => group * Math.floor(list.length / count) + Math.min(group, list.length % count);
  return Array.from({ length: count }, (_, group) => list.slice(startOf(group), startOf(group + 1)));
}
