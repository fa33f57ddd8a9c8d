/*
 * Reads or writes one database image per message and answers on the port that came with it. A
 * failure travels in the answer as its error, so the page hears of it either way.
 */
import { type ImageStore, putImage, readSoundImage } from './imageRecords';

export type ImageTask = { key: string; store: ImageStore } & (
  | { kind: 'read' }
  | { kind: 'write'; buffer: ArrayBuffer; size: number; stamp: number }
);
export interface ImageAnswer {
  /** What was read; or the buffer that was written, back for the next image. */
  bytes?: Uint8Array<ArrayBuffer>;
  stamp?: number;
  error?: unknown;
}

async function answerTo(task: ImageTask): Promise<ImageAnswer> {
  const bytes = task.kind === 'write' ? new Uint8Array(task.buffer, 0, task.size) : undefined;
  try {
    if (task.kind === 'read') return (await readSoundImage(task.key, task.store)) ?? {};
    // This stores an exact-length copy, which leaves task.buffer intact to go back to the page.
    await putImage(task.key, { bytes: new Uint8Array(task.buffer.slice(0, task.size)), stamp: task.stamp }, task.store);
    return { bytes };
  } catch (error) {
    return { bytes, error };
  }
}

self.onmessage = async ({ data, ports: [page] }: MessageEvent<ImageTask>) => {
  const answer = await answerTo(data);
  page?.postMessage(answer, answer.bytes ? [answer.bytes.buffer] : []);
};
