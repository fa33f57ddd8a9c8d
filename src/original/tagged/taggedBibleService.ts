import { getElectronAPI, inBackground, isPlainObject, pickLocaleText, runOnce, wait } from '../../platform';
import {
  iterPassageChapters,
  type PassageReference,
  passageContainsVerse,
  passageSpansChapters,
} from '../../scripture/references';
import {
  sqliteGetTaggedBundle,
  sqliteGetTaggedChapter,
  sqliteGetTaggedMeta,
  sqlitePutTaggedBundle,
  sqlitePutTaggedChapter,
  sqlitePutTaggedChaptersBatch,
  sqlitePutTaggedMeta,
} from '../../storage';
import type { TaggedWord } from '../lexicon/originalWord';

// A chapter comes from its own small file. The whole text is 20 MB and would swell `book.db`, which every start loads:
// it is loaded and stored only when a chapter's file is missing.

export type TaggedLanguage = 'he' | 'gr';

export interface TaggedVerse {
  /** Only in a passage of several chapters or ranges. */
  readonly chapter?: number;
  readonly verse: number;
  readonly words: readonly TaggedWord[];
}

type Chapter = readonly TaggedVerse[];

interface TaggedBundle {
  readonly books: Readonly<Record<string, readonly { chapter: number; verses: Chapter }[]>>;
}

interface HostTexts {
  ensureTaggedLang?(language: TaggedLanguage): Promise<void>;
  getTaggedChapter?(language: TaggedLanguage, book: string, chapter: number): Promise<Chapter | null | undefined>;
}
const hostTexts = () => getElectronAPI()?.bibleData as HostTexts | undefined;

const FOLDERS = { he: 'bethlehem-hebrew-tagged', gr: 'bethlehem-greek-tagged' };
const BATCH = 80;

const keyOf = (language: TaggedLanguage, book: string, chapter: number) => `${language}|${book}|${chapter}`;
const nonEmpty = (verses: unknown): Chapter | null => (Array.isArray(verses) && verses.length ? verses : null);

/** Null for a file that is missing or holds no verses. */
export async function fetchTaggedChapter(
  folder: string,
  { book, chapter }: { book: string; chapter: number },
  signal?: AbortSignal,
): Promise<Chapter | null> {
  const response = await fetch(`./bible/${folder}/chapters/${encodeURIComponent(book)}/${chapter}.json`, { signal });
  const content: unknown = response.ok ? await response.json() : null;
  return nonEmpty(isPlainObject(content) ? content.verses : content);
}

const bundles = new Map<TaggedLanguage, TaggedBundle>();

async function storedBundle(language: TaggedLanguage): Promise<TaggedBundle | null> {
  const stored = await sqliteGetTaggedBundle(language).catch(() => null);
  return isPlainObject(stored) && isPlainObject(stored.books) ? { books: stored.books as TaggedBundle['books'] } : null;
}

async function fetchBundle(language: TaggedLanguage): Promise<TaggedBundle> {
  const response = await fetch(`./bible/${FOLDERS[language]}/bible.json`);
  if (response.ok) return response.json();
  const [korean, english] = language === 'he' ? ['히브리어', 'Hebrew'] : ['헬라어', 'Greek'];
  const message = pickLocaleText(
    `${korean} 단어 태그 데이터를 불러올 수 없습니다`,
    `Could not load the ${english} word-tag data`,
  );
  throw new Error(`${message} (${response.status})`);
}

async function indexedLanguages(): Promise<unknown[]> {
  const status = await sqliteGetTaggedMeta();
  return isPlainObject(status) && Array.isArray(status.indexed) ? status.indexed : [];
}

async function indexChapters(language: TaggedLanguage, { books }: TaggedBundle): Promise<void> {
  if ((await indexedLanguages()).includes(language)) return;
  const items = Object.entries(books).flatMap(([book, chapters]) =>
    chapters.map(({ chapter, verses }) => ({ key: keyOf(language, book, chapter), verses })),
  );
  for (let at = 0; at < items.length; at += BATCH) {
    await wait(0);
    await sqlitePutTaggedChaptersBatch(items.slice(at, at + BATCH));
  }
  await sqlitePutTaggedMeta({
    indexed: [...new Set([...(await indexedLanguages()), language])],
    indexedAt: Date.now(),
  });
}

