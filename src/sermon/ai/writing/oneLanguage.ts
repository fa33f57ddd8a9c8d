import { foreignWordsIn, lines, proseOf } from '../../../ai';
import { pickLocaleText } from '../../../platform';
import { spoken } from './draftForm';
import { followUp } from './followUps';
import { maxTokensForMinutes } from './lengths';
import { type Draft, getSectionContent, pointHeadings, sermonSectionSlots, setSectionContent } from './outline';
import type { Writing } from './sermonRequest';

interface Part {
  id: string;
  name: string;
  text: string;
  put(sermon: Draft, text: string): Draft;
}

const FRAME = {
  opening_prayer: ['시작 기도', 'The opening prayer'],
  introduction: ['서론', 'The introduction'],
  conclusion: ['결론', 'The conclusion'],
  closing_prayer: ['마침 기도', 'The closing prayer'],
} as const;

/** Each part of a sermon that people hear. */
function partsOf(sermon: Draft, writing: Writing): Part[] {
  const frame = Object.entries(FRAME).map(([id, [korean, english]]) => ({
    id,
    name: pickLocaleText(korean, english),
    text: proseOf(sermon[id]),
    put: (before: Draft, text: string) => ({ ...before, [id]: text }),
  }));
  const sections = sermonSectionSlots(writing).map((slot) => ({
    id: slot.id,
    name: slot.label,
    text: getSectionContent(sermon, slot),
    put: (before: Draft, text: string) => setSectionContent(before, slot, text),
  }));
  const stories = pointHeadings(sermon).map((name, at) => ({
    id: `story-${at}`,
    name,
    text: sermon.body[at]?.illustration ?? '',
    put: (before: Draft, illustration: string) => ({
      ...before,
      body: before.body.map((point, index) => (index === at ? { ...point, illustration } : point)),
    }),
  }));
  return [...frame, ...sections, ...stories];
}

/** Of its length: half a part would take the place of a whole one. */
const LEAST_SHARE = 0.7;

/** Models slip into another language for a word or a whole section. Those parts are asked for once more. */
export async function inOneLanguage(sermon: Draft, writing: Writing): Promise<Draft> {
  const mixed = partsOf(sermon, writing).filter(({ text }) => foreignWordsIn(text));
  if (!mixed.length) return sermon;
  const prompt = lines(
    pickLocaleText(
      '아래 글에는 다른 언어의 말이 섞여 있습니다. 내용과 순서를 그대로 두고, 각 부분 전체를 한국어로만 다시 쓰십시오.',
      'The texts below slip into another language. Keep their content and order, and write each of them anew as a whole in English only.',
    ),
    ...mixed.map(({ id, text }) => `[${id}]\n${text}`),
  );
  const form = Object.fromEntries(
    mixed.map(({ id, text }) => [id, spoken(`[${id}]를 한국어로 쓴 글`, `[${id}] in English`, text.length)]),
  );
  const options = { ...writing.options, maxOutputTokens: maxTokensForMinutes(writing.minutes) };
  const answer = (await followUp(prompt, form, options)) ?? {};
  return mixed.reduce((mended, { id, text, put }) => {
    const again = proseOf(answer[id]);
    const isBetter = again.length >= text.length * LEAST_SHARE && !foreignWordsIn(again);
    return isBetter ? put(mended, again) : mended;
  }, sermon);
}

/** What is left of it, for the preacher to mend. */
export const languageIssues = (sermon: Draft, writing: Writing): string[] =>
  partsOf(sermon, writing).flatMap(({ name, text }) => {
    const words = foreignWordsIn(text).slice(0, 60);
    return words
      ? [pickLocaleText(`${name}: 한국어가 아닌 말이 있습니다. “${words}”`, `${name}: not in English. “${words}”`)]
      : [];
  });
