/*
 * Turns sermon records into the figures that the statistics tiles draw. statsFacts reads a record
 * or gives null, and the remaining facts are narrowed step by step: dated holds them all, inPeriod
 * those of the period, selected those of the service too. Books, lengths, top tags and categories
 * count selected; the split by service counts inPeriod; last preached days and stale tags count
 * dated. Days are YYYY-MM-DD strings, so comparing them as text follows the calendar.
 */
import { formatIsoDate } from '../../platform/days';
import { isNewTestamentBook, KOREAN_BOOKS } from '../../scripture/references';
import { findSermonCategory, isCategoryIdLike } from '../records';
import { type StatsSermon, type StatsService, statsFacts } from './statsFacts';

export type StatsPeriod = { kind: 'year'; year: number } | { kind: 'last12' } | { kind: 'all' };

interface StatsCategory {
  id: string;
  name: string;
  previous_names?: unknown;
}

interface StatsEntry {
  id: string;
  title: string;
  date: string;
}

export interface BookFigures {
  /** The canonical Korean name. */
  name: string;
  testament: 'ot' | 'nt';
  count: number;
  sermons: StatsEntry[];
}

/**
 * minutes is rounded to tenths for display, while badge is judged before the rounding. Without a
 * target there is no badge.
 */
export interface LengthItem extends StatsEntry {
  chars: number;
  minutes: number;
  targetMinutes?: number;
  badge?: 'long' | 'short';
}

/**
 * 53 cells, because 365 days are 52 weeks and a day.
 */
const [WEEKS, STALEST, TOP_TAGS] = [53, 5, 10];

export const STATS_SERVICES: readonly StatsService[] = [
  'sunday',
  'wednesday',
  'dawn',
  'friday',
  'special',
  'other',
  'unspecified',
];

const add = (counts: Map<string, number>, key: string, by = 1) => counts.set(key, (counts.get(key) ?? 0) + by);
const newestFirst = (a: { date: string }, b: { date: string }) => b.date.localeCompare(a.date);
/**
 * Equal counts fall back to the order of the names, so the result doesn't depend on the order of
 * the sermons.
 */
const commonestFirst = ([a, m]: [string, number], [b, n]: [string, number]) => n - m || a.localeCompare(b);
const toTenths = (minutes: number) => Math.round(minutes * 10) / 10;
/**
 * Divides by 1 for an empty list, which gives 0 instead of NaN.
 */
const averageOf = (numbers: readonly number[]) => numbers.reduce((sum, each) => sum + each, 0) / (numbers.length || 1);

function medianOf(numbers: readonly number[]): number {
  const sorted = [...numbers].sort((a, b) => a - b);
  const middle = sorted.length / 2;
  // For 3 numbers both indexes are 1, the middle one; for 4 they are 1 and 2, whose mean is taken.
  // An empty list finds neither and gives 0.
  return ((sorted[Math.ceil(middle) - 1] ?? 0) + (sorted[Math.floor(middle)] ?? 0)) / 2;
}

/** A day that doesn't exist rolls into the next month: a year before 29 February lies 1 March. */
const yearBefore = (now: Date) => formatIsoDate(new Date(now.getFullYear(), now.getMonth() - 12, now.getDate(), 12));

function weekOf(date: string): number {
  const [year = 0, month = 1, day = 1] = date.split('-').map(Number);
  // Both ends are in UTC, where a day always has 86,400,000 milliseconds; local time could be an
  // hour off across a clock change. 8 January is day 7 and so opens cell 1.
  const dayOfYear = (Date.UTC(year, month - 1, day) - Date.UTC(year, 0, 1)) / 86_400_000;
  return Math.min(WEEKS - 1, Math.floor(dayOfYear / 7));
}

/** A fifth more or less than was wanted. */
function badgeOf(minutes: number, wanted: number | undefined): LengthItem['badge'] {
  // For a wanted 30 minutes, more than 36 is long and less than 24 is short; the limits themselves
  // get no badge.
  if (!wanted) return undefined;
  return minutes > wanted * 1.2 ? 'long' : minutes < wanted * 0.8 ? 'short' : undefined;
}

const YEARS_OFFERED = 8;

/** The last years, and before them those for which sermons are planned. */
export function statsYears(sermons: readonly StatsSermon[], thisYear: number): number[] {
  // A sermon without facts becomes year 0, which the next line drops because it isn't after this
  // year.
  const dated = sermons.map((sermon) => Number(statsFacts(sermon)?.date.slice(0, 4) ?? 0));
  const planned = [...new Set(dated)].filter((year) => year > thisYear).sort((a, b) => b - a);
  return [...planned, ...Array.from({ length: YEARS_OFFERED }, (_, ago) => thisYear - ago)];
}

