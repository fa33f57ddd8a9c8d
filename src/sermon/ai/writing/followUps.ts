import {
  type AnswerOf,
  type AskOptions,
  askForForm,
  atSentenceEndDeep,
  type Form,
  isAnswerRefused,
  lines,
  paragraphs,
  readAnswer,
  receivedTextOf,
  reportAiProgress,
  rethrowIfStopped,
} from '../../../ai';
import { fieldsOf, isEnglishAppLocale, pickLocaleText } from '../../../platform';
import { toRomanNumeral } from '../../text';
import { extendTextToLength, mergeContinuation } from './continuation';
import { hymns, missingSectionsForm, prayer } from './draftForm';
import { framePrompt, missingSectionsPrompt, sectionContinuationPrompt } from './followUpPrompts';
import { maxTokensForMinutes, sectionTargetChars } from './lengths';
import {
  type Draft,
  getSectionContent,
  NAMES_OF_FRAME,
  namesOfSection,
  type SermonSectionSlot,
  sermonSectionSlots,
  setSectionContent,
  shortSlots,
  textOfSection,
  withoutScraps,
} from './outline';
import { sermonPassageBlock } from './passageBlock';
import { sermonRoleInstruction } from './sermonPrompts';
import type { Writing } from './sermonRequest';

// Each asks only for what a draft lacks, and keeps the draft as it is when it fails. A refusal is handed on.

export const report = (
  { options }: Writing,
  progress: number,
  timelineStep: number,
  label: readonly [string, string],
) => reportAiProgress(options, { progress, timelineStep, stageLabel: pickLocaleText(...label) });

/** Null when the request fails; an answer that broke off is read as far as it came. */
export async function followUp<Asked extends Form>(
  prompt: string,
  form: Asked,
  options: AskOptions,
): Promise<AnswerOf<Asked> | null> {
  try {
    return (await askForForm(prompt, form, options)).answer;
  } catch (error) {
    rethrowIfStopped(error, options);
    if (isAnswerRefused(error)) throw error;
    const received = receivedTextOf(error);
    if (received) options.onTruncated?.();
    try {
      return atSentenceEndDeep(readAnswer(form, received), received);
    } catch {
      return null;
    }
  }
}

/** All sections that are too short, in one request. `onCut` hears when its answer ends in mid-sentence. */
export async function fillMissingSections(sermon: Draft, writing: Writing, onCut: () => void): Promise<Draft> {
  const missing = shortSlots(sermon, writing).map((slot) => ({
    ...slot,
    written: getSectionContent(sermon, slot).length,
  }));
  if (!missing.length) return sermon;
  report(writing, 62, 3, ['부족한 본론 칸만 이어서 작성 중', 'Writing only the missing body sections']);
  const deficit = missing.reduce((sum, { minChars, written }) => sum + minChars - written, 0);
  const answer = await followUp(
    missingSectionsPrompt(sermon, writing, missing),
    missingSectionsForm(sermon, writing, missing),
    {
      ...writing.options,
      maxOutputTokens: Math.min(maxTokensForMinutes(writing.minutes), Math.max(4096, Math.round(deficit * 2.2))),
      onTruncated: onCut,
      systemInstruction: sermonRoleInstruction(writing),
    },
  );
  const body = sermon.body.map((point, at) => ({ ...point, ...fieldsOf(answer?.[toRomanNumeral(at + 1)]) }));
  const filled = missing.reduce<Draft>(
    (filled, slot) => {
      const text = answer?.[slot.id];
      return typeof text === 'string' && text
        ? setSectionContent(
            filled,
            slot,
            mergeContinuation(getSectionContent(filled, slot), textOfSection(slot.subTitle, text)),
          )
        : filled;
    },
    { ...sermon, body },
  );
  return withoutScraps(filled, writing);
}

/** One section by itself, as plain text, which the weakest model can write. */
export async function writeSection(sermon: Draft, writing: Writing, slot: SermonSectionSlot): Promise<Draft> {
  const slots = sermonSectionSlots(writing);
  const share = slots.findIndex(({ id }) => id === slot.id) / slots.length;
  report(writing, 36 + Math.round(share * 32), 3, [`${slot.label} 작성 중`, `Writing ${slot.label}`]);
  const text = await extendTextToLength(getSectionContent(sermon, slot), {
    target: slot.minChars,
    promptFor: sectionContinuationPrompt(sermon, writing, slot),
    options: { ...writing.options, names: namesOfSection(slot.subTitle) },
  });
  return setSectionContent(sermon, slot, text);
}

