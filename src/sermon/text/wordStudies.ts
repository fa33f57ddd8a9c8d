import { collapseRepeatedLabel } from '../../documents/cleanup';
import { collapseSpaces, escapeRegExp, isPlainObject, listOf, trimmedTextOf } from '../../platform';
import {
  distinctTexts,
  joinParagraphs,
  longestText,
  paragraphizeSermonText,
  splitDistinctParagraphs,
} from './paragraphs';

const MEANING_LABEL = '뜻과 주해:';

/** The label under which a field stands inside a meaning. */
export const WORD_STUDY_FIELD_LABELS = {
  grammar: '문법/형태:',
  tense: '시제/상/태:',
  etymology: '어원/어근:',
  meaning: MEANING_LABEL,
  image: '단어 이미지:',
  situation: '본문 상황:',
  application: '설교 적용:',
} as const;

export const WORD_STUDY_LABELS: readonly string[] = [
  ...Object.values(WORD_STUDY_FIELD_LABELS),
  ...['어근 및 고대 기원:', '심층적 신학의미:', 'Root and ancient origin:', 'Theological meaning in depth:'],
];

const BEFORE_LABEL = new RegExp(`(?=${WORD_STUDY_LABELS.join('|')})`);
const PERSPECTIVE =
  '(?:사전적|신학적|구속사적|설교적|실용적|실교적)(?:으로)?[는 ]|문맥(?:상|적으로)?[는 ]|본문(?:에서| 상)';
const DIVISIONS = [/\n\s*\n/, BEFORE_LABEL, new RegExp(String.raw`(?<=[.!?…])\s+(?=${PERSPECTIVE})`)];

const partsOf = (text: string, division: RegExp) =>
  text
    .split(division)
    .map((part) => part.trim())
    .filter(Boolean);

/** By the first sign that divides the text: blank lines, labels, or a change of perspective. */
export function splitWordStudyParagraphs(value: string): string[] {
  const text = value.trim();
  return DIVISIONS.map((division) => partsOf(text, division)).find((parts) => parts.length > 1) ?? (text ? [text] : []);
}

type WordAnalysis = Partial<
  Record<'word' | 'original' | 'pronunciation' | 'root' | 'source' | 'meaning' | 'visualImage', string>
>;

export function wordStudyCopyText(entry: WordAnalysis): string {
  const [original, sound] = [trimmedTextOf(entry.original), trimmedTextOf(entry.pronunciation)];
  const form = original && sound && !original.includes('(') ? `${original} (${sound})` : `${original} ${sound}`;
  const meaning = splitWordStudyParagraphs(entry.meaning ?? '');
  return joinParagraphs([entry.word, form, entry.root, entry.source, ...meaning, entry.visualImage].map(trimmedTextOf));
}

/** Each label stands as a paragraph before its text. */
export const formatWordStudyMeaning = (text: string): string =>
  joinParagraphs(
    partsOf(text, BEFORE_LABEL).flatMap((part) => {
      const label = WORD_STUDY_LABELS.find((each) => part.startsWith(each)) ?? '';
      return [label, paragraphizeSermonText(part.slice(label.length))];
    }),
  );

export const stripLeadingLabel = (text: string, label = '뜻과 주해'): string =>
  text.trim().replace(new RegExp(String.raw`^(?:${escapeRegExp(label)}\s*:\s*)+`), '');

export const stripRepeatedMeaningLabel = (text: string): string =>
  stripLeadingLabel(text)
    .replace(/(?:뜻과 주해:\s*){2,}/g, `${MEANING_LABEL} `)
    .trim();

export function toParagraphList(value: string, shortUpTo = 120): string[] {
  const text = value.trim();
  if (text.length > shortUpTo) return splitDistinctParagraphs(paragraphizeSermonText(text));
  return text ? [text] : [];
}

export const splitWordStudyMeaning = (text: string): string[] =>
  distinctTexts(
    splitDistinctParagraphs(formatWordStudyMeaning(stripRepeatedMeaningLabel(text))).flatMap((paragraph) => {
      const parts = splitWordStudyParagraphs(paragraph);
      return parts.length > 1 ? parts : toParagraphList(paragraph, 160);
    }),
  );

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
