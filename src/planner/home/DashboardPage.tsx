import { formatIsoDate } from '../../platform/days';
import './home.css';
import { lazy, Suspense, useEffect, useState } from 'react';
import { isModernUi, useUiTheme } from '../../platform';
import type { ScreenProps } from '../../shell';
import { DashboardOverview } from './DashboardOverview';
import { TodayWorkCard } from './TodayWorkCard';
import { useDashboardData } from './useDashboardData';

const ClassicDashboard = lazy(() => import('./cards/ClassicDashboard'));

/** Draws anew once a minute while home is shown. */
function useClock(active: boolean): Date {
  const [, setTicks] = useState(0);
  useEffect(() => {
    if (!active) return;
    const timer = setInterval(() => setTicks((ticks) => ticks + 1), 60_000);
    return () => clearInterval(timer);
  }, [active]);
  return new Date();
}

export default function DashboardPage({ active }: ScreenProps) {
  const now = useClock(active);
  const [chosenYear, setYear] = useState<number>();
  const year = chosenYear ?? now.getFullYear();
  const data = useDashboardData(year, { active, today: formatIsoDate(now) });
  const Modern = useUiTheme() === 'quiet' ? TodayWorkCard : DashboardOverview;
  // An app that is opened for another screen picks no greeting and loads no verse.
  const [wasShown, setShown] = useState(active);
  if (active && !wasShown) setShown(true);
  const home = { data, now, active };
  return (
    <div className="hv-home" aria-busy={data.loading}>
      {wasShown && (
        <Suspense>
          {isModernUi() ? <Modern {...home} /> : <ClassicDashboard {...home} year={year} onYearChange={setYear} />}
        </Suspense>
      )}
    </div>
  );
}
