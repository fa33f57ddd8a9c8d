import { announce, getAppLocale, isPlainObject, jsonReader, storedValue } from '../platform';
import { kvCodeFromSourceFile, type ReadVersionOption } from './catalog/installedBible';

/** The language of a sermon: each has a Bible of its own. */
export type BibleSlot = 'ko' | 'en';

/** The translation that the user writes sermons with. */
export type SermonWritingBible = Omit<ReadVersionOption, 'key'>;

export type SermonWritingBibles = Readonly<Record<BibleSlot, SermonWritingBible | null>>;

const NONE: SermonWritingBibles = { ko: null, en: null };

/** The language of a Bible, by its own word or else by its name. */
export function sermonBibleLanguageForOption({
  language,
  code,
  title,
}: Pick<ReadVersionOption, 'language' | 'code' | 'title'>): BibleSlot | null {
  const [tag] = language.trim().toLowerCase().split(/[-_]/);
  if (tag === 'ko' || tag === 'kor') return 'ko';
  if (tag === 'en' || tag === 'eng') return 'en';
  const name = `${code} ${title}`.toLowerCase();
  if (/\bkrv\b|kor_old|korean|한국어|한글/.test(name)) return 'ko';
  if (/\b(?:kjv|asv|web|bbe|ylt|darby|webster|english)\b|영어|영문|^eng[_-]/.test(name)) return 'en';
  return null;
}

const textOr = <T>(value: unknown, fallback: T) => (value == null ? fallback : String(value));

function checkBible(value: unknown): SermonWritingBible | null {
  if (!isPlainObject(value) || !value.id || !value.title) return null;
  const sourceFile = textOr(value.sourceFile, undefined);
  return {
    source: value.source === 'user-module' ? 'user-module' : 'bundled',
    id: String(value.id),
    code: textOr(value.code, ''),
    title: String(value.title),
    language: textOr(value.language, 'ko'),
    kvCode: textOr(value.kvCode, kvCodeFromSourceFile(sourceFile) ?? undefined),
    sourceFile,
  };
}

/** Earlier releases kept a single Bible. */
function checkBibles(value: unknown): SermonWritingBibles | undefined {
  if (!isPlainObject(value)) return undefined;
  if ('ko' in value || 'en' in value) return { ko: checkBible(value.ko), en: checkBible(value.en) };
  const bible = checkBible(value);
  return bible ? { ...NONE, [sermonBibleLanguageForOption(bible) ?? 'ko']: bible } : undefined;
}

const stored = storedValue<SermonWritingBibles>({
  key: 'halvenmoor-sermon-writing-bibles-v2',
  legacyKeys: ['halvenmoor-sermon-writing-bible-v1'],
  read: jsonReader(checkBibles),
  write: JSON.stringify,
  fallback: NONE,
});

export const readSermonWritingBiblePreferences = (): SermonWritingBibles => stored.get();

export const readSermonWritingBiblePreference = (slot: BibleSlot = getAppLocale()): SermonWritingBible | null =>
  stored.get()[slot];

/** @public */
export const isSermonWritingBiblePreference = ({ id, source }: Pick<SermonWritingBible, 'id' | 'source'>): boolean =>
  Object.values(stored.get()).some((bible) => bible?.id === id && bible.source === source);

/** Null: the app's own choice for that language. False when the choice could not be stored. */
export function writeSermonWritingBiblePreference(bible: SermonWritingBible | null, slot: BibleSlot): boolean {
  const isStored = stored.set({ ...stored.get(), [slot]: bible });
  announce('halvenmoor-sermon-writing-bible-changed');
  return isStored;
}
