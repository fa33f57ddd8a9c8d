import type { AppLocale } from '../../platform';
import {
  editVersionCode,
  originalLangFromVersionLabel,
  type ReadVersionOption,
  readSermonWritingBiblePreference,
} from '../../scripture';
import { parsePassageReference } from '../../scripture/references';
import type { EditedPlace } from './bibleEditRecord';

/** Built-in Bibles that stay as they are. */
export const UNEDITABLE_BUNDLED_VERSION_CODES: readonly string[] = ['kjv', 'wlc', 'sblgnt'];

/** The code under which the user may edit a Bible; null for those in other languages and the original texts. */
export function editableVersionCode(option: ReadVersionOption): string | null {
  const code = editVersionCode(option);
  const isEditable =
    /^(kor?(?![a-z])|$)/i.test(option.language?.trim() ?? '') &&
    !originalLangFromVersionLabel(option.title) &&
    !UNEDITABLE_BUNDLED_VERSION_CODES.includes(code);
  return (isEditable && code) || null;
}

/** The Bible with which a sermon is written until the user chooses one. */
export const DEFAULT_WRITING_VERSION: Record<AppLocale, string> = { ko: 'krv', en: 'kjv' };

/** Whether the Bible that a sermon in this language is written with takes corrections; only built-in ones may not. */
export function canEditVerses(locale: AppLocale): boolean {
  const bible = readSermonWritingBiblePreference(locale);
  const code = bible ? editVersionCode(bible) : DEFAULT_WRITING_VERSION[locale];
  return bible?.source === 'user-module' || !UNEDITABLE_BUNDLED_VERSION_CODES.includes(code);
}

/** The verse that a passage shows as `num`: "16", or "3:16" in a passage over several chapters. */
export function shownVersePlace(versionCode: string, reference: string, num: string): EditedPlace | null {
  const passage = parsePassageReference(reference);
  const [verse, chapter = passage?.chapter] = num.split(':').map(Number).reverse();
  if (!passage || !Number.isInteger(chapter) || !Number.isInteger(verse) || Number(verse) < 1) return null;
  return { versionCode, book: passage.book, chapter: Number(chapter), verse: Number(verse) };
}
