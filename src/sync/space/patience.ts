import { wait } from '../../platform';

const BUSY = [429, 503];
const PAUSES_MS = [1000, 2000, 4000];

/** A place with too much to do says so, and takes the same request a moment later. Else each refusal would end a whole run. */
export async function askPatiently<Answer extends { status: number }>(
  ask: () => Promise<Answer>,
  sleep: (ms: number) => Promise<unknown> = wait,
): Promise<Answer> {
  for (const pause of PAUSES_MS) {
    const answer = await ask();
    if (!BUSY.includes(answer.status)) return answer;
    await sleep(pause);
  }
  return ask();
}
