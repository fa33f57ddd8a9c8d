import { pickLocaleText } from '../../platform';
import type { ReadVersionOption } from '../catalog/installedBible';
import { BUILT_IN_BIBLE_CODES, type BuiltInBibleCode } from '../references';
import { isKjvRestrictedRegion } from './bibleSourceNotices';

export type TestamentScope = 'all' | 'ot' | 'nt';

interface CoreBible {
  language: string;
  title: string;
  testamentScope?: TestamentScope;
  /** The longer name that stands above a passage. */
  versionName: string;
}

const KRV_TITLES = ['개역한글', 'Korean Revised Version (KRV)'] as const;

/** The Bibles that ship with the app. Asked afresh each time, so that titles follow a change of language. */
const coreBibles = (): Record<BuiltInBibleCode, CoreBible> => ({
  krv: {
    language: 'ko',
    title: pickLocaleText(...KRV_TITLES),
    versionName: pickLocaleText('개역한글 (Korean Revised Version)', 'Korean Revised Version (KRV)'),
  },
  kjv: {
    language: 'en',
    title: 'KJV (King James Version)',
    versionName: 'KJV (King James Version)',
  },
  wlc: {
    language: 'he',
    title: 'WLC (Hebrew OT)',
    testamentScope: 'ot',
    versionName: 'WLC (Westminster Leningrad Codex, Hebrew OT)',
  },
  sblgnt: {
    language: 'gr',
    title: 'SBLGNT (Greek NT)',
    testamentScope: 'nt',
    versionName: 'SBLGNT (SBL Greek New Testament)',
  },
});

export const isCoreBibleCode = (code: string): code is BuiltInBibleCode =>
  BUILT_IN_BIBLE_CODES.some((core) => core === code);

export const coreBible = (code: BuiltInBibleCode): CoreBible => coreBibles()[code];

/** Every name by which a correction may be limited to a Bible: its code, and its title in either language. */
export const correctionScopesOf = (code: string, title: string): string[] =>
  code === 'krv' ? [code, ...KRV_TITLES] : [code, title];

/** The King James Version where it may not be offered, whichever list it stands in. */
export const isWithheldBible = (code: string): boolean => code === 'kjv' && isKjvRestrictedRegion();

/** The built-in Bibles that may be offered here; nothing is read for it. */
export function getInstantBundledCatalog(): ReadVersionOption[] {
  const bibles = coreBibles();
  return BUILT_IN_BIBLE_CODES.filter((code) => !isWithheldBible(code)).map((code) => {
    const { title, language } = bibles[code];
    return { key: `bundled:${code}`, id: code, code, title, language, source: 'bundled' };
  });
}
