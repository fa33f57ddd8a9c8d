import { foreignWordsIn, inOneLanguage, proseOf } from '../../../ai';
import { pickLocaleText } from '../../../platform';
import { maxTokensForMinutes } from './lengths';
import { type Draft, getSectionContent, pointHeadings, sermonSectionSlots } from './outline';
import type { Writing } from './sermonRequest';

const FRAME = {
  opening_prayer: ['시작 기도', 'The opening prayer'],
  introduction: ['서론', 'The introduction'],
  conclusion: ['결론', 'The conclusion'],
  closing_prayer: ['마침 기도', 'The closing prayer'],
} as const;

/** Each part of a sermon that people hear. */
function partsOf(sermon: Draft, writing: Writing): { name: string; text: string }[] {
  const frame = Object.entries(FRAME).map(([id, [korean, english]]) => ({
    name: pickLocaleText(korean, english),
    text: proseOf(sermon[id]),
  }));
  const sections = sermonSectionSlots(writing).map((slot) => ({
    name: slot.label,
    text: getSectionContent(sermon, slot),
  }));
  const stories = pointHeadings(sermon).map((name, at) => ({ name, text: sermon.body[at]?.illustration ?? '' }));
  return [...frame, ...sections, ...stories];
}

/** A song is called what it is called. */
const NAMES = ['title'];

export async function sermonInOneLanguage(sermon: Draft, writing: Writing): Promise<Draft> {
  const { options, minutes, topic, userBrief } = writing;
  const asking = { ...options, maxOutputTokens: maxTokensForMinutes(minutes) };
  const given = `${topic}\n${userBrief}`;
  const { ownTitle, ...own } = await inOneLanguage({ ...sermon, ownTitle: sermon.title }, given, asking, NAMES);
  return { ...own, title: ownTitle };
}

/** What is left of it, for the preacher to mend. */
export const languageIssues = (sermon: Draft, writing: Writing): string[] =>
  partsOf(sermon, writing).flatMap(({ name, text }) => {
    const words = foreignWordsIn(text).slice(0, 60);
    return words
      ? [pickLocaleText(`${name}: 한국어가 아닌 말이 있습니다. “${words}”`, `${name}: not in English. “${words}”`)]
      : [];
  });
