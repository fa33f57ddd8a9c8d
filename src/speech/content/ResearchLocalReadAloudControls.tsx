import { Pause, Play, Square, Volume2 } from 'lucide-react';
import { useSyncExternalStore } from 'react';
import { onAppEvent, useCatalogTranslation } from '../../platform';
import { Button, IconButton } from '../../platform/ui';
import {
  prepareReadAloudText,
  readAloudSelectionText,
  resolveReadAloudText,
  type SpeechLanguageSlot,
} from '../../scripture';
import {
  forceStopPassageTts,
  speakPassageText,
  togglePassageTtsPauseResume,
  usePassageTts,
} from '../PassageTtsService';
import { readPassageReadingEngine, savePassageReadingEngine } from '../passageTtsSettings';
import { isPassageTtsSupported } from '../voices';
import { speakContentText } from './speakContentText';

interface ControlsProps {
  text: string;
  /** Of the `ReadAloudRegion` that shows the text. */
  playbackKey: string;
  lang?: SpeechLanguageSlot;
  metadataLanguageCode?: string;
  /** It is Bible text, which is read verse by verse. */
  passageTts?: boolean;
  onError?(message: string): void;
}

async function startReading({ text, playbackKey, lang, metadataLanguageCode, passageTts, onError }: ControlsProps) {
  const selection = readAloudSelectionText(playbackKey);
  const followsScreen = !passageTts && !selection;
  if (followsScreen) await prepareReadAloudText(playbackKey, text);
  const spoken = resolveReadAloudText({
    text: selection ?? text,
    playbackKey: followsScreen ? playbackKey : null,
    metadataLanguageCode,
    fallbackLang: lang,
  });
  const options = { playbackKey: selection ? `${playbackKey}:selection` : playbackKey, onError };
  if (passageTts) speakPassageText(spoken.text, spoken.lang, options);
  else speakContentText(spoken.text, { ...options, lang: spoken.lang });
}

function onSelectionChange(listener: () => void): () => void {
  document.addEventListener('selectionchange', listener);
  return () => document.removeEventListener('selectionchange', listener);
}
const onEngineChange = (listener: () => void) => onAppEvent('passage-reading-engine-changed', listener);

/** Reads a region aloud, or what is selected in it; pauses and stops either. */
export function ResearchLocalReadAloudControls(props: ControlsProps) {
  const { t } = useCatalogTranslation();
  const { text, playbackKey: key } = props;
  const state = usePassageTts(({ playbackKey, paused }) =>
    playbackKey === key || playbackKey === `${key}:selection` ? (paused ? 'paused' : 'playing') : 'idle',
  );
  const hasSelection = useSyncExternalStore(onSelectionChange, () => readAloudSelectionText(key) !== null);
  const engine = useSyncExternalStore(onEngineChange, readPassageReadingEngine);
  if (!isPassageTtsSupported() || !text.trim()) return null;

  const { name, icon, press } = (
    {
      idle: { name: hasSelection ? 'play_selection' : 'play', icon: Volume2, press: () => startReading(props) },
      playing: { name: 'pause', icon: Pause, press: togglePassageTtsPauseResume },
      paused: { name: 'resume', icon: Play, press: togglePassageTtsPauseResume },
    } as const
  )[state];
  return (
    <div className="hv-line">
      <span role="group" aria-label={t('content_tts.engine_group')}>
        <Button
          variant="ghost"
          size="sm"
          title={t('content_tts.tts_hint')}
          aria-pressed={engine === 'tts'}
          onClick={() => savePassageReadingEngine('tts')}
        >
          TTS
        </Button>
      </span>
      {/* The press must not take the selection away. */}
      <IconButton
        icon={icon}
        name={t(`content_tts.${name}`)}
        onMouseDown={(event) => event.preventDefault()}
        onClick={press}
      />
      {state !== 'idle' && <IconButton icon={Square} name={t('content_tts.stop')} onClick={forceStopPassageTts} />}
    </div>
  );
}
