import { useEffect, useState, useSyncExternalStore } from 'react';
import { dashboardTexts, greetingTexts } from '../../i18n';
import {
  type AppLocale,
  classNames,
  fillTextPlaceholders as fill,
  onAppEvent,
  sermonStageLabel,
  trimmedTextOf,
  truncateWithEllipsis,
  useI18n,
} from '../../platform';
import { Badge } from '../../platform/ui';
import { formatGreetingWithName, readDashboardUserName, readGreetingMix } from '../../shell';
import { pickHomeGreeting, recordGreetingShown, timeOfDayGreeting } from '../day/greeting';
import { HomeWeatherWidget } from '../day/HomeWeatherWidget';
import {
  cacheVerseLines,
  getCachedVerse,
  loadVerseOfDay,
  localizedVerseRef,
  type VerseOfDay,
  verseOfDayDisplay,
} from '../day/verseOfDay';
import type { WorkspaceSermon } from '../workspaceSermons';
import { formatToday } from './dateLabels';
import { shownStatusOf } from './homeSermons';
import type { HomeProps } from './useDashboardData';

function onGreetingSettings(listener: () => void): () => void {
  const stops = [
    onAppEvent('halvenmoor:dashboard-user-name', listener),
    onAppEvent('halvenmoor:dashboard-greeting-mix', listener),
  ];
  window.addEventListener('storage', listener);
  return () => {
    for (const stop of stops) stop();
    window.removeEventListener('storage', listener);
  };
}

function statusLine(latest: WorkspaceSermon | undefined, locale: AppLocale): string {
  const t = dashboardTexts(locale);
  if (!latest) return t.subNone;
  if (shownStatusOf(latest) === 'preached') return t.subDone;
  const stage = sermonStageLabel(shownStatusOf(latest), locale);
  return fill(stage ? t.subWriting : t.subPlain, {
    title: truncateWithEllipsis(trimmedTextOf(latest.title) || t.untitled, 20),
    stage,
  });
}

/** The greeting is picked before the sermons are read; a line about their stage waits for them. */
const STAGE_TO_COME = '{stage}';

/** The pick lasts as long as this is mounted: give it the language as its key. */
export function HomeGreeting({ data, now, active }: HomeProps) {
  const { locale } = useI18n();
  const name = useSyncExternalStore(onGreetingSettings, () => readDashboardUserName(''));
  const isMixed = useSyncExternalStore(onGreetingSettings, readGreetingMix);
  const { latest } = data.summary;
  const [pick] = useState(() => pickHomeGreeting(now, name, STAGE_TO_COME, locale));
  useEffect(() => {
    if (pick) recordGreetingShown(pick.id, pick.verseRef.id);
  }, [pick]);
  const shown = isMixed && pick;
  const status = shownStatusOf(latest);
  const stage = status === 'preached' ? '' : sermonStageLabel(status, locale);
  const line = shown && (stage || !shown.subline.includes(STAGE_TO_COME)) && fill(shown.subline, { stage });
  return (
    <header className="hv-greeting">
      <h1 className="hv-greeting__title">
        {formatGreetingWithName(
          name || greetingTexts(locale).pastor,
          timeOfDayGreeting(now.getHours(), locale),
          locale,
        )}
      </h1>
      <div className="hv-greeting__now">
        <HomeWeatherWidget active={active} />
        <Badge text={formatToday(now, locale)} />
      </div>
      <p className="hv-greeting__sub">{line || (data.isKnown && statusLine(latest, locale))}</p>
      {shown && <Verse verse={shown.verseRef} mayLoad={!data.loading} />}
    </header>
  );
}

const LONG_VERSE = { ko: 100, en: 200 };

/** Which Bible it is taken from, only the databases tell. Opening all of them would hold up home's figures. */
function Verse({ verse, mayLoad }: { verse: VerseOfDay; mayLoad: boolean }) {
  const { locale } = useI18n();
  const reference = localizedVerseRef(verse, locale);
  // Undefined while it is looked up.
  const [lines, setLines] = useState<string[] | null | undefined>(() => getCachedVerse(reference) ?? undefined);
  useEffect(() => {
    if (!mayLoad) return;
    const load = () => {
      if (getCachedVerse(reference)) return;
      void loadVerseOfDay(verse, locale === 'en').then((loaded) => {
        if (loaded) cacheVerseLines(reference, loaded);
        setLines(loaded);
      });
    };
    load();
    // The first Bible in the user's language may only come now.
    return onAppEvent('halvenmoor-bible-catalog-updated', load);
  }, [verse, reference, locale, mayLoad]);
  const { body, ref } = verseOfDayDisplay(reference, lines ?? null);
  return (
    <p
      className={classNames('hv-greeting__verse', (body?.length ?? 0) > LONG_VERSE[locale] && 'is-long')}
      lang={locale}
    >
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keys scroll a long verse */}
      <span tabIndex={0}>{body}</span> {lines !== undefined && <cite>{ref}</cite>}
    </p>
  );
}
