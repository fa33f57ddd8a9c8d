import { calendarTexts, classicHomeTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, textOf, useI18n, useTexts } from '../../../platform';
import { monthDotDay, weekdayOf } from '../../../platform/days';
import { Badge } from '../../../platform/ui';
import { normalizeServiceType, sermonCategoryLabel } from '../../../sermon';
import type { WorkspaceSermon } from '../../workspaceSermons';
import { HomeCard, ScheduleLink, SermonRow } from '../homeParts';
import { dayOf, occurrenceKey, passageOf } from '../homeSermons';

interface UpcomingSermonsCardProps {
  items: readonly WorkspaceSermon[];
  /** Where its links open the calendar. */
  day: string;
}

export function UpcomingSermonsCard({ items, day }: UpcomingSermonsCardProps) {
  const { upcoming: t, viewAll } = useTexts(classicHomeTexts);
  const { weekdays, serviceTypes, unspecified } = useTexts(calendarTexts);
  const { locale } = useI18n();
  const groupOf = ({ series_title, series_order: n, category }: WorkspaceSermon) =>
    series_title && n ? fill(t.seriesBadge, { n }) : textOf(series_title) || sermonCategoryLabel(category, locale);
  return (
    <HomeCard className="hv-span-6" title={t.title} end={<ScheduleLink day={day}>{viewAll}</ScheduleLink>}>
      {!items.length && (
        <p className="hv-cap">
          {t.empty} <ScheduleLink day={day}>{t.emptyAction}</ScheduleLink>
        </p>
      )}
      <ul className="hvi-list">
        {items.map((sermon) => {
          const [own, service] = [dayOf(sermon), normalizeServiceType(sermon.service_type)];
          return (
            <SermonRow
              key={occurrenceKey(sermon)}
              sermon={sermon}
              sub={passageOf(sermon, locale) || sermon.topic}
              start={<time className="hv-muted hv-num">{`${monthDotDay(own)} ${weekdays[weekdayOf(own)] ?? ''}`}</time>}
            >
              <Badge text={service ? serviceTypes[service] : unspecified} />
              {groupOf(sermon) && <Badge text={groupOf(sermon)} />}
            </SermonRow>
          );
        })}
      </ul>
    </HomeCard>
  );
}
