import { slotList } from './slot';

/**
 * What features run at a moment of the app's life:
 * the stores are open (a task must not wait for them again), older data has moved in, before the first screen, after signing in, before signing out, when the user asks to save and goes on, and at the exit in this order:
 * what still adds to the user's work ends (dictation); it is saved; the last backup is made; everything stops.
 */
export type Moment =
  | 'stores-open'
  | 'stores-filled'
  | 'before-first-screen'
  | 'signed-in'
  | 'before-sign-out'
  | 'save-now'
  | 'before-save'
  | 'before-exit'
  | 'saved-for-exit'
  | 'exit';
export interface MomentTask {
  moment: Moment;
  name: string;
  run(): unknown;
}

export const moments = slotList<MomentTask>();

/** Runs the tasks of a moment one after another; a failing one is logged and the next still runs. Gives the failures. */
export async function runMoment(moment: Moment): Promise<{ name: string; error: unknown }[]> {
  const failures: { name: string; error: unknown }[] = [];
  for (const task of moments.all()) {
    if (task.moment !== moment) continue;
    try {
      await task.run();
    } catch (error) {
      console.warn(`[${moment}] ${task.name} failed`, error);
      failures.push({ name: task.name, error });
    }
  }
  return failures;
}
