import { holidayTexts } from '../../i18n';
import { isEnglishAppLocale } from '../language/appLocale';
import { pickTexts } from '../language/useI18n';
import { churchDays } from './churchYear';
import { isoDay, shiftDay, weekdayOf } from './isoDays';

type HolidayName = keyof ReturnType<typeof holidayTexts>['national'];

export interface HolidayEntry {
  /** Several on one day are joined by a middle dot. */
  name: string;
  kind: 'national' | 'substitute' | 'temporary';
}

export interface CalendarHoliday {
  label: string;
  kind: 'national' | 'church';
}

/** Month and day, and the first year for those that became holidays lately. */
const FIXED: readonly (readonly [HolidayName, string, number?])[] = [
  ['newYear', '01-01'],
  ['independence', '03-01'],
  ['labor', '05-01', 2026],
  ['children', '05-05'],
  ['memorial', '06-06'],
  ['constitution', '07-17', 2026],
  ['liberation', '08-15'],
  ['foundation', '10-03'],
  ['hangul', '10-09'],
  ['christmas', '12-25'],
];

/** As the official gazette gave them. */
const ONE_OFF: Readonly<Record<string, HolidayName>> = {
  '2018-06-13': 'localElections',
  '2020-04-15': 'assemblyElection',
  '2020-08-17': 'temporary',
  '2022-03-09': 'presidentialElection',
  '2022-06-01': 'localElections',
  '2023-10-02': 'temporary',
  '2024-04-10': 'assemblyElection',
  '2024-10-01': 'temporary',
  '2025-01-27': 'temporary',
  '2025-06-03': 'presidentialElection',
  '2026-06-03': 'localElections',
};

const SUBSTITUTED_SINCE: Partial<Record<HolidayName, number>> = {
  seollal: 2014,
  seollalHoliday: 2014,
  chuseok: 2014,
  chuseokHoliday: 2014,
  children: 2014,
  independence: 2021,
  liberation: 2021,
  foundation: 2021,
  hangul: 2021,
  buddha: 2023,
  christmas: 2023,
  constitution: 2026,
  labor: 2026,
};

let lunarFormat: Intl.DateTimeFormat | undefined;

/** The day in Korea's lunar calendar, which now and then differs from China's; null in a leap month. */
export function lunarMonthDay(date: string): { month: number; day: number } | null {
  const noon = Date.parse(`${date}T12:00:00Z`);
  if (Number.isNaN(noon)) return null;
  lunarFormat ??= new Intl.DateTimeFormat('en-US-u-ca-dangi', { month: 'numeric', day: 'numeric', timeZone: 'UTC' });
  const parts = lunarFormat.formatToParts(noon);
  const [month, day] = ['month', 'day'].map((type) => Number(parts.find((part) => part.type === type)?.value));
  return month && day ? { month, day } : null;
}

/** A conversion is slow, so this goes from month to month instead of from day to day. */
function dayOfLunarDate(year: number, month: number, day: number): string | null {
  for (let date = isoDay(year, month, 21); date < isoDay(year, month + 3, 1); date = shiftDay(date, 14)) {
    const lunar = lunarMonthDay(date);
    if (lunar?.month === month) return shiftDay(date, day - lunar.day);
  }
  return null;
}

function buildYear(year: number): Map<string, HolidayName[]> {
  const days = new Map<string, HolidayName[]>();
  const add = (date: string | null, name: HolidayName) => date && days.set(date, [...(days.get(date) ?? []), name]);
  for (const [name, day, since = 0] of FIXED) if (year >= since) add(`${year}-${day}`, name);
  for (const [name, month, day] of [
    ['seollal', 1, 1],
    ['chuseok', 8, 15],
  ] as const) {
    const date = dayOfLunarDate(year, month, day);
    if (date) for (const offset of [-1, 0, 1]) add(shiftDay(date, offset), offset ? `${name}Holiday` : name);
  }
  add(dayOfLunarDate(year, 4, 8), 'buddha');
  for (const [date, name] of Object.entries(ONE_OFF)) if (date.startsWith(`${year}-`)) add(date, name);

  for (const [date, names] of [...days]) {
    const substituted = names.filter((name) => year >= (SUBSTITUTED_SINCE[name] ?? Infinity));
    const losesSaturday = weekdayOf(date) === 6 && substituted.some((name) => !/^(seollal|chuseok)/.test(name));
    if (!substituted.length || !(weekdayOf(date) === 0 || losesSaturday || names.length > 1)) continue;
    let free = date;
    while (days.has(free) || weekdayOf(free) % 6 === 0) free = shiftDay(free, 1);
    add(free, 'substitute');
  }
  return days;
}

const years = new Map<number, Map<string, HolidayName[]>>();

/** The one table behind home and schedule. */
function holidaysOf(year: number) {
  const days = years.get(year) ?? buildYear(year);
  years.set(year, days);
  return days;
}

/** Home's cells are narrow: its Korean names have no blanks. */
export function buildKoreanHolidayTable(year: number): Map<string, HolidayEntry> {
  const { national } = pickTexts(holidayTexts);
  const entryOf = (names: readonly HolidayName[]): HolidayEntry => {
    const name = names.map((each) => national[each]).join(' · ');
    const kind = names[0] === 'substitute' || names[0] === 'temporary' ? names[0] : 'national';
    return { name: isEnglishAppLocale() ? name : name.replaceAll(' ', ''), kind };
  };
  return new Map([...holidaysOf(year)].map(([date, names]) => [date, entryOf(names)]));
}

export function getKoreanHoliday(date: string): HolidayEntry | null {
  const year = Number(date.slice(0, 4));
  if (!(year >= 2000 && year <= 2100 && holidaysOf(year).has(date))) return null;
  return buildKoreanHolidayTable(year).get(date) ?? null;
}

export const holidayKindClass = (kind?: HolidayEntry['kind']): string =>
  kind ? (kind === 'national' ? 'is-national' : 'is-alt-holiday') : '';

/** Public holidays and the days of the church year, by date. */
export function getCalendarHolidays(year: number): Map<string, CalendarHoliday[]> {
  const { national } = pickTexts(holidayTexts);
  const days = new Map<string, CalendarHoliday[]>();
  for (const [date, names] of holidaysOf(year))
    days.set(
      date,
      names.map((name) => ({ label: national[name], kind: 'national' })),
    );
  for (const [date, label] of churchDays(year)) days.set(date, [...(days.get(date) ?? []), { label, kind: 'church' }]);
  return days;
}
