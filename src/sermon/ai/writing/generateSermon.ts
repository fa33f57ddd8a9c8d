import {
  type AnswerFields,
  backfillSermonStudies,
  errorHttpStatus,
  generateAiJson,
  isTransientAiError,
  needsStudyBackfill,
  neutralizeMethodLabelsDeep,
  proseOf,
  reportAiProgress,
  rethrowIfStopped,
  retryDelayMs,
  textsOf,
  withAiProgress,
} from '../../../ai';
import { type AiTaskOptions, randomUuid } from '../../../api';
import {
  CodedError,
  hasErrorCode,
  inBackground,
  isEnglishAppLocale,
  pickLocaleText,
  sumTokenUsage,
  type TokenUsage,
  wait,
} from '../../../platform';
import { normalizeSermonReference } from '../../../scripture/references';
import { finalizeGeneratedSermon } from '../../text/generatedSermon';
import { writeFirstDraft } from './firstDraft';
import {
  completeIntroAndConclusion,
  completePrayersAndHymns,
  fillMissingSections,
  report,
  writeSection,
} from './followUps';
import { checkGroundingPlan } from './groundingChecks';
import { reviewSermonGrounding } from './groundingReview';
import { charsForMinutes, maxTokensForMinutes } from './lengths';
import {
  allSectionsFilled,
  type Draft,
  isFrameFilled,
  mostSectionsFilled,
  shortSlots,
  spokenLength,
  unwrittenSlots,
} from './outline';
import { groundingPlanPrompt } from './sermonPrompts';
import { readSermonRequest, type Writing } from './sermonRequest';

/** Studied in two tries. A sermon without a plan is still written, and its checks say what is missing. */
async function planSermon(writing: Writing): Promise<AnswerFields> {
  const { options } = writing;
  if (!writing.bibleText.trim())
    throw new CodedError(
      'BIBLE_TEXT_MISSING',
      pickLocaleText(
        '선택한 역본에서 성경 본문을 불러오지 못했습니다.',
        'Could not load the Bible passage from the selected version.',
      ),
    );
  report(writing, 8, 0, ['본문 문맥과 설교 방향을 연구 중', 'Studying the passage context and sermon direction']);
  const prompt = groundingPlanPrompt(writing);
  const ask = () =>
    generateAiJson(prompt, { ...options, vellicordFeature: 'sermon', maxOutputTokens: maxTokensForMinutes(10) });
  try {
    return await ask();
  } catch (error) {
    rethrowIfStopped(error, options);
    if (isTransientAiError(error)) await wait(retryDelayMs(error, 0, errorHttpStatus(error)), options);
    else if (!hasErrorCode(error, 'AI_ANSWER_UNREADABLE')) throw error;
  }
  return ask().catch((error) => {
    rethrowIfStopped(error, options);
    return {};
  });
}

/** The first draft with every section of its body written. */
async function writeBody(writing: Writing): Promise<Draft> {
  const first = await writeFirstDraft(writing);
  if (!mostSectionsFilled(first.sermon, writing))
    report(writing, 58, 3, ['본론을 이어서 작성 중', 'Continuing the body']);
  let wasCut = false;
  let sermon = await fillMissingSections(first.sermon, writing, () => {
    wasCut = true;
  });
  const left = (mostSectionsFilled(sermon, writing) && !wasCut ? unwrittenSlots : shortSlots)(sermon, writing);
  if (left.length) report(writing, 60, 3, ['본론 칸 작성 중', 'Writing body sections']);
  for (const slot of left) {
    sermon = await writeSection(sermon, writing, slot);
    // Five requests brought nothing. Fifty more would end in an empty sermon that counts as done.
    if (!spokenLength(sermon)) throw first.failure;
  }
  return sermon;
}

async function writeManuscript(writing: Writing): Promise<Draft> {
  let sermon = await writeBody(writing);
  if (!isFrameFilled(sermon, writing)) sermon = await completeIntroAndConclusion(sermon, writing);
  if (allSectionsFilled(sermon, writing)) report(writing, 80, 4, ['본론 작성 완료', 'Body complete']);
  else report(writing, 80, 4, ['본론 칸을 이어서 채우는 중', 'Filling in the remaining body sections']);
  report(writing, 88, 5, ['기도와 찬송 작성 중', 'Finalizing prayers']);
  return completePrayersAndHymns(sermon, writing);
}

