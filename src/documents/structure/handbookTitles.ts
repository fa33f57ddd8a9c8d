/** Words by which a book shows that it is an encyclopedia or a Bible handbook: kinds, publishers, well-known authors. */
const HANDBOOK_WORDS =
  /핸드북|handbook|백과|encyclopedia|말씀사|생명의말씀|새명의말씀|할레이|헬리|halley|웅거|엉거|(?<![a-z])unger/i;

/** Whether the title, file name, authors or tags of a book name an encyclopedia or handbook. */
export const looksLikeEncyclopediaHandbook = (...texts: (string | null | undefined)[]): boolean =>
  HANDBOOK_WORDS.test(texts.filter(Boolean).join(' '));

const HANDBOOK_AUTHORS = [
  [/^(?:할레이|헬리|halley)/i, 'Henry H. Halley'],
  [/^(?:웅거|엉거|unger)/i, 'Merrill F. Unger'],
] as const;

/** The full name of the well-known author with whom this part of a file name begins. */
export const handbookAuthorOf = (part: string): string | undefined =>
  HANDBOOK_AUTHORS.find(([stem]) => stem.test(part))?.[1];
