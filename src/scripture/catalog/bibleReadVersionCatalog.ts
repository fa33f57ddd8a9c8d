import { pickLocaleText } from '../../platform';
import { isKjvRestrictedRegion } from '../bundles/bibleSourceNotices';
import { getInstantBundledCatalog, isCoreBibleCode } from '../bundles/coreBibles';
import { hasPassage, isResultOf, type PassageCache, type StudyResult } from '../passages/passageCache';
import type { ReadVersionOption } from './installedBible';
import { installedBibles } from './installedBibles';

const titleKey = ({ title }: ReadVersionOption) => title.trim().toLowerCase();

/**
 * The versions to offer, one for each title: the user's own Bible stands in for a built-in one of the same name. One that
 * has only some books must not take the place of the whole text, and says that it was imported.
 */
export function mapAllReadVersions(bibles: readonly ReadVersionOption[]): ReadVersionOption[] {
  const builtIn = new Map(bibles.filter(({ source }) => source === 'bundled').map((bible) => [titleKey(bible), bible]));
  const options = bibles.map((option) => {
    const namesake = option.source === 'user-module' && builtIn.get(titleKey(option));
    if (!namesake) return option;
    return option.isWhole
      ? { ...option, replaces: namesake.key }
      : { ...option, title: `${option.title} (${pickLocaleText('가져옴', 'imported')})` };
  });
  const replaced = new Set(options.map(({ replaces }) => replaces));
  const kept = new Map<string, ReadVersionOption>();
  for (const option of options)
    if (!replaced.has(option.key) && !kept.has(titleKey(option))) kept.set(titleKey(option), option);
  return [...kept.values()];
}

/** The built-in versions; nothing is read for it. */
export const getInstantBundledReadVersions = (): ReadVersionOption[] => mapAllReadVersions(getInstantBundledCatalog());

/** Every version that can be read on this device. */
export const fetchAllReadVersions = async (): Promise<ReadVersionOption[]> => mapAllReadVersions(installedBibles.now());

const KJV_NAMES = /\b(?:KJV|King James Version|Authorized Version)\b/i;

/** Adds the versions that only a study result has. @public */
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

/** The version to show first: the preferred one among those that have the passage. @public */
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

/** The versions to read before all others, so that the first text is there at once. @public */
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