/** The figures of a period and a service; what was never preached, or not for long, counts over all records. */
export function computeSermonStats(
  sermons: readonly StatsSermon[],
  period: StatsPeriod,
  now = new Date(),
  service: StatsService | 'all' = 'all',
  categories: readonly StatsCategory[] = [],
) {
  const [today, yearAgo] = [formatIsoDate(now), yearBefore(now)];
  const isInPeriod = (date: string) =>
    period.kind === 'all' ||
    (period.kind === 'year' ? date.slice(0, 4) === String(period.year) : date >= yearAgo && date <= today);
  // statsFacts gives null for records that can't be counted, such as those without a day.
  const dated = sermons.map(statsFacts).filter((facts) => facts !== null);
  const inPeriod = dated.filter(({ date }) => isInPeriod(date));
  const isWanted = (facts: { service: StatsService }) => service === 'all' || facts.service === service;
  const selected = inPeriod.filter(isWanted);

  // Every book gets an entry up front, so the map also shows those with a count of 0, in the order
  // of KOREAN_BOOKS.
  const books = new Map<string, BookFigures>(
    KOREAN_BOOKS.map((name) => [
      name,
      { name, testament: isNewTestamentBook(name) ? 'nt' : 'ot', count: 0, sermons: [] },
    ]),
  );
  for (const { id, title, date, books: cited } of selected)
    for (const name of cited) {
      const book = books.get(name);
      // push returns the new length, so count and the list can't drift apart.
      if (book) book.count = book.sermons.push({ id, title, date });
    }
  for (const book of books.values()) book.sermons.sort(newestFirst);
  // Built from dated, so neither the period nor the service changes when a book was last preached.
  const lastCited = new Map<string, string>();
  // What is only planned wasn't preached yet.
  for (const { date, isPreached, books: cited } of dated)
    for (const name of isPreached || date <= today ? cited : [])
      if (date > (lastCited.get(name) ?? '')) lastCited.set(name, date);

  // Weeks and months need a single year; for the other periods it is the current one.
  const year = period.kind === 'year' ? period.year : now.getFullYear();
  const weeks = Array.from({ length: WEEKS }, () => false);
  const monthly = Array.from({ length: 12 }, () => 0);
  for (const facts of dated) {
    const { date, isPreached } = facts;
    if (date.slice(0, 4) !== String(year) || !isWanted(facts)) continue;
    const month = Number(date.slice(5, 7)) - 1;
    monthly[month] = (monthly[month] ?? 0) + 1;
    // Planned sermons have been added to their month above, but a week is held just when the
    // sermon was preached or its day has come.
    if (isPreached || date <= today) weeks[weekOf(date)] = true;
  }
  // Counts inPeriod, so the split stays whole when one service is chosen.
  const byService = Object.fromEntries(
    STATS_SERVICES.map((each) => [each, inPeriod.filter((facts) => facts.service === each).length]),
  ) as Record<StatsService, number>;

  // Sermons without characters are left out here and show up as withoutManuscript. 36.04 minutes
  // against a wanted 30 is shown as 36 and still marked long.
  const items: LengthItem[] = selected
    .filter(({ chars }) => chars > 0)
    .map(({ id, title, date, chars, charsPerMinute, targetMinutes }) => ({
      id,
      title,
      date,
      chars,
      targetMinutes,
      minutes: toTenths(chars / charsPerMinute),
      badge: badgeOf(chars / charsPerMinute, targetMinutes),
    }))
    .sort(newestFirst);
  const lengths = items.map(({ chars }) => chars);
  const times = items.map(({ minutes }) => minutes);
  const avgChars = Math.round(averageOf(lengths));
  const medianChars = Math.round(medianOf(lengths));

  const [tags, byCategory] = [new Map<string, number>(), new Map<string, number>()];
  const types = { onePoint: 0, multiPoint: 0, unspecified: 0 };
  for (const { tags: own, category, format } of selected) {
    for (const tag of own) add(tags, tag);
    // An earlier name or an id is brought to the category's id, so both add to one count. An id
    // that no category has goes under the empty key, any other name stands for itself, and a
    // sermon without a category isn't counted.
    if (category)
      add(byCategory, findSermonCategory(category, categories)?.id ?? (isCategoryIdLike(category) ? '' : category));
    types[format]++;
  }

  // Planned sermons are in here too: a tag used in one of them isn't stale.
  const recent = new Set(dated.filter(({ date }) => date >= yearAgo).flatMap((facts) => facts.tags));
  const stale = new Map<string, { count: number; last: string }>();
  for (const { date, tags: own } of dated)
    for (const tag of own) {
      const { count, last } = stale.get(tag) ?? { count: 0, last: '' };
      // Sorting the two days puts the later one at index 1, so last ends as the newest use
      // whatever the order of the sermons.
      if (!recent.has(tag)) stale.set(tag, { count: count + 1, last: [date, last].sort()[1] ?? date });
    }

  // stalest leaves out books without a last day, since those belong to neverCount. That
  // subtraction holds as long as the cited names are all names from KOREAN_BOOKS: 4 cited of 66
  // leave 62.
  return {
    total: selected.length,
    bible: {
      books: [...books.values()],
      unrecognized: selected.reduce((sum, facts) => sum + facts.unrecognized, 0),
      stalest: [...books.keys()]
        .flatMap((name) => ({ name, lastDate: lastCited.get(name) ?? '' }))
        .filter(({ lastDate }) => lastDate)
        .sort((a, b) => a.lastDate.localeCompare(b.lastDate))
        .slice(0, STALEST),
      neverCount: books.size - lastCited.size,
    },
    rhythm: { year, weeks, monthly, byService },
    length: {
      items,
      withoutManuscript: selected.length - items.length,
      avgChars,
      medianChars,
      avgMinutes: toTenths(averageOf(times)),
      medianMinutes: toTenths(medianOf(times)),
    },
    balance: {
      topTags: [...tags]
        .sort(commonestFirst)
        .slice(0, TOP_TAGS)
        .map(([tag, count]) => ({ tag, count })),
      categories: [...byCategory].sort(commonestFirst).map(([category, count]) => ({ category, count })),
      types,
      staleTags: [...stale]
        .sort(([a, { last }], [b, other]) => other.last.localeCompare(last) || a.localeCompare(b))
        .slice(0, TOP_TAGS)
        .map(([tag, { count }]) => ({ tag, count })),
    },
  };
}

/**
 * Taken from the return value, so a figure renamed or removed there shows up as a type error in
 * the tiles that use it.
 */
export type SermonStatsInsights = ReturnType<typeof computeSermonStats>;
