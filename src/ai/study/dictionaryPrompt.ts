import { paragraphs } from '../aiText';
import { dictionaryEvidencePrompt } from './dictionaryEvidence';

export const ENTRY_TEXTS = [
  'term',
  'originalWord',
  'language',
  'phonetic',
  'transliteration',
  'partOfSpeech',
  'strongsNumber',
  'literalMeaning',
  'definition',
  'etymology',
  'morphology',
  'culturalContext',
  'biblicalMeaning',
  'usage',
  'nuance',
  'imagery',
  'imageDescription',
  'faithAnalysis',
  'significance',
] as const;

export const PLACE_TEXTS = [
  'ancientLocation',
  'approximateExtent',
  'elevation',
  'coordinates',
  'modernLocation',
  'modernName',
  'identificationConfidence',
  'evidenceNote',
] as const;

const FIELDS = `Fields: ${ENTRY_TEXTS.join(', ')} (strings); derivatives (array of {originalWord, transliteration, strongsNumber, relation, meaning}); biblicalExamples (array of {reference, originalForm, transliteration, koreanPronunciation, morphology, contextualMeaning, participantResponse, translationMatchKo, translationMatchEn}); geographicContext (object with the boolean isPlaceName and the strings ${PLACE_TEXTS.join(', ')}).`;

const wordPictureInstruction = () =>
  'Describe the concrete picture, sensation, relationship or action that the word evokes, then contrast its shades of meaning between the cited contexts. In each biblicalExamples item, contextualMeaning explains the speaker, audience, setting and sense of that occurrence; participantResponse separately gives the named people or identifiable group, what they visibly said or did in response, and the reference of that response (which may differ from the occurrence). Label inferences. When no human response is recorded, say so, and invent neither a reaction nor inner motives that the text does not state.';

const dictionaryStudyFieldsInstruction = () =>
  paragraphs(
    'Develop the four main study fields in 3–4 substantial paragraphs each when the evidence supports it: one distinct point per paragraph, blank lines between paragraphs, and exact book/chapter/verse references. Keep the definition and the other fields concise to make room. Explain the limits when evidence is sparse.',
    'imageDescription (visual image-language interpretation): what a reader could see, hear or physically experience in the setting, and how concrete details make the term or metaphor intelligible; the literal image against its figurative force, and where the analogy stops; a plausible illustration in the period, kept apart from what the passage records. Do not replace this analysis by a picture prompt.',
    'faithAnalysis (biblical faith before God): what the passage reveals about God and the trust, fear, repentance or obedience it calls for; actual people or communities, their documented responses and the consequences where relevant; theological inference marked apart from the narrative. Close with a concrete application grounded in the passage.',
    'biblicalMeaning (meaning in Scripture): move from the immediate argument or narrative to the purpose of the book. Compare related passages when justified, with the function of the word or topic in each, where the meaning changes across contexts, and what the text leaves unresolved.',
    'culturalContext (historical and cultural setting): period, place and people when supported; the social relationships, daily practices, institutions, material setting or conventions that illuminate the passage; textual observations kept apart from historical reconstruction and contested details; how the background changes the reading. Invent no customs and claim no unsupported sources.',
  );

export const dictionaryPrompt = (term: string, language: string, evidence: unknown): string =>
  paragraphs(
    dictionaryEvidencePrompt(evidence),
    wordPictureInstruction(),
    dictionaryStudyFieldsInstruction(),
    `Create a careful, detailed Bible reference entry for the search term ${JSON.stringify(term)}. Write every human-readable field in ${language}. Use Hebrew, Greek or Aramaic script only in originalWord and originalForm. Return JSON only using the requested fields and types.`,
    'The search may be an original-language form, a Korean or English gloss, a person, place, custom, object, historical event, book-related topic or theological concept. Identify the kind first. Do not force lexical fields (part of speech, morphology, derivatives, Strong number, geography) onto a non-lexical topic. Explain an ambiguous spelling in the definition instead of silently choosing an unsupported lemma.',
    "For a lexical entry, distinguish the searched form from the lemma, transliteration and gloss. Give the grammatical category and semantic range and the sense supported in each cited passage, and hold literal, figurative and theological use distinct. A lemma has no tense: describe inflection only for an identifiable form in an occurrence. Give etymology only when defensible and distinguish derivation from cognacy; a proposed root never proves a passage's meaning.",
    'For a person, place, custom, object or event, give its identification, historical setting and role, the book and chapter context and what the passage says. Distinguish the explicit text from reconstruction, later tradition and scholarly uncertainty. State purpose and significance only as far as the passage supports them, and label inferences.',
    'Make definition, etymology, morphology, culturalContext, biblicalMeaning, usage, nuance, imagery, faithAnalysis and significance substantive, non-repetitive and specific, several sentences each where they apply, never generic devotional language. An inapplicable field is an empty string or an empty list.',
    'biblicalExamples holds 5–8 reliable references when available. Give the original form only when confident. Do not quote or invent Scripture text. Never invent a reference, Strong number, grammatical analysis, translation match, date, measurement, coordinate or location: leave uncertain values empty and say so in the explanation.',
    'In each example, contextualMeaning names the speaker or situation, the literary context and the function of the term there. translationMatchKo and translationMatchEn hold the exact single word of the Korean KRV and the English KJV passage only when verified, else they are empty. For geography, isPlaceName is true only for a biblical place; distinguish established identifications from debated proposals, and leave unsupported measurements or coordinates empty.',
    FIELDS,
  );
