import { getElectronAPI } from '../../platform';
import { moduleDbGetBundle, moduleDbHas } from '../../storage';
import {
  type BibleBundle,
  type BibleVerse,
  BUILT_IN_BIBLE_CODES,
  type BuiltInBibleCode,
  bundleHasVerseText,
} from '../references';
import { bibleCreditLines, isKjvRestrictedRegion } from './bibleSourceNotices';
import { pageBibles } from './pageBibles';

export const DEFAULT_KOREAN_BIBLE_ID = 'krv';

/** The IPC host keeps the built-in Bibles itself. */
interface HostBibles {
  ensureTranslation(code: string): Promise<void>;
  getChapterVerses(code: string, book: string, chapter: number): Promise<BibleVerse[] | null>;
  getCopyright(code: string): Promise<string | null>;
  health(): Promise<unknown>;
}
const hostBibles = () => getElectronAPI()?.bibleData as HostBibles | undefined;
const bibles = () => hostBibles() ?? pageBibles;

const isWithheld = (code: string) => code === 'kjv' && isKjvRestrictedRegion();
const offeredCodes = () => BUILT_IN_BIBLE_CODES.filter((code) => !isWithheld(code));

const loads = new Map<string, Promise<void>>();

/** Resolves when the Bible can be read. Callers share one load; after a failure the next one tries again. */
export async function ensureBibleTranslationLoaded(code: BuiltInBibleCode): Promise<void> {
  if (isWithheld(code)) {
    throw new Error(
      'The bundled KJV is unavailable as a free text in the United Kingdom. See the English rights notice for details.',
    );
  }
  const load = loads.get(code) ?? bibles().ensureTranslation(code);
  loads.set(code, load);
  try {
    await load;
  } catch (error) {
    loads.delete(code);
    throw error;
  }
}

/** Every built-in Bible that may be offered here. */
export async function ensureAllBibleTranslationsLoaded(): Promise<void> {
  await Promise.all(offeredCodes().map(ensureBibleTranslationLoaded));
}

/** Whether a Bible can be read without fetching it. The IPC host fetches it when asked. */
export async function isBibleTranslationLoaded(code: string): Promise<boolean> {
  if (isWithheld(code)) return false;
  const host = hostBibles();
  if (!host) return pageBibles.has(code) || moduleDbHas(code);
  return host.ensureTranslation(code).then(
    () => true,
    () => false,
  );
}

/** The verses of a chapter by the book's canonical Korean name; null when the Bible doesn't have it. */
export async function getChapterVerses(
  code: BuiltInBibleCode,
  book: string,
  chapter: number,
): Promise<BibleVerse[] | null> {
  await ensureBibleTranslationLoaded(code);
  return bibles().getChapterVerses(code, book, chapter);
}

export async function getBibleTranslationBundle(code: BuiltInBibleCode): Promise<BibleBundle | null> {
  await ensureBibleTranslationLoaded(code);
  if (!hostBibles()) return pageBibles.bundle(code);
  const stored = await moduleDbGetBundle(code);
  return bundleHasVerseText(stored) ? stored : null;
}

/** The credit line of each built-in Bible, as its own file gives it. */
export async function getBibleCopyrightNotices(): Promise<string[]> {
  await ensureAllBibleTranslationsLoaded();
  const lines = await Promise.all(offeredCodes().map((code) => bibles().getCopyright(code)));
  const given = lines.flatMap((line) => line || []);
  return given.length ? given : bibleCreditLines();
}

/** @public */
export const getBibleCopyrightNotice = async (): Promise<string> => (await getBibleCopyrightNotices()).join(' · ');

/** What the IPC host reports about its Bibles; null elsewhere. */
export const checkBibleDataHealth = async (): Promise<unknown> => hostBibles()?.health() ?? null;

/** Frees the memory of the Bibles that no screen needs, and gives their number. They are read again when asked for. */
export function releaseInactiveBibleBundles(keep: string | readonly string[] = DEFAULT_KOREAN_BIBLE_ID): number {
  const kept = [keep].flat();
  const released = BUILT_IN_BIBLE_CODES.filter((code) => !kept.includes(code) && pageBibles.release(code));
  for (const code of released) loads.delete(code);
  return released.length;
}

/** The built-in Bibles whose sources could not be downloaded when the app was set up, and of which there is no copy. */
export async function findMissingBuiltInBibles(): Promise<BuiltInBibleCode[]> {
  if (hostBibles()) return [];
  const codes = offeredCodes();
  const missing = await Promise.all(codes.map(pageBibles.isMissing));
  return codes.filter((_, index) => missing[index]);
}
