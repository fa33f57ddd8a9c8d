import {
  type AnswerFields,
  type AskOptions,
  generateAiJson,
  objectsOf,
  parseAiJson,
  proseOf,
  receivedTextOf,
  reportAiProgress,
  rethrowIfStopped,
} from '../../../ai';
import { isEnglishAppLocale, pickLocaleText } from '../../../platform';
import { extendTextToLength, mergeContinuation } from './continuation';
import {
  framePrompt,
  missingSectionsPrompt,
  prayersPrompt,
  sectionContinuationPrompt,
  type WorshipField,
} from './followUpPrompts';
import { maxTokensForMinutes, sectionTargetChars } from './lengths';
import {
  type Draft,
  getSectionContent,
  type SermonSectionSlot,
  sermonSectionSlots,
  setSectionContent,
  shortSlots,
} from './outline';
import { sermonRoleInstruction } from './sermonPrompts';
import type { Writing } from './sermonRequest';

// Each asks only for what a draft lacks, and keeps the draft as it is when it fails.

export const report = (
  { options }: Writing,
  progress: number,
  timelineStep: number,
  label: readonly [string, string],
) => reportAiProgress(options, { progress, timelineStep, stageLabel: pickLocaleText(...label) });

/** Empty when the request fails; an answer that broke off is read as far as it came. */
async function followUp(prompt: string, options: AskOptions): Promise<AnswerFields> {
  try {
    return await generateAiJson(prompt, options);
  } catch (error) {
    rethrowIfStopped(error, options);
    if (receivedTextOf(error)) options.onTruncated?.();
    try {
      return parseAiJson(receivedTextOf(error));
    } catch {
      return {};
    }
  }
}

/** All sections that are too short, in one request. `onCut` hears when its answer ends in mid-sentence. */
export async function fillMissingSections(sermon: Draft, writing: Writing, onCut: () => void): Promise<Draft> {
  const missing = shortSlots(sermon, writing);
  if (!missing.length) return sermon;
  report(writing, 62, 3, ['부족한 본론 칸만 이어서 작성 중', 'Writing only the missing body sections']);
  const deficit = missing.reduce((sum, slot) => sum + slot.minChars - getSectionContent(sermon, slot).length, 0);
  const answer = await followUp(missingSectionsPrompt(sermon, writing, missing), {
    ...writing.options,
    maxOutputTokens: Math.min(maxTokensForMinutes(writing.minutes), Math.max(4096, Math.round(deficit * 2.2))),
    onTruncated: onCut,
    systemInstruction: sermonRoleInstruction(writing.onePoint),
  });
  return objectsOf(answer.slots).reduce<Draft>((filled, { id, text }) => {
    const slot = missing.find((each) => each.id === id);
    return slot
      ? setSectionContent(filled, slot, mergeContinuation(getSectionContent(filled, slot), proseOf(text)))
      : filled;
  }, sermon);
}

/** One section by itself, as plain text, which the weakest model can write. */
export async function writeSection(sermon: Draft, writing: Writing, slot: SermonSectionSlot): Promise<Draft> {
  const slots = sermonSectionSlots(writing);
  const share = slots.findIndex(({ id }) => id === slot.id) / slots.length;
  report(writing, 36 + Math.round(share * 32), 3, [`${slot.label} 작성 중`, `Writing ${slot.label}`]);
  const text = await extendTextToLength(getSectionContent(sermon, slot), {
    target: slot.minChars,
    promptFor: sectionContinuationPrompt(sermon, writing, slot),
    options: writing.options,
  });
  return setSectionContent(sermon, slot, text);
}

export async function completeIntroAndConclusion(sermon: Draft, writing: Writing): Promise<Draft> {
  const extension = { target: sectionTargetChars(writing.minutes, 'intro'), options: writing.options };
  report(writing, 20, 1, ['서론 분량 확인 중', 'Checking introduction length']);
  const introduction = await extendTextToLength(sermon.introduction, {
    ...extension,
    promptFor: framePrompt(sermon, writing, '서론'),
  });
  report(writing, 28, 1, ['결론 분량 확인 중', 'Checking conclusion length']);
  const conclusion = await extendTextToLength(sermon.conclusion, {
    ...extension,
    promptFor: framePrompt(sermon, writing, '결론'),
  });
  return { ...sermon, introduction, conclusion };
}

/** A whole prayer, or five hymns; null for less. */
function completeValue(field: WorshipField, value: unknown) {
  if (field !== 'recommended_hymn') return proseOf(value).trim().length >= 60 ? proseOf(value).trim() : null;
  return objectsOf(value).filter(({ title }) => proseOf(title).trim()).length >= 5 ? objectsOf(value) : null;
}

/** Hymns are for Korean sermons only. */
export async function completePrayersAndHymns(sermon: Draft, writing: Writing): Promise<Draft> {
  const fields: WorshipField[] = ['opening_prayer', 'closing_prayer'];
  if (!isEnglishAppLocale()) fields.push('recommended_hymn');
  const needed = fields.filter((field) => !completeValue(field, sermon[field]));
  if (!needed.length) return sermon;
  const answer = await followUp(prayersPrompt(sermon, writing, needed), { ...writing.options, maxOutputTokens: 3072 });
  const completed = needed.map((field) => [field, completeValue(field, answer[field]) ?? sermon[field]]);
  return { ...sermon, ...Object.fromEntries(completed) };
}
