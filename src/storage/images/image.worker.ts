import { type ImageStore, putImage, readSoundImage } from './imageRecords';

export type ImageTask = { key: string; store: ImageStore } & (
  | { kind: 'read' }
  | { kind: 'write'; buffer: ArrayBuffer; size: number }
);
export interface ImageAnswer {
  /** What was read; or the buffer that was written, back for the next image. */
  bytes: Uint8Array<ArrayBuffer> | null;
  error?: unknown;
}

async function answerTo(task: ImageTask): Promise<ImageAnswer> {
  const given = task.kind === 'write' ? new Uint8Array(task.buffer, 0, task.size) : null;
  try {
    if (!given) return { bytes: await readSoundImage(task.key, task.store) };
    await putImage(task.key, given.slice(), task.store);
    return { bytes: given };
  } catch (error) {
    return { bytes: given, error };
  }
}

self.onmessage = async ({ data, ports: [page] }: MessageEvent<ImageTask>) => {
  const answer = await answerTo(data);
  page?.postMessage(answer, answer.bytes ? [answer.bytes.buffer] : []);
};
