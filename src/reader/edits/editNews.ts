import { inBackground } from '../../platform';
import { forgetSearchedText } from '../../scripture';

type Listener = (versionCode: string) => void;

const listeners = new Set<Listener>();
const otherWindows = new BroadcastChannel('halvenmoor-bible-overrides');

/**
 * The Bibles without any edit. Most have none, and every chapter would ask the database. Any news makes a new list, so
 * that an answer from before it is added to a list that nobody reads.
 */
let unedited = new Set<string>();
export const getUneditedBibles = (): Set<string> => unedited;

const tell = (versionCodes: readonly string[]) => {
  unedited = new Set();
  for (const code of versionCodes) forgetSearchedText(code);
  for (const code of versionCodes)
    for (const listener of listeners) inBackground('bible edit listener', () => listener(code));
};

/** An older window may not say which Bible it changed. */
otherWindows.onmessage = ({ data }: MessageEvent<{ versions?: string[] }>) =>
  tell(data.versions?.length ? data.versions : ['']);

export function announceOverrideChange(versionCodes: readonly string[]): void {
  const versions = [...new Set(versionCodes)];
  if (!versions.length) return;
  otherWindows.postMessage({ versions });
  tell(versions);
}

/** Hears the code of every Bible whose edits changed, in any window; an empty code means any of them. */
export function subscribeOverrides(listener: Listener): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}
