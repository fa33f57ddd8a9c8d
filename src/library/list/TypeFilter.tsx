/*
 * Draws the toggles over a list: all kinds, each kind that was found, and outside the trash the
 * favourites. The counts are taken after the search and favourites but before a kind is chosen, so
 * choosing one leaves the others in place with their numbers. Every click goes through
 * `list.filter`, and pressing the chosen kind again goes back to 'all'.
 */
import { Layers, Star } from 'lucide-react';
import type { CSSProperties } from 'react';
import { libraryTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { RecordTypeIcon } from '../RecordTypeIcon';
import type { LibraryList } from './listState';

/**
 * In percent. A kind with 2 of 200 items has 1% and is raised to 6%.
 */
const LEAST_SHARE = 6;

/** The kinds that the search has left, each with its share of them, and the favourites. */
export function TypeFilter({ list }: { list: LibraryList }) {
  const t = useTexts(libraryTexts);
  const { typeCounts, typeFilter, favoritesOnly } = list;
  const all = typeCounts.reduce((sum, { count }) => sum + count, 0);
  // `all` can't be 0 here: this runs only for a kind in `typeCounts`, and those have a count of at
  // least 1.
  const share = (count: number) =>
    ({ '--share': `${Math.max(LEAST_SHARE, Math.round((100 * count) / all))}%` }) as CSSProperties;
  return (
    <div className="hv-choices library__types" role="group" aria-label={t.typeFilter.title}>
      <button
        type="button"
        title={t.typeFilter.tooltipAll}
        aria-pressed={typeFilter === 'all'}
        onClick={() => list.filter({ typeFilter: 'all' })}
      >
        <Layers size={16} aria-hidden />
        {t.typeFilter.all} <span>{all}</span>
      </button>
      {typeCounts.map(({ key, count }) => (
        <button
          key={key}
          type="button"
          style={share(count)}
          title={fillTextPlaceholders(t.typeFilter.tooltip, { label: t.recordTypes[key] })}
          aria-pressed={key === typeFilter}
          onClick={() => list.filter({ typeFilter: key === typeFilter ? 'all' : key })}
        >
          <RecordTypeIcon of={key} />
          {t.recordTypes[key]} <span>{count}</span>
        </button>
      ))}
      {!list.isTrash && (
        <button
          type="button"
          aria-pressed={favoritesOnly}
          onClick={() => list.filter({ favoritesOnly: !favoritesOnly })}
        >
          <Star size={16} fill={favoritesOnly ? 'currentColor' : 'none'} aria-hidden />
          {t.favorites}
        </button>
      )}
    </div>
  );
}
