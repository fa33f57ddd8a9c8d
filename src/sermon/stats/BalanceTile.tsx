/*
 * Shows how the selected sermons are spread over tags, categories and formats, and which tags have
 * gone out of use. The figures arrive counted and sorted in balance; the code here turns them into
 * labels and into shares from 0 to 1 for Bar. Without a sermon in the selection, one caption
 * stands in for the whole tile.
 */
import type { SermonCategory } from '../../api';
import { sermonStatsTexts } from '../../i18n';
import { formatCount, useI18n, useTexts } from '../../platform';
import { HubSectionTile } from '../../platform/ui';
import { sermonCategoryLabel } from '../list/categoryLabels';
import { Bar } from './Bar';
import type { SermonStatsInsights } from './computeSermonStats';

const SHOWN_CATEGORIES = 8;

interface BalanceTileProps {
  stats: SermonStatsInsights;
  categories: readonly SermonCategory[];
}

export function BalanceTile({ stats: { total, balance }, categories }: BalanceTileProps) {
  const { balance: t, empty } = useTexts(sermonStatsTexts);
  const { locale } = useI18n();
  if (!total)
    return (
      <HubSectionTile title={t.title} span={6}>
        <p className="hv-cap">{empty}</p>
      </HubSectionTile>
    );
  // The key is a category's id, a name that matched no category, or empty. An unmatched key is
  // labelled as it stands, and an empty label gives way to the uncategorized text.
  const nameOf = (key: string) =>
    sermonCategoryLabel(categories.find(({ id }) => id === key)?.name ?? key, locale) || t.uncategorized;
  // Bars are measured against the largest category: counts of 4 and 1 give shares of 1 and 0.25.
  // The 1 keeps Math.max from giving -Infinity for an empty list.
  const mostInCategory = Math.max(1, ...balance.categories.map(({ count }) => count));
  const inFormats = Object.values(balance.types).reduce((sum, count) => sum + count, 0) || 1;
  return (
    <HubSectionTile title={t.title} span={6} className="hv-stats-tile">
      <h3>{t.tags}</h3>
      <Chips texts={balance.topTags.map(({ tag, count }) => `${tag} ${formatCount(count)}`)} none={t.noTags} />
      <h3>{t.categories}</h3>
      {balance.categories.length ? (
        <ul>
          {balance.categories.slice(0, SHOWN_CATEGORIES).map(({ category, count }) => (
            <Bar key={category} name={nameOf(category)} share={count / mostInCategory} value={formatCount(count)} />
          ))}
        </ul>
      ) : (
        <p className="hv-cap">{t.noCategories}</p>
      )}
      <h3>{t.format}</h3>
      <ul>
        {(['onePoint', 'multiPoint', 'unspecified'] as const).map((format) => {
          // The percentages are rounded one by one and needn't add up to 100: one sermon in each
          // format shows 33% three times.
          const share = balance.types[format] / inFormats;
          return <Bar key={format} name={t[format]} share={share} value={`${Math.round(share * 100)}%`} />;
        })}
      </ul>
      <h3>{t.stale}</h3>
      <Chips texts={balance.staleTags.map(({ tag }) => tag)} none={t.noStale} />
    </HubSectionTile>
  );
}

/**
 * The text is also the React key, so no two may be alike; the tags come from map keys and differ.
 */
const Chips = ({ texts, none }: { texts: readonly string[]; none: string }) =>
  texts.length ? (
    <p className="hv-line hv-chips">
      {texts.map((text) => (
        <span key={text} className="hvi-badge hvi-badge--plain">
          {text}
        </span>
      ))}
    </p>
  ) : (
    <p className="hv-cap">{none}</p>
  );
