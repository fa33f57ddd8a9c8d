// What the figures need of a sermon, read once: another year or service then only counts.
import type { SermonListItem } from '../../api';
import { isPlainObject, parseJsonLoose, textOf, trimmedTextOf } from '../../platform';
import { readPassages } from '../../scripture/references';
import { manuscriptTextLength } from '../documents';
import { namedPassageOf } from '../list/sermonFacts';
import {
  normalizeCompletionStatus,
  normalizeServiceType,
  type SermonServiceType,
  sermonScheduleDate,
} from '../records';
import { contentAsText } from '../text';
import { CHARS_PER_MINUTE, sermonMinutes, spokenLanguage } from '../text/spokenTime';

/** A sermon with its whole manuscript, or one whose `manuscript_length` was counted before. */
export type StatsSermon = Partial<SermonListItem> & { id?: string; manuscript_length?: number };

export type StatsService = SermonServiceType | 'unspecified';

interface StatsFacts {
  id: string;
  title: string;
  date: string;
  service: StatsService;
  isPreached: boolean;
  chars: number;
  charsPerMinute: number;
  targetMinutes?: number;
  books: readonly string[];
  unrecognized: number;
  tags: readonly string[];
  category: string;
  format: 'onePoint' | 'multiPoint' | 'unspecified';
}

const SERMON_TYPE_TAG_PREFIX = '__SERMON_TYPE_';
/** So many characters tell the language of a manuscript. */
const ENOUGH_TO_TELL = 2000;

function readTags(value: unknown): { tags: string[]; isList: boolean } {
  let list = value;
  try {
    if (typeof value === 'string') list = JSON.parse(value);
  } catch {
    return { tags: textOf(value).split(',').map(trimmedTextOf).filter(Boolean), isList: false };
  }
  return { tags: Array.isArray(list) ? list.map(trimmedTextOf).filter(Boolean) : [], isList: true };
}

function readFormat({ sermon_type }: StatsSermon, { tags, isList }: ReturnType<typeof readTags>): StatsFacts['format'] {
  const has = (mark: string) => isList && tags.includes(`${SERMON_TYPE_TAG_PREFIX}${mark}__`);
  if (sermon_type === 'one-point') return 'onePoint';
  if (sermon_type === 'multi-point') return 'multiPoint';
  return has('ONE_POINT') ? 'onePoint' : has('MULTI_POINT') ? 'multiPoint' : 'unspecified';
}

/** Its verses name them, and the passage that the list shows: it may go on with another book. */
function readBooks(sermon: StatsSermon): Pick<StatsFacts, 'books' | 'unrecognized'> {
  const verses = parseJsonLoose(sermon.bible_verses);
  const cited = (Array.isArray(verses) ? verses : [])
    .map((verse) => trimmedTextOf(isPlainObject(verse) ? verse.ref : verse))
    .filter(Boolean);
  const passage = namedPassageOf({ topic: '', title: '', ...sermon } as SermonListItem);
  const own = readPassages(passage).passages;
  const read = cited.map((text) => readPassages(text).passages);
  const books = new Set([...read.flat(), ...own].map(({ book }) => book));
  const unrecognized = read.filter((passages) => !passages.length).length;
  return { books: [...books], unrecognized: unrecognized || Number(!cited.length && passage !== '' && !own.length) };
}

const languageOf = ({ content, content_preview, title }: StatsSermon) =>
  spokenLanguage(contentAsText(content ?? content_preview).slice(0, ENOUGH_TO_TELL) || textOf(title));

function readFacts(sermon: StatsSermon): StatsFacts | null {
  const date = sermon.deleted_at ? null : sermonScheduleDate(sermon);
  if (!date) return null;
  const tags = readTags(sermon.tags);
  return {
    id: textOf(sermon.id),
    title: textOf(sermon.title),
    date,
    service: normalizeServiceType(sermon.service_type) || 'unspecified',
    isPreached: normalizeCompletionStatus(sermon.completion_status) === 'preached',
    chars: sermon.manuscript_length ?? manuscriptTextLength(sermon.content ?? sermon.content_preview),
    charsPerMinute: CHARS_PER_MINUTE[languageOf(sermon)],
    targetMinutes: sermonMinutes({ events: sermon.events }),
    ...readBooks(sermon),
    tags: [...new Set(tags.tags)].filter((tag) => !tag.startsWith(SERMON_TYPE_TAG_PREFIX)),
    category: trimmedTextOf(sermon.category),
    format: readFormat(sermon, tags),
  };
}

const known = new WeakMap<StatsSermon, StatsFacts | null>();

/** Null for a sermon without a date, and for one in the trash. */
export function statsFacts(sermon: StatsSermon): StatsFacts | null {
  const kept = known.get(sermon);
  if (kept !== undefined) return kept;
  const facts = readFacts(sermon);
  known.set(sermon, facts);
  return facts;
}
