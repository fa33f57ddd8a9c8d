import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { showLastingNotice, withdrawNotice } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import { PutAwayNotices } from './PutAwayNotices';
import Toasts from './Toasts';
import { showToast, useToasts } from './toastQueue';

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
  fireEvent.click(screen.getByRole('button', { name: /닫기|Close/ }));
  act(() => showLastingNotice('unstored', { title: 'Not saved', message: 'The disk is gone' }));
  expect(screen.getByText('The disk is gone')).toBeDefined();
  act(() => withdrawNotice('unstored'));
  expect(screen.queryAllByRole('button')).toEqual([]);
});

test('news does not push out what says that something was not done', () => {
  showToast({ title: 'Not added', type: 'error' });
  for (const title of ['One', 'Two', 'Three', 'Four']) showToast({ title });
  expect(useToasts.getState().toasts.map(({ title }) => title)).toEqual(['Not added', 'Three', 'Four']);
  useToasts.setState({ toasts: [] });
});

test('a toast goes when what it offers is gone', () => {
  const offer = new AbortController();
  showToast({ title: 'Deleted', signal: offer.signal });
  showToast({ title: 'Saved' });
  offer.abort();
  expect(useToasts.getState().toasts.map(({ title }) => title)).toEqual(['Saved']);
  useToasts.setState({ toasts: [] });
});

test('a toast waits until it can be drawn, and a repeated one stands there once, for as long as a new one', () => {
  vi.useFakeTimers();
  const shown = () => useToasts.getState().toasts.map(({ title, type }) => [title, type]);
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  showToast({ title: 'Saved', type: 'info' });
  showToast({ title: 'Copied' });
  wait(60_000);
  render(<Toasts />, { wrapper: I18nProvider });
  wait(7000);
  act(() => showToast({ title: 'Saved', type: 'success' }));
  expect(shown()).toEqual([
    ['Saved', 'success'],
    ['Copied', undefined],
  ]);
  wait(7000);
  expect(shown()).toEqual([['Saved', 'success']]);
  wait(1000);
  expect(shown()).toEqual([]);
  vi.useRealTimers();
});

test('in a small window a notice that stays is soon a mark, which brings it back and covers nothing', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  onTestFinished(() => void vi.unstubAllGlobals());
  render(
    <>
      <PutAwayNotices />
      <Toasts />
    </>,
    { wrapper: I18nProvider },
  );
  const end = vi.fn(() => withdrawNotice('restored'));
  act(() => showLastingNotice('restored', { message: 'All is back', onClose: end }));
  act(() => vi.advanceTimersByTime(8000));
  expect(screen.queryByText('All is back')).toBeNull();
  expect(end).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('button', { name: 'All is back' }));
  expect(screen.getByText('All is back')).toBeDefined();
  // A swipe.
  fireEvent.pointerCancel(screen.getByRole('button', { name: /닫기|Close/ }));
  expect(screen.queryAllByRole('button')).toEqual([]);
});

test('a message stands beside the dialog that it came with only while that stays open', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { container } = render(<Toasts />, { wrapper: I18nProvider });
  const isBeside = () => container.querySelector('.app-toasts')?.classList.contains('is-beside-dialog');
  const dialog = document.createElement('div');
  dialog.className = 'hvi-scrim';
  onTestFinished(() => dialog.remove());
  for (const closes of [true, false]) {
    document.body.append(dialog);
    act(() => showToast({ title: closes ? 'Event saved' : 'Copied' }));
    if (closes) dialog.remove();
    act(() => vi.advanceTimersByTime(1000));
    expect(isBeside()).toBe(!closes);
  }
  dialog.remove();
  act(() => vi.advanceTimersByTime(1000));
  expect(isBeside()).toBe(true);
});
