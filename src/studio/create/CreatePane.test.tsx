/*
 * Draws CreatePane with an open deck in the store, once without and once with that deck in
 * OpenDeckContext. The two can differ while decks change, and the pane has to stand either way.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { createOpenDeck } from '../session/openDeck';
import { type Deck, type StudioSermon, setStudio } from '../session/studioState';
import { OpenDeckContext } from '../session/useDeck';
import { CreatePane } from './CreatePane';

/**
 * The casts cover a deck and a sermon with few fields; a test that needs more must fill them in
 * here.
 */
const deckOf = (slideSize: Deck['slideSize']) => {
  const deck = { v: 3, edited: false, slideSize, slides: [], fonts: {} } as unknown as Deck;
  return createOpenDeck({ id: '1' } as StudioSermon, deck, new AbortController().signal);
};

test('the pane stands while another deck takes the place of the open one', () => {
  setStudio({ open: deckOf('16x9') });
  render(<CreatePane />, { wrapper: I18nProvider });
  expect(screen.getByTestId('ppt-create-pane')).toBeTruthy();
});

test("a deck shows its own slide size, not the one chosen last for another's", () => {
  const open = deckOf('wide');
  // Found by its Korean label, so Korean must be the language at the start.
  setStudio({ open });
  render(
    <OpenDeckContext value={open}>
      <CreatePane />
    </OpenDeckContext>,
    { wrapper: I18nProvider },
  );
  expect(screen.getByRole<HTMLSelectElement>('combobox', { name: '슬라이드 크기' }).value).toBe('wide');
});
