function distinct(texts: readonly string[]): string[] {
  const known = new Set<string>();
  return texts.filter((text) => {
    const key = text.toLowerCase();
    return text && !known.has(key) && known.add(key);
  });
}

/** Says a short label once where a model wrote it several times: "grace (charis) (Charis)" gives "charis". */
export function collapseRepeatedLabel(text: string): string {
  const inParentheses = distinct([...text.matchAll(/\(([^()]*)\)/g)].map(([, inner = '']) => inner.trim()));
  if (inParentheses.length) return inParentheses.join(' / ');
  const words = text.trim().split(/\s+/);
  const isSame = (a: string | undefined, b: string | undefined) => a?.toLowerCase() === b?.toLowerCase();
  for (let size = 1; size <= words.length / 2; size++) {
    const repeats = words.length % size === 0 && words.every((word, at) => isSame(word, words[at % size]));
    if (repeats) return words.slice(0, size).join(' ');
  }
  return words.filter((word, at) => !isSame(word, words[at - 1])).join(' ');
}
