import type { ScreenRegistryEntry } from '../features';
import { isKorean, SCREEN_REGISTRY } from '../navigation/screenRegistry';

const HANGUL_INITIALS = [...'ㄱㄲㄴㄷㄸㄹㅁㅂㅃㅅㅆㅇㅈㅉㅊㅋㅌㅍㅎ'];
const FIRST_SYLLABLE = 0xac00;
const LAST_SYLLABLE = 0xd7a3;
const SYLLABLES_PER_INITIAL = 588;

const withoutSpaces = (text: string) => text.replace(/\s+/g, '');

/** "설교 작업실" gives "ㅅㄱㅈㅇㅅ", as hurried users type it. */
export function hangulInitials(text: string): string {
  const initials = Array.from(text, (character) => {
    const code = character.codePointAt(0) ?? 0;
    if (code < FIRST_SYLLABLE || code > LAST_SYLLABLE) return character.toLowerCase();
    return HANGUL_INITIALS[Math.floor((code - FIRST_SYLLABLE) / SYLLABLES_PER_INITIAL)] ?? character;
  });
  return withoutSpaces(initials.join(''));
}

const ONLY_CONSONANTS = /^[ㄱ-ㅎ]+$/;

/** What the palette shows of a place and finds it by. */
export type FoundPlace = Pick<ScreenRegistryEntry, 'id' | 'section' | 'label' | 'description' | 'keywords'> & {
  /** The tab of the Bible study that it is. */
  tab?: string;
};

export function scoreScreenMatch(entry: FoundPlace, language: 'ko' | 'en', query: string): number {
  const label = entry.label[language].toLowerCase();
  const text = query.toLowerCase();
  const packed = withoutSpaces(text);
  // Who writes 글자크기 means 글자 크기.
  const keywords = [...entry.keywords, ...Object.values(entry.label)].map((name) => withoutSpaces(name.toLowerCase()));
  // Whole syllables say what they mean: 백업 isn't 보안 잠금, which begins with the same consonants.
  const labelInitials = ONLY_CONSONANTS.test(packed) ? hangulInitials(label) : '';
  const rules: [number, boolean][] = [
    [100, withoutSpaces(label).startsWith(packed)],
    [90, keywords.includes(packed)],
    [85, labelInitials !== '' && labelInitials.startsWith(packed)],
    [80, label.includes(text)],
    [60, keywords.some((keyword) => keyword.includes(packed))],
    [55, labelInitials.includes(packed)],
    [50, keywords.some((keyword) => text.split(/\s+/).includes(keyword))],
    [30, entry.id.includes(packed)],
  ];
  return rules.find(([, holds]) => holds)?.[0] ?? 0;
}

/** The screens for what was typed, the best match first; those of the menus for nothing. */
export function searchScreens(
  query: string,
  locale: string,
  further?: typeof import('./furtherNames'),
): { entry: FoundPlace; score: number }[] {
  const text = query.trim();
  if (!text) return SCREEN_REGISTRY.listed().map((entry) => ({ entry, score: 0 }));
  const language = isKorean(locale) ? 'ko' : 'en';
  const screens = SCREEN_REGISTRY.all().map((entry) => ({
    ...entry,
    keywords: [...entry.keywords, ...(further?.EVERYDAY_WORDS[entry.id] ?? [])],
  }));
  return [...screens, ...(further?.BIBLE_TABS ?? [])]
    .map((entry) => ({ entry, score: scoreScreenMatch(entry, language, text) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score);
}
