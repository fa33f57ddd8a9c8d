import { resolveLibraryImageSrc } from '../../ai';
import { libraryTexts } from '../../i18n';
import {
  collapseSpaces,
  type Fields,
  fillTextPlaceholders,
  formatLocalizedDate,
  isPlainObject,
  parseDateValue,
  pickTexts,
  removeHtmlTags,
  textOf,
  trimmedTextOf,
} from '../../platform';
import type { LibraryItem } from './libraryItems';
import { objectsIn } from './recordContent';
import { parseContentJson, recordImageSrc } from './storedRecords';

type Summarized = Pick<LibraryItem, 'type' | 'content' | 'visual_image'>;

/** Models write some HTML, and a row shows plain text. */
const cleaned = (value: unknown) => removeHtmlTags(textOf(value).replace(/<br\s*\/?>/gi, '\n'));

export const recordTitle = ({ query }: Pick<LibraryItem, 'query'>): string =>
  cleaned(query).trim() || pickTexts(libraryTexts).untitled;

export function isFavoriteRecord({ type, content }: Summarized): boolean {
  const saved = type === 'dictionary' && parseContentJson(content);
  return isPlainObject(saved) && saved.favorite === true;
}

/** Some studies hold their one result without a list. */
const resultsOf = ({ results }: Fields) => (isPlainObject(results) && results.verses ? [results] : objectsIn(results));

function summaryOfFields(saved: Fields): string {
  const results = resultsOf(saved).map(
    ({ version, verses }) =>
      `${textOf(version)}: ${objectsIn(verses)
        .map(({ num, text }) => `[${textOf(num)}] ${textOf(text)}`)
        .join(' ')}`,
  );
  const word = textOf(saved.originalLanguage);
  const rest = `${word && `[${word}] `}${textOf(saved.description) || textOf(saved.term)}`;
  return (
    [saved.summary, saved.definition, results.join(' | '), saved.illustration, rest, saved.text]
      .map(cleaned)
      .find(Boolean) ?? ''
  );
}

function summaryOf(saved: unknown): string {
  if (isPlainObject(saved)) return summaryOfFields(saved);
  if (!Array.isArray(saved)) return cleaned(saved);
  const messages = objectsIn(saved);
  return cleaned(messages.findLast(({ role }) => role === 'assistant')?.content) || cleaned(messages.at(-1)?.content);
}

/** One readable text of what a record holds, uncut. */
export const recordSummaryText = ({ content }: Summarized): string => summaryOf(parseContentJson(content));

interface RecordRowSummary {
  preview: string;
  question: string;
  chips: string[];
  thumbnail: string;
}

const oneLine = (text: string, most: number) => collapseSpaces(text.replaceAll('**', '')).slice(0, most);

const summaries = { ko: new WeakMap<Summarized, RecordRowSummary>(), en: new WeakMap<Summarized, RecordRowSummary>() };

/** Made once: each letter in the search draws the rows anew. */
export function summarizeRecordForRow(record: Summarized, korean: boolean): RecordRowSummary {
  const known = summaries[korean ? 'ko' : 'en'];
  const summary = known.get(record) ?? makeSummary(record, korean);
  known.set(record, summary);
  return summary;
}

function makeSummary(record: Summarized, korean: boolean): RecordRowSummary {
  if (record.type === 'generated_image') return { preview: '', question: '', chips: [], thumbnail: '' };
  const saved = parseContentJson(record.content);
  const fields = isPlainObject(saved) ? saved : {};
  const messages = objectsIn(saved).filter(({ content }) => typeof content === 'string');
  const pictures = objectsIn(fields.illustrations).flatMap(({ visual_image }) => trimmedTextOf(visual_image) || []);
  const results = resultsOf(fields);
  const names = libraryTexts(korean ? 'ko' : 'en').chips;
  const counted: [string, unknown][] = [
    [names.messages, messages],
    [names.words, fields.wordStudies ?? fields.word_studies],
    [names.keyVerses, fields.core_verses],
    [names.illustrations, fields.illustrations],
    [names.images, pictures],
    [names.versions, results],
    [names.verses, results[0]?.verses],
  ];
  const counts = counted.map(([name, list]) =>
    Array.isArray(list) && list.length ? fillTextPlaceholders(name, { count: list.length }) : '',
  );
  return {
    preview: oneLine(cleaned(messages.findLast(({ role }) => role !== 'user')?.content) || summaryOf(saved), 300),
    question: oneLine(cleaned(messages.findLast(({ role }) => role === 'user')?.content), 160),
    chips: [...counts, trimmedTextOf(fields.originalLanguage)].filter(Boolean),
    thumbnail: recordImageSrc(record) || resolveLibraryImageSrc(pictures[0] ?? ''),
  };
}

/** "5분 전"; from a week on, the date. */
export function formatTimeAgo(value: unknown, locale: string): string {
  const { ago } = libraryTexts(locale === 'ko' ? 'ko' : 'en');
  const minutes = (Date.now() - (parseDateValue(value)?.getTime() ?? -Infinity)) / 60_000;
  const told = (text: string, count: number) => fillTextPlaceholders(text, { count: Math.floor(count) });
  if (minutes < 1) return ago.now;
  if (minutes < 60) return told(ago.minutes, minutes);
  if (minutes < 24 * 60) return told(ago.hours, minutes / 60);
  return minutes < 7 * 24 * 60 ? told(ago.days, minutes / (24 * 60)) : formatLocalizedDate(value, locale);
}
