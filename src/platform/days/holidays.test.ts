import { execFileSync } from 'node:child_process';
import * as gazette from '@hyunbinseo/holidays-kr/all';
import KoreanLunarCalendar from 'korean-lunar-calendar';
import { afterEach, expect, test, vi } from 'vitest';
import { lacks } from '../../../scripts/testPrograms';
import { churchDayLabel, easterDate } from './churchYear';
import { buildKoreanHolidayTable, getCalendarHolidays, getKoreanHoliday } from './holidays';
import { isoDay } from './isoDays';

afterEach(() => vi.unstubAllEnvs());

test('home and schedule have the days of the gazette, also with the clock in Los Angeles', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  for (const days of Object.values(gazette).map(Object.keys)) {
    const year = Number(days[0]?.slice(0, 4));
    const national = [...getCalendarHolidays(year)].filter(([, each]) => each.some(({ kind }) => kind === 'national'));
    expect(national.map(([date]) => date).sort()).toEqual(days);
    expect([...buildKoreanHolidayTable(year).keys()].sort()).toEqual(days);
  }
});

test('the lunar holidays are those of the observatory', () => {
  const calendar = new KoreanLunarCalendar();
  for (let year = 2000; year <= 2050; year++) {
    for (const [name, lunarMonth, lunarDay] of [
      ['설날', 1, 1],
      ['부처님오신날', 4, 8],
      ['추석', 8, 15],
    ] as const) {
      calendar.setLunarDate(year, lunarMonth, lunarDay, false);
      const { month, day } = calendar.getSolarCalendar();
      expect(getKoreanHoliday(isoDay(year, month, day))?.name.split('·')).toContain(name);
    }
  }
});

test.each([
  ['2024-03-31', '부활절'],
  ['2038-04-25', '부활절'],
  ['2026-05-24', '성령강림절'],
  ['2025-11-02', '종교개혁주일'],
  ['2025-11-30', '대림절 1주'],
])('%s is %s', (day, label) => expect(churchDayLabel(new Date(`${day}T00:30:00`))).toBe(label));

test.skipIf(lacks('ncal'))('Easter is that of ncal', () => {
  for (let year = 2000; year <= 2050; year++) {
    const told = String(execFileSync('ncal', ['-e', String(year)], { env: { ...process.env, LC_ALL: 'C' } }));
    const { month, day } = easterDate(year);
    expect(told.split('/', 2).map(Number)).toEqual([month, day]);
  }
});
