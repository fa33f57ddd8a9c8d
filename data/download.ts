import { setTimeout as wait } from 'node:timers/promises';

const AT_ONCE = 4;
const TRIES = 3;
const LONGEST_SILENCE = 20_000;

export interface Download {
  readonly url: string;
  accepts(bytes: Buffer): boolean;
  save(bytes: Buffer): void;
}

/** The server answered, but not with the file. */
class WrongAnswer extends Error {}

/** Downloads a few files at a time and gives a line for each failure. Without a connection it stops early. */
export async function downloadAll(downloads: readonly Download[], tries = TRIES): Promise<string[]> {
  const waiting = [...downloads];
  const failures: string[] = [];
  let done = 0;
  const work = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      try {
        next.save(await acceptedBytes(next, tries, () => done > 0));
        showProgress(++done, downloads.length);
      } catch (error) {
        failures.push(`${error instanceof Error ? error.message : error}: ${next.url}`);
        if (!(error instanceof WrongAnswer)) waiting.length = 0; // the others would fail as well
      }
    }
  };
  showProgress(done, downloads.length);
  await Promise.all(Array.from({ length: AT_ONCE }, work));
  return failures;
}

async function acceptedBytes({ url, accepts }: Download, tries: number, wasConnected: () => boolean): Promise<Buffer> {
  for (let attempt = 1; ; attempt++) {
    try {
      const bytes = await fetchBytes(url);
      if (!accepts(bytes)) throw new WrongAnswer('not the expected content');
      return bytes;
    } catch (error) {
      // Without a network, or a source that is still there, every start would wait here.
      if (attempt >= tries || !wasConnected()) throw error;
      await wait(attempt * 1000);
    }
  }
}

async function fetchBytes(url: string): Promise<Buffer> {
  const controller = new AbortController();
  const silence = setTimeout(() => controller.abort(new Error('no answer')), LONGEST_SILENCE);
  try {
    const response = await fetch(url, { signal: controller.signal });
    if (!response.ok) throw new WrongAnswer(`status ${response.status}`);
    const chunks: Uint8Array[] = [];
    for await (const chunk of response.body ?? []) {
      silence.refresh();
      chunks.push(chunk);
    }
    return Buffer.concat(chunks);
  } catch (error) {
    // `fetch` says only "fetch failed"; the reason stands in its cause.
    if (error instanceof Error && error.cause instanceof Error) {
      throw new Error(`no connection (${error.cause.message})`, { cause: error });
    }
    throw error;
  } finally {
    clearTimeout(silence);
  }
}

function showProgress(done: number, total: number): void {
  const line = `Downloading Bible sources: ${done} of ${total} files`;
  if (process.stderr.isTTY) process.stderr.write(`\r${line}${done === total ? '\n' : ''}`);
  else if (done === 0 || done === total) console.error(line);
}
