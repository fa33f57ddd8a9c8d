/*
 * Asks a model for background, word studies and key verses on a Bible passage, and fills them in
 * on sermon records that hold too few. STUDIES describes the answers, studyOf fits one entry to
 * the passage, and studyPassage turns a form into a single request. backfillSermonStudies measures
 * each list with isShort, sends the missing ones through askTogether and merges the results into a
 * copy of the record. Key verses pass through withVerseTexts on the way. The requests of one batch
 * share an abort signal, a run and the counters that decide when the later ones may start.
 */
import { hasErrorCode, isAbortError, listOf, pickLocaleText } from '../../platform';
import { readTypedReference } from '../../scripture/references';
import type { AnswerFields } from '../aiJson';
import { readGenerationProgress, reportAiProgress } from '../aiProgress';
import { AiRun } from '../aiRun';
import { type AskOptions, paragraphs } from '../aiText';
import { proseOf } from '../answerValues';
import { isAnswerRefused } from '../asking/answerFaults';
import { askForForm } from '../asking/asking';
import { type AnswerOf, type Form, list, needed, text } from '../asking/form';
import { passageFromBible } from '../scripture/installedBible';
import { originalWords, passageFacts } from './passageFacts';

const reference = () => text('본문의 장절, 예: 요한복음 3:16', 'A verse of the passage, such as John 3:16');

const MOST_KEY_VERSES = 4;

/**
 * The keys are also the field names on a saved record, where isShort looks them up. A key added
 * here joins StudyList by itself, but the backfill covers only those named in STUDY_LISTS.
 */
export const STUDIES = {
  historical_context: needed(
    list('5', {
      title: text('사건이나 주제', 'An event or a theme'),
      ref: reference(),
      content: needed(text('그 배경 4~6문장', 'Its background in 4–6 sentences')),
      intention: text(
        '그 배경에 비추어 하나님이 이 본문으로 뜻하신 것 2~3문장',
        'What God means to say by the passage against this background, in 2–3 sentences',
      ),
    }),
  ),
  word_studies: needed(
    list('6', {
      word: text('문맥에 맞는 한국어 뜻', 'An English gloss that fits the context'),
      original: text('위 원어 목록에 있는 형태 그대로', 'The form exactly as it stands in the list of original words'),
      pronunciation: text('한글 음역', 'A transliteration in Latin letters'),
      grammar: text('품사와 형태', 'Part of speech and form'),
      tense: text(
        '동사의 시제·태·법, 동사가 아니면 "해당 없음"',
        'Tense, voice and mood of a verb, else "not applicable"',
      ),
      etymology: text(
        '확인되는 어근이나 파생. 분명하지 않으면 그렇다고 밝힘',
        'Its root or derivation; say so when that is unclear',
      ),
      meaning: needed(
        text(
          '사전적 의미와 범위, 이 문맥의 의미, 해석에 필요한 뉘앙스 4~6문장',
          'Its dictionary sense and range, its meaning in this context and the nuances that matter, in 4–6 sentences',
        ),
      ),
      image: text('단어가 그리는 그림 한 문장', 'The picture that it evokes, in one sentence'),
      situation: text('그 절에서 단어가 하는 역할 한 문장', 'What it does in its verse, in one sentence'),
    }),
  ),
  core_verses: list(String(MOST_KEY_VERSES), {
    ref: reference(),
    importance: text('이 절이 중요한 까닭 3~4문장', 'Why this verse matters, in 3–4 sentences'),
    theological: text('신학적 의미 3~4문장', 'Its theological meaning, in 3–4 sentences'),
    historical: text('역사적 배경 2~3문장', 'Its historical background, in 2–3 sentences'),
    cultural: text('문화적 배경 2~3문장', 'Its cultural background, in 2–3 sentences'),
    literary: text('문학적 특징 2~3문장', 'Its literary features, in 2–3 sentences'),
    intent_author: text('저자의 의도 2~3문장', "The author's intent, in 2–3 sentences"),
  }),
};

export type StudyList = keyof typeof STUDIES;
type Answers = AnswerOf<typeof STUDIES>;

/** A key verse has its words from the Bible. */
export interface StudyLists extends Omit<Answers, 'core_verses'> {
  /**
   * `verse` is an empty string when the lookup finds no text for the reference.
   */
  core_verses: (Answers['core_verses'][number] & { verse: string })[];
}

