import './schedule.css';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { calendarTexts } from '../../i18n';
import { fillTextPlaceholders as fill, onAppEvent, useTexts } from '../../platform';
import { formatIsoDate, lastOfMonth, shiftDay, shiftMonth } from '../../platform/days';
import { Button } from '../../platform/ui';
import { getSermons, sermonScheduleDate } from '../../sermon';
import type { ScreenProps } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { inWorkspace, loadBothWorkspaces, type WorkspaceSermon } from '../workspaceSermons';
import { CalendarView } from './CalendarView';
import {
  loadScheduleEvents,
  onScheduleEventsChanged,
  type ScheduleEvent,
  type ScheduleLoadResult,
} from './scheduleEvents';
import { sermonChanges } from './sermonChanges';

const NONE: never[] = [];

function useSermons(active: boolean) {
  const [state, setState] = useState<{ sermons?: readonly WorkspaceSermon[]; failed?: boolean }>({});
  const newest = useRef(0);
  const reload = useCallback(async () => {
    const run = ++newest.current;
    const both = await loadBothWorkspaces().catch(() => undefined);
    const sermons =
      both ??
      (await getSermons().then(
        ({ data }) => inWorkspace(data, 'management'),
        () => undefined,
      ));
    if (run !== newest.current) return;
    setState((old) => {
      const next = { sermons: sermons ?? old.sermons, failed: !both };
      return next.sermons === old.sermons && next.failed === old.failed ? old : next;
    });
  }, []);
  useEffect(() => {
    if (!active) return;
    void reload();
    return onAppEvent('halvenmoor-sermon-saved', reload);
  }, [active, reload]);
  return { ...state, reload };
}

/** Null when the store can't be opened. */
function useEvents(active: boolean): ScheduleLoadResult | null {
  const [store, setStore] = useState<ScheduleLoadResult | null>({ events: NONE, corrupt: false, invalidCount: 0 });
  useEffect(() => {
    if (!active) return;
    const load = () => void loadScheduleEvents().then(setStore, () => setStore(null));
    load();
    return onScheduleEventsChanged(load);
  }, [active]);
  return store;
}

/** Counts sermons where the calendar shows them, without repetitions. */
function scheduleSummary(sermons: readonly WorkspaceSermon[], events: readonly ScheduleEvent[], today: string) {
  const days = sermons.map((sermon) => sermonScheduleDate(sermon) ?? '');
  const count = (from: string, to: string) => ({
    sermons: days.filter((day) => day >= from && day <= to).length,
    events: events.filter((event) => event.start_date <= to && event.end_date >= from).length,
  });
  return { month: count(shiftMonth(today, 0), lastOfMonth(today)), week: count(today, shiftDay(today, 7)) };
}

export default function SchedulePanel({ active }: ScreenProps) {
  const t = useTexts(calendarTexts);
  const { sermons, failed, reload } = useSermons(active);
  const store = useEvents(active);
  const events = store?.events ?? NONE;
  const today = formatIsoDate(new Date());
  const { month, week } = useMemo(() => scheduleSummary(sermons ?? NONE, events, today), [sermons, events, today]);
  const figures = [
    { ...t.figures.sermons, n: month.sermons },
    { ...t.figures.events, n: month.events },
    { ...t.figures.week, n: week.sermons + week.events },
  ].map(({ label, hint, n }) => ({ label, value: sermons ? n : '–', hint: fill(hint, { n }) }));
  const trouble = store ? store.corrupt && t.storeCorrupt : t.storeUnavailable;

  return (
    <div className="hv-schedule">
      <ScreenHead screenId="schedule" description={t.summary} figures={figures} />
      {failed && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {sermons ? t.loadFailedKept : t.loadFailed}
          <Button variant="secondary" size="sm" onClick={reload}>
            {t.retry}
          </Button>
        </p>
      )}
      {trouble && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {trouble}
        </p>
      )}
      {store && store.invalidCount > 0 && (
        <p className="hvi-note hvi-note--warn">{fill(t.unreadable, { n: store.invalidCount })}</p>
      )}
      <CalendarView
        sermons={sermons ?? NONE}
        scheduleEvents={events}
        storeLocked={Boolean(trouble)}
        changes={sermonChanges(reload)}
      />
    </div>
  );
}
