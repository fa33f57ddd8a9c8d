/*
 * Stores each posted database image through putImage and hands its buffer back, whether the write
 * worked or failed.
 */
import { type ImageStore, putImage } from './imageRecords';

export interface ImageToWrite {
  key: string;
  buffer: ArrayBuffer;
  size: number;
  to: ImageStore;
}
/** The buffer comes back for the next image. */
export interface ImageWritten {
  buffer: ArrayBuffer;
  error?: unknown;
}

self.onmessage = async ({ data: { key, buffer, size, to } }: MessageEvent<ImageToWrite>) => {
  const answer = (written: ImageWritten) => self.postMessage(written, { transfer: [buffer] });
  try {
    // The buffer may be longer than the image, so slice() cuts out exactly size bytes.
    await putImage(key, new Uint8Array(buffer, 0, size).slice(), to);
    answer({ buffer });
  } catch (error) {
    answer({ buffer, error });
  }
};
