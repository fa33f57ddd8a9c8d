import './classic.css';
import { BookOpen, CalendarDays, PenLine } from 'lucide-react';
import { CloudUsageBadge } from '../../../api/ui';
import { classicHomeTexts, dashboardTexts } from '../../../i18n';
import { useI18n, useTexts } from '../../../platform';
import { formatDay, formatIsoDate } from '../../../platform/days';
import { Tile, TileGrid } from '../../../platform/ui';
import { navigate, openScheduleOn, useCompactShell } from '../../../shell';
import { HomeCard, LoadState } from '../homeParts';
import { dayToOpen } from '../homeSermons';
import { KeyFigures } from '../StatCard';
import type { HomeProps } from '../useDashboardData';
import { DashboardMonthCalendar } from './DashboardMonthCalendar';
import { DashboardStatsChart } from './DashboardStatsChart';
import { FrequentTopicsCard } from './FrequentTopicsCard';
import { RecentSermonsCard } from './RecentSermonsCard';
import { SermonTodoCard } from './SermonTodoCard';
import { UpcomingSermonsCard } from './UpcomingSermonsCard';

const ACTIONS = [
  ['study', 'bible', BookOpen],
  ['write', 'sermon', PenLine],
  ['schedule', 'schedule', CalendarDays],
] as const;

export default function ClassicDashboard({
  year,
  onYearChange,
  ...home
}: HomeProps & { year: number; onYearChange(year: number): void }) {
  const { hero, usage } = useTexts(classicHomeTexts);
  const { todo } = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const isPhone = useCompactShell();
  const { data, now } = home;
  const day = dayToOpen(data.summary, now);
  return (
    <>
      <LoadState data={data} />
      {!isPhone && (
        <header className="hv-card hv-classic-hero">
          <div>
            <h1 className="hv-greeting__title">{hero.title}</h1>
            <p className="hv-cap">{hero.subtitle}</p>
          </div>
          <div>
            <b>
              {formatDay(formatIsoDate(now), locale, {
                year: 'numeric',
                // Korean puts the weekday in brackets only beside a short month, which reads the same.
                month: locale === 'ko' ? 'short' : 'long',
                day: 'numeric',
                weekday: 'short',
              })}
            </b>
            <p>{hero.greeting}</p>
            <p className="hv-cap">{`${hero.verse} (${hero.verseRef})`}</p>
          </div>
          <TileGrid kind="actions" label={hero.title}>
            {ACTIONS.map(([name, view, icon]) => (
              <Tile
                key={name}
                size="sm"
                icon={icon}
                {...hero.actions[name]}
                onClick={() => (view === 'schedule' ? openScheduleOn(day) : navigate(view))}
              />
            ))}
          </TileGrid>
        </header>
      )}
      <div className="hv-grid">
        <KeyFigures {...home} classic />
        {isPhone && (
          <HomeCard className="hv-span-12" title={usage.title} guide={usage.subtitle}>
            <CloudUsageBadge />
          </HomeCard>
        )}
        {data.isKnown && (
          <>
            <DashboardMonthCalendar sermons={data.summary.calendar} today={formatIsoDate(now)} />
            <UpcomingSermonsCard items={data.summary.upcoming.slice(0, 8)} day={day} />
            <RecentSermonsCard items={data.summary.recent} now={now} />
            <DashboardStatsChart monthly={data.summary.monthly} {...{ year, onYearChange }} />
            <SermonTodoCard className="hv-span-4" title={todo} data={data} />
            <FrequentTopicsCard topics={data.summary.topics} />
          </>
        )}
      </div>
    </>
  );
}