/** A short passage has fewer key verses than are asked for otherwise: one would be studied twice. */
function keyVersesOf(reference: string): number {
  const passage = readTypedReference(reference);
  // Verse numbers can't be subtracted across chapters, so such a passage gets the full 4, as does
  // a reference that can't be read.
  if (!passage || (passage.endChapter ?? passage.chapter) !== passage.chapter) return MOST_KEY_VERSES;
  // Both ends count, hence the + 1: verses 16 to 17 make 17 - 16 + 1 = 2. Ranges 1–2 and 5–5 add
  // up to 2 + 1 = 3.
  const verses = (passage.verseRanges ?? [passage]).reduce(
    (sum, range) => sum + range.endVerse - range.startVerse + 1,
    0,
  );
  // Keeps the count between 1 and 4, so that the form never asks for zero verses.
  return Math.max(1, Math.min(MOST_KEY_VERSES, verses));
}

/** The form of one study of this passage. */
export const studyOf = <Key extends StudyList>(key: Key, reference: string): Pick<typeof STUDIES, Key> =>
  ({
    [key]: key === 'core_verses' ? { ...STUDIES[key], count: String(keyVersesOf(reference)) } : STUDIES[key],
  }) as Pick<typeof STUDIES, Key>;

/**
 * These repeat the counts that STUDIES asks for. Were one higher than its count there, a list
 * answered in full would still pass for short and be requested again at each backfill.
 */
const LEAST = { historical_context: 5, word_studies: 6 } as const;

const RULE = () =>
  pickLocaleText(
    '위 본문만 근거로 연구하십시오. 본문이 말하는 것과 추론을 구분하고, 확인되지 않은 역사, 풍습, 출처를 지어내지 마십시오.',
    'Study the passage above. Keep what it says apart from inference, and invent no history, customs or sources.',
  );

export interface StudiedPassage {
  reference: string;
  /** What the caller knows of its text, should no Bible have it. */
  bibleText: string;
}

/** Some fields of the study of a passage, in one request. */
export async function studyPassage<Asked extends Form>(
  { reference, bibleText }: StudiedPassage,
  form: Asked,
  options: AskOptions,
): Promise<AnswerOf<Asked>> {
  // The original words are looked up only for a form that has word studies, whose `original` field
  // must copy a form from that list.
  const words = 'word_studies' in form ? await originalWords(reference) : '';
  // The order matters: RULE speaks of the passage "above", and the Korean hint for `original` of
  // the word list above.
  const prompt = paragraphs(await passageFacts(reference, bibleText, options), words, RULE());
  // Follows the words found, not the form: word studies for which the lookup gave nothing go out
  // as 'research'.
  const vellicordFeature = words ? 'original_language' : 'research';
  // The options are spread last, so a caller's own token limit or feature would win over the ones
  // set here.
  const { answer } = await askForForm(prompt, form, {
    vellicordFeature,
    maxOutputTokens: 8192,
    passage: reference,
    ...options,
  });
  return answer;
}

/** The verses' own words, in place of what a model remembers of them. A reference that no Bible has is empty by now. */
export const withVerseTexts = (
  verses: Answers['core_verses'],
  options: AskOptions,
): Promise<StudyLists['core_verses']> =>
  Promise.all(
    verses
      .filter(({ ref }) => ref)
      .map(async (verse) => {
        // The lookups run side by side, yet Promise.all keeps the verses in the order of the
        // answer.
        const found = await passageFromBible(verse.ref, options);
        return { ...verse, verse: found?.bible_verses.map(({ text }) => text).join(' ') ?? '' };
      }),
  );

/** Of several requests at once so many are sent before an answer has begun that is more than a refusal. */
const SENT_AT_FIRST = 2;
/**
 * Compared with the joined length of the distinct quoted strings, field names and quotation marks
 * included. An excuse of 200 characters repeated in seven fields counts once, as 202. A string
 * still being streamed counts only after its closing quote.
 */
const SURELY_AN_ANSWER = 600;
const NONE = ['AI_ANSWER_REFUSED', 'AI_ANSWER_UNREADABLE'];

