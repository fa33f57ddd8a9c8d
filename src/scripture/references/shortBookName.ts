import { BOOKS, bookIndexOf, localizeBookName } from './bibleBooks';
import { ENGLISH_BOOK_ABBREVIATIONS } from './englishAbbreviations';

/** "살전", "1 Thess": where the whole name finds no room. */
export function shortBookName(name: string, language: string): string {
  const whole = localizeBookName(name, language);
  const [short] =
    (language === 'ko' ? BOOKS[bookIndexOf(name)]?.koreanAbbreviations : ENGLISH_BOOK_ABBREVIATIONS.get(whole)) ?? [];
  return short ?? whole;
}
