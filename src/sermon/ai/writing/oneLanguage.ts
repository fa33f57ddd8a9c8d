import { foreignWordsIn, proseOf, writtenInOneLanguage } from '../../../ai';
import { pickLocaleText } from '../../../platform';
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

/** Those parts are asked for once more that slip into another language. */
export async function inOneLanguage(sermon: Draft, writing: Writing): Promise<Draft> {
  const parts = partsOf(sermon, writing);
  const texts = Object.fromEntries(parts.map(({ id, text }) => [id, text]));
  const maxOutputTokens = maxTokensForMinutes(writing.minutes);
  const again = await writtenInOneLanguage(texts, { ...writing.options, maxOutputTokens });
  return parts.reduce((mended, { id, put }) => (again[id] ? put(mended, again[id]) : mended), sermon);
}

/** What is left of it, for the preacher to mend. */
export const languageIssues = (sermon: Draft, writing: Writing): string[] =>
  partsOf(sermon, writing).flatMap(({ name, text }) => {
    const words = foreignWordsIn(text).slice(0, 60);
    return words
      ? [pickLocaleText(`${name}: 한국어가 아닌 말이 있습니다. “${words}”`, `${name}: not in English. “${words}”`)]
      : [];
  });
