import { collectNaturalSearchSeeds, namesOfSubject } from '../../documents/engine';
import { normalizeForMatch } from '../../documents/terms';
import { baptismSearchVariants } from '../../platform';
import { moduleDbGetDictionaryEntry } from '../../storage';
import { englishNamesOfPeople } from './personProfile';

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
export const hitKey = (code: string, headword: string, snippet: string): string =>
  `${code}:${headword || snippet.slice(0, 40)}`;

/** For comparing: resources have either word for baptism, whichever the reader uses. */
export const withOneBaptismTerm = (text: string): string => text.replaceAll('침례', '세례');
const inBothTerms = (words: readonly string[]) => words.flatMap((word) => baptismSearchVariants(word, 'paedo'));

/** What a question asks for. The names of its subject are also those in the modules: Idol for idols. */
export async function understandQuestion(query: string, codes: readonly string[]) {
  const { intent, seeds } = collectNaturalSearchSeeds(withOneBaptismTerm(query));
  const names = namesOfSubject(intent).map(normalizeForMatch);
  const headwords = inBothTerms([...names, ...(await englishNamesOfPeople(names))]);
  const entries = await Promise.all(codes.map((code) => moduleDbGetDictionaryEntry(code, headwords).catch(() => null)));
  const titles = entries.flatMap((entry) => (entry ? normalizeForMatch(withOneBaptismTerm(entry.headword)) : []));
  const otherNames = [...new Set(titles)].filter((title) => !names.includes(title));
  return { intent, names: [...names, ...otherNames], seeds: inBothTerms([...otherNames, ...seeds]) };
}
