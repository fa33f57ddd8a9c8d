import type { AppLocale } from '../../platform';
import { listRegistryBibles } from '../registry/moduleRegistry';
import { compareLabels, defaultCountryForLanguage, languageDisplayName, regionDisplayName } from './languageNames';

/** Bibles with the same key stand in one group. "ko" and "kor" have different ones. */
export const languageGroupKey = (code: string): string => code.trim().toLowerCase().slice(0, 3) || 'und';

/** Where a language is read, by the Bibles of the registry and its own home; ordered by English name. */
export function collectCountriesForLanguage(code: string): string[] {
  const key = languageGroupKey(code);
  const countries = listRegistryBibles()
    .filter(({ language }) => languageGroupKey(language) === key)
    .map(({ country }) => country);
  const named = [...countries, defaultCountryForLanguage(code)].flatMap(
    (country) => country?.trim().toUpperCase() || [],
  );
  return [...new Set(named)].sort((a, b) =>
    compareLabels(regionDisplayName(a, 'en'), regionDisplayName(b, 'en'), 'en'),
  );
}

/** "English · United Kingdom, United States" */
export function formatBibleLanguageRegionGroup(code: string, uiLocale: AppLocale): string {
  const regions = collectCountriesForLanguage(code).map((country) => regionDisplayName(country, uiLocale));
  return [languageDisplayName(code, uiLocale), regions.join(', ')].filter(Boolean).join(' · ');
}
