import { type Cancelable, slot } from '../../platform';

/** A passage as the installed Bible has it. */
export interface InstalledPassage {
  /** A line for each verse, which begins with its number. */
  bible_text: string;
  bible_verses: { ref: string; text: string }[];
  versionLabel: string;
}

/** Gives a passage in the Bible that the user writes sermons with. */
export const installedBible =
  slot<(reference: string, options: Cancelable) => Promise<InstalledPassage | null>>('installed Bible');

/** Null when this device has no such passage. */
export async function passageFromBible(reference: string, options: Cancelable = {}): Promise<InstalledPassage | null> {
  const found = reference.trim() ? await installedBible.get()?.(reference, options) : null;
  options.signal?.throwIfAborted();
  return found ?? null;
}
