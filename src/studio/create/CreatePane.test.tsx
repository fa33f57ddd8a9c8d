import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { createOpenDeck } from '../session/openDeck';
import { type Deck, type StudioSermon, setStudio } from '../session/studioState';
import { CreatePane } from './CreatePane';

test('the pane stands while another deck takes the place of the open one', () => {
  const deck = { v: 3, edited: false, slideSize: '16x9', slides: [], fonts: {} } as unknown as Deck;
  setStudio({ open: createOpenDeck({ id: '1' } as StudioSermon, deck, new AbortController().signal) });
  render(<CreatePane />, { wrapper: I18nProvider });
  expect(screen.getByTestId('ppt-create-pane')).toBeTruthy();
});
