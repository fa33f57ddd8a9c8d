import { generateWithVellicord } from '../../api';
import { type Cancelable, getAppLocale, listOf } from '../../platform';
import { receivedTextOf } from '../aiErrors';
import { type AnswerFields, parseAiJson } from '../aiJson';
import { fieldsOf, textFields } from '../answerValues';
import { alignDictionaryExamplesWithOccurrences } from './dictionaryEvidence';
import { dictionaryPrompt, ENTRY_TEXTS, PLACE_TEXTS } from './dictionaryPrompt';

const DETAIL_VERSION = 9;

function readPlace(value: unknown) {
  const place = typeof fieldsOf(value).isPlaceName === 'boolean' ? fieldsOf(value) : {};
  return { ...textFields(place, PLACE_TEXTS), isPlaceName: place.isPlaceName === true };
}

function readEntry(answer: AnswerFields, term: string, evidence: unknown) {
  const texts = textFields(answer, ENTRY_TEXTS);
  return {
    ...answer,
    ...texts,
    term: texts.term || term,
    literalMeaning: texts.literalMeaning || texts.definition,
    definition: texts.definition || texts.literalMeaning,
    morphology: texts.morphology || texts.partOfSpeech,
    imageDescription: texts.imageDescription || texts.imagery,
    derivatives: listOf(answer.derivatives),
    biblicalExamples: alignDictionaryExamplesWithOccurrences(answer.biblicalExamples, evidence),
    geographicContext: readPlace(answer.geographicContext),
    detailVersion: DETAIL_VERSION,
    researchEvidence: evidence ?? null,
  };
}

export type DictionaryReferenceEntry = ReturnType<typeof readEntry>;

/** An entry that broke off behind its definition is read like one that was cut at the model's limit. */
function writtenSoFar(error: unknown): string {
  const text = receivedTextOf(error);
  if (/"definition"\s*:\s*".+?"\s*,/s.test(text)) return text;
  throw error;
}

/** An entry on a word, a person, a place or a topic. Saving it is the caller's business. */
export async function generateDictionaryEntry(
  searched: string,
  { locale = getAppLocale(), evidence, signal }: Cancelable & { locale?: string; evidence?: unknown } = {},
) {
  const term = searched.trim();
  const answer = await generateWithVellicord({
    feature: 'original_language',
    prompt: dictionaryPrompt(term, locale === 'en' ? 'English' : 'Korean', evidence),
    structuredOutput: true,
    maxOutputTokens: 8192,
    signal,
  }).catch(writtenSoFar);
  return { data: readEntry(parseAiJson(answer), term, evidence) };
}
