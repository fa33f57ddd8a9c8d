import { BookOpen, FolderOpen, Library, Plus, Presentation, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { calendarTexts, dashboardTexts, todayWorkTexts } from '../../i18n';
import { classNames, fillTextPlaceholders as fill, useI18n, useTexts } from '../../platform';
import { formatDay, formatIsoDate, localNoon, monthCells } from '../../platform/days';
import { Button, Tile, TileGrid } from '../../platform/ui';
import { sermonMonthOccurrences } from '../../sermon';
import { navigate } from '../../shell';
import { HomeWeatherWidget } from '../day/HomeWeatherWidget';
import { MonthSteps } from '../MonthSteps';
import { sermonKey } from '../workspaceSermons';
import { FeatureMap } from './cards/FeatureMap';
import { SermonTodoCard } from './cards/SermonTodoCard';
import { formatSermonDateLabel, formatToday } from './dateLabels';
import { HomeCard, HomeFold, LoadState, SermonRow, ViewLink } from './homeParts';
import { comingSermons, dayOf, joinDots, passageOf, topTopics } from './homeSermons';
import { MaterialsTile, SermonProgress, StatusChip } from './overviewTiles';
import { KeyFigures } from './StatCard';
import type { HomeProps } from './useDashboardData';

const QUICK_ACTIONS = [
  ['bible', 'bible', BookOpen],
  ['sermons', 'sermon-db', Library],
  ['library', 'library', FolderOpen],
  ['ai', 'dictionary', Sparkles],
  ['ppt', 'ppt', Presentation],
] as const;

/** Home in the quiet theme. */
export function TodayWorkCard(home: HomeProps) {
  const t = { ...useTexts(dashboardTexts), ...useTexts(todayWorkTexts) };
  const { locale } = useI18n();
  const { data, now, active } = home;
  const { summary, isKnown } = data;
  const { next } = comingSermons(summary, now);
  return (
    <>
      <header className="hv-greeting">
        <h1 className="hv-greeting__title">{t.title}</h1>
        <div className="hv-greeting__now">
          <HomeWeatherWidget active={active} />
          <Button variant={next ? 'secondary' : 'primary'} onClick={() => navigate('sermon')}>
            <Plus size={16} aria-hidden />
            {t.newSermon}
          </Button>
        </div>
        <p className="hv-greeting__sub">{formatToday(now, locale)}</p>
      </header>
      <LoadState data={data} />
      <div className="hv-grid">
        <HomeCard className="hv-span-7" title={t.nextChip} guide={formatSermonDateLabel(next?.sermon_date, locale)}>
          {next && (
            <>
              <h3 className="hv-home__next">{next.title || t.untitled}</h3>
              <p className="hv-cap mb-3">{joinDots(passageOf(next, locale), next.series_title)}</p>
              <SermonProgress sermon={next} now={now} action={t.continueWriting} />
            </>
          )}
          {!next && isKnown && (
            <p className="hv-cap">
              {t.emptyNext} <ViewLink view="sermon">{t.newSermon}</ViewLink>
            </p>
          )}
        </HomeCard>
        <SmallCalendar {...home} />
        <TileGrid className="hv-span-12 hv-home__quick" label={t.title}>
          {QUICK_ACTIONS.map(([name, view, icon]) => (
            <Tile key={name} size="sm" icon={icon} title={t.quick[name]} onClick={() => navigate(view)} />
          ))}
        </TileGrid>
        <HomeCard className="hv-span-7" title={t.recentTitle} end={<ViewLink view="sermon-db">{t.viewAll}</ViewLink>}>
          <ul className="hvi-list">
            {summary.recent.slice(0, 4).map((sermon) => (
              <SermonRow
                key={sermonKey(sermon)}
                sermon={sermon}
                sub={joinDots(passageOf(sermon, locale), formatSermonDateLabel(sermon.sermon_date, locale))}
              >
                <StatusChip sermon={sermon} />
              </SermonRow>
            ))}
          </ul>
          {!summary.recent.length && isKnown && <p className="hv-cap">{t.emptyRecentTitle}</p>}
        </HomeCard>
        <SermonTodoCard className="hv-span-5" title={t.todoTitle} data={data} openFirst />
        <h2 className="hv-head__title hv-span-12 mt-3">{t.atGlance}</h2>
        <KeyFigures {...home} />
        <MaterialsTile {...home} />
        <HomeCard className="hv-span-6" title={t.topics} end={<ViewLink view="sermon-stats">{t.statsDetail}</ViewLink>}>
          <p>{isKnown && (topTopics(summary) || t.noTopics)}</p>
        </HomeCard>
        <HomeFold title={t.allFeatures}>
          <FeatureMap />
        </HomeFold>
      </div>
    </>
  );
}

function SmallCalendar({ data, now }: HomeProps) {
  const t = { ...useTexts(dashboardTexts), ...useTexts(todayWorkTexts) };
  const { weekdays } = useTexts(calendarTexts);
  const { locale } = useI18n();
  const today = formatIsoDate(now);
  const [chosen, setMonth] = useState<string>();
  const month = chosen ?? today;
  const { calendar, upcoming } = data.summary;
  const marked = new Set([...sermonMonthOccurrences(calendar, localNoon(month)).keys(), ...upcoming.map(dayOf)]);
  const { next } = comingSermons(data.summary, now);
  return (
    <HomeCard
      className="hv-span-5"
      title={fill(t.calTitle, { month: formatDay(month, locale, { month: 'long' }) })}
      end={<MonthSteps month={month} onChange={setMonth} />}
    >
      <div className="hv-small-month">
        {weekdays.map((name) => (
          <small key={name} aria-hidden>
            {name}
          </small>
        ))}
        {[...monthCells(month).entries()].map(([cell, day]) => (
          <span
            key={cell}
            className={classNames(day !== null && day !== today && marked.has(day) && 'is-marked')}
            aria-current={day === today ? 'date' : undefined}
          >
            {day && Number(day.slice(8))}
          </span>
        ))}
      </div>
      <p className="hv-card__foot">
        {next
          ? fill(t.nextLater, {
              date: formatSermonDateLabel(next.sermon_date, locale),
              title: next.title || t.untitled,
            })
          : data.isKnown && t.emptyNext}
      </p>
    </HomeCard>
  );
}
