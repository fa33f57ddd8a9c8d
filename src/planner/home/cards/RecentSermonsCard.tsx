import { classicHomeTexts, dashboardTexts } from '../../../i18n';
import { useI18n, useTexts } from '../../../platform';
import { sermonKey, type WorkspaceSermon } from '../../workspaceSermons';
import { formatRelativeTime } from '../dateLabels';
import { HomeCard, SermonRow, ViewLink } from '../homeParts';
import { passageOf } from '../homeSermons';

export function RecentSermonsCard({ items, now }: { items: readonly WorkspaceSermon[]; now: Date }) {
  const { recentTitle, emptyRecentTitle } = useTexts(dashboardTexts);
  const { viewAll } = useTexts(classicHomeTexts);
  const { locale } = useI18n();
  return (
    <HomeCard className="hv-span-6" title={recentTitle} end={<ViewLink view="sermon-db">{viewAll}</ViewLink>}>
      {!items.length && <p className="hv-cap">{emptyRecentTitle}</p>}
      <ul className="hvi-list">
        {items.map((sermon) => (
          <SermonRow key={sermonKey(sermon)} sermon={sermon} sub={passageOf(sermon, locale) || sermon.topic}>
            <small className="hv-cap">{formatRelativeTime(sermon.updated_at, now.getTime(), locale, Infinity)}</small>
          </SermonRow>
        ))}
      </ul>
    </HomeCard>
  );
}
