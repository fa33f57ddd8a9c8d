/*
 * Checks that the details name the usual start time only when a reminder is on and the sermon has
 * no time of its own.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { SermonRecord } from '../../api';
import { I18nProvider } from '../../platform/ui';
import { sermonStart } from '../records';
import { SermonMetaFields } from './SermonMetaFields';

test.each([
  [{ reminder_enabled: 1 }, 1],
  [{ reminder_enabled: 1, scheduled_time: '19:30' }, 0],
  [{ reminder_enabled: 0 }, 0],
])('tells which start a reminder counts from when the sermon has none: %o', (fields, told) => {
  const sermon = { id: 'a', sermon_date: '2027-01-13', ...fields } as unknown as SermonRecord;
  render(<SermonMetaFields sermon={sermon} />, { wrapper: I18nProvider });
  // Asking `sermonStart` with an empty time keeps the test right whatever the usual start is.
  const usual = sermonStart({ ...sermon, scheduled_time: '' })
    ?.toTimeString()
    .slice(0, 5);
  expect(screen.queryAllByText(new RegExp(String(usual)))).toHaveLength(told);
});
