import { ListMusic, Pause, Play, Volume2 } from 'lucide-react';
import { useEffect } from 'react';
import { readAloudTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import {
  canResumePassageTtsKey,
  isPassageTtsPlayingKey,
  togglePassageTtsPauseResume,
  usePassageTts,
} from './PassageTtsService';
import { passagePanelPlaybackKey } from './passageContinuousReadingService';
import { readShownPassage } from './readShownPassage';
import { waitForSpeechVoices } from './voices';

interface ReadAloudButtonProps {
  /** The passage on screen. */
  reference: string;
  /** The title of the translation. */
  version: string;
  /** Shows the title on the button. */
  isNamed?: boolean;
}

/** Reads one translation aloud; while it is read, pauses it and goes on. */
export function ReadAloudButton({ reference, version, isNamed = false }: ReadAloudButtonProps) {
  const t = useTexts(readAloudTexts);
  const key = passagePanelPlaybackKey(version);
  const state = usePassageTts(() =>
    canResumePassageTtsKey(key) ? 'paused' : isPassageTtsPlayingKey(key) ? 'active' : 'idle',
  );
  // Asked for early, the voices are there when the button is pressed.
  useEffect(() => void waitForSpeechVoices(), []);

  const { name, Icon, press } = {
    idle: {
      name: fillTextPlaceholders(t.playTranslation, { version }),
      Icon: Volume2,
      press: () => readShownPassage(reference, [version]),
    },
    active: { name: t.pause, Icon: Pause, press: togglePassageTtsPauseResume },
    paused: { name: t.resume, Icon: Play, press: togglePassageTtsPauseResume },
  }[state];
  return (
    <Button variant="ghost" size="sm" icon={!isNamed} aria-label={name} title={name} onClick={press}>
      <Icon size={15} aria-hidden />
      {isNamed && version}
    </Button>
  );
}

/** Reads each chapter in all translations shown, one after the other. */
export function ReadInTurnButton({ reference, versions }: { reference: string; versions: readonly string[] }) {
  const t = useTexts(readAloudTexts);
  if (versions.length < 2) return null;
  return (
    <Button variant="ghost" size="sm" title={t.playInTurnHint} onClick={() => readShownPassage(reference, versions)}>
      <ListMusic size={15} aria-hidden />
      {t.playInTurn}
    </Button>
  );
}
