import type { Cancelable } from '../platform';
import { speechError } from './speechErrors';
import type { FromSpeechFrame, SpeechRequest, ToSpeechFrame } from './tts-worker-core';

export interface SpeechRun extends Required<Cancelable> {
  /** A segment begins; the first is 0. */
  onSegment(index: number): void;
}

/** A page that has come, but isn't ready by then, is another one. */
const READY_MS = 4000;
const OUT_OF_SIGHT = 'position: fixed; inset: -9999px auto auto -9999px; width: 0; height: 0; border: 0;';

let frame: { element: HTMLIFrameElement; ready: Promise<void> } | null = null;
let sessions = 0;

function listen(element: HTMLIFrameElement, until: AbortController, handle: (message: FromSpeechFrame) => void): void {
  const onMessage = ({ source, data }: MessageEvent) => {
    if (source === element.contentWindow && data?.source === 'passage-tts-frame') handle(data);
  };
  addEventListener('message', onMessage, { signal: until.signal });
}

/** The hidden page in which the browser speaks. */
function ensureSpeechFrame(): { element: HTMLIFrameElement; ready: Promise<void> } {
  if (frame?.element.isConnected) return frame;
  const element = document.createElement('iframe');
  element.src = new URL('tts-worker.html', document.baseURI).href;
  element.title = 'TTS';
  element.tabIndex = -1;
  element.ariaHidden = 'true';
  element.style.cssText = OUT_OF_SIGHT;
  const waiting = new AbortController();
  const ready = new Promise<void>((resolve, reject) => {
    listen(element, waiting, ({ type }) => type === 'ready' && resolve());
    // In place of one that can't be loaded the browser's own page comes. A slow computer may take long for either.
    element.onload = () => setTimeout(reject, READY_MS);
  }).finally(() => waiting.abort());
  document.body.append(element);
  frame = { element, ready };
  return frame;
}

/** Speaks with the browser's voices. Resolves at the end; stops at once when the run is cancelled. */
export async function speakInFrame(request: SpeechRequest, { signal, onSegment }: SpeechRun): Promise<void> {
  const { element, ready } = ensureSpeechFrame();
  await ready.catch(() => {
    // The next try loads it anew.
    element.remove();
    throw speechError('worker-unavailable');
  });
  signal.throwIfAborted();

  const sessionId = ++sessions;
  const post = (message: ToSpeechFrame) => element.contentWindow?.postMessage(message, location.origin);
  const listening = new AbortController();
  try {
    await new Promise<void>((resolve, reject) => {
      listen(element, listening, (message) => {
        if (message.type === 'ready' || message.sessionId !== sessionId) return;
        if (message.type === 'progress') onSegment(message.current - 1);
        else if (message.type === 'done') resolve();
        else reject(speechError(message.error));
      });
      const stop = () => {
        post({ source: 'passage-tts-parent', type: 'stop' });
        reject(signal.reason);
      };
      signal.addEventListener('abort', stop, { signal: listening.signal });
      post({ source: 'passage-tts-parent', type: 'speak', sessionId, ...request });
    });
  } finally {
    listening.abort();
  }
}
