import type { DBSchema } from 'idb';
import { recordDb, runOnce } from '../platform';

export interface VoiceClip {
  key: string;
  audio: ArrayBuffer;
  mime: string;
}

interface ClipDb extends DBSchema {
  clips: { key: string; value: VoiceClip };
  /** Apart from the audio, so that a new clip needn't read all the others to learn how much there is. */
  uses: { key: string; value: { key: string; byteSize: number; lastUsedAt: number } };
}

const MOST_BYTES = 50 * 1024 * 1024;

const connect = recordDb<ClipDb>({
  name: 'halvenmoor_ai_tts_cache',
  holds: 'cache',
  version: 2,
  upgrade(db, oldVersion) {
    if (oldVersion === 1) db.deleteObjectStore('clips');
    db.createObjectStore('clips', { keyPath: 'key' });
    db.createObjectStore('uses', { keyPath: 'key' });
  },
});

const openClips = async () => (await connect()).transaction(['clips', 'uses'], 'readwrite');

/** A clip that was heard before; null also when the browser keeps none. */
export async function readVoiceClip(key: string): Promise<VoiceClip | null> {
  try {
    const transaction = await openClips();
    const clip = await transaction.objectStore('clips').get(key);
    if (clip) {
      const use = { key, byteSize: clip.audio.byteLength, lastUsedAt: Date.now() };
      await transaction.objectStore('uses').put(use);
    }
    return clip ?? null;
  } catch (error) {
    console.warn('[ai-tts] device cache read failed', error);
    return null;
  }
}

/** Otherwise a browser that runs out of room may throw away what was heard. */
const askToKeepData = runOnce(async () => navigator.storage?.persist?.().catch(() => false));

/** Keeps a clip, and forgets those that were not heard for longest once there are too many. */
export async function storeVoiceClip(clip: VoiceClip): Promise<void> {
  void askToKeepData();
  const transaction = await openClips();
  const clips = transaction.objectStore('clips');
  const uses = transaction.objectStore('uses');
  await clips.put(clip);
  await uses.put({ key: clip.key, byteSize: clip.audio.byteLength, lastUsedAt: Date.now() });
  const kept = await uses.getAll();
  let bytes = kept.reduce((sum, { byteSize }) => sum + byteSize, 0);
  for (const { key, byteSize } of kept.sort((a, b) => a.lastUsedAt - b.lastUsedAt)) {
    if (bytes <= MOST_BYTES) break;
    await Promise.all([clips.delete(key), uses.delete(key)]);
    bytes -= byteSize;
  }
  await transaction.done;
}
