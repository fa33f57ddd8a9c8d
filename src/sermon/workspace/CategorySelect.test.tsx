/*
 * Opens the category menu for a sermon and checks which names it offers, and in which order. The
 * user's list holds one category, and the default for new sermons isn't in it, so it must be
 * offered in addition, and once only.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { useSermonLists } from '../list/sermonList';
import { CategorySelect } from './CategorySelect';

test.each([
  ['주일예배', ['강해설교', '주일예배']],
  ['', ['강해설교', '주일예배']],
  ['심방', ['심방', '강해설교', '주일예배']],
])('a sermon of the category "%s" can return to the one that new sermons have', (value, offered) => {
  const categories = [{ id: 'a', name: '주일예배', priority: 0, created_at: '', sermon_count: 0 }];
  useSermonLists.setState(({ management }) => ({ management: { ...management, categories } }));
  render(<CategorySelect value={value} onChange={() => {}} />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: /^분류: / }));
  expect(screen.getAllByRole('option').map((option) => option.textContent)).toEqual(offered);
});
