import {
  atSentenceEndDeep,
  generateAiText,
  isAnswerRefused,
  isTransientAiError,
  readAnswer,
  receivedTextOf,
  rethrowIfStopped,
  unreadableAnswer,
} from '../../../ai';
import { titleOfTopic } from '../../documents/topic';
import { approvedIdea, type DraftAnswer, draftForm } from './draftForm';
import { report } from './followUps';
import { charsForMinutes, maxTokensForMinutes } from './lengths';
import { type Draft, normalizeSermonOutline, withoutScraps } from './outline';
import { sermonMainPrompt, sermonRoleInstruction } from './sermonPrompts';
import type { Writing } from './sermonRequest';

function draftOf(answer: Partial<DraftAnswer>, writing: Writing): Draft {
  const { topic, bibleReference } = writing;
  const lists = { historical_context: [], word_studies: [], core_verses: [], recommended_hymn: [] };
  return normalizeSermonOutline(
    {
      ...lists,
      ...answer,
      ...approvedIdea(writing),
      title: answer.title || titleOfTopic(topic) || bibleReference,
      topic: answer.topic || topic,
    },
    writing,
  );
}

const WRITING = ['설교 원고를 작성하는 중', 'Writing the sermon manuscript'] as const;

interface FirstDraft {
  sermon: Draft;
  failure: unknown;
}

/**
 * The whole sermon in one request. When the service is busy, the answer breaks off or can't be read, the draft is what
 * there is of it, and `failure` is what to tell the user should nothing more come. Throws for a model that refuses.
 */
export async function writeFirstDraft(writing: Writing): Promise<FirstDraft> {
  const { options, minutes } = writing;
  let failure: unknown;
  let isCut = false;
  report(writing, 8, 0, ['설교 원고 작성 중', 'Writing the sermon manuscript']);
  report(writing, 16, 1, WRITING);
  const form = draftForm(writing);
  const expected = 1.2 * charsForMinutes(minutes);
  const answer = await generateAiText(
    sermonMainPrompt(writing),
    {
      ...options,
      form,
      characters: charsForMinutes(minutes),
      generatePurpose: 'sermon-main',
      maxOutputTokens: maxTokensForMinutes(minutes),
      systemInstruction: sermonRoleInstruction(writing),
      onTruncated() {
        isCut = true;
      },
      onStreamChars: (received) => report(writing, 16 + Math.round(Math.min(1, received / expected) * 46), 3, WRITING),
    },
    true,
  ).catch((error) => {
    rethrowIfStopped(error, options);
    if (!receivedTextOf(error) && !isTransientAiError(error)) throw error;
    failure = error;
    isCut = true;
    return receivedTextOf(error);
  });
  try {
    const read = readAnswer(form, answer);
    return {
      sermon: isCut
        ? draftOf(atSentenceEndDeep(read, answer), writing)
        : withoutScraps(draftOf(read, writing), writing),
      failure: failure ?? unreadableAnswer(),
    };
  } catch (unreadable) {
    // A model that gave no plan either won't do better in smaller parts.
    const isHopeless = !failure && writing.grounded && !writing.groundingPlan;
    if (isAnswerRefused(unreadable) || isHopeless) throw unreadable;
    report(writing, 36, 3, ['혼잡하여 나눠서 이어서 작성 중', 'Writing in parts because the service is busy']);
    return { sermon: draftOf({}, writing), failure: failure ?? unreadable };
  }
}
