import {
  type AnswerFields,
  generateAiText,
  isTransientAiError,
  objectsOf,
  parseAiJson,
  proseOf,
  receivedTextOf,
  rethrowIfStopped,
  textsOf,
  unreadableAnswer,
} from '../../../ai';
import { listOf } from '../../../platform';
import { titleOfTopic } from '../../drafting/topic';
import { report } from './followUps';
import { charsForMinutes, maxTokensForMinutes } from './lengths';
import { type Draft, normalizeSermonOutline } from './outline';
import { sermonMainPrompt, sermonRoleInstruction } from './sermonPrompts';
import type { Writing } from './sermonRequest';

/** These are the app's. A model's `"id": "1"` would have each sermon overwrite the one before. */
const APP_FIELD = /^(id|status|category|events)$|(^|_)(date|at)$|[a-z](Date|At)$/;

const READERS: readonly (readonly [field: RegExp, read: (value: unknown) => unknown])[] = [
  [
    /^(topic|content|bible_text|illustration|\w+_prayer|big_idea\w*|\w+_question|audience_application|theological_intent)$/,
    proseOf,
  ],
  [/^(tags|main_points|point_headings)$/, textsOf],
  [/^(bible_verses|recommended_hymn)$/, objectsOf],
  [/^(historical_context|word_studies|core_verses)$/, listOf],
];

function readDraft(answer: AnswerFields, { topic, onePoint }: Writing): Draft {
  const fields = Object.entries(answer)
    .filter(([name]) => !APP_FIELD.test(name))
    .map(([name, value]) => [name, READERS.find(([field]) => field.test(name))?.[1](value) ?? value]);
  const lists = { historical_context: [], word_studies: [], core_verses: [], recommended_hymn: [] };
  return normalizeSermonOutline(
    { title: titleOfTopic(topic), topic, bible_text: '', ...lists, ...Object.fromEntries(fields) },
    onePoint,
  );
}

const WRITING = ['설교 원고를 작성하는 중', 'Writing the sermon manuscript'] as const;

/**
 * The whole sermon in one request. When the service is busy, the answer breaks off or can't be read, the draft is what
 * there is of it, and `failure` is what to tell the user should nothing more come.
 */
export async function writeFirstDraft(writing: Writing): Promise<{ sermon: Draft; failure: unknown }> {
  const { options, minutes } = writing;
  let failure: unknown;
  report(writing, 8, 0, ['설교 원고 작성 중', 'Writing the sermon manuscript']);
  report(writing, 16, 1, WRITING);
  const expected = 1.4 * charsForMinutes(minutes);
  const answer = await generateAiText(
    sermonMainPrompt(writing),
    {
      ...options,
      generatePurpose: 'sermon-main',
      maxOutputTokens: maxTokensForMinutes(minutes),
      systemInstruction: sermonRoleInstruction(writing.onePoint),
      onStreamChars: (received) => report(writing, 16 + Math.round(Math.min(1, received / expected) * 46), 3, WRITING),
    },
    true,
  ).catch((error) => {
    rethrowIfStopped(error, options);
    if (!receivedTextOf(error) && !isTransientAiError(error)) throw error;
    failure = error;
    return receivedTextOf(error);
  });
  try {
    return { sermon: readDraft(parseAiJson(answer), writing), failure: failure ?? unreadableAnswer() };
  } catch (unreadable) {
    report(writing, 36, 3, ['혼잡하여 나눠서 이어서 작성 중', 'Writing in parts because the service is busy']);
    return { sermon: readDraft({}, writing), failure: failure ?? unreadable };
  }
}
