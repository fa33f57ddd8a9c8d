import { withTimeout } from '../platform';
import { getSyncController, getSyncStatus } from './engine';
import { leaveEditLease } from './lease';

/** What is left of the time goes to the last backup. */
const PUBLISH_MS = 5000;

/** Before this device closes or signs out: sends what the others wait for, and lets another one edit. */
export async function leaveDevice(): Promise<void> {
  if (['off', 'unsupported'].includes(getSyncStatus().phase)) return;
  const controller = await getSyncController();
  if (controller.closeArmed()) {
    await withTimeout(controller.publishForClose(), PUBLISH_MS).catch((error) => console.warn('[last upload]', error));
  }
  await leaveEditLease();
}
