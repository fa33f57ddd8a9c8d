import { CodedError, getElectronAPI, type HostOperations, isPlainObject, pickLocaleText } from '../platform';
import { speechLanguageSlot } from '../scripture';
import { readPassageTtsSettings } from './passageTtsSettings';
import { speechError } from './speechErrors';
import { type SpeechRun, speakInFrame } from './speechFrame';
import type { SpeechRequest } from './tts-worker-core';
import { hasPageSpeechSynthesis } from './voices';

const couldNotStart = () => pickLocaleText('TTS 시작에 실패했습니다.', 'Could not start TTS.');

/** Speaks with the voices of the desktop host. */
async function speakNatively(host: HostOperations, request: SpeechRequest, { signal, onSegment }: SpeechRun) {
  const lang = speechLanguageSlot(request.lang);
  const subscriptions: unknown[] = [];
  try {
    await new Promise<void>((resolve, reject) => {
      const fail = (message: unknown) => reject(new CodedError('speak-failed', String(message || couldNotStart())));
      const onState = (state: unknown) => {
        const progress = isPlainObject(state) && isPlainObject(state.progress) ? state.progress : {};
        if (typeof progress.current === 'number') onSegment(progress.current - 1);
      };
      subscriptions.push(
        host.onState?.(onState),
        host.onComplete?.(() => resolve()),
        host.onError?.(fail),
      );
      signal.addEventListener('abort', () => {
        host.forceStop?.();
        reject(signal.reason);
      });
      const start = async () => {
        const answer = await host.start?.({ ...readPassageTtsSettings(), ...request, lang, mode: lang });
        if (!isPlainObject(answer) || !answer.ok) fail(isPlainObject(answer) && answer.error);
      };
      start().catch(reject);
    });
  } finally {
    for (const unsubscribe of subscriptions) if (typeof unsubscribe === 'function') unsubscribe();
  }
}

/** Speaks segments one after another, with the desktop host's voices where it has any, else with the browser's. */
export async function speakSegments(request: SpeechRequest, run: SpeechRun): Promise<void> {
  run.signal.throwIfAborted();
  const host = getElectronAPI()?.passageTts;
  if (host) await speakNatively(host, request, run);
  else if (hasPageSpeechSynthesis()) await speakInFrame(request, run);
  else throw speechError('unsupported');
}
