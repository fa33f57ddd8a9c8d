import { applyBaptismTerm, getAppLocale, pickLocaleText, sanitizeDownloadName } from '../platform';
import type { BibleWordHit, BibleWordSearchResult } from './bibleWordSearch';
import { asFile, heading } from './readableExport';
import { localizeBookName } from './references';

const hitLines = ({ book, chapter, verse, text, occurrenceCount }: BibleWordHit): string[] => [
  `${localizeBookName(book, getAppLocale())} ${chapter}:${verse}${occurrenceCount > 1 ? ` (${occurrenceCount}×)` : ''}`,
  `${verse}. ${applyBaptismTerm(text)}`,
  '',
];

const section = (title: string, hits: readonly BibleWordHit[]): string[] =>
  hits.length ? [`— ${title} —`, '', ...hits.flatMap(hitLines)] : [];

/** The text file of a word search: what was looked for and where, then every verse. */
export function formatBibleWordSearchAsText(
  { bibleCode, terms, primaryHits, similarHits }: BibleWordSearchResult,
  { bibleTitle }: { bibleTitle?: string } = {},
): string {
  const hits = [...primaryHits, ...similarHits];
  const occurrences = hits.reduce((sum, { occurrenceCount }) => sum + occurrenceCount, 0);
  const startsWith = heading('Starts-with', '문장 시작');
  return asFile([
    `Halvenmoor — ${heading('Word Finder', '단어 찾기')}`,
    `${heading('Translation', '번역')}: ${bibleTitle?.trim() || bibleCode}`,
    `${heading('Query', '검색어')}: ${terms[0] ?? ''}`,
    `${heading('Total', '합계')}: ${occurrences} occurrence(s) · ${hits.length} verse(s)`,
    `${startsWith}: ${primaryHits.length} · ${heading('Similar', '유사')}: ${similarHits.length}`,
    '',
    ...section(pickLocaleText('Starts with / 문장 시작 일치', 'Starts with matches'), primaryHits),
    ...section(pickLocaleText('Similar / 유사 구절', 'Similar verses'), similarHits),
  ]);
}

export const bibleWordSearchTxtFilename = ({ terms, bibleCode }: BibleWordSearchResult): string =>
  `wordfind-${sanitizeDownloadName(terms[0] ?? '', 40)}-${sanitizeDownloadName(bibleCode, 20)}.txt`;
