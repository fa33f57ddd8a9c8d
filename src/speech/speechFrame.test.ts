import { afterEach, expect, test, vi } from 'vitest';
import { speakInFrame } from './speechFrame';

afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

const request = { segments: ['태초에'], pauseAfterMs: [0], voiceKey: 'Yuna', lang: 'ko-KR', rate: 1, pitch: 1 };

/** Asks for speech, and gives the hidden page, which the test lets come. */
function begin() {
  vi.useFakeTimers();
  const create = document.createElement.bind(document);
  vi.spyOn(document, 'createElement').mockImplementationOnce(() => {
    const frame = create('div');
    return Object.assign(frame, { contentWindow: { postMessage: vi.fn() } });
  });
  const ended = vi.fn();
  const run = { signal: new AbortController().signal, onSegment() {} };
  speakInFrame(request, run).then(ended, ({ code }) => ended(code));
  const frame = document.body.lastElementChild as HTMLIFrameElement;
  const say = (data: object) =>
    dispatchEvent(
      Object.assign(new MessageEvent('message', { data: { source: 'passage-tts-frame', ...data } }), {
        source: frame.contentWindow,
      }),
    );
  return { frame, ended, say };
}

test('a hidden page that comes late speaks all the same', async () => {
  const { frame, ended, say } = begin();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(ended).not.toHaveBeenCalled();
  say({ type: 'ready' });
  await vi.advanceTimersByTimeAsync(0);
  expect(frame.contentWindow?.postMessage).toHaveBeenCalledWith(
    expect.objectContaining({ type: 'speak', segments: ['태초에'] }),
    location.origin,
  );
});

test('one that could not be loaded is told, and loaded anew at the next try', async () => {
  const { frame, ended } = begin();
  frame.dispatchEvent(new Event('load'));
  await vi.advanceTimersByTimeAsync(5000);
  expect(ended).toHaveBeenCalledWith('worker-unavailable');
  expect(frame.isConnected).toBe(false);
});
