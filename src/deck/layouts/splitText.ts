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

/** Chunks of about this many characters. Only a much longer sentence is divided, after a comma if it has one. */
export function chunkTextBySentences(text: string, length: number): string[] {
  const endsClause = (chunk: string) => chunk.length >= 0.6 * length && /[,，、;]$/.test(chunk);
  const pieces = splitSlideSentences(text).flatMap((sentence) => (sentence.length > 1.6 * length ? pack(sentence.split(' '), length, endsClause) : sentence));
  return pack(pieces, length);
}

/** As few groups of at most `size` as it takes, as even as they can be. */
export function splitIntoBalancedGroups<Item>(list: readonly Item[], size: number): Item[][] {
  const count = Math.ceil(list.length / Math.max(1, Math.floor(size)));
  const startOf = (group: number) => group * Math.floor(list.length / count) + Math.min(group, list.length % count);
  return Array.from({ length: count }, (_, group) => list.slice(startOf(group), startOf(group + 1)));
}
