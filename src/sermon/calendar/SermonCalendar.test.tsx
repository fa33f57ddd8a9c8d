import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { formatDateParts } from '../../platform';
import { formatIsoDate, shiftDay } from '../../platform/days';
import { I18nProvider } from '../../platform/ui';
import { SermonCalendar } from './SermonCalendar';

const NO_ACTIONS = { onOpenSermon() {}, onCreateOnDate() {}, onCopyToDate() {} };

test('the chosen day and its week keep their sermons while the arrows show other months', () => {
  const sermon = { id: 'a', title: '먼저 온 사랑', sermon_date: formatIsoDate(new Date()) };
  render(<SermonCalendar sermons={[sermon]} {...NO_ACTIONS} />, { wrapper: I18nProvider });
  for (let month = 0; month < 3; month++) fireEvent.click(screen.getByRole('button', { name: '다음 달' }));
  screen.getByText(/먼저 온 사랑/);
  fireEvent.click(screen.getByRole('button', { name: '주간' }));
  screen.getByText(/먼저 온 사랑/);
  screen.getByRole('heading', {
    level: 2,
    name: formatDateParts(new Date(), 'ko', { year: 'numeric', month: 'long' }),
  });
});

test('a day names its first sermon and counts the others, and a sermon that is dragged to another day is copied there', () => {
  const today = formatIsoDate(new Date());
  const sermons = ['a', 'b', 'c', 'd', 'e'].map((id) => ({ id, title: `설교 ${id}`, sermon_date: today }));
  const onCopyToDate = vi.fn();
  render(<SermonCalendar sermons={sermons} {...NO_ACTIONS} onCopyToDate={onCopyToDate} />, { wrapper: I18nProvider });
  const day = (at: string) => document.querySelector(`[data-day="${at}"]`)!;
  const week = day(today).parentElement!;
  expect(week.querySelectorAll('.hv-dot')).toHaveLength(3);
  expect(week.textContent).toContain('설교 a');
  expect(week.textContent).toContain('외 4편');

  const otherDay = week.children[week.children[2] === day(today) ? 3 : 2]!;
  const data = new Map<string, string>();
  const dataTransfer = {
    setData: (type: string, text: string) => data.set(type, text),
    getData: (type: string) => data.get(type) ?? '',
    get types() {
      return [...data.keys()];
    },
  };
  const drop = () => {
    vi.spyOn(otherDay, 'getBoundingClientRect').mockReturnValue({ left: 5, right: 9 } as DOMRect);
    fireEvent(week, Object.defineProperty(createEvent.drop(week, { dataTransfer }), 'clientX', { value: 7 }));
  };
  data.set('application/x-halvenmoor-sermon', 'a');
  drop();
  expect(onCopyToDate).not.toHaveBeenCalled();
  fireEvent.dragStart(screen.getByRole('button', { name: /^설교 c/ }), { dataTransfer });
  drop();
  expect(onCopyToDate).toHaveBeenCalledWith(otherDay.getAttribute('data-day'), sermons[2]);
});

test('a filter that hides what was written for a day does not bring back the repetition in whose place it stands', () => {
  const today = formatIsoDate(new Date());
  const weekly = {
    id: 'w',
    title: '강해',
    sermon_date: shiftDay(today, -7),
    recurrence_rule: { frequency: 'weekly' },
  };
  const written = { id: 'a', title: '성탄', sermon_date: today, instead_of: 'w' };
  render(<SermonCalendar all={[weekly, written]} sermons={[weekly]} {...NO_ACTIONS} />, { wrapper: I18nProvider });
  screen.getByText('이날은 설교가 없습니다.');
});
