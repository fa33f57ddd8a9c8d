import { dashboardTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../../platform';
import { openScheduleOn, useScreenGuideAction, useScreenGuideContext } from '../../shell';
import { ScreenGuidePanel } from '../../shell/ui';
import { openSermon } from '../workspaceSermons';
import { FeatureMap } from './cards/FeatureMap';
import { SermonTodoCard } from './cards/SermonTodoCard';
import { HomeGreeting } from './HomeGreeting';
import { HomeCard, HomeFold, LoadState, ViewLink } from './homeParts';
import { comingSermons, dayToOpen, lastMonths, shownStatusOf, topTopics } from './homeSermons';
import { MaterialsTile, ProgressTile, RecentTile, WeekTile } from './overviewTiles';
import { KeyFigures } from './StatCard';
import type { HomeProps } from './useDashboardData';

export function DashboardOverview(home: HomeProps) {
  const t = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const { data, now } = home;
  const { summary, isKnown, todos = [] } = data;
  const { latest } = summary;
  useScreenGuideContext('dashboard', {
    hasSermon: Boolean(latest),
    latestDone: shownStatusOf(latest) === 'preached',
    latestTitle: latest?.title,
    latestStatus: shownStatusOf(latest),
    weekCount: comingSermons(summary, now).week.length,
  });
  useScreenGuideAction('dashboard', (action) => {
    if (action === 'continue' && latest) openSermon(latest);
    if (action === 'week') openScheduleOn(dayToOpen(summary, now));
  });
  const openTodos = todos.filter(({ done }) => !done).length;

  return (
    <>
      <HomeGreeting key={locale} {...home} />
      <LoadState data={data} />
      <ScreenGuidePanel screenId="dashboard" className={isKnown ? undefined : 'is-waiting'} />
      <div className="hv-grid">
        <ProgressTile {...home} />
        <WeekTile {...home} />
        <KeyFigures {...home} />
        <RecentTile {...home} />
        <MaterialsTile {...home} />
        <HomeFold title={t.fold} hint={isKnown && fill(t.foldHint, { n: openTodos, m: summary.kpi.sermons.thisMonth })}>
          <HomeCard
            className="hv-span-6"
            title={t.statistics}
            end={<ViewLink view="sermon-stats">{t.statsDetail}</ViewLink>}
          >
            <dl className="hv-home__facts">
              <dt>{t.monthly}</dt>
              <dd>
                {lastMonths(summary, now)
                  .map(({ sermons }) => sermons)
                  .join(' · ') || '—'}
              </dd>
              <dt>{t.topics}</dt>
              <dd>{topTopics(summary) || t.noTopics}</dd>
            </dl>
          </HomeCard>
          <SermonTodoCard className="hv-span-6" title={t.todo} data={data} />
        </HomeFold>
      </div>
      <FeatureMap />
    </>
  );
}
