import { sermonStageTexts } from '../../i18n';
import type { AppLocale } from './appLocale';

/** Where a sermon stands, in a word; empty for a status that has none. */
export const sermonStageLabel = (status: string | null | undefined, locale: AppLocale): string =>
  new Map(Object.entries(sermonStageTexts(locale))).get(status?.toLowerCase() ?? '') ?? '';
