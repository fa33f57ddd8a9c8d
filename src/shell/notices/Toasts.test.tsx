import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { showLastingNotice, withdrawNotice } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import { PutAwayNotices } from './PutAwayNotices';
import { Toasts } from './Toasts';

test('a warning that still holds can be put away, and its mark brings it back', () => {
  const warn = () => act(() => showLastingNotice('unstored', { title: 'Not saved', message: 'The disk is full' }));
  render(
    <>
      <PutAwayNotices />
      <Toasts />
    </>,
    { wrapper: I18nProvider },
  );
  warn();
  expect(screen.queryByRole('button', { name: 'Not saved' })).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: /닫기|Close/ }));
  // The next try to save fails too.
  warn();
  expect(screen.queryByText('The disk is full')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Not saved' }));
  expect(screen.getByText('The disk is full')).toBeDefined();
  act(() => withdrawNotice('unstored'));
  expect(screen.queryAllByRole('button')).toEqual([]);
});
