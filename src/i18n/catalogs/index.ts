import type { TextLocale } from '../textTable';
import { readingCatalog } from './reading';
import { researchCatalog } from './research';
import { shellCatalog } from './shell';
import { studyCatalog } from './study';

/**
 * The texts that screens look up by path (`research.history_title`), also in languages besides Korean and English.
 * English is the whole set of keys: what another language lacks is shown in English.
 */
export const catalogTexts = (locale: TextLocale) => ({
  ...shellCatalog(locale),
  ...researchCatalog(locale),
  ...studyCatalog(locale),
  ...readingCatalog(locale),
});
