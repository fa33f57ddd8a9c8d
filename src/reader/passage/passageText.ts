import { api } from '../../api';
import { type AppLocale, type Cancelable, escapeHtml, getAppLocale } from '../../platform';
import {
  canonicalKoreanRevisedName,
  formatEditedVersionLabel,
  getCatalogEntry,
  loadPassageForTranslation,
  type OwnBible,
  ownBibles,
  pickKoreanRevisedEntry,
  readSermonWritingBiblePreference,
  renderBibleVerseLineHtml,
} from '../../scripture';
import {
  formatReferenceParts,
  localizeBookName,
  mayLackVerse,
  type PassageReference,
  passageSpansChapters,
  passagesToLookUp,
  type VerseRow,
} from '../../scripture/references';

/** The text of a passage as sermons and studies keep it. */
export interface PassageTextRecord {
  /** A line for each verse: "16 For God …", or "3:16 For God …" in a passage over several chapters. */
  bible_text: string;
  bible_verses: { ref: string; text: string }[];
  /** The name of the Bible, with word of the user's edits. */
  versionLabel: string;
  userModified?: true;
}

function buildRecord(
  passage: PassageReference,
  verses: readonly VerseRow[],
  versionLabel: string,
  locale: AppLocale,
): PassageTextRecord {
  const book = localizeBookName(passage.book, locale);
  const spans = passageSpansChapters(passage);
  return {
    bible_text: verses.map(({ chapter, verse, text }) => `${spans ? `${chapter}:` : ''}${verse} ${text}`).join('\n'),
    bible_verses: verses.map(({ chapter, verse, text }) => ({ ref: `${book} ${chapter}:${verse}`, text })),
    versionLabel,
  };
}

/** Whether these are all verses that the passage names. Over several chapters nobody knows how many those are. */
function coversPassage(passage: PassageReference, { bible_verses }: PassageTextRecord): boolean {
  if (passageSpansChapters(passage)) return true;
  const found = new Set(bible_verses.map(({ ref }) => Number(ref.split(':').at(-1))));
  const isThere = (verse: number) => found.has(verse) || mayLackVerse(passage, verse);
  return (passage.verseRanges ?? [passage]).every(({ startVerse, endVerse }) => {
    for (let verse = startVerse; verse <= endVerse; verse++) if (!isThere(verse)) return false;
    return true;
  });
}

interface LoadOptions {
  locale?: AppLocale;
  /** No other Bible stands in for the one that the user prefers. */
  verifiedOnly?: boolean;
}

async function readInstalledBible(
  code: string,
  passage: PassageReference,
  { locale = getAppLocale() }: LoadOptions,
): Promise<PassageTextRecord | null> {
  const loaded = await loadPassageForTranslation(code, passage, { purpose: 'sermon' });
  if (!loaded) return null;
  const title = canonicalKoreanRevisedName(getCatalogEntry(code)?.title ?? loaded.versionName, code);
  // The heading of a passage puts it in brackets, where brackets of its own would end it too early.
  const name = title.replace(/\s*\([^()]*\)$/, '') || title;
  const label = formatEditedVersionLabel(name, loaded.layerInfo ?? null, loaded.language.startsWith('ko'));
  const record = buildRecord(passage, loaded.verses, label, locale);
  if (passage.verseRanges && !coversPassage(passage, record)) return null;
  return label === name ? record : { ...record, userModified: true };
}

/** Without an English Bible a passage comes in Korean. */
const sermonBibles = async (locale: AppLocale): Promise<OwnBible[]> => [
  ...(await ownBibles(locale)),
  ...(locale === 'en' ? await ownBibles('ko') : []),
];

/** The Bible that a sermon's passage comes from: the user's choice, else the likeliest stand-in. */
export const sermonWritingBibleInUse = async (locale: AppLocale): Promise<OwnBible | undefined> =>
  (await sermonBibles(locale))[0];

/** A passage in the Bible that the user writes sermons with, else in another one; null when none has it. */
export async function loadSermonWritingPassage(
  passage: PassageReference,
  options: LoadOptions = {},
): Promise<PassageTextRecord | null> {
  const { locale = getAppLocale(), verifiedOnly } = options;
  for (const { code, isChosen } of await sermonBibles(locale)) {
    const record = await readInstalledBible(code, passage, options);
    if (record || (verifiedOnly && isChosen)) return record;
  }
  return null;
}

type SearchResults = Awaited<ReturnType<typeof api.searchBible>>['data']['results'];

