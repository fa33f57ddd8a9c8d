import { type Fields, isPlainObject, listOf, parseJsonLoose, textOf, trimmedTextOf } from '../../platform';
import { numberVerseLines, versesToNumberedLines } from '../../scripture';
import {
  formatParsedReference,
  parseReferenceText,
  parseSingleReference,
  readPassages,
} from '../../scripture/references';
import { normalizeBackgroundEntries } from './background';
import { normalizeCoreVerses } from './keyVerses';
import { normalizeWordStudies } from './wordStudies';

/** A sermon or a part of one, from any earlier release or from an AI: no field can be relied on. */
/** "요한복음 3:1-3, 5" for verses of one chapter, else the first of them. */
export function referenceOfVerses(verses: unknown): string {
  const refs = listOf(verses)
    .filter(isPlainObject)
    .map(({ ref }) => trimmedTextOf(ref))
    .filter(Boolean);
  const chapter = /^.+ \d+:(?=\d+$)/.exec(refs[0] ?? '')?.[0];
  const numbers = refs.map((ref) =>
    chapter && ref.startsWith(chapter) ? Number(ref.slice(chapter.length)) : Number.NaN,
  );
  if (!chapter || !numbers.every(Number.isInteger)) return refs[0] ?? '';
  const runs: { first: number; last: number }[] = [];
  for (const verse of numbers) {
    const run = runs.at(-1);
    if (run && (verse === run.last || verse === run.last + 1)) run.last = verse;
    else runs.push({ first: verse, last: verse });
  }
  return chapter + runs.map(({ first, last }) => (first === last ? first : `${first}-${last}`)).join(', ');
}

/** The sermon's passage; its title or topic where it names none. */
export function sermonReferenceOf(record: Fields): string {
  const inTopic = [...textOf(record.topic).matchAll(/\[([^[\]]+)\]/g)].map(([, inner = '']) => inner.trim());
  return (
    trimmedTextOf(record.bible_reference) ||
    referenceOfVerses(record.bible_verses) ||
    inTopic.find(parseReferenceText) ||
    trimmedTextOf(record.title) ||
    trimmedTextOf(record.topic)
  );
}

/** The passage that a list of studies is about, where the sermon has another by now; else empty. */
export function studiedElsewhere(record: Fields, list: string): string {
  const passages = parseJsonLoose(record.studied_passages);
  return isPlainObject(passages) ? trimmedTextOf(passages[list]) : '';
}

/** As it is said and printed: "Psalm 23:1", though the book is called Psalms. */
export function localizeReference(reference: string, locale: string): string {
  if (locale === 'ko') return reference;
  const single = parseSingleReference(reference);
  const { passages, unread } = readPassages(reference);
  return (single || unread ? [single] : passages)
    .map((passage) => formatParsedReference(passage, reference, locale).replace(/^Psalms(?= \d)/, 'Psalm'))
    .join('; ');
}

/** A copy with the Bible text, key verses, background and word studies in their fixed shapes. */
export function normalizeResearchFields<Sermon extends Fields>(record: Sermon) {
  const verses = listOf(record.bible_verses);
  return {
    ...record,
    bible_verses: verses,
    bible_text: numberVerseLines(record.bible_text) || versesToNumberedLines(verses),
    core_verses: normalizeCoreVerses(record.core_verses, verses),
    historical_context: normalizeBackgroundEntries(
      record.historical_context,
      studiedElsewhere(record, 'historical_context') || sermonReferenceOf(record),
    ),
    word_studies: normalizeWordStudies(record.word_studies),
  };
}
