import { detectTxtBibleFolderProfile, readImportFileBytes } from '../../modules';
import {
  decodeTxtBytesWithFallback,
  hasEnding,
  looksLikeMultiEntryText,
  normalizeNewlines,
  type ParsedDictionaryEntry,
  type ParsedVerse,
  parseBibleTextWithAutoRepair,
  parseDictionaryText,
} from '../../modules/engine';
import { pickLocaleText } from '../../platform';
import { KOREAN_BOOK_SET } from '../../scripture/references';
import type { SourceFile } from './importSource';
import { canonicalBookOrder, txtFileBookChapter, txtHeadwordFromPath } from './txtFileNames';

export type OnFileProgress = (position: number, total: number, name: string) => void;

const textsAmong = (files: readonly SourceFile[]) => files.filter(({ name }) => hasEnding(name, '.txt'));
const decoded = async ({ file }: SourceFile) => decodeTxtBytesWithFallback(await readImportFileBytes(file));

/** The texts in the order of the Bible, each with the book and chapter that its name tells. */
export function collectTxtBibleFiles(files: readonly SourceFile[]) {
  const { compare } = new Intl.Collator(undefined, { sensitivity: 'base' });
  return textsAmong(files)
    .map((entry) => ({ ...entry, ...txtFileBookChapter(entry.name, entry.relativePath) }))
    .sort(
      (a, b) =>
        canonicalBookOrder(a.book) - canonicalBookOrder(b.book) ||
        (a.chapter ?? 0) - (b.chapter ?? 0) ||
        compare(a.relativePath, b.relativePath),
    );
}

export async function readTxtBibleFolder(files: readonly SourceFile[], onFileProgress?: OnFileProgress) {
  const entries = collectTxtBibleFiles(files);
  if (!entries.length)
    throw new Error(
      pickLocaleText(
        'TXT 파일을 찾지 못했습니다. 폴더와 하위 폴더에 .txt 성경 본문 파일이 있는지 확인해 주세요.',
        'No TXT files were found. Check that the folder or its subfolders contain .txt Bible text files.',
      ),
    );
  const [repairs, skippedFiles, perFile]: [string[], string[], ParsedVerse[][]] = [[], [], []];
  for (const [index, entry] of entries.entries()) {
    const { name, relativePath, book, chapter } = entry;
    onFileProgress?.(index + 1, entries.length, name);
    const { text, encoding } = await decoded(entry);
    if (encoding !== 'utf-8') repairs.push(`encoding:${encoding}:${relativePath}`);
    const read = parseBibleTextWithAutoRepair(normalizeNewlines(text), { defaultBook: book, defaultChapter: chapter });
    repairs.push(...read.repairs.map((repair) => `${repair}:${relativePath}`));
    if (read.verses.length) perFile.push(read.verses);
    else skippedFiles.push(relativePath);
  }
  const verses = perFile.flat();
  const booksFound = [...new Set(verses.map(({ book }) => book))]
    .filter((book) => KOREAN_BOOK_SET.has(book))
    .sort((a, b) => canonicalBookOrder(a) - canonicalBookOrder(b));
  const conversion = detectTxtBibleFolderProfile(entries.map(({ name }) => name));
  if (skippedFiles.length) repairs.push(`skipped_txt:${skippedFiles.length}`);
  repairs.push(`books:${booksFound.length}`);
  if (conversion) repairs.push(`txt_profile:${conversion.profile.id}`);
  return {
    filesScanned: entries.length,
    filesParsed: perFile.length,
    skippedFiles,
    booksFound,
    verses,
    repairs,
    conversion,
  };
}

function entriesOfText(text: string, { name, relativePath }: SourceFile): ParsedDictionaryEntry[] {
  const listed = parseDictionaryText(text);
  if (listed.length > 1 && looksLikeMultiEntryText(text)) return listed;
  const headword = txtHeadwordFromPath(relativePath, name);
  if (listed.length === 1 && /^[\d\s._-]*$/.test(headword)) return listed;
  return headword && text ? [{ headword, body: text }] : [];
}

export async function readTxtDictionaryFolder(files: readonly SourceFile[], onFileProgress?: OnFileProgress) {
  const texts = textsAmong(files);
  const [repairs, skippedFiles]: [string[], string[]] = [[], []];
  const entries = new Map<string, ParsedDictionaryEntry>();
  let doubles = 0;
  for (const [index, entry] of texts.entries()) {
    onFileProgress?.(index + 1, texts.length, entry.name);
    const { text, encoding } = await decoded(entry);
    if (encoding !== 'utf-8') repairs.push(`decode_${encoding}:${entry.name}`);
    const found = entriesOfText(normalizeNewlines(text).trim(), entry);
    if (found.length > 1) repairs.push(`multi_entry:${entry.name}`);
    if (!found.length) skippedFiles.push(entry.relativePath);
    for (const each of found)
      if (entries.has(each.headword.toLowerCase())) doubles++;
      else entries.set(each.headword.toLowerCase(), each);
  }
  if (doubles) repairs.push(`duplicate_headwords_skipped:${doubles}`);
  return {
    filesScanned: texts.length,
    filesParsed: texts.length - skippedFiles.length,
    skippedFiles,
    entries: [...entries.values()],
    repairs,
  };
}
