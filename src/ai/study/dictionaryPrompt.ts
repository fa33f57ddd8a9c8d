/*
 * Builds what a model is asked for one entry of a Bible dictionary: `ENTRY` declares the answer's
 * fields, each described in Korean and English, and `dictionaryPrompt` writes the request around
 * them. The two meet only by name. The prompt speaks of `originalWord` and `originalForm` in plain
 * text, so renaming either key in `ENTRY` means changing that sentence too. The keys of
 * `biblicalExamples` are also those that `alignDictionaryExamplesWithOccurrences` reads when it
 * swaps the model's verses for tagged ones. `definition` is the one field marked as needed; the
 * others may stay empty when they don't fit the topic.
 */
import { paragraphs } from '../aiText';
import { flag, group, list, nameField, needed, text } from '../asking/form';
import { dictionaryEvidencePrompt } from './dictionaryEvidence';

/**
 * Becomes the `geographicContext` group at the end of `ENTRY`. The first field is a flag, so an
 * entry on a word such as 헤세드 can answer no and leave the texts empty, which the prompt allows for
 * whatever is inapplicable or uncertain. `identificationConfidence` and `evidenceNote` stand
 * beside the location so that a doubtful site can be given together with its doubt, since the
 * prompt forbids inventing locations and coordinates.
 */
const PLACE = {
  isPlaceName: flag('성경의 장소인가', 'whether this is a biblical place'),
  ancientLocation: text('고대의 위치', 'Where it lay in ancient times'),
  approximateExtent: text('대략의 넓이', 'Its approximate extent'),
  elevation: text('높이', 'Its elevation'),
  coordinates: text('좌표', 'Its coordinates'),
  modernLocation: text('오늘의 위치', 'Where it lies today'),
  modernName: text('오늘의 이름', 'Its name today'),
  identificationConfidence: text('위치가 얼마나 확실한가', 'How certain the identification is'),
  evidenceNote: text('그 근거', 'The evidence for it'),
};

/** What the app reads and the screen shows of an entry. */
export const ENTRY = {
  term: text('표제어', 'The term'),
  originalWord: text('히브리어, 아람어 또는 헬라어 사전형', 'The lemma in Hebrew, Aramaic or Greek'),
  language: text('그 언어의 이름', 'The name of that language'),
  phonetic: text('한글 음역', 'A transliteration in Latin letters'),
  strongsNumber: text('스트롱 번호', "Strong's number"),
  definition: needed(text('문자적 의미를 담은 짧고 분명한 정의', 'A short, clear definition with the literal meaning')),
  etymology: text('확인되는 어원', 'Its etymology, as far as it is defensible'),
  morphology: text('품사와 문법적 특징', 'Its part of speech and grammar'),
  culturalContext: text(
    '역사와 문화 배경 3~4문단: 시대, 장소, 사람, 생활과 제도, 그 배경이 본문 읽기를 어떻게 바꾸는가',
    'Historical and cultural setting in 3–4 paragraphs: period, place, people, daily life and institutions, and how they change the reading',
  ),
  biblicalMeaning: text(
    '성경에서의 의미 3~4문단: 가까운 문맥에서 책의 목적으로, 다른 본문에서는 무엇이 달라지는가',
    'Meaning in Scripture in 3–4 paragraphs: from the immediate context to the purpose of the book, and where it changes in other passages',
  ),
  nuance: text('비슷한 말과 다른 점 몇 문장', 'How it differs from similar words, in a few sentences'),
  imagery: text('떠오르는 그림과 감각 몇 문장', 'The picture and the sensations that it evokes, in a few sentences'),
  imageDescription: text(
    '그림 언어 풀이 3~4문단: 그 자리에서 보고 듣고 느꼈을 것, 문자적 그림과 비유의 힘, 비유가 멈추는 곳',
    'Its imagery in 3–4 paragraphs: what one could see, hear and feel there, the literal image against its figurative force, and where the analogy stops',
  ),
  faithAnalysis: text(
    '하나님 앞의 신앙 3~4문단: 본문이 하나님에 대해 드러내는 것, 사람들의 응답과 결과, 본문에 근거한 적용',
    'Faith before God in 3–4 paragraphs: what the passages reveal about God, how people responded and with what result, and an application grounded in them',
  ),
  significance: text('오늘의 의미 몇 문장', 'What it means today, in a few sentences'),
  derivatives: list('0~5', {
    originalWord: text('파생어', 'A derived word'),
    transliteration: text('로마자 표기', 'Its transliteration'),
    strongsNumber: text('스트롱 번호', "Its Strong's number"),
    relation: text('관계', 'How it is related'),
    meaning: text('뜻', 'Its meaning'),
  }),
  biblicalExamples: list('5~8', {
    reference: text('확실한 장절, 예: 창세기 19:19', 'A reliable verse reference, such as Genesis 19:19'),
    originalForm: text('그 절에 있는 원어 형태, 확실할 때만', 'Its form in that verse, only when certain'),
    transliteration: text('로마자 표기', 'Its transliteration'),
    koreanPronunciation: nameField(text('한글 음역', 'Its Korean pronunciation')),
    morphology: text('그 형태의 문법', 'The grammar of that form'),
    contextualMeaning: text(
      '말하는 사람, 상황, 문맥에서의 뜻과 역할',
      'Who speaks, the situation, and what the word means and does there',
    ),
    participantResponse: text(
      '그 말에 사람들이 보인 반응과 그 장절, 기록이 없으면 없다고 밝힘',
      'What the people did or said in response, with its reference; say so when none is recorded',
    ),
    translationMatchKo: nameField(
      text(
        '개역한글에서 이 말에 해당하는 낱말 하나, 확실할 때만',
        'The one word for it in the Korean KRV, only when certain',
      ),
    ),
    translationMatchEn: text(
      'KJV에서 이 말에 해당하는 낱말 하나, 확실할 때만',
      'The one word for it in the KJV, only when certain',
    ),
  }),
  geographicContext: group(PLACE),
};

