import { Pause, Play, Volume2 } from 'lucide-react';
import { readAloudTexts } from '../i18n';
import { fillTextPlaceholders, useTexts } from '../platform';
import { Button } from '../platform/ui';
import {
  canResumePassageTtsKey,
  isPassageTtsPlayingKey,
  togglePassageTtsPauseResume,
  usePassageTts,
} from './PassageTtsService';
import { passagePanelPlaybackKey } from './passageContinuousReadingService';
import { readShownPassage } from './readShownPassage';

interface ReadAloudButtonProps {
  /** The passage on screen. */
  reference: string;
  /** The title of the translation. */
  version: string;
}

/** Reads one translation aloud; while it is read, pauses it and goes on. */
export function ReadAloudButton({ reference, version }: ReadAloudButtonProps) {
  const t = useTexts(readAloudTexts);
  const key = passagePanelPlaybackKey(version);
  const state = usePassageTts(() =>
    canResumePassageTtsKey(key) ? 'paused' : isPassageTtsPlayingKey(key) ? 'active' : 'idle',
  );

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
    <Button variant="ghost" size="sm" icon aria-label={name} title={name} onClick={press}>
      <Icon size={15} aria-hidden />
    </Button>
  );
}
