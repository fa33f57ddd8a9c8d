/*
 * Runs an AI operation for a deck and keeps the deck's AI state in step with it: the phase and the
 * abort controller are set before the operation's code is loaded, and cleared however it ends. A
 * change of density is stored at once and redoes an open proposal.
 */
import { pptTexts } from '../../i18n';
import { errorMessage, pickTexts } from '../../platform';
import type { OpenDeck } from '../session/studioState';
import { type AiPhase, aiOf, storedDensity, tellInAi, useAiAccount } from './aiState';
import type { Density } from './density';

const loadOperations = () => import('./aiPlanning');
type Operation = (operations: Awaited<ReturnType<typeof loadOperations>>, signal: AbortSignal) => Promise<unknown>;

/** One operation at a time. It is busy from the press on, and ends with its deck. */
export async function runAi(open: OpenDeck, phase: AiPhase, operation: Operation): Promise<void> {
  const ai = aiOf(open);
  // No await lies between this check and the new phase, so a second press can't slip in.
  if (ai.getState().phase !== 'idle') return;
  const running = new AbortController();
  const signal = AbortSignal.any([running.signal, open.signal]);
  ai.setState({ phase, running });
  try {
    // Loading happens inside the try, so a failed import is reported like a failed operation.
    await operation(await loadOperations(), signal);
  } catch (error) {
    // Errors after an abort are only its consequence and stay silent.
    if (!signal.aborted) tellInAi(open, errorMessage(error) || pickTexts(pptTexts).failed, 'error');
  } finally {
    ai.setState({ phase: 'idle', running: null, drawing: null });
  }
}

export async function setDensity(open: OpenDeck, density: Density): Promise<void> {
  useAiAccount.setState({ density });
  storedDensity.set(density);
  if (aiOf(open).getState().proposal) await (await loadOperations()).redoProposal(open);
}
