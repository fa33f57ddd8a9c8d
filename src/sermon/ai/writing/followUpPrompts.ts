import { lines, paragraphs, proseOf } from '../../../ai';
import { isEnglishAppLocale, pickLocaleText } from '../../../platform';
import { sectionTargetChars } from './lengths';
import { type Draft, defaultPointHeading, getSectionContent, type SermonSectionSlot } from './outline';
import { sermonPassageBlock } from './passageBlock';
import type { Writing } from './sermonRequest';
import { HYMN_EXAMPLES } from './sermonSkeleton';

const titleOf = (sermon: Draft, { topic }: Writing) => sermon.title || topic;

const heading = (sermon: Draft, writing: Writing) =>
  lines(sermonPassageBlock(writing), `${pickLocaleText('제목', 'Title')}: ${titleOf(sermon, writing)}`);

/** Only the end of a text travels: the model needs no more to go on, and every character is paid for. */
const endOf = (text: string, length: number) => `"""\n${text.slice(-length)}\n"""`;

const illustrationRule = () =>
  pickLocaleText(
    '첫 줄에 [예화] 태그를 두고 스토리를 쓰십시오.',
    'Put the [Illustration] tag on the first line and then write the story.',
  );

export const sectionContinuationPrompt = (sermon: Draft, writing: Writing, slot: SermonSectionSlot) => (text: string) =>
  lines(
    heading(sermon, writing),
    writing.onePoint
      ? `Big Idea: ${proseOf(sermon.big_idea)}`
      : `${pickLocaleText('이 대지', 'This point')}: ${pointHeading(sermon, slot)}`,
    `${pickLocaleText('작성 칸', 'Section to write')}: ${slot.subTitle}`,
    pickLocaleText(
      `목표 분량: ${slot.minChars}자 이상. 지금은 ${text.length}자.`,
      `Target length: at least ${slot.minChars} characters. Currently ${text.length} characters.`,
    ),
    text &&
      pickLocaleText(
        '이미 작성된 글(반복 금지, 다음 문장부터만):',
        'Text already written (do not repeat; continue from the next sentence only):',
      ),
    text && endOf(text, 1400),
    pickLocaleText(
      '[필수]\n1. 이 칸의 낭독용 본문만 출력하십시오. JSON, 제목, 번호 목록을 쓰지 마십시오.\n2. 한 문단은 2문장 이하로 하고 문단 사이에 빈 줄을 두십시오.',
      '[Required]\n1. Output only the speakable body text for this section: no JSON, titles or numbered lists.\n2. No more than two sentences per paragraph, with a blank line between paragraphs.',
    ),
    `3. ${slot.illustration ? illustrationRule() : pickLocaleText('개요나 요약 없이 완성된 문장으로 쓰십시오.', 'Write complete sentences, without outlines or summaries.')}`,
    text
      ? pickLocaleText(
          '4. 이미 쓴 문장을 다시 쓰지 말고 글이 멈춘 곳에서만 이어 쓰십시오.',
          '4. Do not rewrite existing sentences; continue only where the text stops.',
        )
      : pickLocaleText(
          `4. 처음부터 ${slot.minChars}자 이상을 채우십시오.`,
          `4. Fill at least the first ${slot.minChars} characters.`,
        ),
    isEnglishAppLocale() && 'Write in English only.',
  );

/** The heading that the section will stand under. */
const pointHeading = (sermon: Draft, { pointIndex }: SermonSectionSlot) =>
  sermon.body[pointIndex]?.point || defaultPointHeading(pointIndex, sermon);

function missingSectionLines(sermon: Draft, { onePoint }: Writing, slot: SermonSectionSlot): string {
  const text = getSectionContent(sermon, slot);
  const place = onePoint ? slot.subTitle : `${pointHeading(sermon, slot)} / ${slot.subTitle}`;
  const lengths = pickLocaleText(
    `현재 ${text.length}자, 목표 ${slot.minChars}자 이상`,
    `currently ${text.length} characters, target at least ${slot.minChars} characters`,
  );
  const written = pickLocaleText(
    '이미 쓴 끝부분(이어서만 작성)',
    'End of text already written (continue from here only)',
  );
  return lines(
    `- id "${slot.id}" | ${place} | ${lengths}`,
    text && `  ${written}: """${text.slice(-300)}"""`,
    slot.illustration && `  ${illustrationRule()}`,
  );
}

export const missingSectionsPrompt = (sermon: Draft, writing: Writing, slots: readonly SermonSectionSlot[]): string =>
  paragraphs(
    lines(
      heading(sermon, writing),
      writing.onePoint
        ? `Big Idea: ${proseOf(sermon.big_idea)}`
        : `${pickLocaleText('신학 의도', 'Theological intent')}: ${proseOf(sermon.theological_intent)}`,
    ),
    lines(
      pickLocaleText(
        '아래 칸만 낭독할 수 있는 완성된 문장으로 쓰고 다른 칸은 쓰지 마십시오. 이미 쓴 문장을 반복하지 말고 다음 문장부터 쓰십시오. 한 문단은 2문장 이하, 문단 사이는 \\n\\n으로 구분하십시오.',
        'Write only the sections below, as complete speakable sentences, and no other section. Do not repeat written sentences; start from the next one. At most two sentences per paragraph, with paragraphs separated by \\n\\n.',
      ),
      ...slots.map((slot) => missingSectionLines(sermon, writing, slot)),
      pickLocaleText(
        '반드시 아래 JSON만 출력하십시오.\n{"slots":[{"id":"칸 id","text":"이어서 쓸 본문"}]}',
        'Output only the JSON below. Write in English only.\n{"slots":[{"id":"slot id","text":"body text to continue"}]}',
      ),
    ),
  );

export const framePrompt = (sermon: Draft, writing: Writing, part: '서론' | '결론') => (text: string) =>
  lines(
    sermonPassageBlock(writing),
    `제목: ${titleOf(sermon, writing)}`,
    `설교 ${part}만 낭독 문장으로 작성하십시오. 목표 ${sectionTargetChars(writing.minutes, 'intro')}자. 지금은 ${text.length}자.`,
    text && lines(`이미 작성된 ${part} 다음부터만 이어서 쓰십시오.`, endOf(text, 1200)),
    'JSON·제목 금지. 한 문단 2문장 이하.',
  );

export type WorshipField = 'opening_prayer' | 'closing_prayer' | 'recommended_hymn';

export function prayersPrompt(sermon: Draft, writing: Writing, needed: readonly WorshipField[]): string {
  const hints = {
    opening_prayer: pickLocaleText('1~2분 낭독용 완성 시작 기도문', 'Complete 1–2 minute opening prayer'),
    closing_prayer: pickLocaleText('1~2분 낭독용 완성 마침 기도문', 'Complete 1–2 minute closing prayer'),
    recommended_hymn: HYMN_EXAMPLES,
  };
  const [reference, title] = [writing.bibleReference, titleOf(sermon, writing)];
  return lines(
    pickLocaleText(
      `[설교 기도문·찬송 — JSON만]\n성경 본문: ${reference}\n설교 제목: ${title}`,
      `[Sermon prayer completion — JSON only]\nScripture reference: ${reference}\nSermon title: ${title}\nComplete only the missing prayer fields. Do not include hymn or CCM recommendations.`,
    ),
    needed.includes('recommended_hymn') &&
      '찬송은 새찬송가 3곡(type:hymn)과 찬송 CCM(type:ccm_hymn), 찬양 CCM(type:ccm_praise)을 포함해 총 5곡.',
    JSON.stringify(Object.fromEntries(needed.map((field) => [field, hints[field]]))),
  );
}
