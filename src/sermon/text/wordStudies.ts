import {
  collapseRepeatedLabel,
  splitAtWordStudyLabels,
  splitWordStudyParagraphs,
  WORD_STUDY_FIELD_LABELS,
  WORD_STUDY_LABELS,
} from '../../documents/cleanup';
import { sermonDocumentTexts } from '../../i18n';
import { collapseSpaces, escapeRegExp, isPlainObject, listOf, pickTexts, trimmedTextOf } from '../../platform';
import {
  distinctTexts,
  joinParagraphs,
  longestText,
  paragraphizeSermonText,
  splitDistinctParagraphs,
} from './paragraphs';

/** Each label stands as a paragraph before its text. */
export const formatWordStudyMeaning = (text: string): string =>
  joinParagraphs(
    splitAtWordStudyLabels(text).flatMap((part) => {
      const label = WORD_STUDY_LABELS.find((each) => part.startsWith(each)) ?? '';
      return [label, paragraphizeSermonText(part.slice(label.length))];
    }),
  );

export const stripLeadingLabel = (text: string, label = '뜻과 주해'): string =>
  text.trim().replace(new RegExp(String.raw`^(?:${escapeRegExp(label)}\s*:\s*)+`), '');

export const stripRepeatedMeaningLabel = (text: string): string =>
  stripLeadingLabel(text)
    .replace(/(?:뜻과 주해:\s*){2,}/g, `${WORD_STUDY_FIELD_LABELS.meaning} `)
    .trim();

function toParagraphList(value: string, shortUpTo = 120): string[] {
  const text = value.trim();
  if (text.length > shortUpTo) return splitDistinctParagraphs(paragraphizeSermonText(text));
  return text ? [text] : [];
}

const splitWordStudyMeaning = (text: string): string[] =>
  distinctTexts(
    splitDistinctParagraphs(formatWordStudyMeaning(stripRepeatedMeaningLabel(text))).flatMap((paragraph) => {
      const parts = splitWordStudyParagraphs(paragraph);
      return parts.length > 1 ? parts : toParagraphList(paragraph, 160);
    }),
  );

/** A heading of the research with its verse, or a word with its form: "사랑 (ἀγάπη, 아가페)", no parentheses inside others. */
export function withRemark(heading: string, remark: string): string {
  const parts = remark.split(/[()]/).map((part) => part.trim());
  const said = parts.filter((part) => part && !heading.includes(part)).join(', ');
  return heading && said ? `${heading} (${said})` : heading || said;
}

/** The word with its pronunciation in parentheses, said once. */
export function mergeOriginalAndPronunciation(
  form: string,
  sound: string,
): { original: string; pronunciation: string } {
  const pronunciation = collapseRepeatedLabel(sound);
  const seen = new Set(['']);
  const original = collapseSpaces(
    form.replace(/\(([^()]*)\)/g, (_, inner: string) => {
      const label = collapseRepeatedLabel(inner);
      return !seen.has(label.toLowerCase()) && seen.add(label.toLowerCase()) ? `(${label})` : '';
    }),
  );
  const compact = (text: string) => text.replace(/[()\s/·,.-]/g, '').toLowerCase();
  if (compact(original).includes(compact(pronunciation))) return { original, pronunciation };
  return { original: original ? `${original} (${pronunciation})` : pronunciation, pronunciation };
}

export type WordStudy = Record<
  'word' | 'original' | 'pronunciation' | 'grammar' | 'tense' | 'etymology' | 'meaning' | 'image' | 'situation',
  string
>;

function normalizeWordStudy(item: Readonly<Record<string, unknown>>): WordStudy {
  const sound = longestText(item.pronunciation, item.transliteration, item.reading);
  const head = {
    word: trimmedTextOf(item.word),
    ...mergeOriginalAndPronunciation(trimmedTextOf(item.original), sound),
  };
  const meaning = stripLeadingLabel(longestText(item.meaning, item.definition));
  const inParts = (text: string) => joinParagraphs(splitWordStudyMeaning(text));
  if (WORD_STUDY_LABELS.filter((label) => meaning.includes(label)).length >= 2)
    return { ...head, grammar: '', tense: '', etymology: '', image: '', situation: '', meaning: inParts(meaning) };

  const fields = {
    grammar: trimmedTextOf(item.grammar),
    tense: trimmedTextOf(item.tense),
    etymology: longestText(item.etymology, item.root),
    image: longestText(item.image, item.visualImage),
    situation: longestText(item.situation, item.context),
  };
  const values: Record<string, string> = { ...fields, meaning, application: trimmedTextOf(item.application) };
  const labelled = Object.entries(WORD_STUDY_FIELD_LABELS).map(([name, label]) => {
    if (meaning.includes(label)) return name === 'meaning' && meaning;
    return values[name] && `${label} ${values[name]}`;
  });
  return { ...head, ...fields, meaning: inParts(joinParagraphs(labelled)) };
}

export const normalizeWordStudies = (value: unknown): WordStudy[] =>
  listOf(value)
    .map((item) => (typeof item === 'string' ? { meaning: item } : item))
    .filter(isPlainObject)
    .map(normalizeWordStudy);

/** The fields of a word study. Its meaning holds them all, each below a label that is Korean in every sermon. */
export function wordStudyParts({ meaning }: WordStudy): [label: string, text: string][] {
  const labels: Readonly<Record<string, string>> = pickTexts(sermonDocumentTexts).word;
  return splitAtWordStudyLabels(meaning).map((part) => {
    const stored = WORD_STUDY_LABELS.find((label) => part.startsWith(label)) ?? '';
    const [field = ''] = Object.entries(WORD_STUDY_FIELD_LABELS).find(([, label]) => label === stored) ?? [];
    return [labels[field] ?? stored.replace(/:$/, ''), part.slice(stored.length).trim()];
  });
}
