import { pickLocaleText } from '../../platform';
import { isKjvRestrictedRegion } from '../bundles/bibleSourceNotices';
import { getInstantBundledCatalog, isCoreBibleCode } from '../bundles/coreBibles';
import { hasPassage, isResultOf, type PassageCache, type StudyResult } from '../passages/passageCache';
import type { ReadVersionOption } from './installedBible';
import { installedBibles } from './installedBibles';

const titleKey = ({ title }: ReadVersionOption) => title.trim().toLowerCase();

/**
 * The versions to offer, one for each title. A user's Bible with the name of a built-in one says that it was imported: it
 * may hold a single book, and must not take the place of the whole text.
 */
export function mapAllReadVersions(bibles: readonly ReadVersionOption[]): ReadVersionOption[] {
  const builtIn = new Set(bibles.filter(({ source }) => source === 'bundled').map(titleKey));
  const kept = new Map<string, ReadVersionOption>();
  for (const option of bibles) {
    const isNamesake = option.source === 'user-module' && builtIn.has(titleKey(option));
    const title = isNamesake ? `${option.title} (${pickLocaleText('가져옴', 'imported')})` : option.title;
    const named = { ...option, title };
    if (!kept.has(titleKey(named))) kept.set(titleKey(named), named);
  }
  return [...kept.values()];
}

/** The built-in versions; nothing is read for it. */
export const getInstantBundledReadVersions = (): ReadVersionOption[] => mapAllReadVersions(getInstantBundledCatalog());

/** Every version that can be read on this device. */
export const fetchAllReadVersions = async (): Promise<ReadVersionOption[]> => mapAllReadVersions(installedBibles.now());

const KJV_NAMES = /\b(?:KJV|King James Version|Authorized Version)\b/i;

/** Adds the versions that only a study result has. */
export function extendCatalogWithResults(
  options: readonly ReadVersionOption[],
  results: readonly StudyResult[],
): ReadVersionOption[] {
  const isKjvWithheld = isKjvRestrictedRegion();
  const labels = results
    .filter((result) => !options.some((option) => isResultOf(option, result)))
    .map(({ version }) => version.trim())
    .filter((label) => label && !(isKjvWithheld && KJV_NAMES.test(label)));
  return [
    ...options,
    ...[...new Set(labels)].map((label): ReadVersionOption => {
      return { key: `result:${label}`, id: label, code: label, title: label, language: '', source: 'bundled' };
    }),
  ];
}

/** The Bible that the user likes best, by its title or one of its codes. */
export interface VersionPreference {
  preferredTitle?: string | null;
  preferredCode?: string | null;
}

export function pickDefaultReadVersionOption(
  options: readonly ReadVersionOption[],
  { preferredTitle, preferredCode }: VersionPreference = {},
): ReadVersionOption | null {
  const preferred = options.find(
    ({ title, code, id, kvCode }) =>
      (preferredTitle && title === preferredTitle) || (preferredCode && [code, id, kvCode].includes(preferredCode)),
  );
  return preferred ?? options[0] ?? null;
}

/** The version to show first: the preferred one among those that have the passage. */
export function pickDefaultSelectedVersionKeys(
  options: readonly ReadVersionOption[],
  cache: PassageCache,
  preference?: VersionPreference,
): string[] {
  const readable = options.filter(({ key }) => cache[key] && hasPassage(cache[key]));
  const option = pickDefaultReadVersionOption(readable, preference) ?? options[0];
  return option ? [option.key] : [];
}

const FIRST_VERSIONS = 2;
const FIRST_COMPARED_VERSIONS = 6;

/** The versions to read before all others, so that the first text is there at once. */
export function pickFastPaintVersionKeys(
  options: readonly ReadVersionOption[],
  {
    selectedKeys = [],
    compare = false,
    ...preference
  }: VersionPreference & { selectedKeys?: readonly string[]; compare?: boolean } = {},
): string[] {
  const selected = selectedKeys.filter((selectedKey) => options.some(({ key }) => key === selectedKey));
  if (selectedKeys.length) return selected.length ? selected : options.slice(0, 1).map(({ key }) => key);
  const first = pickDefaultReadVersionOption(options, preference);
  const usual = options.filter(({ code, title }) => isCoreBibleCode(code) || /개역|개정|한글/.test(title));
  const keys = new Set([first, ...usual].flatMap((option) => option?.key ?? []));
  return [...keys].slice(0, compare ? FIRST_COMPARED_VERSIONS : FIRST_VERSIONS);
}