/**
 * The evidence paragraph comes first and is there in either case: without evidence it tells the
 * model not to claim a source. `JSON.stringify` puts the term in quotes and escapes quotes and
 * line breaks within it, so 헤세드 arrives as "헤세드" and a pasted text of several lines stays one
 * literal inside the sentence. It doesn't trim, so spaces around the term would be sent along.
 * Asking for an empty string or list, rather than a remark such as “not applicable”, matters to
 * the code that reads the answer: `alignDictionaryExamplesWithOccurrences` falls back to another
 * field only when the first one is empty.
 */
export const dictionaryPrompt = (term: string, evidence: unknown): string =>
  paragraphs(
    dictionaryEvidencePrompt(evidence),
    `Create a careful, detailed Bible reference entry for the search term ${JSON.stringify(term)}. Use Hebrew, Greek or Aramaic script only in originalWord and originalForm.`,
    'The search may be an original-language form, a Korean or English gloss, a person, place, custom, object, historical event, book-related topic or theological concept. Identify the kind first. Do not force lexical fields (part of speech, morphology, derivatives, Strong number, geography) onto a non-lexical topic. Explain an ambiguous spelling in the definition instead of silently choosing an unsupported lemma.',
    "For a lexical entry, distinguish the searched form from the lemma, transliteration and gloss, and hold literal, figurative and theological use distinct. A lemma has no tense: describe inflection only for an identifiable form in an occurrence. Distinguish derivation from cognacy; a proposed root never proves a passage's meaning.",
    'For a person, place, custom, object or event, give its identification, historical setting and role, the book and chapter context and what the passage says. Distinguish the explicit text from reconstruction, later tradition and scholarly uncertainty.',
    'Be specific and do not repeat yourself between fields. Separate paragraphs by blank lines, and name book, chapter and verse. An inapplicable or uncertain field is an empty string or an empty list. Do not quote Scripture: the application adds the verses itself. Never invent a reference, Strong number, grammatical analysis, translation match, date, measurement, coordinate, location, custom or source. Label inferences.',
  );
