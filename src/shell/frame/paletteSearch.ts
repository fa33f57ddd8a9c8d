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

export function scoreScreenMatch(entry: ScreenRegistryEntry, language: 'ko' | 'en', query: string): number {
  const label = entry.label[language].toLowerCase();
  const keywords = entry.keywords.map((keyword) => keyword.toLowerCase());
  const text = query.toLowerCase();
  const packed = withoutSpaces(text);
  // Whole syllables say what they mean: 백업 isn't 보안 잠금, which begins with the same consonants.
  const labelInitials = ONLY_CONSONANTS.test(packed) ? hangulInitials(label) : '';
  const rules: [number, boolean][] = [
    [100, withoutSpaces(label).startsWith(packed)],
    [90, keywords.includes(text)],
    [85, labelInitials !== '' && labelInitials.startsWith(packed)],
    [80, label.includes(text)],
    [60, keywords.some((keyword) => keyword.includes(text))],
    [55, labelInitials.includes(packed)],
    [50, keywords.some((keyword) => text.split(/\s+/).includes(keyword))],
    [30, entry.id.includes(packed)],
  ];
  return rules.find(([, holds]) => holds)?.[0] ?? 0;
}

/** The screens for what was typed, the best match first; those of the menus for nothing. */
export function searchScreens(query: string, locale: string): { entry: ScreenRegistryEntry; score: number }[] {
  const text = query.trim();
  if (!text) return SCREEN_REGISTRY.listed().map((entry) => ({ entry, score: 0 }));
  const language = isKorean(locale) ? 'ko' : 'en';
  return SCREEN_REGISTRY.all()
    .map((entry) => ({ entry, score: scoreScreenMatch(entry, language, text) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score);
}
