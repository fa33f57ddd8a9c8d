import { collapseSpaces } from '../../platform';
import type { ReadVersionOption } from '../catalog/installedBible';
import {
  fetchCatalogPassage,
  originalLangForBibleCode,
  originalLangFromVersionLabel,
  type PassageTextSource,
  type VersionPassage,
} from './versionPassages';

/** The passages that a screen has, by the key of their version. Never changed: every function gives a new one. */
export type PassageCache = Readonly<Record<string, VersionPassage>>;

/** A passage as a study request gives it; older answers tell its origin in `source`. */
export type StudyResult = VersionPassage & { source?: string };

const normalizeCacheQuery = (query: string) => collapseSpaces(query).toLowerCase();

export const passageCacheMatchesQuery = ({ cacheQuery = '' }: VersionPassage, query: string): boolean =>
  normalizeCacheQuery(query) !== '' && normalizeCacheQuery(query) === normalizeCacheQuery(cacheQuery);

export function normalizePassageTextSource(label = ''): PassageTextSource | undefined {
  const name = label.trim().toLowerCase();
  return name === 'offline' || name === 'api' || name === 'llm' ? name : undefined;
}

export const hasPassage = ({ verses, originalLang }: VersionPassage): boolean =>
  verses.length > 0 || originalLang !== undefined;

/** Tells by its code, else by its name, that a version is an original text. */
export const withOriginalLang = (passage: VersionPassage, code = ''): VersionPassage => ({
  ...passage,
  originalLang: passage.originalLang ?? originalLangForBibleCode(code) ?? originalLangFromVersionLabel(passage.version),
});

/** Whether a study result belongs to a version: their names contain each other, or it is named by the code. */
export function isResultOf({ title, code }: ReadVersionOption, { version }: StudyResult): boolean {
  const wanted = title.trim().toLowerCase();
  const label = version.trim().toLowerCase();
  return label !== '' && (label === code.toLowerCase() || label.includes(wanted) || wanted.includes(label));
}

export const findResultForReadOption = (
  option: ReadVersionOption,
  results: readonly StudyResult[],
): StudyResult | undefined => results.find((result) => isResultOf(option, result));

/** Takes over what a study request read on this device; texts from elsewhere are never kept. @public */
export function syncPassageCacheFromResults(
  results: readonly StudyResult[],
  options: readonly ReadVersionOption[],
  cache: PassageCache,
  query: string,
): PassageCache {
  const found = options.flatMap((option): [string, VersionPassage][] => {
    const result = findResultForReadOption(option, results);
    const origin = result && (result.textSource ?? normalizePassageTextSource(result.source));
    if (!result || !hasPassage(result) || (origin && origin !== 'offline')) return [];
    const cacheQuery = query.trim() || undefined;
    return [[option.key, withOriginalLang({ ...result, textSource: 'offline', cacheQuery }, option.code)]];
  });
  return { ...cache, ...Object.fromEntries(found) };
}

/** Reads what is missing for a query, in the given versions or all; passages of other queries are dropped. */
export async function hydrateInstalledPassagesIntoCache(
  options: readonly ReadVersionOption[],
  query: string,
  cache: PassageCache,
  { keys = [] }: { keys?: readonly string[] } = {},
): Promise<PassageCache> {
  if (!query.trim() || !options.length) return { ...cache };
  const kept = Object.fromEntries(
    Object.entries(cache).filter(([, passage]) => passageCacheMatchesQuery(passage, query)),
  );
  const isComplete = (key: string) => {
    const passage = kept[key];
    return passage?.textSource === 'offline' && hasPassage(passage);
  };
  const wanted = options.filter(({ key }) => (!keys.length || keys.includes(key)) && !isComplete(key));
  const read = await Promise.all(
    wanted.map(async (option) => {
      const passage = await fetchCatalogPassage(option, query);
      return passage ? [[option.key, { ...passage, cacheQuery: query.trim() }]] : [];
    }),
  );
  return { ...kept, ...Object.fromEntries(read.flat()) };
}
