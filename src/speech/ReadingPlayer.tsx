import './ReadingPlayer.css';
import { Pause, Play, SlidersHorizontal, Square } from 'lucide-react';
import { useEffect, useState } from 'react';
import { readAloudTexts, speechSettingsTexts } from '../i18n';
import { textChoices, useI18n, useTexts } from '../platform';
import { Button, OptionRow, PanelButton, Switch } from '../platform/ui';
import {
  type BookChapter,
  localizeBookName,
  readingRangeFromPassage,
  readReadingRangeSettings,
  saveReadingRangeSettings,
  wholeChapter,
} from '../scripture/references';
import { forceStopPassageTts, togglePassageTtsPauseResume, usePassageTts } from './PassageTtsService';
import { SpeedOption, tellIfLost } from './speechOptions';

/** The key of many keyboards and headphones; other programs get it while nothing is read. */
function onMediaKey(event: KeyboardEvent): void {
  if (event.key === 'MediaPlayPause' && togglePassageTtsPauseResume()) event.preventDefault();
}

/** How far to read on from this chapter; it holds for what is being read, too. */
function RangeOptions({ chapter }: { chapter: BookChapter }) {
  const t = useTexts(speechSettingsTexts);
  const [{ scope, mode }, show] = useState(() => readReadingRangeSettings(null));
  const save = (change: Parameters<typeof saveReadingRangeSettings>[0]) => {
    tellIfLost(saveReadingRangeSettings(change));
    show(readReadingRangeSettings(null));
  };
  return (
    <>
      <OptionRow name={t.range} hint={t.rangeHint}>
        <Switch
          label={t.range}
          value={scope}
          options={textChoices(t.ranges)}
          onChange={(chosen) =>
            save({
              scope: chosen,
              range:
                chosen === 'custom' ? readingRangeFromPassage(wholeChapter(chapter.book, chapter.chapter)) : undefined,
            })
          }
        />
      </OptionRow>
      <OptionRow name={t.atEnd}>
        <Switch
          label={t.atEnd}
          value={mode}
          options={textChoices(t.ends)}
          onChange={(chosen) => save({ mode: chosen })}
        />
      </OptionRow>
    </>
  );
}

/** Pauses and stops what is read aloud, from any screen. A single word is too short for it. */
export default function ReadingPlayer() {
  const t = useTexts(readAloudTexts);
  const { locale } = useI18n();
  const { active, paused, playbackKey, chapter, verse, progress } = usePassageTts();
  useEffect(() => {
    addEventListener('keydown', onMediaKey);
    return () => removeEventListener('keydown', onMediaKey);
  }, []);
  if (!playbackKey || !(active || paused)) return null;
  const { options } = t;
  const Icon = paused ? Play : Pause;
  const name = paused ? t.resume : t.pause;
  return (
    <section className="hv-reading hv-foot" aria-label={t.reading}>
      <span className="hv-reading__place">
        {!progress
          ? t.preparing
          : chapter
            ? `${localizeBookName(chapter.book, locale)} ${chapter.chapter}${verse ? `:${verse}` : ''}`
            : t.reading}
      </span>
      <Button variant="ghost" icon aria-label={name} title={name} onClick={togglePassageTtsPauseResume}>
        <Icon size={18} aria-hidden />
      </Button>
      <PanelButton
        name={options}
        button={{
          icon: true,
          'aria-label': options,
          title: options,
          children: <SlidersHorizontal size={16} aria-hidden />,
        }}
        panelClassName="hv-reading__options"
      >
        <SpeedOption />
        {chapter && <RangeOptions chapter={chapter} />}
      </PanelButton>
      <Button variant="ghost" icon aria-label={t.stop} title={t.stop} onClick={forceStopPassageTts}>
        <Square size={16} aria-hidden />
      </Button>
    </section>
  );
}
