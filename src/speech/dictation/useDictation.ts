import { useEffect, useRef, useState } from 'react';
import { dictationTexts } from '../../i18n';
import { pickTexts, useLatest } from '../../platform';
import { forceStopPassageTts } from '../PassageTtsService';
import { startDictation } from './dictation';
import { mergeTranscript } from './transcripts';

/** Interim text may still change. */
export type DictationMode = 'interim' | 'final';

function messageOf(code: string): string {
  const { errors } = pickTexts(dictationTexts);
  return code in errors ? errors[code as keyof typeof errors] : errors.other;
}

/**
 * Dictation for a field. `onText` gets the whole text of this dictation, so the field can show it as it is; without
 * `accumulate` it gets one piece after another. `error` says what is wrong, and what to do.
 */
export function useDictation(
  onText: (text: string, mode: DictationMode) => void,
  { accumulate = true }: { accumulate?: boolean } = {},
) {
  const [listening, setListening] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const latest = useLatest(onText);
  const stop = useRef<(() => void) | null>(null);
  useEffect(() => () => stop.current?.(), []);

  const toggle = () => {
    if (stop.current) return stop.current();
    // What is read aloud would be written down.
    forceStopPassageTts();
    setError(null);
    setListening(true);
    let text = '';
    stop.current = startDictation({
      onInterim: (piece) => latest.current(accumulate ? mergeTranscript(text, piece) : piece, 'interim'),
      onFinal(piece) {
        text = mergeTranscript(text, piece);
        latest.current(accumulate ? text : piece, 'final');
      },
      onQuiet: (isQuiet) => setError(isQuiet ? messageOf('mic_too_quiet') : null),
      onEnd(code) {
        stop.current = null;
        setListening(false);
        setError(code && messageOf(code));
      },
    });
  };
  return { listening, error, toggle, clearError: () => setError(null) };
}
