import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { NotBuiltYet } from './NotBuiltYet';
import { SCREEN_REGISTRY, screenDescription } from './screenRegistry';

test('a screen that is not built yet says so, and what it will be for', () => {
  render(<NotBuiltYet view="schedule" />, { wrapper: I18nProvider });
  expect(screen.getByText('설교 날짜와 일정')).toBeTruthy();
  expect(screen.getByText('이 화면은 아직 만들고 있습니다.')).toBeTruthy();
});

test.each(['ko', 'en'])('every screen of the menus tells in %s what it is for', (locale) => {
  expect(SCREEN_REGISTRY.filter(({ id }) => !screenDescription(id, locale))).toEqual([]);
});
