import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { useNavigation } from '../../shell';
import { WeekTile } from './overviewTiles';
import { type DashboardData, EMPTY_DASHBOARD_SUMMARY } from './useDashboardData';

test('in a week without a sermon the next one opens by its name', () => {
  const next = { id: 's1', title: '배 안의 평안', sermon_date: '2027-01-31' };
  const data = { isKnown: true, summary: { ...EMPTY_DASHBOARD_SUMMARY, upcoming: [next] } } as unknown as DashboardData;
  render(<WeekTile data={data} now={new Date('2027-01-04T08:00:00')} active />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: /^다음 설교: .*배 안의 평안$/ }));
  expect(useNavigation.getState().request).toMatchObject({ type: 'open-sermon', sermon: { id: 's1' } });
});
