/** Dictionaries know nothing of questions, so each is asked for the most telling words of one. */
export const SEEDS_USED = 8;
export const ENTRIES_EACH = 16;

const LEAST_SCORE = 0.04;

export const bestHits = <Hit extends { score: number }>(hits: Iterable<Hit>, most: number): Hit[] =>
  [...hits]
    .filter(({ score }) => score > LEAST_SCORE)
    .sort((a, b) => b.score - a.score)
    .slice(0, most);

/** What makes two finds the same entry. */
export const entryKey = (code: string, headword: string, snippet: string): string =>
  `${code}:${headword || snippet.slice(0, 40)}`;
