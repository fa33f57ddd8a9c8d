import { type DictionaryEvidence, parseStrongNumber } from '../../original';
import { fieldsOf, isPlainObject, listOf, pickLocaleText } from '../../platform';
import { isNowhereInBible } from '../../scripture/references';

type Fields = Readonly<Record<string, unknown>>;

/** The first that is a text with something in it, as it stands. */
export const firstText = (...candidates: unknown[]): string =>
  candidates.find((candidate): candidate is string => typeof candidate === 'string' && candidate.trim() !== '') ?? '';

const textFields = <Name extends string>(source: Fields, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, firstText(source[name])])) as Record<Name, string>;

export const PLACE_FACTS = [
  'ancientLocation',
  'approximateExtent',
  'elevation',
  'coordinates',
  'modernLocation',
  'modernName',
  'identificationConfidence',
  'evidenceNote',
] as const;
const DERIVATIVE = ['originalWord', 'transliteration', 'strongsNumber', 'relation', 'meaning'] as const;
const VERSE_NOTES = [
  'originalForm',
  'transliteration',
  'koreanPronunciation',
  'morphology',
  'participantResponse',
  'translationMatchKo',
  'translationMatchEn',
] as const;

export type DictionaryDerivative = Record<(typeof DERIVATIVE)[number], string>;
export type DictionaryExampleVerse = { ref: string; text: string } & Partial<
  Record<(typeof VERSE_NOTES)[number], string>
>;
export type GeographicContext = { isPlaceName: boolean } & Record<(typeof PLACE_FACTS)[number], string>;

/** An answer of the dictionary in one form, whichever model or release wrote it. It keeps all other fields, too. */
export interface DictionaryStudyResult {
  term: string;
  /** "חֶסֶד (히브리어)". */
  originalLanguage: string;
  strongsNumber: string;
  pronunciation: string;
  definition: string;
  morphology: string;
  derivatives: DictionaryDerivative[];
  etymology: string;
  culturalContext: string;
  biblicalMeaning: string;
  visualExplanation: string;
  semanticNuance: string;
  semanticImagery: string;
  verses: DictionaryExampleVerse[];
  geographicContext?: GeographicContext;
  faithAnalysis: string;
  significance: string;
  language: string;
  /** Set when an AI wrote it. */
  contentSource?: 'gemini-api';
  /** It ended at the AI's length limit. */
  is_cut?: unknown;
  generatedModel?: string;
  id?: string;
  visual_image?: string;
  favorite: boolean;
  sourceData: Fields;
  researchEvidence?: DictionaryEvidence;
  responseLocale?: string;
  savedQuery?: string;
}

function numberFieldsOf(answer: Fields): unknown[] {
  return [answer, fieldsOf(answer.sourceData)].flatMap((source) => [
    source.strongsNumber,
    source.strongs_number,
    source.strong,
    source.strongNumber,
  ]);
}

/** "G26", "H 0430" or "WH1254". */
const STRONGS_NUMBER = /\bW?([GH])\s*0*(\d{1,5})/i;

/** For a fresh answer without a number in its own field: the first one anywhere in it. */
export function extractAnswerStrongsNumber(answer: Fields): Fields {
  if (STRONGS_NUMBER.test(firstText(...numberFieldsOf(answer)))) return answer;
  const [found] = /\b[GH]\d{3,5}\b/i.exec(JSON.stringify(answer)) ?? [];
  return found ? { ...answer, strongsNumber: found.toUpperCase() } : answer;
}

const LANGUAGES = [
  [/아람|aramaic/i, '아람어', 'Aramaic'],
  [/히브리|hebrew/i, '히브리어', 'Hebrew'],
  [/헬라|그리스|greek/i, '헬라어', 'Greek'],
] as const;

const withLanguage = (word: string, language: string) =>
  word && language ? `${word} (${language})` : word || language;

export function originalLanguageLabel(answer: Fields, originalWord: string): string {
  const named = [firstText(answer.language), firstText(answer.originalLanguage)].join(' ');
  const known = LANGUAGES.find(([pattern]) => pattern.test(named));
  if (known) return withLanguage(originalWord, pickLocaleText(known[1], known[2]));
  return named
    .replace(/\([A-Za-z\s]*\)|\[[A-Za-z\s]*\]/g, ' ')
    .replaceAll(originalWord, '')
    .replace(/[()[\]\s]+/g, ' ')
    .trim();
}

function exampleVerse(example: unknown): DictionaryExampleVerse[] {
  if (isPlainObject(example))
    return [
      {
        ref: firstText(example.reference),
        text: firstText(example.contextualMeaning, example.contextualExplanation),
        ...textFields(example, VERSE_NOTES),
      },
    ];
  const line = firstText(example);
  const [head = '', ...rest] = line.split(/\s[—–-]\s/);
  const originalForm = /\*\*([^*]+)\*\*/.exec(rest.length ? rest.join(' — ') : line)?.[1] ?? '';
  return line ? [{ ref: rest.length ? head.trim() : '', text: '', originalForm }] : [];
}

function derivative(given: unknown): DictionaryDerivative[] {
  const fields = textFields(isPlainObject(given) ? given : { meaning: firstText(given).trim() }, DERIVATIVE);
  return Object.values(fields).some(Boolean) ? [fields] : [];
}

/** From this version on, answers tell nuance and faith apart. */
const DETAIL_WITH_FAITH = 9;

export function normalizeDictionaryResult(raw: unknown, query: string): DictionaryStudyResult {
  const answer = fieldsOf(raw);
  const word = firstText(answer.originalWord);
  const place = answer.geographicContext;
  const [, letter = '', digits = ''] =
    STRONGS_NUMBER.exec(firstText(...numberFieldsOf(answer), answer.etymology)) ?? [];
  return {
    ...answer,
    ...textFields(answer, ['etymology', 'culturalContext', 'biblicalMeaning', 'language']),
    term: firstText(answer.term, query),
    originalLanguage: originalLanguageLabel(answer, word) || withLanguage(word, firstText(answer.language)),
    strongsNumber: parseStrongNumber(letter + digits) ?? '',
    pronunciation: firstText(answer.pronunciation, answer.phonetic, answer.transliteration),
    definition: firstText(answer.definition, answer.literalMeaning, answer.usage),
    morphology: firstText(answer.morphology, answer.partOfSpeech),
    derivatives: listOf(answer.derivatives).flatMap(derivative),
    visualExplanation: firstText(answer.imageDescription, answer.visualExplanation, answer.imagery, answer.nuance),
    semanticNuance: firstText(answer.nuance),
    semanticImagery: firstText(answer.imagery),
    verses: listOf(answer.biblicalExamples)
      .flatMap(exampleVerse)
      .filter(({ ref }) => !isNowhereInBible(ref)),
    geographicContext: isPlainObject(place)
      ? { isPlaceName: place.isPlaceName === true, ...textFields(place, PLACE_FACTS) }
      : undefined,
    faithAnalysis: firstText(
      answer.faithAnalysis,
      Number(answer.detailVersion) >= DETAIL_WITH_FAITH ? '' : answer.nuance,
    ),
    significance: firstText(answer.significance, answer.usage),
    contentSource: answer.contentSource === 'gemini-api' ? 'gemini-api' : undefined,
    generatedModel: firstText(answer.generatedModel) || undefined,
    id: typeof answer.id === 'string' ? answer.id : undefined,
    visual_image: firstText(answer.visual_image, answer.generatedImageUrl) || undefined,
    favorite: answer.favorite === true,
    sourceData: Object.keys(fieldsOf(answer.sourceData)).length ? fieldsOf(answer.sourceData) : answer,
  };
}
