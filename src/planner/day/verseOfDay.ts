import { type AppLocale, collapseSpaces, isPlainObject, jsonReader, storedValue } from '../../platform';
import { loadScripturePassageForText, localizeReference } from '../../sermon';

const VERSE_CACHE_MAX_ENTRIES = 100;
const VERSE_BODY_MAX_LENGTH = 240;

export interface VerseOfDay {
  id: string;
  book: string;
  chapter: number;
  startVerse: number;
  endVerse: number;
}

const REFERENCES = `
  시편 23:1-4; 시편 27:1; 시편 34:8; 시편 37:5; 시편 46:1;
  시편 46:10; 시편 55:22; 시편 62:1-2; 시편 73:26; 시편 91:1-2;
  시편 118:24; 시편 121:1-2; 시편 126:5; 시편 139:14; 시편 147:3;
  시편 145:18; 이사야 40:29-31; 이사야 41:10; 이사야 43:1-2; 이사야 26:3;
  이사야 30:15; 이사야 41:13; 이사야 49:15-16; 이사야 54:10; 이사야 55:8-9;
  예레미야 29:11; 예레미야 29:13; 예레미야 31:3; 예레미야 17:7-8; 예레미야 애가 3:22-23;
  예레미야 애가 3:25-26; 마태복음 5:14-16; 마태복음 6:33-34; 마태복음 11:28-30; 마태복음 28:19-20;
  마태복음 16:18; 마가복음 10:45; 누가복음 1:37; 누가복음 12:32; 요한복음 1:5;
  요한복음 3:16; 요한복음 8:12; 요한복음 14:1; 요한복음 14:27; 요한복음 15:5;
  로마서 5:3-5; 로마서 8:28; 로마서 8:31; 로마서 8:37-39; 로마서 12:2;
  고린도전서 13:4-7; 고린도전서 15:58; 고린도전서 10:13; 고린도후서 4:16-18; 고린도후서 12:9;
  고린도후서 5:17; 고린도후서 1:3-4; 갈라디아서 5:22-23; 갈라디아서 6:9; 에베소서 2:8-9;
  에베소서 3:20; 빌립보서 4:4; 빌립보서 4:6-7; 빌립보서 4:13; 빌립보서 1:6;
  골로새서 3:23; 데살로니가전서 5:16-18; 디모데후서 1:7; 히브리서 4:16; 히브리서 11:1;
  히브리서 12:1-2; 히브리서 13:8; 야고보서 1:2-4; 베드로전서 5:7; 빌립보서 4:19;
  요한계시록 21:4; 여호수아 1:9; 신명기 31:6; 잠언 3:5-6; 잠언 16:3;
  미가 6:8; 스가랴 4:6; 느헤미야 8:10; 역대상 16:11; 하박국 3:17-18;
  사도행전 1:8`;

export const VERSES_OF_THE_DAY: readonly VerseOfDay[] = [
  ...REFERENCES.matchAll(/([가-힣][가-힣 ]*) (\d+):(\d+)(?:-(\d+))?/g),
].map(([, book = '', chapter, start, end], index) => ({
  id: `V-${String(index + 1).padStart(3, '0')}`,
  book,
  chapter: Number(chapter),
  startVerse: Number(start),
  endVerse: Number(end ?? start),
}));

export const formatVerseOfDayRef = ({ book, chapter, startVerse, endVerse }: VerseOfDay): string =>
  `${book} ${chapter}:${startVerse}${endVerse > startVerse ? `-${endVerse}` : ''}`;

const parsableRef = (verse: VerseOfDay) => formatVerseOfDayRef({ ...verse, book: verse.book.replace(/\s/g, '') });

/** The reference as the user reads it. */
export const localizedVerseRef = (verse: VerseOfDay, locale: AppLocale): string =>
  locale === 'en' ? localizeReference(parsableRef(verse), locale) : formatVerseOfDayRef(verse);

/** Null when no Bible on this device has it. */
export async function loadVerseOfDay(verse: VerseOfDay, english: boolean): Promise<string[] | null> {
  const passage = await loadScripturePassageForText(parsableRef(verse), english ? 'en' : 'ko').catch(() => null);
  return passage?.verses.length ? passage.verses.map(({ text }) => text) : null;
}

const cleanVerseLines = (lines: readonly string[]) =>
  lines
    .map((line) =>
      collapseSpaces(
        line
          .trim()
          .replace(/^\d{1,3}(:\d{1,3})?\s+/, '')
          .replace(/\[[^[\]]*\]/g, ' '),
      ),
    )
    .filter(Boolean);

type Entry = [reference: string, lines: string[]];

const isEntry = (entry: [string, unknown]): entry is Entry => {
  const [key, lines] = entry;
  const hasLines =
    Array.isArray(lines) && lines.length > 0 && lines.every((line) => typeof line === 'string' && line.trim());
  return key !== '' && key !== '__proto__' && hasLines;
};

const cache = storedValue<Entry[]>({
  key: 'halvenmoor.home-greeting.verse-cache.v1',
  read: jsonReader((value) =>
    isPlainObject(value) ? Object.entries(value).filter(isEntry).slice(-VERSE_CACHE_MAX_ENTRIES) : undefined,
  ),
  write: (entries) => JSON.stringify(Object.fromEntries(entries.slice(-VERSE_CACHE_MAX_ENTRIES))),
  fallback: [],
});

export const getCachedVerse = (reference: string): string[] | null =>
  cache.get().find(([key]) => key === reference)?.[1] ?? null;

export function cacheVerseLines(reference: string, lines: readonly string[]): void {
  const entry: Entry = [reference, cleanVerseLines(lines)];
  if (isEntry(entry)) cache.set([...cache.get().filter(([key]) => key !== reference), entry]);
}

export function verseOfDayDisplay(reference: string, lines: readonly string[] | null) {
  const text = cleanVerseLines(lines ?? []).join(' ');
  const body =
    text.length > VERSE_BODY_MAX_LENGTH ? `${text.slice(0, VERSE_BODY_MAX_LENGTH).replace(/\s+\S*$/, '')}…` : text;
  return body ? { body, ref: `— ${reference}` } : { body: null, ref: reference };
}
