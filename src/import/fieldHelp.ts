import { importFormTexts } from '../i18n';
import { menuCategoryLabels } from '../modules';
import { IMPORT_MODULE_KINDS } from '../modules/engine';
import { getAppLocale } from '../platform';

type Language = 'ko' | 'en';

const textOf = (texts: Readonly<Record<string, string>>, key: string) => texts[key];

export const importFieldHelp = (key: string, language: Language): string =>
  textOf(importFormTexts(language).help, key) ?? '';
export const importCategoryDescription = (category: string, language: Language): string =>
  textOf(importFormTexts(language).categories, category) ?? category;

export const kindLabel = (category: string): string => menuCategoryLabels(category)[getAppLocale()];
export const kindChoices = () => IMPORT_MODULE_KINDS.map((value) => ({ value, label: kindLabel(value) }));

/** The parts that are there, in one line. */
export const dotted = (...parts: readonly (string | false | 0 | null | undefined)[]): string =>
  parts.filter(Boolean).join(' · ');
