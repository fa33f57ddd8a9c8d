/*
 * Joins the expanded effects and the ready transition table into one library, built at the first
 * request and then reused.
 */
import { expandEffectFamilies } from './effects';
import type { MotionLibrary } from './lookup';
import { TRANSITION_CATALOG } from './transitions';

let library: MotionLibrary | undefined;

/** The app gets it through `loadMotionLibrary`. */
export function getMotionLibrary(): MotionLibrary {
  library ??= { effects: expandEffectFamilies(), transitions: TRANSITION_CATALOG };
  return library;
}
