import { fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { closeResearchFullReader, openResearchFullReader } from '../../shell';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { openFullSermon } from '../open/lifeCycle';
import { dropOpenSermon } from '../open/openSermon';
import * as sermons from '../records/sermons';
import { ResearchFullReader } from './ResearchFullReader';

onThisDevice();

test('a copied word study tells how the word is pronounced', async () => {
  await newInstallation();
  const word = { word: '사랑', original: 'ἀγάπη', pronunciation: '아가페', grammar: '명사' };
  await sermons.saveSermon({ id: 'a', title: '사랑', word_studies: [word] });
  await openFullSermon('a');
  openResearchFullReader('wordStudy');
  onTestFinished(() => {
    closeResearchFullReader();
    dropOpenSermon('management');
  });
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  render(<ResearchFullReader />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: '복사' }));
  expect(writeText).toHaveBeenCalledWith(expect.stringMatching(/사랑.*ἀγάπη 발음 \[아가페\].*명사/s));
});
