import { act, render, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { getInstalledReferenceModules, invalidateInstalledReferenceModulesCache } from '../../scripture';
import { moduleDbPutBundle, sqliteUpsertResource } from '../../storage';
import type { ReferenceHit } from '../search';
import { ResearchLocalResults } from './ResearchLocalResults';

const VERSE: ReferenceHit = {
  id: 'kjv-1',
  category: 'bible',
  resourceCode: 'kjv',
  resourceTitle: 'KJV',
  title: 'Proverbs 15:33',
  preview: '',
  body: 'Before honour is humility.',
  ttsLang: 'en',
};
const ignore = () => {};

const shownIn = (category: 'topical' | 'commentary') =>
  render(
    <ResearchLocalResults
      loading={false}
      result={{ query: 'humility', hits: [VERSE], passageRef: null, verseCounts: [], more: [] }}
      isPartial={false}
      categoryFilter={category}
      selectedId={null}
      allTtsPlaying={false}
      ttsError=""
      onStop={ignore}
      onCategoryFilterChange={ignore}
      onSelectHit={ignore}
      onTtsError={ignore}
    />,
    { wrapper: I18nProvider },
  ).container;

test('a category without any resource says where to get one, until there is one', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const NONE = 'No results in this category.';
  const textOf = (shown: HTMLElement) => shown.querySelector('.research-results__none')?.textContent;
  const topical = shownIn('topical');
  await waitFor(() => expect(textOf(topical)).toMatch(/^No results .*“Read Scripture”, “Encyclopedia”\.$/));
  expect(textOf(shownIn('commentary'))).toBe(NONE);

  await sqliteUpsertResource({ code: 'nave', category: 'topical', title: 'Nave', install_mode: 'bundled' });
  await moduleDbPutBundle('nave', 'topical', { topics: [] });
  invalidateInstalledReferenceModulesCache();
  const later = shownIn('topical');
  await act(getInstalledReferenceModules);
  expect(textOf(later)).toBe(NONE);
});
