import { type Cancelable, untilAborted } from '../platform';
import { getSyncController, getSyncStatus } from './engine';
import { leaveEditLease } from './lease';

/**
 * Before this device closes or signs out: sends what the others wait for, and lets another one edit. An aborted signal
 * ends the first.
 */
export async function leaveDevice({ signal }: Cancelable = {}): Promise<void> {
  if (['off', 'unsupported'].includes(getSyncStatus().phase)) return;
  const controller = await getSyncController();
  if (controller.closeArmed())
    await untilAborted(controller.publishForClose(), signal).catch((error) => console.warn('[last upload]', error));
  await leaveEditLease();
}
