import { Sparkles } from 'lucide-react';
import { classicHomeTexts, dashboardTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../../platform';
import { Tile } from '../../../platform/ui';
import { searchSermonsFromShell } from '../../../shell';
import type { DashboardSummary } from '../../dashboardSummary';
import { HomeCard, ViewLink } from '../homeParts';

export function FrequentTopicsCard({ topics }: Pick<DashboardSummary, 'topics'>) {
  const t = useTexts(classicHomeTexts).topics;
  return (
    <HomeCard
      className="hv-span-4"
      title={useTexts(dashboardTexts).topics}
      end={<ViewLink view="illustrations">{t.viewMore}</ViewLink>}
    >
      {!topics.length && <p className="hv-cap">{t.empty}</p>}
      <div className="hv-classic-topics">
        {topics.slice(0, 4).map(({ topic, items, searches }) => (
          <Tile
            key={topic}
            size="sm"
            icon={Sparkles}
            title={topic}
            hint={fill(t.relatedCount, { count: items || searches })}
            onClick={() => searchSermonsFromShell(topic)}
          />
        ))}
      </div>
    </HomeCard>
  );
}
