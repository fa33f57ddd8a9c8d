import { getAppLocale } from '../platform';
import { editVersionCode, resolveEditVersionCodeFromCatalog } from './bibleOverrideCode';
import { getInstantBundledCatalog, isWithheldBible } from './bundles/coreBibles';
import { mapAllReadVersions } from './catalog/bibleReadVersionCatalog';
import type { ReadVersionOption } from './catalog/installedBible';
import { installedBibles } from './catalog/installedBibles';
import { type BibleSlot, readSermonWritingBiblePreference } from './sermonWritingBible';

/** A Bible that may stand for the user's own. */
export interface OwnBible {
  code: string;
  title: string;
  language: string;
  /** The user writes sermons with it. */
  isChosen?: true;
}

function rankKoreanBible({ code, title }: OwnBible): number {
  if (title.includes('개역개정')) return 0;
  if (code === 'krv' || title.includes('개역한글')) return 1;
  return /개역|한글/.test(title) ? 2 : 3;
}

const isIn = (slot: BibleSlot, { language, title }: ReadVersionOption): boolean =>
  slot === 'en' ? /^en/i.test(language) : language === 'ko' || /개역|한글|KRV|Korean/i.test(title);

/**
 * The Bibles that stand for the user's own in a language, the likeliest first: the one that sermons are written with, the
 * built-in one where it may be shown, then the installed ones. Right after a start the databases must still tell them.
 */
export async function ownBibles(slot: BibleSlot = getAppLocale()): Promise<OwnBible[]> {
  const versions = mapAllReadVersions(await installedBibles.ready().catch(getInstantBundledCatalog));
  const preferred = readSermonWritingBiblePreference(slot);
  const chosen: OwnBible | null = preferred && {
    code: await resolveEditVersionCodeFromCatalog(preferred, async () => versions),
    title: preferred.title,
    language: preferred.language,
    isChosen: true,
  };
  const others: OwnBible[] = versions
    .filter((version) => isIn(slot, version))
    .map((version) => ({ code: editVersionCode(version), title: version.title, language: version.language }));
  if (slot === 'ko') others.sort((a, b) => rankKoreanBible(a) - rankKoreanBible(b));
  const isUsable = chosen && !isWithheldBible(chosen.code);
  return isUsable ? [chosen, ...others.filter(({ code }) => code !== chosen.code)] : others;
}
