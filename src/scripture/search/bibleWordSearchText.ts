import { applyBaptismTerm, getAppLocale, pickLocaleText, sanitizeDownloadName } from '../../platform';
import { localizeBookName } from '../references';
import type { BibleWordHit, BibleWordSearchResult } from './bibleWordSearch';
import { asFile, heading } from './readableExport';

const hitLines = ({ book, chapter, verse, text, occurrenceCount }: BibleWordHit): string[] => [
  `${localizeBookName(book, getAppLocale())} ${chapter}:${verse}${occurrenceCount > 1 ? ` (${occurrenceCount}×)` : ''}`,
  `${verse}. ${applyBaptismTerm(text)}`,
  '',
];

const section = (title: string, hits: readonly BibleWordHit[]): string[] =>
  hits.length ? [`— ${title} —`, '', ...hits.flatMap(hitLines)] : [];

/** The text file of a word search: what was looked for and where, then every verse. @public */
export function formatBibleWordSearchAsText(
  { bibleCode, word, primaryHits, similarHits, verseCount, occurrenceCount }: BibleWordSearchResult,
  { bibleTitle }: { bibleTitle?: string } = {},
): string {
  const startsWith = heading('Starts-with', '문장 시작');
  return asFile([
    `Halvenmoor — ${heading('Word Finder', '단어 찾기')}`,
    `${heading('Translation', '번역')}: ${bibleTitle?.trim() || bibleCode}`,
    `${heading('Query', '검색어')}: ${word}`,
    `${heading('Total', '합계')}: ${occurrenceCount} occurrence(s) · ${verseCount} verse(s)`,
    `${startsWith}: ${primaryHits.length} · ${heading('Similar', '유사')}: ${similarHits.length}`,
    '',
    ...section(pickLocaleText('Starts with / 문장 시작 일치', 'Starts with matches'), primaryHits),
    ...section(pickLocaleText('Similar / 유사 구절', 'Similar verses'), similarHits),
  ]);
}

/** @public */
export const bibleWordSearchTxtFilename = ({ word, bibleCode }: BibleWordSearchResult): string =>
  `wordfind-${sanitizeDownloadName(word, 40)}-${sanitizeDownloadName(bibleCode, 20)}.txt`;
