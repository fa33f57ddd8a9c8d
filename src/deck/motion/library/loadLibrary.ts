import { runOnce } from '../../../platform';
import type { MotionLibrary } from './lookup';

/** After a failure the next call tries again. */
export const loadMotionLibrary = runOnce(
  async (): Promise<MotionLibrary> => (await import('./motionLibrary')).getMotionLibrary(),
);
