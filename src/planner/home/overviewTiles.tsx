import { ArrowRight, CalendarDays, Church, History, ImagePlus, MoonStar, PenLine } from 'lucide-react';
import { dashboardTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../../platform';
import { formatIsoDate } from '../../platform/days';
import { Badge, Button, EmptyStateCard, StepList } from '../../platform/ui';
import { navigate, openScheduleOn } from '../../shell';
import { prepChecklistSummary } from '../sermonPrep';
import { openSermon, sermonKey, type WorkspaceSermon } from '../workspaceSermons';
import { formatRelativeTime, formatSermonDateLabel, localDayOf } from './dateLabels';
import { HomeCard, ScheduleLink, SermonRow, ViewLink } from './homeParts';
import { comingSermons, dayToOpen, joinDots, occurrenceKey, passageOf, prepSteps, shownStatusOf } from './homeSermons';
import type { HomeProps } from './useDashboardData';

/** The five steps of a sermon, and the button that goes on with it. */
export function SermonProgress({ sermon, now, action }: { sermon: WorkspaceSermon; now: Date; action: string }) {
  const t = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const time = formatRelativeTime(sermon.updated_at, now.getTime(), locale);
  return (
    <>
      <StepList variant="boxes" title="" ariaLabel={t.progressTitle} steps={prepSteps(sermon, locale)} />
      <div className="hv-card__foot">
        <span>{time && fill(t.lastEdited, { time })}</span>
        <Button onClick={() => openSermon(sermon)}>
          {action}
          <ArrowRight className="hvi-flip" size={16} aria-hidden />
        </Button>
      </div>
    </>
  );
}

export function ProgressTile({ data, now }: HomeProps) {
  const t = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const { latest } = data.summary;
  const actions: Record<string, string> = { preparing: t.nextStep, ready: t.reviewStep, preached: t.openSermon };
  return (
    <HomeCard
      className="hv-span-7 hv-home__tall"
      title={t.progressTitle}
      guide={
        latest
          ? joinDots(passageOf(latest, locale), formatSermonDateLabel(latest.sermon_date, locale)) ||
            latest.title ||
            t.untitled
          : data.isKnown && t.progressBody
      }
      end={latest && <Badge {...prepChecklistSummary(prepSteps(latest, locale), locale)} />}
    >
      {latest && (
        <SermonProgress sermon={latest} now={now} action={actions[shownStatusOf(latest)] ?? t.continueWriting} />
      )}
      {!latest && data.isKnown && (
        <EmptyStateCard
          compact
          icon={PenLine}
          title={t.emptyFirstTitle}
          body={t.emptyFirstBody}
          action={{ label: t.writeSermonAction, onClick: () => navigate('sermon') }}
        />
      )}
    </HomeCard>
  );
}

function ServiceIcon({ type }: { type: unknown }) {
  const Icon = type === 'sunday' ? Church : type === 'dawn' ? MoonStar : CalendarDays;
  return (
    <span className="hvi-row__icon">
      <Icon size={18} aria-hidden />
    </span>
  );
}

export function WeekTile({ data, now }: HomeProps) {
  const t = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const { week, next } = comingSermons(data.summary, now);
  const dateOf = (sermon: WorkspaceSermon) => formatSermonDateLabel(sermon.sermon_date, locale);
  return (
    <HomeCard
      className="hv-span-5 hv-home__tall"
      title={t.week}
      guide={week.length > 0 && fill(t.weekSub, { n: week.length })}
      end={<ScheduleLink day={dayToOpen(data.summary, now)}>{t.viewSchedule}</ScheduleLink>}
    >
      <ul className="hvi-list">
        {week.slice(0, 3).map((sermon) => (
          <SermonRow
            key={occurrenceKey(sermon)}
            sermon={sermon}
            start={<ServiceIcon type={sermon.service_type} />}
            sub={joinDots(dateOf(sermon), passageOf(sermon, locale))}
          >
            {!passageOf(sermon, locale) && <Badge tone="warn" text={t.pickPassage} />}
          </SermonRow>
        ))}
      </ul>
      {!week.length && data.isKnown && (
        <EmptyStateCard
          compact
          icon={CalendarDays}
          title={t.emptyWeekTitle}
          body={
            next && (
              <button type="button" className="hvi-link" onClick={() => openSermon(next)}>
                {fill(t.nextLater, { date: dateOf(next), title: next.title || t.untitled })}
              </button>
            )
          }
          secondary={{ label: t.emptyWeekAction, onClick: () => openScheduleOn(formatIsoDate(now)) }}
        />
      )}
    </HomeCard>
  );
}

export function StatusChip({ sermon }: { sermon: WorkspaceSermon }) {
  const t = useTexts(dashboardTexts);
  const chips: Record<string, readonly [string, string]> = {
    preached: ['ok', `✓ ${t.stepStateLabel.done}`],
    ready: ['wait', `● ${t.steps[4]}`],
    preparing: ['wait', `● ${t.stepStateLabel.doing}`],
  };
  const [tone, text] = chips[shownStatusOf(sermon)] ?? ['plain', `○ ${t.statusNone}`];
  return <span className={`hvi-badge hvi-badge--${tone}`}>{text}</span>;
}

export function RecentTile({ data }: HomeProps) {
  const t = useTexts(dashboardTexts);
  const { recent } = data.summary;
  return (
    <HomeCard
      className="hv-span-6 hv-home__low"
      title={t.recentTitle}
      end={<ViewLink view="sermon-db">{t.viewAll}</ViewLink>}
    >
      <ul className="hvi-list">
        {recent.slice(0, 3).map((sermon) => (
          <SermonRow
            key={sermonKey(sermon)}
            sermon={sermon}
            start={<span className="hv-muted hv-num">{localDayOf(sermon.updated_at).slice(5).replace('-', '/')}</span>}
          >
            <StatusChip sermon={sermon} />
          </SermonRow>
        ))}
      </ul>
      {!recent.length && data.isKnown && (
        <EmptyStateCard compact icon={History} title={t.emptyRecentTitle} body={t.emptyRecentBody} />
      )}
    </HomeCard>
  );
}

export function MaterialsTile({ data }: HomeProps) {
  const t = useTexts(dashboardTexts);
  const { illustrations, images } = data.summary.kpi;
  return (
    <HomeCard className="hv-span-6 hv-home__low" title={t.materials} guide={t.materialsBody}>
      <div className="grid grid-cols-2">
        {[
          [t.illustrations, illustrations.items],
          [t.images, images.total],
        ].map(([caption, count]) => (
          <p key={caption} className="hv-stat">
            <span className="hv-stat__value">{data.isKnown && count}</span>
            <span className="hv-stat__sub">{caption}</span>
          </p>
        ))}
      </div>
      <div className="hv-card__foot">
        <Button variant="secondary" onClick={() => navigate('illustrations')}>
          {t.findIllustration}
        </Button>
        <Button variant="secondary" onClick={() => navigate('image-studio')}>
          <ImagePlus size={16} aria-hidden />
          {t.makeImage}
        </Button>
      </div>
    </HomeCard>
  );
}
