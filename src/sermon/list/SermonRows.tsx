import { SquarePen, Trash2 } from 'lucide-react';
import { Fragment } from 'react';
import { sermonListTexts, sermonTexts } from '../../i18n';
import { fillTextPlaceholders, parseDateOnly, useI18n, useMinWidthMedia, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { localizeReference } from '../open/displayForm';
import type { SermonFacts } from './sermonFacts';
import { WindowedList } from './WindowedList';

const MOST_IN_GROUPS = 250;

interface RowActions {
  selected: ReadonlySet<string>;
  onToggle(id: string): void;
  onOpen(id: string): void;
  onDelete(id: string): void;
}

function SermonRow({
  facts,
  withMonth,
  selected,
  onToggle,
  onOpen,
  onDelete,
}: RowActions & { facts: SermonFacts; withMonth: boolean }) {
  const t = useTexts(sermonListTexts);
  const { sermonTypes, status, untitled } = useTexts(sermonTexts);
  const { locale } = useI18n();
  const { sermon, day, reference, type, categoryLabel, isDraft } = facts;
  const title = sermon.title || untitled;
  return (
    <li className="hv-entry">
      <input
        type="checkbox"
        aria-label={fillTextPlaceholders(t.select, { title })}
        checked={selected.has(sermon.id)}
        onChange={() => onToggle(sermon.id)}
      />
      <time dateTime={day || undefined}>
        <b>{day.slice(8) || '–'}</b>
        {withMonth
          ? day.slice(2, 7).replace('-', '.')
          : parseDateOnly(day)?.toLocaleDateString(locale, { weekday: 'short' })}
      </time>
      <button type="button" className="hv-entry__open" onClick={() => onOpen(sermon.id)}>
        <span className="hvi-row__title">{title}</span>
        <cite>{localizeReference(reference, locale)}</cite>
      </button>
      <span className="hv-entry__more">{type ? sermonTypes[type].name : sermonTypes.unclassified}</span>
      <span className="hv-entry__more" title={categoryLabel}>
        {categoryLabel}
      </span>
      <span className="hv-entry__state">
        {isDraft ? <span className="hvi-badge hvi-badge--warn">{status.draft}</span> : status.final}
      </span>
      <span className="hv-line">
        <Button variant="ghost" size="sm" icon aria-label={t.open} onClick={() => onOpen(sermon.id)}>
          <SquarePen size={16} aria-hidden />
        </Button>
        <Button variant="ghost" size="sm" icon aria-label={t.delete} onClick={() => onDelete(sermon.id)}>
          <Trash2 size={16} aria-hidden />
        </Button>
      </span>
    </li>
  );
}

/** The list keeps its order, so a month can have several groups. */
function monthGroups(rows: readonly SermonFacts[]) {
  const groups: { month: string; rows: SermonFacts[] }[] = [];
  for (const facts of rows) {
    const month = facts.day.slice(0, 7);
    if (groups.at(-1)?.month !== month) groups.push({ month, rows: [] });
    groups.at(-1)?.rows.push(facts);
  }
  return groups;
}

export function SermonRows({ rows, ...actions }: RowActions & { rows: readonly SermonFacts[] }) {
  const t = useTexts(sermonListTexts);
  const { locale } = useI18n();
  const rowHeight = useMinWidthMedia(600) ? 64 : 52;
  const isLong = rows.length > MOST_IN_GROUPS;
  const row = (facts: SermonFacts) => <SermonRow key={facts.sermon.id} facts={facts} withMonth={isLong} {...actions} />;
  if (isLong)
    return (
      <WindowedList items={rows} rowHeight={rowHeight}>
        {row}
      </WindowedList>
    );
  return monthGroups(rows).map(({ month, rows: inMonth }) => (
    <Fragment key={inMonth[0]?.sermon.id}>
      <h2 className="hv-month">
        <b>{(month && locale === 'ko' ? `${month.slice(0, 4)}년 ${Number(month.slice(5))}월` : month) || '–'}</b> ·{' '}
        {fillTextPlaceholders(inMonth.length === 1 ? t.one : t.count, { count: inMonth.length })}
      </h2>
      <ol>{inMonth.map(row)}</ol>
    </Fragment>
  ));
}