const FRAME = {
  introduction: [20, ['서론 분량 확인 중', 'Checking introduction length']],
  conclusion: [28, ['결론 분량 확인 중', 'Checking conclusion length']],
} as const;

/** "Amen and amen.", and with a few words behind it: "아멘. 할렐루야!", "Amen. (Invite the congregation to stand and sing.)" */
const AMEN = String.raw`\(?(?:아멘|\bamen)(?:,? (?:and )?(?:아멘|amen))*(?:[.!)]+(?:\s+[^\n]{1,60})?)?`;
/** The blessing that ends a conclusion. Some leave the Amen to the hearers. */
const BLESSING = new RegExp(String.raw`(?:[^.!?"“”\n]|\.(?=\d))*(?:[.!?]?\s*${AMEN}|축원(?:합|드립)니다[.!]?)$`, 'i');
/** Its full stops don't end the blessing: "‘내가 너와 함께 하리라.’는 약속을 붙드시기를 축원합니다." */
const QUOTATION = /["“][^"“”\n]*["”]|(?<!\S)['‘][^\n]*?['’](?![a-z])|「[^「」\n]*」/gi;
/** Behind it its prayer, or only the line that calls to it: what the sermon lacks belongs before that. */
const PRAYER = new RegExp(
  String.raw`(?:^|\n)[^\n]{0,40}(?:기도(?:하시?겠습니다|합시다|드리시?겠습니다|드립시다)|\blet(?:['’]s| us) pray\b)[^\n]{0,20}(?:\n.*${AMEN})?$`,
  'is',
);

export async function completeFrame(sermon: Draft, writing: Writing, part: keyof typeof FRAME): Promise<Draft> {
  const [progress, label] = FRAME[part];
  report(writing, progress, 1, label);
  // What follows an Amen would be heard as another conclusion.
  const [prayer = ''] = PRAYER.exec(sermon[part]) ?? [];
  const said = sermon[part].slice(0, sermon[part].length - prayer.length).trim();
  const end = BLESSING.exec(said.replace(QUOTATION, (words) => '_'.repeat(words.length)))?.index ?? said.length;
  const start = said.slice(0, end).trim();
  const blessing = said.slice(end).trim();
  const text = await extendTextToLength(start, {
    target: sectionTargetChars(writing.minutes, 'intro') - blessing.length - prayer.length,
    options: { ...writing.options, names: NAMES_OF_FRAME[part] },
    promptFor: framePrompt(sermon, writing, part),
  });
  if (text === start) return sermon;
  return { ...sermon, [part]: paragraphs(text, !BLESSING.test(text) && blessing, prayer.trim()) };
}

const LEAST_PRAYER = 60;

const isPrayed = (value: unknown): boolean => typeof value === 'string' && value.trim().length >= LEAST_PRAYER;
const isSung = (value: unknown): boolean => Array.isArray(value) && value.length > 0;

/** Hymns are for Korean sermons only. */
export async function completePrayersAndHymns(sermon: Draft, writing: Writing): Promise<Draft> {
  const form: Form = {
    ...(!isPrayed(sermon.opening_prayer) && { opening_prayer: prayer('시작 기도', 'The opening prayer') }),
    ...(!isPrayed(sermon.closing_prayer) && { closing_prayer: prayer('마침 기도', 'The closing prayer') }),
    ...(!isEnglishAppLocale() && !isSung(sermon.recommended_hymn) && { recommended_hymn: hymns() }),
  };
  if (!Object.keys(form).length) return sermon;
  const prompt = lines(
    sermonPassageBlock(writing),
    `${pickLocaleText('설교 제목', 'Sermon title')}: ${sermon.title}`,
    pickLocaleText(
      '이 설교의 앞뒤에서 드릴 아래 항목만 쓰십시오.',
      'Write only the following, for before and after this sermon.',
    ),
  );
  const answer = (await followUp(prompt, form, { ...writing.options, maxOutputTokens: 3072 })) ?? {};
  const written = Object.entries(answer).filter(([, value]) => isPrayed(value) || isSung(value));
  return { ...sermon, ...Object.fromEntries(written) };
}