async function readBundle(language: TaggedLanguage): Promise<TaggedBundle> {
  const stored = await storedBundle(language);
  const bundle = stored ?? (await fetchBundle(language));
  bundles.set(language, bundle);
  inBackground('taggedBibleService', async () => {
    if (!stored) await sqlitePutTaggedBundle(language, bundle);
    await indexChapters(language, bundle);
  });
  return bundle;
}
const loadTaggedBundle = { he: runOnce(() => readBundle('he')), gr: runOnce(() => readBundle('gr')) };

async function chapterOfWholeText(language: TaggedLanguage, book: string, chapter: number): Promise<Chapter> {
  const host = hostTexts();
  if (host?.getTaggedChapter) {
    await host.ensureTaggedLang?.(language);
    return (await host.getTaggedChapter(language, book, chapter)) ?? [];
  }
  const { books } = await loadTaggedBundle[language]();
  return books[book]?.find((row) => row.chapter === chapter)?.verses ?? [];
}

const chapters = new Map<string, Chapter>();
const loading = new Map<string, Promise<Chapter>>();
const failedFiles = new Set<string>();

const storedChapter = (key: string) => sqliteGetTaggedChapter(key).then(nonEmpty, () => null);

async function readChapter(language: TaggedLanguage, book: string, chapter: number): Promise<Chapter> {
  const key = keyOf(language, book, chapter);
  const fromFile = failedFiles.has(key)
    ? null
    : await fetchTaggedChapter(FOLDERS[language], { book, chapter }).catch(() => null);
  if (fromFile) return fromFile;
  failedFiles.add(key);
  const stored = await storedChapter(key);
  if (stored) return stored;
  const verses = await chapterOfWholeText(language, book, chapter);
  if (verses.length) inBackground('taggedBibleService', () => sqlitePutTaggedChapter(key, verses));
  return verses;
}

async function loadTaggedChapter(language: TaggedLanguage, book: string, chapter: number): Promise<Chapter> {
  const key = keyOf(language, book, chapter);
  const known = chapters.get(key) ?? loading.get(key);
  if (known) return known;
  const read = readChapter(language, book, chapter);
  loading.set(key, read);
  const verses = await read.finally(() => loading.delete(key));
  chapters.set(key, verses);
  return verses;
}

export const getCachedTaggedChapter = (language: TaggedLanguage, book: string, chapter: number): Chapter | null =>
  chapters.get(keyOf(language, book, chapter)) ?? null;

/** @public */
export const getTaggedVerses = (language: TaggedLanguage, book: string, chapter: number, first: number, last: number) =>
  getTaggedVersesForPassage(language, { book, chapter, startVerse: first, endVerse: last });

/** The verses of one chapter that belong to the passage. */
export function versesOfPassage(passage: PassageReference, chapter: number, verses: Chapter): TaggedVerse[] {
  const rows = verses.filter(({ verse }) => passageContainsVerse(passage, chapter, verse));
  return passageSpansChapters(passage) || passage.verseRanges?.length ? rows.map((row) => ({ ...row, chapter })) : rows;
}

export async function getTaggedVersesForPassage(language: TaggedLanguage, passage: PassageReference) {
  const rows: TaggedVerse[] = [];
  for (const chapter of iterPassageChapters(passage))
    rows.push(...versesOfPassage(passage, chapter, await loadTaggedChapter(language, passage.book, chapter)));
  return rows;
}

export const preloadTaggedChapter = (language: TaggedLanguage, book: string, chapter: number): void =>
  inBackground('taggedBibleService', () => loadTaggedChapter(language, book, chapter));

/** @public */
export const preloadTaggedBible = (language: TaggedLanguage = 'he'): void =>
  inBackground('taggedBibleService', () => hostTexts()?.ensureTaggedLang?.(language) ?? loadTaggedBundle[language]());

/** @public */
export const isTaggedBibleCached = async (language: TaggedLanguage): Promise<boolean> =>
  bundles.has(language) || (await storedBundle(language)) !== null;

/** @public */
export const isTaggedChapterCached = async (language: TaggedLanguage, book: string, chapter: number) =>
  (getCachedTaggedChapter(language, book, chapter) ?? (await storedChapter(keyOf(language, book, chapter)))) !== null;

/** @public */
export const isTaggedBibleAvailable = (language: TaggedLanguage): Promise<boolean> =>
  loadTaggedChapter(language, language === 'he' ? '창세기' : '마태복음', 1).then(
    (verses) => verses.length > 0,
    () => false,
  );