/** An excuse has one text for all fields, or none in any, however long it is. */
const isAnswer = (written: string): boolean =>
  [...new Set(written.match(/"(?:[^"\\]|\\.)+"/g))].join('').length > SURELY_AN_ANSWER;

/**
 * Several requests on one passage at once. A refusal, or two answers that are none, stop what is still running and fail
 * them all; any other failure costs only its own answer, which is null then.
 */
export async function askTogether<Asks extends readonly ((options: AskOptions) => Promise<unknown>)[]>(
  asks: Asks,
  options: AskOptions,
): Promise<{ answers: { [At in keyof Asks]: Awaited<ReturnType<Asks[At]>> | null }; failure: unknown }> {
  // Lets one refusal stop the whole batch without touching the caller's own signal, which is
  // merely combined with it.
  const all = new AbortController();
  const signal = options.signal ? AbortSignal.any([options.signal, all.signal]) : all.signal;
  const run = options.run ?? new AiRun({ signal });
  // A promise runs its executor at once, so the real resolver has replaced this placeholder before
  // the first request starts.
  let letOthersGo = () => {};
  const answering = new Promise<void>((resolve) => {
    letOthersGo = resolve;
  });
  let ended = 0;
  let excuses = 0;
  let hasAnswer = false;
  // The stream can release the waiting requests long before the first answer is complete. The text
  // still reaches the caller's own listener.
  const onStreamText = (written: string) => {
    if (!hasAnswer && isAnswer(written)) {
      hasAnswer = true;
      letOthersGo();
    }
    options.onStreamText?.(written);
  };
  let refusal: unknown;
  let failure: unknown;
  const answers = await Promise.all(
    asks.map(async (ask, at) => {
      // With three requests, the first two go out and the third waits here.
      if (at >= SENT_AT_FIRST) await answering;
      try {
        const answer = await ask({ ...options, signal, run, onStreamText });
        hasAnswer = true;
        letOthersGo();
        return answer;
      } catch (error) {
        // An excuse alone is no reason to stop. The second one is, provided that nothing has
        // looked like an answer so far.
        if (NONE.some((code) => hasErrorCode(error, code))) excuses += 1;
        const isHopeless = !hasAnswer && excuses >= SENT_AT_FIRST;
        if ((isAnswerRefused(error) || isHopeless) && !refusal) {
          refusal = error;
          all.abort();
        }
        // Keeps the first real error. Requests stopped by the abort above would otherwise report
        // that instead of its cause.
        if (!isAbortError(error)) failure ??= error;
        // Only failures are counted here. When both early requests fail, nobody else would release
        // the waiting ones, and Promise.all would never settle.
        if (++ended >= SENT_AT_FIRST) letOthersGo();
        return null;
      }
    }),
  );
  // Comes before the refusal, so that a caller who cancelled gets the cancellation and not a list
  // of nulls.
  options.signal?.throwIfAborted();
  if (refusal) throw refusal;
  return { answers: answers as { [At in keyof Asks]: Awaited<ReturnType<Asks[At]>> | null }, failure };
}

const isShort = (record: AnswerFields, key: StudyList, reference: string): boolean =>
  listOf(record[key]).length < (key === 'core_verses' ? keyVersesOf(reference) : LEAST[key]);

const STUDY_LISTS = ['historical_context', 'word_studies', 'core_verses'] as const;

export const needsStudyBackfill = (record: AnswerFields, reference: string): boolean =>
  STUDY_LISTS.some((key) => isShort(record, key, reference));

/** The study lists that a record lacks, written anew. One that can't be written stays as it was. */
export async function backfillSermonStudies<Fields extends AnswerFields>(
  record: Fields,
  { bibleReference = '' }: { bibleReference?: string },
  options: AskOptions,
): Promise<Fields> {
  // A complete record comes back as the same object, with no request and no progress report.
  if (!needsStudyBackfill(record, bibleReference)) return record;
  const stageLabel = pickLocaleText(
    '배경·원어·핵심 구절 연구를 함께 작성 중',
    'Writing background, original language, and key verse studies together',
  );
  const { progress = 78 } = await readGenerationProgress();
  reportAiProgress(options, { progress, timelineStep: 5, stageLabel });
  const passage = { reference: bibleReference, bibleText: proseOf(record.bible_text) };
  // A list that is long enough yields an empty object, which changes nothing in the merge.
  const fill = (key: StudyList) => async (asking: AskOptions) =>
    isShort(record, key, bibleReference)
      ? listsOf(await studyPassage(passage, studyOf(key, bibleReference), asking), asking)
      : {};
  const { answers } = await askTogether(STUDY_LISTS.map(fill), options);
  // Object.assign skips the null of a failed request, so the old list survives. A refusal never
  // gets this far, since askTogether throws it.
  return Object.assign({}, record, ...answers);
}

async function listsOf(answer: Partial<Answers>, options: AskOptions): Promise<Partial<StudyLists>> {
  const { core_verses, ...others } = answer;
  // The key is left out when there are no key verses in the answer. Set to undefined, it would
  // overwrite the record's own list in the merge.
  return { ...others, ...(core_verses && { core_verses: await withVerseTexts(core_verses, options) }) };
}
