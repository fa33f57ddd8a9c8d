/*
 * Checks that a study saved for a sermon's passage is found again in the research window. It opens
 * a stored sermon, saves a study under the passage name that the wizard was given, then draws the
 * window and waits for the study's text.
 */
import { render, screen } from '@testing-library/react';
import { onTestFinished, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { openResearchWindow, useMethodResearch } from '../drafting/researchWindows';
import { openFullSermon } from '../open/lifeCycle';
import { dropOpenSermon } from '../open/openSermon';
import * as sermons from '../records/sermons';
import { saveStudy } from '../wizards/studyDrafts';
import { MethodWindows } from './MethodWindows';

onThisDevice();

test.each([
  ['ko', '요한1서 4:7-8'],
  ['ko', '요한복음 3:16, 18'],
  ['en', '시편 23:1-6'],
] as const)('the saved study of a sermon stands in its research window (%s, %s)', async (locale, bible_reference) => {
  await newInstallation();
  localStorage.setItem('halvenmoor_app_locale', locale);
  await sermons.saveSermon({ id: 'a', title: '사랑', bible_reference });
  await openFullSermon('a');
  // The stores and the locale outlive a single case, so each case clears them, even when it fails.
  onTestFinished(() => {
    useMethodResearch.setState({ wizard: null, panel: null });
    dropOpenSermon('management');
    localStorage.removeItem('halvenmoor_app_locale');
  });
  await openResearchWindow('ostrel');
  // The name is taken from the wizard's request and not from the sermon, since the list looks
  // studies up by the name the app itself writes.
  const pericope = useMethodResearch.getState().wizard?.pericope;
  await saveStudy('ostrel', { id: 'study', pericope, userBrief: '먼저 온 사랑' });
  useMethodResearch.setState({ wizard: null, panel: 'ostrel' });
  render(<MethodWindows />, { wrapper: I18nProvider });
  await screen.findByText('먼저 온 사랑');
});
