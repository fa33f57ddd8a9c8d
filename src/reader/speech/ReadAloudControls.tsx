import { ListMusic, Pause, Play, Volume2 } from 'lucide-react';
import { createContext, type ReactNode, useContext, useEffect, useMemo } from 'react';
import { readAloudTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { ReadVersionOption } from '../../scripture';
import { pausePassageTts, resumePassageTts, usePassageTts } from './PassageTtsService';
import { passagePanelPlaybackKey, type ReadingTranslation } from './passageContinuousReadingService';
import { readShownPassage } from './readShownPassage';
import { waitForSpeechVoices } from './voices';

interface ShownPassage {
  reference: string;
  translationOf(version: string): ReadingTranslation | null;
}

const ShownPassageContext = createContext<ShownPassage | null>(null);

interface ReadAloudPassageProps {
  reference: string;
  catalog: readonly ReadVersionOption[];
  children: ReactNode;
}

/** Lets the buttons inside read this passage aloud. */
export function ReadAloudPassage({ reference, catalog, children }: ReadAloudPassageProps) {
  const shown = useMemo((): ShownPassage => {
    const translationOf = (version: string) => {
      const option = catalog.find(({ title }) => title === version);
      return option ? { code: option.kvCode ?? option.code, language: option.language } : null;
    };
    return { reference, translationOf };
  }, [reference, catalog]);
  // Asked for early, the voices are there when a button is pressed.
  useEffect(() => void waitForSpeechVoices(), []);
  return <ShownPassageContext value={shown}>{children}</ShownPassageContext>;
}

/** Reads one translation aloud; while it is read, pauses it and goes on. */
export function ReadAloudButton({ version, isNamed = false }: { version: string; isNamed?: boolean }) {
  const t = useTexts(readAloudTexts);
  const shown = useContext(ShownPassageContext);
  const translation = shown?.translationOf(version);
  const key = translation && passagePanelPlaybackKey(translation.code);
  const state = usePassageTts(({ playbackKey, active, paused }) =>
    playbackKey === key && (active || paused) ? (paused ? 'paused' : 'active') : 'idle',
  );
  if (!shown || !translation) return null;

  const { name, Icon, press } = {
    idle: {
      name: fillTextPlaceholders(t.playTranslation, { version }),
      Icon: Volume2,
      press: () => readShownPassage(shown.reference, [translation]),
    },
    active: { name: t.pause, Icon: Pause, press: pausePassageTts },
    paused: { name: t.resume, Icon: Play, press: resumePassageTts },
  }[state];
  return (
    <Button variant="ghost" size="sm" icon={!isNamed} aria-label={name} title={name} onClick={press}>
      <Icon size={15} aria-hidden />
      {isNamed && version}
    </Button>
  );
}

/** Reads each chapter in all translations shown, one after the other. */
export function ReadInTurnButton({ versions }: { versions: readonly string[] }) {
  const t = useTexts(readAloudTexts);
  const shown = useContext(ShownPassageContext);
  const [first, ...others] = versions.flatMap((version) => shown?.translationOf(version) ?? []);
  if (!shown || !first || !others.length) return null;
  return (
    <Button
      variant="ghost"
      size="sm"
      title={t.playInTurnHint}
      onClick={() => readShownPassage(shown.reference, [first, ...others])}
    >
      <ListMusic size={15} aria-hidden />
      {t.playInTurn}
    </Button>
  );
}
