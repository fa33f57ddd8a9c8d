import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { workerCalls } from './workerCalls';

class FakeWorker extends EventTarget {
  readonly asked: MessagePort[] = [];
  isEnded = false;

  postMessage(_task: string, [port]: [MessagePort]) {
    this.asked.push(port);
  }
  terminate() {
    this.isEnded = true;
  }
  answer(text: string) {
    this.asked.shift()?.postMessage(text);
  }
}

let workers: FakeWorker[] = [];
beforeEach(() => {
  workers = [];
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
afterEach(() => void vi.useRealTimers());

function newCalls() {
  return workerCalls<string, string>(() => {
    const worker = new FakeWorker();
    workers.push(worker);
    return worker as unknown as Worker;
  });
}
const ended = () => workers.map(({ isEnded }) => isEnded);

test('a worker stays while it works or is called every few seconds, ends when it rests, and starts again', async () => {
  const call = newCalls();
  for (let n = 0; n < 20; n++) {
    const answered = call('save');
    workers[0]?.answer(`${n}`);
    expect(await answered).toBe(`${n}`);
    vi.advanceTimersByTime(3000);
  }
  const [slow, quick] = [call('slow'), call('quick')];
  workers[0]?.asked.reverse();
  workers[0]?.answer('quick');
  await quick;
  vi.advanceTimersByTime(600_000);
  expect(ended()).toEqual([false]);
  workers[0]?.answer('slow');
  expect(await slow).toBe('slow');
  vi.advanceTimersByTime(60_000);
  expect(ended()).toEqual([true]);

  const next = call('next');
  workers[1]?.answer('next');
  expect(await next).toBe('next');
  expect(ended()).toEqual([true, false]);
});

test('when a worker fails all its calls do, and one that was started meanwhile works on', async () => {
  const call = newCalls();
  let again: Promise<string> | undefined;
  const one = call('one');
  // In a browser, who awaits the first call goes on before the second one hears of the failure.
  workers[0]?.addEventListener('error', () => {
    again = call('again');
  });
  const two = call('two', { giveUpMs: 5000 });
  const failing = [one, two].map((each) => each.catch((error) => error.message));
  vi.advanceTimersByTime(5000);
  expect(await Promise.all(failing)).toEqual(Array(2).fill('The worker does not answer'));
  vi.advanceTimersByTime(60_000);
  expect(ended()).toEqual([true, false]);
  workers[1]?.answer('done');
  expect(await again).toBe('done');
  vi.advanceTimersByTime(60_000);
  expect(ended()).toEqual([true, true]);
});
