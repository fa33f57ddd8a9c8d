import './ListenButtons.css';
import { MonitorSpeaker, Square, Volume2 } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { originalTexts } from '../../i18n';
import { classNames, useCatalogTranslation, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { extractOriginalScriptRun, primeAudioPlayback } from '../../speech';
import { detectOriginalLanguage } from '../lexicon/originalWord';
import type { OriginalLanguage } from '../lexicon/strongsNumber';
import {
  describeOriginalWordVoiceSource,
  type OriginalWordVoiceResult,
  plannedOriginalWordVoiceSource,
  speakOriginalWordWithAiVoice,
  speakOriginalWordWithDeviceVoice,
  stopOriginalWordAudio,
} from './originalWordVoice';

interface SpokenWord {
  word: string;
  lang: OriginalLanguage;
  transliteration?: string;
  className?: string;
}

const VoiceMessage = ({ text }: { text?: string }) =>
  text && (
    <span className="original-listen__message" role="status">
      {text}
    </span>
  );

export function DeviceVoiceFallbackButton({ word, lang, transliteration, className }: SpokenWord) {
  const { voice } = useTexts(originalTexts);
  const [{ isSpeaking, message }, setState] = useState<{ isSpeaking?: boolean; message?: string }>({});
  async function speak() {
    if (isSpeaking) return;
    setState({ isSpeaking: true });
    setState({ message: (await speakOriginalWordWithDeviceVoice(word, lang, transliteration)).message });
  }
  return (
    <>
      <Button
        variant="secondary"
        size="sm"
        className={classNames('print:hidden', className)}
        aria-disabled={isSpeaking}
        onClick={speak}
      >
        {isSpeaking ? <span className="hvi-spinner" /> : <MonitorSpeaker size={14} aria-hidden />}
        {voice.device}
      </Button>
      <VoiceMessage text={message} />
    </>
  );
}

/** Says a word with the AI voice; a second press, or its going away, stops it. Key it by its word. */
export function ListenButton({ isLabelled, className, ...spoken }: SpokenWord & { isLabelled?: boolean }) {
  const { t } = useCatalogTranslation();
  const { voice } = useTexts(originalTexts);
  const [state, setState] = useState<OriginalWordVoiceResult | 'playing'>();
  const isPlaying = useRef(false);
  useEffect(
    () => () => {
      if (isPlaying.current) stopOriginalWordAudio();
    },
    [],
  );
  async function toggle() {
    if (isPlaying.current) return stopOriginalWordAudio();
    primeAudioPlayback();
    isPlaying.current = true;
    setState('playing');
    setState(await speakOriginalWordWithAiVoice(spoken.word, spoken.lang, spoken.transliteration?.trim()));
    isPlaying.current = false;
  }
  const result = state === 'playing' ? undefined : state;
  const source = result?.ok ? describeOriginalWordVoiceSource(result.source) : plannedOriginalWordVoiceSource();
  const name = state === 'playing' ? voice.stop : isLabelled ? t('strongs_ui.listen_ai') : voice.listen;
  return (
    <span className={classNames('original-listen', className)} translate="no">
      <Button
        variant="ghost"
        size="sm"
        icon={!isLabelled}
        aria-label={isLabelled ? undefined : name}
        data-tooltip={name}
        aria-pressed={state === 'playing'}
        onClick={toggle}
      >
        {state === 'playing' ? <Square size={12} fill="currentColor" aria-hidden /> : <Volume2 size={15} aria-hidden />}
        {isLabelled && (
          <>
            {t('strongs_ui.listen_original')}{' '}
            <span className="hv-source" title={source.detail}>
              {source.label}
            </span>
          </>
        )}
      </Button>
      <VoiceMessage text={result?.message} />
      {result?.ok === false && result.deviceFallbackAvailable && <DeviceVoiceFallbackButton {...spoken} />}
    </span>
  );
}

/** Offers to say the first Hebrew or Greek word of a text; nothing when it has none. */
export function OriginalWordListenButton({
  text,
  ...rest
}: {
  text: string;
  transliteration?: string;
  className?: string;
}) {
  const word = extractOriginalScriptRun(text);
  const lang = word ? detectOriginalLanguage(null, word) : null;
  return word && lang && <ListenButton key={word} word={word} lang={lang} {...rest} />;
}
