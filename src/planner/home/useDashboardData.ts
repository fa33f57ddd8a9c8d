import { useCallback, useEffect, useRef, useState } from 'react';
import { api } from '../../api';
import { errorMessage, isPlainObject, isStandaloneMode, onAppEvent } from '../../platform';
import { sermonToContinue } from '../../sermon';
import type { DashboardSummary } from '../dashboardSummary';

const DEBOUNCE_MS = 80;
const BACKEND_POLL_MS = 5000;

export interface SermonTodo {
  id: string;
  title: string;
  done?: number;
  due_date?: string;
}

export const EMPTY_DASHBOARD_SUMMARY: DashboardSummary = {
  year: new Date().getFullYear(),
  kpi: {
    sermons: { total: 0, analysed: 0, thisMonth: 0, inProgress: 0, draft: 0, writing: 0, review: 0, preached: 0 },
    series: { total: 0, active: 0, planned: 0 },
    illustrations: { records: 0, items: 0, thisMonth: 0 },
    images: { total: 0, thisMonth: 0 },
  },
  monthly: [],
  lastSixMonths: [],
  upcoming: [],
  latest: undefined,
  recent: [],
  calendar: [],
  topics: [],
};

function readSummary(data: unknown): DashboardSummary {
  const summary: DashboardSummary = { ...EMPTY_DASHBOARD_SUMMARY, ...(isPlainObject(data) && data) };
  // A backend gives only the list.
  return { ...summary, latest: summary.latest ?? sermonToContinue(summary.recent) };
}

/** Calls back, once for a burst, whenever the user's data may have changed. */
function watchForChanges(refresh: () => void): () => void {
  let pending: ReturnType<typeof setTimeout>;
  function soon() {
    clearTimeout(pending);
    if (document.visibilityState === 'visible') pending = setTimeout(refresh, DEBOUNCE_MS);
  }
  const stops = (
    ['halvenmoor-dashboard-data-changed', 'halvenmoor-sermon-saved', 'halvenmoor-local-data-changed'] as const
  ).map((name) => onAppEvent(name, soon));
  window.addEventListener('focus', soon);
  document.addEventListener('visibilitychange', soon);
  // A backend doesn't tell what other devices write.
  const poll = isStandaloneMode() ? undefined : setInterval(soon, BACKEND_POLL_MS);
  return () => {
    for (const stop of stops) stop();
    window.removeEventListener('focus', soon);
    document.removeEventListener('visibilitychange', soon);
    clearInterval(poll);
    clearTimeout(pending);
  };
}

/** What home shows of the user's work. Hidden, it asks nothing; a new `today` asks again. */
export function useDashboardData(year: number, { active, today }: { active: boolean; today: string }) {
  const [answer, setAnswer] = useState<{ summary?: DashboardSummary; year?: number; error: string | null }>({
    error: null,
  });
  const [list, setList] = useState<{ todos?: readonly SermonTodo[]; todosFailed?: boolean }>({});
  const newestTodos = useRef(0);

  const loadTodos = useCallback(async () => {
    const run = ++newestTodos.current;
    const data: unknown = await api.getSermonTodos().then(
      (result) => result.data,
      () => null,
    );
    if (run === newestTodos.current)
      setList((old) => (Array.isArray(data) ? { todos: data } : { ...old, todosFailed: true }));
  }, []);

  useEffect(() => {
    if (!active || !today) return;
    let newest = 0;
    async function load() {
      const run = ++newest;
      void loadTodos();
      const next = await api.getDashboardSummary(year).then(
        ({ data }) => ({ summary: readSummary(data), error: null }),
        (error) => ({ error: errorMessage(error) || 'failed' }),
      );
      if (run === newest) setAnswer((old) => ({ ...old, ...next, year }));
    }
    void load();
    const stop = watchForChanges(load);
    return () => {
      newest++;
      stop();
    };
  }, [year, active, today, loadTodos]);

  return {
    summary: answer.summary ?? EMPTY_DASHBOARD_SUMMARY,
    /** Until then no figure and no "nothing yet" is shown. */
    isKnown: answer.summary !== undefined,
    loading: answer.year !== year,
    error: answer.error,
    ...list,
    loadTodos,
  };
}

export type DashboardData = ReturnType<typeof useDashboardData>;

/** What each of home's layouts is drawn from. */
export interface HomeProps {
  data: DashboardData;
  now: Date;
  active: boolean;
}
