import { calendarTexts, classicHomeTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, textOf, useI18n, useTexts } from '../../../platform';
import { monthDotDay, weekdayOf } from '../../../platform/days';
import { Badge } from '../../../platform/ui';
import { normalizeServiceType, sermonCategoryLabel } from '../../../sermon';
import type { WorkspaceSermon } from '../../workspaceSermons';
import { HomeCard, SermonRow, ViewLink } from '../homeParts';
import { dayOf, occurrenceKey, passageOf } from '../homeSermons';

export function UpcomingSermonsCard({ items }: { items: readonly WorkspaceSermon[] }) {
  const { upcoming: t, viewAll } = useTexts(classicHomeTexts);
  const { weekdays, serviceTypes, unspecified } = useTexts(calendarTexts);
  const { locale } = useI18n();
  const groupOf = ({ series_title, series_order: n, category }: WorkspaceSermon) =>
    series_title && n ? fill(t.seriesBadge, { n }) : textOf(series_title) || sermonCategoryLabel(category, locale);
  return (
    <HomeCard className="hv-span-6" title={t.title} end={<ViewLink view="schedule">{viewAll}</ViewLink>}>
      {!items.length && (
        <p className="hv-cap">
          {t.empty} <ViewLink view="schedule">{t.emptyAction}</ViewLink>
        </p>
      )}
      <ul className="hvi-list">
        {items.map((sermon) => {
          const [day, service] = [dayOf(sermon), normalizeServiceType(sermon.service_type)];
          return (
            <SermonRow
              key={occurrenceKey(sermon)}
              sermon={sermon}
              sub={passageOf(sermon, locale) || sermon.topic}
              start={<time className="hv-muted hv-num">{`${monthDotDay(day)} ${weekdays[weekdayOf(day)] ?? ''}`}</time>}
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
