/*
 * Brings a sermon into a real save conflict and checks that the comparison shows both sides. Title
 * and manuscript are the same in both, so only the differing field can tell them apart.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { openFullSermon } from '../open/lifeCycle';
import { changeSermon, dropOpenSermon, openSermonOf } from '../open/openSermon';
import * as sermons from '../records/sermons';
import { ConflictBanner } from './ConflictBanner';

onThisDevice();

test.each([
  ['a prayer', { opening_prayer: '나의 말' }, { opening_prayer: '다른 말' }],
  ['the tags', { tags: ['나의 말'] }, { tags: ['다른 말'] }],
  ['the research', { word_studies: [{ word: '나의 말' }] }, { word_studies: [{ word: '다른 말' }] }],
])('draft and saved version are told apart when only %s differs', async (_, ours, theirs) => {
  await newInstallation();
  await sermons.saveSermon({ id: 'a', title: '사랑', content: '<p>같은 원고</p>' });
  await openFullSermon('a');
  onTestFinished(() => dropOpenSermon('management'));
  await changeSermon('a', ours);
  // This save goes past the open sermon straight to the records, so the draft now rests on an
  // older version and its own save must fail.
  await sermons.saveSermon({ id: 'a', ...theirs });
  await expect(openSermonOf('management')?.save()).rejects.toThrow();
  render(<ConflictBanner />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: '초안과 저장본 비교' }));
  await screen.findByText(/나의 말/);
  // No waiting is needed here, since both sides are set in one update.
  screen.getByText(/다른 말/);
});