/** Studies the passage first, and checks the manuscript against it last. */
async function writeGrounded(asked: Writing): Promise<Draft> {
  const plan = neutralizeMethodLabelsDeep(await planSermon(asked));
  const writing = { ...asked, ...(Object.keys(plan).length > 0 && { groundingPlan: plan }) };
  const draft = await writeManuscript(writing);
  report(writing, 94, 5, ['원고의 본문 근거를 검증 중', 'Checking the manuscript against the passage']);
  const { sermon, issues } = neutralizeMethodLabelsDeep(await reviewSermonGrounding(draft, writing));
  const sermon_grounding = {
    plan,
    issues: [...checkGroundingPlan(plan, writing.sourceVerses, writing.onePoint), ...issues],
    targetMinutes: writing.minutes,
    estimatedMinutes: Math.round((30 * spokenLength(sermon)) / charsForMinutes(30)),
  };
  return { ...sermon, content: '', bible_text: writing.bibleText, events: { sermon_grounding } };
}

const HYMN_SECTION =
  /^[ \t]*(?:\[\s*(?:찬송가|Hymns?(?:\s*&\s*Worship Songs)?)\s*\]|Recommended Hymns?(?:\s*&\s*CCM)?|추천 찬송가(?:\s*[및와]\s*CCM)?)[ \t\r]*\n.*/ims;

const stripHymnSection = (text: string): string => text.replace(HYMN_SECTION, '').trim();

function recordOf(sermon: Draft, { onePoint, bibleReference, category }: Writing) {
  const typeTag = onePoint ? '__SERMON_TYPE_ONE_POINT__' : '__SERMON_TYPE_MULTI_POINT__';
  return {
    ...sermon,
    // The hymnals are Korean.
    ...(isEnglishAppLocale() && { recommended_hymn: [], content: stripHymnSection(proseOf(sermon.content)) }),
    id: randomUuid(),
    bible_reference: normalizeSermonReference(bibleReference),
    status: 'draft',
    sermon_type: onePoint ? 'one-point' : 'multi-point',
    category: category || undefined,
    tags: [...new Set([...textsOf(sermon.tags), typeTag])],
  };
}

/** With its manuscript. Should that fail, the fields still hold every word. */
function finalized<Sermon extends Draft>(record: Sermon): Sermon {
  try {
    return finalizeGeneratedSermon(record);
  } catch (error) {
    console.warn('[generateSermon] the manuscript was not put together', error);
    return record;
  }
}

async function studyListsOf(record: AnswerFields, writing: Writing) {
  const studied = await backfillSermonStudies(record, writing, { ...writing.options, quietProgress: true });
  const { historical_context, word_studies, core_verses } = studied;
  const lists = { historical_context, word_studies, core_verses };
  return writing.grounded ? neutralizeMethodLabelsDeep(lists) : lists;
}

/** A whole draft for a preaching time. Its study lists may follow later, through `onSupplement`. */
export async function generateSermon(given: string | Readonly<AnswerFields>, options: AiTaskOptions = {}) {
  const request = readSermonRequest(given);
  const usages: TokenUsage[] = [];
  function onTokenUsage(usage: TokenUsage) {
    usages.push(usage);
    options.onTokenUsage?.(usage);
  }
  const writing = { ...request, options: { ...options, neutralManuscriptLanguage: request.grounded, onTokenUsage } };
  return withAiProgress(async () => {
    const sermon = await (request.grounded ? writeGrounded(writing) : writeManuscript(writing));
    options.signal?.throwIfAborted();
    const record = { ...recordOf(sermon, writing), generation_token_usage: sumTokenUsage(...usages) };
    if (needsStudyBackfill(record))
      inBackground('sermon studies', async () => {
        const lists = await studyListsOf(record, writing);
        options.onSupplement?.({ id: record.id, ...lists, generation_token_usage: sumTokenUsage(...usages) });
      });
    reportAiProgress(options, { progress: 100, timelineStep: 6 });
    return { data: finalized(record) };
  });
}
