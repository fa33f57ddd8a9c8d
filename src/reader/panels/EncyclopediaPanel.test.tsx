import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { EncyclopediaPanel } from './EncyclopediaPanel';

vi.mock('../search', async (original) => ({
  ...(await original<typeof import('../search')>()),
  buildPersonProfile: async () => null,
  sampleEncyclopedias: async () => [],
  searchEncyclopediaResources: async (query: string) =>
    ['handbook', 'pdfdoc:book'].map((code) => ({
      code,
      name: code,
      headword: code,
      snippet: '',
      score: 1,
      scriptureRefs: (code === 'handbook' && REFERENCES[query]) || [],
    })),
}));

const REFERENCES: Readonly<Record<string, string[]>> = {
  Abraham: ['창세기 15:18', 'Genesis 15:18', 'JOS 21:4'],
  Haran: ['창세기 12장', 'Jude 5'],
};

const none = { commentary: [], dictionary: [] };
const resources = (...chosen: string[]) => ({
  lists: { ...none, encyclopedia: [] },
  isListed: true,
  chosen: { ...none, encyclopedia: chosen },
  choose() {},
  add() {},
});
const panel = (...chosen: string[]) => (
  <EncyclopediaPanel
    isShown
    resources={resources(...chosen)}
    onChoose={() => {}}
    onSearch={() => {}}
    onOpenPage={() => {}}
  />
);

test('a book that answers because it is called like a chosen encyclopedia is shown with it', async () => {
  const { rerender } = render(panel('handbook'), { wrapper: I18nProvider });
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: '요한' } });
  fireEvent.click(screen.getByRole('button', { name: '검색' }));
  const found = () => ['handbook', 'pdfdoc:book'].filter((name) => screen.queryAllByText(name).length);
  await vi.waitFor(() => expect(found()).toEqual(['handbook', 'pdfdoc:book']));
  rerender(panel('other'));
  expect(found()).toEqual(['pdfdoc:book']);
});

test.each([
  ['ko', '검색', ['창세기 15:18', '여호수아 21:4']],
  ['en', 'Search', ['Genesis 15:18', 'Joshua 21:4']],
])('the passages of an article are named once each, in the language of the app: %s', async (locale, search, names) => {
  localStorage.setItem('halvenmoor_app_locale', locale);
  render(panel('handbook'), { wrapper: I18nProvider });
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: 'Abraham' } });
  fireEvent.click(screen.getByRole('button', { name: search }));
  const links = await screen.findAllByRole('button', { name: /\d:\d/ });
  expect(links.map(({ textContent }) => textContent)).toEqual(names);
});

test('a whole chapter is not named by its first verse, nor a verse of a short book as a chapter', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  render(panel('handbook'), { wrapper: I18nProvider });
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: 'Haran' } });
  fireEvent.click(screen.getByRole('button', { name: 'Search' }));
  const links = await screen.findAllByRole('button', { name: /^(?:Genesis|Jude) / });
  expect(links.map(({ textContent }) => textContent)).toEqual(['Genesis 12', 'Jude 1:5']);
});
