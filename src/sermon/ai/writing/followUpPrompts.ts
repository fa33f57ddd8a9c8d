import { endOfText, lines, paragraphs, proseOf } from '../../../ai';
import { pickLocaleText } from '../../../platform';
import { sectionField, spoken } from './draftForm';
import { sectionTargetChars } from './lengths';
import { type Draft, getSectionContent, pointHeadings, type SermonSectionSlot } from './outline';
import { sermonPassageBlock } from './passageBlock';
import { manuscriptRules } from './sermonPrompts';
import type { Writing } from './sermonRequest';

const titleOf = (sermon: Draft, { topic }: Writing) => sermon.title || topic;

const heading = (sermon: Draft, writing: Writing) =>
  lines(
    sermonPassageBlock(writing),
    `${pickLocaleText('제목', 'Title')}: ${titleOf(sermon, writing)}`,
    writing.onePoint
      ? proseOf(sermon.big_idea) && `Big Idea: ${proseOf(sermon.big_idea)}`
      : proseOf(sermon.theological_intent) &&
          `${pickLocaleText('신학 의도', 'Theological intent')}: ${proseOf(sermon.theological_intent)}`,
    manuscriptRules(writing),
  );

/** Only the end of a text travels: the model needs no more to go on, and every character is paid for. */
const endOf = (text: string, length: number) => `"""\n${endOfText(text, length)}\n"""`;

/** A text to be written by itself, without JSON. */
const onlyText = (asked: string, text: string): string =>
  lines(
    text &&
      lines(
        pickLocaleText(
          '이미 작성된 글(반복 금지, 다음 문장부터만):',
          'Text already written (do not repeat; continue from the next sentence only):',
        ),
        endOf(text, 1400),
      ),
    pickLocaleText(
      `다음 글만 제목, JSON, 설명 없이 쓰십시오: ${asked}`,
      `Write only this text, without a title, JSON or explanations: ${asked}`,
    ),
  );

/** With the heading that the section will stand under. */
const placeOf = (sermon: Draft, { onePoint }: Writing, slot: SermonSectionSlot): string =>
  onePoint ? slot.subTitle : `${pointHeadings(sermon)[slot.pointIndex]} / ${slot.subTitle}`;

const charactersLeft = (target: number, text: string): number => Math.max(80, target - text.length);

export const sectionContinuationPrompt = (sermon: Draft, writing: Writing, slot: SermonSectionSlot) => (text: string) =>
  lines(
    heading(sermon, writing),
    `${pickLocaleText('작성 칸', 'Section to write')}: ${placeOf(sermon, writing, slot)}`,
    onlyText(
      String(sectionField(writing, slot.subTitle, charactersLeft(slot.minChars, text), text !== '').asked()),
      text,
    ),
  );

export const missingSectionsPrompt = (sermon: Draft, writing: Writing, slots: readonly SermonSectionSlot[]): string =>
  lines(
    heading(sermon, writing),
    pickLocaleText(
      '아래 칸만 이어서 쓰십시오. 이미 쓴 문장을 되풀이하지 말고 그 다음 문장부터 쓰십시오.',
      'Write only the sections below. Do not repeat what is written; go on from the next sentence.',
    ),
    ...slots.map((slot) => {
      const text = getSectionContent(sermon, slot);
      const written = pickLocaleText('이미 쓴 끝부분', 'End of the text so far');
      return lines(
        `- ${slot.id}: ${placeOf(sermon, writing, slot)}`,
        text && `  ${written}: """${endOfText(text, 300)}"""`,
      );
    }),
  );

const FRAME = {
  introduction: ['이 설교의 서론', 'The introduction of this sermon'],
  conclusion: ['이 설교의 결론', 'The conclusion of this sermon'],
} as const;

const bodyOf = ({ body }: Draft): string =>
  paragraphs(...body.flatMap(({ sub_points }) => sub_points.map((each) => each.section_content)));

export const framePrompt = (sermon: Draft, writing: Writing, part: keyof typeof FRAME) => (text: string) =>
  lines(
    heading(sermon, writing),
    part === 'conclusion' &&
      lines(pickLocaleText('[결론이 맺을 본론]', '[The body that it concludes]'), bodyOf(sermon)),
    onlyText(
      String(
        spoken(
          FRAME[part][0],
          FRAME[part][1],
          charactersLeft(sectionTargetChars(writing.minutes, 'intro'), text),
        ).asked(),
      ),
      text,
    ),
  );
