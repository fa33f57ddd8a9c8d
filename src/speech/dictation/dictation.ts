import { CodedError } from '../../platform';
import { type SpeechHandlers, startSpeechRecognitionSession } from './speechRecognition';

export interface DictationHandlers extends SpeechHandlers {
  /** Nobody listens any more; the code tells why, when it wasn't wanted. */
  onEnd(error: string | null): void;
}

let running: AbortController | null = null;

/** Ends the one dictation of this window, also while it is being set up. Its last words may still come. */
export const stopDictation = (): void => running?.abort();

/** Listens for whoever asked last, in place of the one before. Gives the function that ends it. */
export function startDictation(handlers: DictationHandlers): () => void {
  stopDictation();
  const own = new AbortController();
  running = own;
  own.signal.addEventListener('abort', () => handlers.onEnd(null));
  startSpeechRecognitionSession(own.signal, handlers).catch((error) => {
    if (own.signal.aborted) return;
    running = null;
    handlers.onEnd(error instanceof CodedError ? error.code : 'speech_recognition_error');
  });
  return () => own.abort();
}
