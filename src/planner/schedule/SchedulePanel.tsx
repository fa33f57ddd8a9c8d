import './schedule.css';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { calendarTexts } from '../../i18n';
import { fillTextPlaceholders as fill, onAppEvent, useTexts } from '../../platform';
import { formatIsoDate, lastOfMonth, shiftDay, shiftMonth } from '../../platform/days';
import { Button } from '../../platform/ui';
import { getSermons, isSermonPlanned, sermonScheduleDate } from '../../sermon';
import type { ScreenProps } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { inWorkspace, loadBothWorkspaces, type WorkspaceSermon } from '../workspaceSermons';
import { CalendarView } from './CalendarView';
import { scheduleEventItems, sermonCalendarItems } from './calendarItems';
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

/** Each sermon of this month counts once, as everywhere; of the coming days all that is planned, as at home. */
function scheduleSummary(sermons: readonly WorkspaceSermon[], events: readonly ScheduleEvent[], today: string) {
  const weekEnd = shiftDay(today, 7);
  const planned = sermons.filter(isSermonPlanned);
  return {
    sermons: sermons.filter((sermon) => sermonScheduleDate(sermon)?.startsWith(today.slice(0, 7))).length,
    events: scheduleEventItems(events, shiftMonth(today, 0), lastOfMonth(today)).length,
    week: sermonCalendarItems(planned, today, weekEnd).length + scheduleEventItems(events, today, weekEnd).length,
  };
}

export default function SchedulePanel({ active }: ScreenProps) {
  const t = useTexts(calendarTexts);
  const { sermons, failed, reload } = useSermons(active);
  const store = useEvents(active);
  const events = store?.events ?? NONE;
  const today = formatIsoDate(new Date());
  const counts = useMemo(() => scheduleSummary(sermons ?? NONE, events, today), [sermons, events, today]);
  const figures = (['sermons', 'events', 'week'] as const).map((name) => {
    const { label, hint } = t.figures[name];
    return { label, value: sermons ? counts[name] : '–', hint: fill(hint, { n: counts[name] }) };
  });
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
