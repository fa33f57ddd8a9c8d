import { inBackground } from '../../platform';
import { ensureKorvaneReady, ensureReferenceLibraryDbReady } from '../../scripture';

/** Starts what the research tab needs. Whatever fails is met again by the work that needs it. */
export function warmUpStudyEngines(): void {
  inBackground('Bible engine', ensureKorvaneReady);
  inBackground('reference library', ensureReferenceLibraryDbReady);
}