/** The passage out of a search answer: from the Bible of this title, a Korean Revised one, or the first that has it. */
export function passageFromSearchResult(
  passage: PassageReference,
  results: SearchResults,
  preferredTitle: string | undefined,
  locale: AppLocale,
): PassageTextRecord | null {
  const withVerses = results.filter(({ verses }) => verses.length);
  const picked =
    withVerses.find(({ version }) => version === preferredTitle) ?? pickKoreanRevisedEntry(results) ?? withVerses[0];
  if (!picked?.verses.length) return null;
  const verses = picked.verses.map(({ num, text }, index) => {
    const [verse, chapter = passage.chapter] = num.split(':').map(Number).reverse();
    return { chapter, verse: verse || passage.startVerse + index, text: text.trim() };
  });
  return buildRecord(passage, verses, canonicalKoreanRevisedName(picked.version), locale);
}

/** One after the other, if each was found. */
function joined(found: readonly (PassageTextRecord | null)[]): PassageTextRecord | null {
  const records = found.flatMap((record) => record ?? []);
  const [first] = records;
  if (!first || records.length < found.length) return null;
  return {
    ...(records.find(({ userModified }) => userModified) ?? first),
    bible_text: records.map(({ bible_text }) => bible_text).join('\n'),
    bible_verses: records.flatMap(({ bible_verses }) => bible_verses),
  };
}

/**
 * The text of a passage, or of several, for a study: from this device when it can be, else from the Bible search. Null
 * when there is none; throws only when it was cancelled.
 */
export async function loadPassageTextForAnalysis(
  reference: string,
  options: Cancelable & { language?: AppLocale; verifiedOnly?: boolean } = {},
): Promise<PassageTextRecord | null> {
  const { language = 'ko', verifiedOnly, signal } = options;
  const [passage, ...others] = passagesToLookUp(reference);
  if (!passage) return null;
  if (others.length) {
    const names = [passage, ...others].map((each) => formatReferenceParts(each));
    return joined(await Promise.all(names.map((name) => loadPassageTextForAnalysis(name, options))));
  }
  const record = await loadSermonWritingPassage(passage, { locale: language, verifiedOnly });
  signal?.throwIfAborted();
  if (verifiedOnly) return record && coversPassage(passage, record) ? record : null;
  if (record) return record;
  try {
    const search = { signal, offlineThenAiOnly: true, skipWordAnalysis: true };
    const { results } = (await api.searchBible(reference, search)).data;
    const title = readSermonWritingBiblePreference(language)?.title;
    const found = passageFromSearchResult(passage, results, title, language);
    return found && (!passage.verseRanges || coversPassage(passage, found)) ? found : null;
  } catch (error) {
    signal?.throwIfAborted();
    console.warn('[passage text] the Bible search failed', error);
    return null;
  }
}

const START = '<!-- halvenmoor-bible-passage:start -->';
const END = '<!-- halvenmoor-bible-passage:end -->';
/** From the last start before an end: when an end is lost, the user's own text after it must stay. */
const MARKED_BLOCK = new RegExp(`${START}(?:(?!${START})[^])*?${END}`);

function verseLineHtml(line: string): string {
  const [, number, text] = /^(\d+(?::\d+)?)\s+(.*)$/.exec(line.trim()) ?? [];
  return number && text ? renderBibleVerseLineHtml(number, text, { label: number.padStart(2, '0') }) : '';
}

/** A passage as it stands in a manuscript, between marks by which it can be found again. */
export function buildPassageBlockHtml(
  reference: string,
  bibleText: string,
  label: string,
  versionLabel = '개역한글',
): string {
  const heading = escapeHtml(`${label} ${reference} (${versionLabel})`);
  const verses = bibleText.split('\n').map(verseLineHtml).join('');
  return `${START}<h2 style="font-size: 1.5rem; font-weight: bold; color: #4f46e5; margin-top: 0; margin-bottom: 1rem;">${heading}</h2>
<div style="padding: 1.5rem; border-radius: 1rem; border-left: 4px solid #4f46e5; margin-bottom: 2rem; background-color: rgba(79, 70, 229, 0.04);">
${verses}
</div>${END}`;
}

/** Puts the block in place of the one that is there, else before the text. */
export function insertPassageBlock(manuscriptHtml: string, blockHtml: string): string {
  if (MARKED_BLOCK.test(manuscriptHtml)) return manuscriptHtml.replace(MARKED_BLOCK, () => blockHtml);
  const text = manuscriptHtml.trim();
  return text ? `${blockHtml}<p><br></p>${text}` : blockHtml;
}
