import './ReadingPlayer.css';
import { Pause, Play, Square } from 'lucide-react';
import { useEffect } from 'react';
import { readAloudTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { localizeBookName } from '../../scripture/references';
import { forceStopPassageTts, togglePassageTtsPauseResume, usePassageTts } from './PassageTtsService';

/** The key of many keyboards and headphones; other programs get it while nothing is read. */
function onMediaKey(event: KeyboardEvent): void {
  if (event.key === 'MediaPlayPause' && togglePassageTtsPauseResume()) event.preventDefault();
}

/** Pauses and stops what is read aloud, from any screen. A single word is too short for it. */
export default function ReadingPlayer() {
  const t = useTexts(readAloudTexts);
  const { locale } = useI18n();
  const { active, paused, playbackKey, chapter, verse } = usePassageTts();
  useEffect(() => {
    addEventListener('keydown', onMediaKey);
    return () => removeEventListener('keydown', onMediaKey);
  }, []);
  if (!playbackKey || !(active || paused)) return null;
  const Icon = paused ? Play : Pause;
  const name = paused ? t.resume : t.pause;
  return (
    <section className="hv-reading" aria-label={t.reading}>
      <span className="hv-reading__place">
        {chapter
          ? `${localizeBookName(chapter.book, locale)} ${chapter.chapter}${verse ? `:${verse}` : ''}`
          : t.reading}
      </span>
      <Button variant="ghost" icon aria-label={name} title={name} onClick={togglePassageTtsPauseResume}>
        <Icon size={18} aria-hidden />
      </Button>
      <Button variant="ghost" icon aria-label={t.stop} title={t.stop} onClick={forceStopPassageTts}>
        <Square size={16} aria-hidden />
      </Button>
    </section>
  );
}
