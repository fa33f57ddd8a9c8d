/*
 * Checks the order of events when a study is approved in a window of its own: saved first, then
 * told to the host, and closed only after the host has answered. A fake host records every message
 * and holds back its answer to the approval, so the test can look at the moment in between. The
 * study store isn't replaced by a mock here; the approval request and window.close are.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { onThisDevice } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import ResearchWizardWindow from './ResearchWizardWindow';
import { listStudies, saveStudy } from './studyDrafts';

onThisDevice();
// The host function and the address are global to the page, so they are reset to keep a later test
// from starting inside a host window.
afterEach(() => {
  delete window.__KV_HOST_REQUIRE__;
  history.replaceState(null, '', '/');
});

test('a wizard in its own window closes only after its study is saved and the host has taken the approval', async () => {
  const idea = { subject: '무엇을?', complement: '사랑을', exegeticalIdea: '하나님은 사랑하신다', verseMapping: [] };
  const project = {
    exegeticalIdeaCandidates: [idea],
    homileticalIdeaCandidates: [{ homileticalIdea: '사랑은 먼저 준다' }],
  };
  // The saved step opens the wizard at its approval, so the test can press that button without
  // going through the steps before.
  const draft = { id: 'a', pericope: '요 3:16', project, wizardState: { step: 7 }, status: 'in_progress' };
  await saveStudy('ostrel', draft);
  vi.spyOn(api, 'approveOstrelBigIdea').mockImplementation(async (request) => ({
    data: { project: request.project, approved: { bigIdea: '사랑은 먼저 준다' } },
  }));
  const close = vi.spyOn(window, 'close').mockImplementation(() => {});
  const told: [string, unknown][] = [];
  // Does nothing until the approval is announced; then it becomes the resolver of the promise the
  // host answer waits on.
  let takeApproval = () => {};
  const answers: Record<string, () => unknown> = {
    'research-window:get-init': () => ({ kind: 'ostrel', mode: 'manual', pericope: '요 3:16', initialDraft: draft }),
    'research-window:approved': () => new Promise<void>((resolve) => (takeApproval = resolve)),
  };
  // Records before answering, so told keeps the order of the calls. A channel without an answer,
  // such as draft-saved, resolves to undefined.
  const invoke = async (channel: string, detail: unknown) => {
    told.push([channel, detail]);
    return answers[channel]?.();
  };
  window.__KV_HOST_REQUIRE__ = () => ({ ipcRenderer: { invoke, on() {}, removeListener() {} } });
  history.replaceState(null, '', '/?window=research-wizard&researchWindowId=w1');

  render(<ResearchWizardWindow />, { wrapper: I18nProvider });
  fireEvent.click(await screen.findByRole('button', { name: '승인하고 설교에 넣기' }));
  await waitFor(() => expect(told.at(-1)?.[0]).toBe('research-window:approved'));
  expect(told.map(([channel]) => channel)).toContain('research-window:draft-saved');
  expect(told.at(-1)?.[1]).toMatchObject({
    windowId: 'w1',
    result: { draftId: 'a', approved: { bigIdea: '사랑은 먼저 준다' } },
  });
  expect(await listStudies('ostrel', '요 3:16')).toMatchObject([{ id: 'a', status: 'approved' }]);
  // The host has been told but hasn't answered. Closing now would mean the wizard didn't wait for
  // onApproved.
  expect(close).not.toHaveBeenCalled();
  takeApproval();
  await waitFor(() => expect(close).toHaveBeenCalled());
});
