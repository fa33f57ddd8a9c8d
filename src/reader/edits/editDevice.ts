import { sha256 } from 'hash-wasm';
import { randomHex, runOnce, storedValue } from '../../platform';

export interface BibleEditDevice {
  /** Names this installation in the records that it writes. */
  dev: string;
  /** False when the name is lost with the page: such a device must not hand its edits to others. */
  persistent: boolean;
}

const installation = storedValue({
  key: 'halvenmoor.bibleEdits.deviceId.v1',
  read: (text) => (/^[0-9a-f]{32}$/.test(text) ? text : undefined),
  fallback: '',
});

export const getBibleEditDevice = runOnce(async (): Promise<BibleEditDevice> => {
  if (!installation.get()) installation.set(randomHex());
  const stored = installation.get();
  const hash = await sha256(`hv-bibleedits|${stored || randomHex()}`);
  return { dev: hash.slice(0, 16), persistent: stored !== '' };
});
