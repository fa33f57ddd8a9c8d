import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import * as library from '../search/referenceLibrarySearchService';
import ResearchHubPanel from './ResearchHubPanel';

test('who turns to the original words has the word that was searched looked up in the lexicon', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'ko');
  const asked = vi
    .spyOn(library, 'searchReferenceLibrary')
    .mockImplementation(async (query) => ({ query, hits: [], passageRef: null, verseCounts: [], more: [] }));
  const ignore = () => {};
  const panel = { mode: 'encyclopedia', onModeChange: ignore, onQueryChange: ignore, onToggleSpeech: ignore } as const;
  render(<ResearchHubPanel {...panel} offlineOnly isListening={false} query="멍에" />, { wrapper: I18nProvider });
  const original = await screen.findByRole('button', { name: '원어' });
  fireEvent.click(original);
  expect(asked).not.toHaveBeenCalled();

  fireEvent.submit(screen.getByRole('textbox'));
  await vi.waitFor(() => expect(asked).toHaveBeenCalledOnce());
  fireEvent.click(original);
  await vi.waitFor(() => expect(asked).toHaveBeenCalledTimes(2));
  expect(asked).toHaveBeenLastCalledWith('멍에', expect.objectContaining({ inLexicon: true }));
  asked.mockRestore();
});
