import { useI18n } from '../../../platform';
import { localizeBookName } from '../../../scripture/references';
import type { EditedPlace } from '../bibleEditRecord';

export function VerseName({ place: { book, chapter, verse } }: { place: Omit<EditedPlace, 'versionCode'> }) {
  const { locale } = useI18n();
  return `${localizeBookName(book, locale)} ${chapter}:${verse}`;
}
