import { runOnce } from '../async';
import { getElectronAPI } from '../runtime/hosts';
import { isServedByDesktopHost } from '../runtime/runtime';
import { isPlainObject } from '../values';
import { DEFAULT_UI_LANG, matchUiLanguageTag, type UiLang } from './uiLanguages';

export const browserLanguageTags = (): string[] =>
  [navigator.language, ...(navigator.languages ?? [])].filter((tag) => Boolean(tag));

/** The first tag that names one of our languages decides. */
export function pickUiLanguageFromTags(tags: readonly string[]): UiLang {
  for (const tag of tags) {
    const language = matchUiLanguageTag(tag);
    if (language) return language;
  }
  return DEFAULT_UI_LANG;
}

async function askHost(): Promise<unknown> {
  const bridge = getElectronAPI();
  if (bridge) return bridge.passageTts?.getOsUiLanguages?.();
  if (!isServedByDesktopHost()) return null;
  const answer = await fetch('/__kv/os-ui-languages', { cache: 'no-store', credentials: 'same-origin' });
  return answer.ok ? answer.json() : null;
}

/** The languages of the operating system, then those of the browser; asked once. */
const readOsUiLanguages = runOnce(async () => {
  const answer = await askHost().catch(() => null);
  const tags = isPlainObject(answer) && Array.isArray(answer.tags) ? answer.tags : [];
  return [...tags.map((tag) => String(tag).trim()), ...browserLanguageTags()];
});

export const resolveSystemUiLanguage = async (): Promise<UiLang> => pickUiLanguageFromTags(await readOsUiLanguages());
