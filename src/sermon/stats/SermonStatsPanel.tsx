/*
 * Runs the statistics screen: it loads the sermon list, waits for the manuscripts, and computes
 * the figures for the chosen period and service. useStatsSermons delivers the sermons with their
 * manuscript lengths; computeSermonStats makes one object of figures from them, and the four tiles
 * draw from that object. A change of sermons reloads the list, which sends new data along the same
 * path.
 */
import './stats.css';
import { useEffect, useMemo, useState } from 'react';
import { sermonStatsTexts } from '../../i18n';
import { fillTextPlaceholders as fill, inBackground, onAppEvent, useTexts, visitWithPauses } from '../../platform';
import { ChoiceSelect, FailureNote, HubTileGroup } from '../../platform/ui';
import type { ScreenProps } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { useKeptManuscripts, useManuscripts } from '../list/manuscripts';
import { loadSermonList, useSermonLists } from '../list/sermonList';
import { BalanceTile } from './BalanceTile';
import { computeSermonStats, STATS_SERVICES, type StatsPeriod, statsYears } from './computeSermonStats';
import { LengthTile } from './LengthTile';
import { RhythmTile } from './RhythmTile';
import { ScriptureMapTile } from './ScriptureMapTile';
import { type StatsSermon, type StatsService, statsFacts } from './statsFacts';

/**
 * satisfies rejects an entry that isn't a known kind, while as const keeps the exact strings,
 * which also look up the labels in t.periods.
 */
const PERIODS = ['year', 'last12', 'all'] as const satisfies StatsPeriod['kind'][];

/**
 * Shared by the opening of the screen, the reload after a change and the retry button.
 */
const load = () => loadSermonList('management');

/** Every sermon with the length of its manuscript, read with pauses. Null until the first have been read. */
function useStatsSermons(active: boolean): readonly StatsSermon[] | null {
  const list = useSermonLists(({ management }) => management.sermons);
  // The hook gets null instead of the list while the screen is inactive.
  const areManuscriptsRead = useManuscripts('management', active ? list : null);
  const manuscripts = useKeptManuscripts();
  const [sermons, setSermons] = useState<readonly StatsSermon[] | null>(null);
  useEffect(() => {
    if (!active) return;
    void load();
    // The returned function ends the listening when the screen becomes inactive or goes away.
    return onAppEvent('halvenmoor:sermons-changed', () => void load());
  }, [active]);
  useEffect(() => {
    // Waits for both the list and the manuscripts; until then the sermons of the previous reading
    // stay in place.
    if (!list || !areManuscriptsRead) return;
    const reading = new AbortController();
    // Copies, so that the length isn't written into the shared list. Where no manuscript is kept
    // the length is undefined, not 0.
    const read = list.map((sermon) => ({ ...sermon, manuscript_length: manuscripts.get(sermon.id)?.length }));
    inBackground('sermon statistics', async () => {
      // statsFacts goes over the copies here, with pauses, before they become state;
      // computeSermonStats later calls it on the very same objects.
      await visitWithPauses(read, statsFacts, reading.signal);
      // An aborted reading can still get this far after the wait, and its older sermons must not
      // replace newer ones.
      if (!reading.signal.aborted) setSermons(read);
    });
    return () => reading.abort();
  }, [list, areManuscriptsRead, manuscripts]);
  return sermons;
}

export default function SermonStatsPanel({ active }: ScreenProps) {
  const t = useTexts(sermonStatsTexts);
  const { categories, isLoadFailed } = useSermonLists(({ management }) => management);
  const sermons = useStatsSermons(active);
  const thisYear = new Date().getFullYear();
  const [kind, setKind] = useState<StatsPeriod['kind']>('year');
  // Undefined until a year is picked, so the default follows the calendar. The pick is kept while
  // another period is shown.
  const [chosenYear, setYear] = useState<number>();
  const year = chosenYear ?? thisYear;
  const [service, setService] = useState<StatsService | 'all'>('all');
  // Null as long as the sermons are. The current time is read again just when a dependency
  // changes, and the year matters for the kind 'year' alone.
  const stats = useMemo(
    () =>
      sermons &&
      computeSermonStats(sermons, kind === 'year' ? { kind, year } : { kind }, new Date(), service, categories),
    [sermons, kind, year, service, categories],
  );
  const yearLabel = (each: number) => fill(t.year, { year: each });
  // The selects hand back plain strings, so these are looked up among the known values, with
  // 'year' and 'all' as fallbacks. After a failed reload the note can stand above the earlier
  // figures; the spinner appears when there are neither figures nor a failure.
  return (
    <div className="hv-screen hv-stats" aria-busy={!stats && !isLoadFailed}>
      <ScreenHead screenId="sermon-stats" title={t.title} description={t.subtitle} />
      <div className="hv-body">
        <div className="hv-line hv-stats-picks">
          <ChoiceSelect
            unboxed
            label={t.period}
            value={kind}
            options={PERIODS.map((value) => ({ value, label: t.periods[value] }))}
            onChange={(value) => setKind(PERIODS.find((known) => known === value) ?? 'year')}
          />
          {kind === 'year' && (
            <ChoiceSelect
              unboxed
              label={yearLabel(year)}
              value={String(year)}
              options={statsYears(sermons ?? [], thisYear).map((each) => ({
                value: String(each),
                label: yearLabel(each),
              }))}
              onChange={(value) => setYear(Number(value))}
            />
          )}
          <ChoiceSelect
            unboxed
            label={t.service}
            value={service}
            options={[
              { value: 'all', label: `${t.service}: ${t.serviceAll}` },
              ...STATS_SERVICES.map((value) => ({ value, label: t.services[value] })),
            ]}
            onChange={(value) => setService(STATS_SERVICES.find((known) => known === value) ?? 'all')}
          />
        </div>
        {isLoadFailed && <FailureNote message={t.loadFailed} onRetry={load} />}
        {!stats && !isLoadFailed && (
          <p className="hvi-empty" role="status">
            <span className="hvi-spinner" />
            {t.reading}
          </p>
        )}
        {stats && (
          <HubTileGroup label={t.title}>
            <ScriptureMapTile stats={stats} />
            <RhythmTile stats={stats} />
            <LengthTile stats={stats} />
            <BalanceTile {...{ stats, categories }} />
          </HubTileGroup>
        )}
      </div>
    </div>
  );
}
