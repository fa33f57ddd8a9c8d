import { CodedError, listOf, pickLocaleText } from '../../platform';
import type { AnswerFields } from '../aiJson';
import { readGenerationProgress, reportAiProgress } from '../aiProgress';
import { type AskOptions, generateAiJson, lines } from '../aiText';
import { proseOf } from '../answerValues';

/** The items are as the model gave them; the screens' readers mend them. */
export interface StudyLists {
  historical_context: unknown[];
  word_studies: unknown[];
  core_verses: unknown[];
}

interface StudyList {
  key: keyof StudyLists;
  minimum: number;
  feature: AskOptions['vellicordFeature'];
  /** The request and a hint for each field of an item. The short one is for models that fail at the full one. */
  full: readonly [request: string, item: object];
  short: readonly [request: string, item: object];
}

const HISTORY: StudyList = {
  key: 'historical_context',
  minimum: 5,
  feature: 'research',
  full: [
    '배경연구만 JSON으로 출력하세요. 정확히 5항.',
    { title: '사건·주제', ref: '장절', content: '4~6문장', intention: '2~3문장' },
  ],
  short: ['배경연구 3항만 JSON으로 출력하세요.', { title: '주제', ref: '장절', content: '3문장', intention: '1문장' }],
};

const VERSES: StudyList = {
  key: 'core_verses',
  minimum: 4,
  feature: 'research',
  full: [
    '핵심구절만 JSON으로 출력하세요. 정확히 4항.',
    {
      ref: '요 3:3',
      verse: '구절 전문',
      importance: '3~4문장',
      theological: '3~4문장',
      historical: '2~3문장',
      cultural: '2~3문장',
      literary: '2~3문장',
      intent_author: '2~3문장',
    },
  ],
  short: [
    '핵심구절 3항만 JSON으로 출력하세요.',
    { ref: '장절', verse: '구절', importance: '2문장', theological: '2문장' },
  ],
};

/** A hint for each field of a word study. */
export const wordStudyHints = (meaning: string) => ({
  word: pickLocaleText('문맥에 맞는 뜻', 'English gloss'),
  original: pickLocaleText('본문의 원어 형태', 'form in the passage'),
  pronunciation: pickLocaleText('한글 음역', 'transliteration'),
  grammar: pickLocaleText('품사와 형태', 'part of speech and form'),
  tense: pickLocaleText('시제·태·법', 'tense, voice and mood'),
  etymology: pickLocaleText('어원', 'root or derivation'),
  meaning,
  image: pickLocaleText('단어가 그리는 그림', 'the picture it evokes'),
  situation: pickLocaleText('본문에서의 역할', 'its role in the passage'),
});

function words(): StudyList {
  const hints = wordStudyHints(pickLocaleText('4~6문장', '4–6 sentences'));
  const { word, original, pronunciation, situation } = hints;
  return {
    key: 'word_studies',
    minimum: 6,
    feature: 'original_language',
    full: [
      pickLocaleText(
        '원어연구만 JSON으로 출력하세요. 본문에 실제로 나오는 핵심 히브리어·헬라어 단어 정확히 6항. 모든 필드를 채우고 meaning은 절대 비우지 마세요. word는 문맥에 맞는 한국어 뜻, original은 본문에 나온 정확한 형태, pronunciation은 한글 음역, grammar는 품사와 형태, tense는 동사의 시제·태·법(동사가 아니면 "해당 없음"), etymology는 확인 가능한 어근이나 파생(근거가 불분명하면 추측하지 말고 그렇다고 밝히기), meaning은 4~6문장(사전적 의미와 범위, 이 본문에서의 의미, 해석에 필요한 뉘앙스), situation은 본문에서 그 단어가 하는 역할입니다. 없는 단어를 지어내거나 원어 이름만 되풀이하지 마세요.',
        'Output only the word studies as JSON: exactly 6 key Hebrew or Greek words that really occur in the passage. Fill every field and never leave meaning empty. word is an English gloss that fits the context, original the exact form in the passage, pronunciation a Latin-letter transliteration, grammar the part of speech and form, tense the tense, voice and mood of a verb (else "not applicable"), etymology a verifiable root or derivation (say so instead of guessing when the basis is unclear), meaning 4–6 sentences (dictionary sense and range, meaning in this passage, nuances for interpretation), situation the role of the word in the passage. Invent no words and do not merely repeat the original name. Write in English only.',
      ),
      hints,
    ],
    short: [
      pickLocaleText(
        '원어연구 3항만 JSON으로 출력하세요. 본문의 핵심 단어마다 meaning은 3문장(사전적 의미와 이 본문에서의 의미)으로 쓰세요.',
        'Output only 3 word studies as JSON. For each key word of the passage, meaning is three sentences (dictionary sense and meaning in this passage). Write in English only.',
      ),
      { word, original, pronunciation, meaning: pickLocaleText('3문장', '3 sentences'), situation },
    ],
  };
}

export const sermonPassageContext = (record: AnswerFields, { bibleReference = '' }: { bibleReference?: string }) =>
  `본문: ${bibleReference}\n제목: ${proseOf(record.title)}\nbible_text:\n${proseOf(record.bible_text).slice(0, 2500)}`;

export const needsStudyBackfill = (record: AnswerFields): boolean =>
  [HISTORY, words(), VERSES].some(({ key, minimum }) => listOf(record[key]).length < minimum);

async function generateStudyList({ key, feature, full, short }: StudyList, passage: string, options: AskOptions) {
  async function ask([request, item]: StudyList['full'], maxOutputTokens: number) {
    const prompt = lines(passage, request, JSON.stringify({ [key]: [item] }));
    const answer = await generateAiJson(prompt, { ...options, vellicordFeature: feature, maxOutputTokens });
    return listOf(answer[key]);
  }
  const first = await ask(full, 6144).catch(() => []);
  if (first.length >= 3) return first;
  options.signal?.throwIfAborted();
  const second = await ask(short, 3072);
  if (second.length) return second;
  throw new CodedError(
    'AI_STUDY_EMPTY',
    pickLocaleText(`${key} 연구를 생성하지 못했습니다.`, `Could not generate the ${key} study.`),
  );
}

/** Never fails: a list that can't be written stays as it was. */
async function ensureStudyListMinimum(current: unknown[], list: StudyList, passage: string, options: AskOptions) {
  if (current.length >= list.minimum) return current;
  try {
    return await generateStudyList(list, passage, options);
  } catch {
    const { progress = 78 } = await readGenerationProgress();
    const stageLabel = list.key + pickLocaleText('는 다음에 이어서 채울 수 있습니다', ' can be filled in next');
    reportAiProgress(options, { progress, timelineStep: 5, stageLabel });
    return current;
  }
}

/** The record with those of its three study lists written anew that are too short. */
export async function backfillSermonStudies<Fields extends AnswerFields>(
  record: Fields,
  request: { bibleReference?: string },
  options: AskOptions,
): Promise<Fields & StudyLists> {
  const stageLabel = pickLocaleText(
    '배경·원어·핵심 구절 연구를 함께 작성 중',
    'Writing background, original language, and key verse studies together',
  );
  if (needsStudyBackfill(record)) reportAiProgress(options, { progress: 78, timelineStep: 5, stageLabel });
  const passage = sermonPassageContext(record, request);
  const fill = (list: StudyList) => ensureStudyListMinimum(listOf(record[list.key]), list, passage, options);
  const [historical_context, word_studies, core_verses] = await Promise.all([
    fill(HISTORY),
    fill(words()),
    fill(VERSES),
  ]);
  return { ...record, historical_context, word_studies, core_verses };
}
