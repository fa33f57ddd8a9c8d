import type { Cancelable } from '../../platform';
import { isNowhereInBible } from '../../scripture/references';
import { receivedTextOf } from '../aiErrors';
import { generateAiText, paragraphs } from '../aiText';
import { readAnswer } from '../asking/asking';
import { type AnswerOf, formRequest, namesIn } from '../asking/form';
import { inOneLanguage } from '../asking/oneLanguage';
import { atSentenceEndDeep } from '../asking/wholeSentences';
import { withTrueVersesDeep } from '../scripture/quotedVerses';
import { alignDictionaryExamplesWithOccurrences } from './dictionaryEvidence';
import { dictionaryPrompt, ENTRY } from './dictionaryPrompt';

const DETAIL_VERSION = 9;

function readEntry({ geographicContext, ...entry }: AnswerOf<typeof ENTRY>, term: string, evidence: unknown) {
  const { isPlaceName, ...place } = geographicContext;
  const nowhere = Object.fromEntries(Object.keys(place).map((name) => [name, '']));
  return {
    ...entry,
    term: entry.term || term,
    imageDescription: entry.imageDescription || entry.imagery,
    biblicalExamples: alignDictionaryExamplesWithOccurrences(entry.biblicalExamples, evidence, entry.strongsNumber),
    geographicContext: { ...(isPlaceName ? place : nowhere), isPlaceName },
    detailVersion: DETAIL_VERSION,
    researchEvidence: evidence ?? null,
  };
}

/** @public */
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
  { evidence, signal }: Cancelable & { evidence?: unknown } = {},
) {
  const term = searched.trim();
  const prompt = paragraphs(dictionaryPrompt(term, evidence), formRequest(ENTRY));
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
  };
  const options = {
    vellicordFeature: 'original_language',
    maxOutputTokens: 8192,
    form: ENTRY,
    signal,
    onTruncated,
  } as const;
  const answer = await generateAiText(prompt, options, true).catch((error) => {
    onTruncated();
    return writtenSoFar(error);
  });
  const answered = readAnswer(ENTRY, answer, { isCut });
  const isInBible = ({ reference }: { reference: string }) => !isNowhereInBible(reference);
  const read = { ...answered, biblicalExamples: answered.biblicalExamples.filter(isInBible) };
  const whole = isCut ? atSentenceEndDeep(read, answer) : read;
  const entry = await withTrueVersesDeep(await inOneLanguage(whole, prompt, { signal }, namesIn(ENTRY)), { signal });
  return { data: { ...readEntry(entry, term, evidence), ...(isCut ? { is_cut: true } : {}) } };
}
