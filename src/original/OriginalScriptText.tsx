import { classNames } from '../platform';
import { detectOriginalLanguage, originalLanguageTag, originalWordClassName } from './lexicon/originalWord';

/** A word in the type and direction of its script. */
export function OriginalScriptText({ text, className, rtl }: { text: string; className?: string; rtl?: boolean }) {
  const language = detectOriginalLanguage(null, text);
  return (
    <bdi
      lang={originalLanguageTag(language)}
      dir={(rtl ?? language === 'hebrew') ? 'rtl' : 'ltr'}
      className={classNames(originalWordClassName(language), className)}
    >
      {text}
    </bdi>
  );
}
