import { fireEvent, render, screen } from '@testing-library/react';
import { test } from 'vitest';
import { formatDateParts } from '../../platform';
import { formatIsoDate } from '../../platform/days';
import { I18nProvider } from '../../platform/ui';
import { SermonCalendar } from './SermonCalendar';

test('the chosen day and its week keep their sermons while the arrows show other months', () => {
  const sermon = { id: 'a', title: '먼저 온 사랑', sermon_date: formatIsoDate(new Date()) };
  render(<SermonCalendar sermons={[sermon]} onOpenSermon={() => {}} onCreateOnDate={() => {}} />, {
    wrapper: I18nProvider,
  });
  for (let month = 0; month < 3; month++) fireEvent.click(screen.getByRole('button', { name: '다음 달' }));
  screen.getByText(/먼저 온 사랑/);
  fireEvent.click(screen.getByRole('button', { name: '주간' }));
  screen.getByText(/먼저 온 사랑/);
  screen.getByRole('heading', {
    level: 2,
    name: formatDateParts(new Date(), 'ko', { year: 'numeric', month: 'long' }),
  });
});
