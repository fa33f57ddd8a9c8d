/** Writes words without the blanks that extraction put between their letters. `gap` says where blanks must stand. */
export function joinSpacedWords(text: string, words: readonly string[], gap = '\\s*'): string {
  const letters = text.replace(/\s+/g, '');
  // Few of the words occur at all, and joining them adds no letters.
  return words
    .filter((word) => letters.includes(word))
    .reduce((result, word) => result.replace(new RegExp([...word].join(gap), 'g'), word), text);
}
