/*
 * Runs a wizard in a browser window that a host has opened, with the host as its source and its
 * listener. The window id from the address is sent to ask for the starting data; until a usable
 * answer comes, a spinner is shown. The answer then decides which wizard is drawn and fills its
 * props, and saves and approvals go back to the host under the same id.
 */
import { type Fields, fieldsOf } from '../../platform';
import './wizards.css';
import { useEffect, useState } from 'react';
import { getIpcRenderer, inBackground, isPlainObject, textOf } from '../../platform';
import { BigIdeaWizard } from './BigIdeaWizard';
import { PericopeWizard } from './PericopeWizard';

/** A wizard in a window of its own, which a desktop host opens and whose results it passes on. */
export default function ResearchWizardWindow() {
  // Read once on mount, so a later change of the address can't switch the id under which the host
  // is told.
  const [windowId] = useState(() => new URLSearchParams(location.search).get('researchWindowId') ?? '');
  const [start, setStart] = useState<Fields | null>(null);
  useEffect(() => {
    const host = windowId ? getIpcRenderer() : undefined;
    inBackground('research window', async () => {
      const answer = await host?.invoke('research-window:get-init', windowId);
      // Any other answer, or none at all, leaves start at null and the spinner in place.
      if (isPlainObject(answer)) setStart(answer);
    });
  }, [windowId]);

  if (!start) {
    return (
      <main className="hv-wizard-window">
        <span className="hvi-spinner" />
      </main>
    );
  }
  // Returns the promise of the host's answer, or undefined when there is no host. The caller
  // decides whether to wait for it.
  const tell = (event: string, news: Fields = {}) =>
    getIpcRenderer()?.invoke(`research-window:${event}`, { windowId, ...news });
  const Wizard = start.kind === 'ostrel' ? BigIdeaWizard : PericopeWizard;
  // onApproved hands back the promise of tell, so the wizard stays open until the host has
  // answered; a saved draft is reported in the background and holds nothing up. Minutes that are
  // missing, zero or no number become undefined, which lets the wizard use its own default.
  return (
    <Wizard
      pericope={textOf(start.pericope)}
      userBrief={textOf(start.userBrief)}
      audience={textOf(start.audience)}
      targetMinutes={Number(start.targetMinutes) || undefined}
      initialDraft={start.initialDraft ? fieldsOf(start.initialDraft) : null}
      sermonId={textOf(start.sermonId)}
      isManual={start.mode === 'manual'}
      onClose={() => window.close()}
      onDraftSaved={() => inBackground('research window', () => tell('draft-saved'))}
      onApproved={(result) => tell('approved', { result })}
    />
  );
}
