import { sermonStudyTexts } from '../../i18n';
import {
  detectOriginalLanguage,
  originalLanguageTag,
  originalTextDirection,
  originalWordClassName,
  transliterationToHangul,
} from '../../original';
import { OriginalWordListenButton } from '../../original/pronunciation/ui';
import { containsHangul, useI18n, useTexts } from '../../platform';
import { extractOriginalScriptRun } from '../../speech';

const isLatin = (text: string) => /[a-z]/i.test(text) && !containsHangul(text) && !extractOriginalScriptRun(text);

export const englishTermFor = (original: string, pronunciation: string): string =>
  [pronunciation, ...[...original.matchAll(/\(([^()]*)\)/g)].map(([, inner = '']) => inner)].find(isLatin)?.trim() ??
  '';

/** A word in its own script, how to read it, and a voice that says it. */
export function OriginalWordPronunciation({ original, pronunciation }: { original: string; pronunciation: string }) {
  const { phonetic } = useTexts(sermonStudyTexts).labels;
  const { locale } = useI18n();
  const word = extractOriginalScriptRun(original);
  const language = word ? detectOriginalLanguage(null, word) : null;
  if (!language) return null;
  const latin = englishTermFor(original, pronunciation);
  const korean = containsHangul(pronunciation)
    ? pronunciation.trim()
    : latin && transliterationToHangul(latin, language);
  const reading = locale === 'en' ? latin : korean;
  return (
    <div className="hv-line hv-notes__word">
      <span
        className={originalWordClassName(language)}
        lang={originalLanguageTag(language)}
        dir={originalTextDirection(language)}
      >
        {word}
      </span>
      {reading && `${phonetic} [${reading}]`}
      <OriginalWordListenButton text={original} transliteration={latin} />
    </div>
  );
}
