/*
 * Splits the current page of a list by the month in which its items were created, and gives each
 * row its day as the lead. Month and day both come from `created_at`, read anew for each. Only
 * `pageItems` is used, so a month that runs over a page break is headed on both pages.
 */
import { parseDateValue, useI18n } from '../../platform';
import type { LibraryItem } from '../records/libraryItems';
import type { LibraryList } from './listState';
import { RecordRow } from './RecordTable';

/** The rows under their months, each with its day. */
export function RecordTimeline({ list }: { list: LibraryList }) {
  const { locale } = useI18n();
  const written = ({ created_at }: LibraryItem, parts: Intl.DateTimeFormatOptions) =>
    parseDateValue(created_at)?.toLocaleDateString(locale, parts) ?? '–';
  const monthOf = (item: LibraryItem) => written(item, { year: 'numeric', month: 'long' });
  const dayOf = (item: LibraryItem) => (
    <time dateTime={item.created_at}>
      <b>{parseDateValue(item.created_at)?.getDate()}</b>
      {written(item, { weekday: 'short' })}
    </time>
  );
  // The Set keeps the order of first sight, so the months follow the page. Items whose date can't
  // be read share the group '–'.
  return [...new Set(list.pageItems.map(monthOf))].map((month) => (
    <section key={month}>
      <h2 className="hv-month">
        <b>{month}</b>
      </h2>
      <ul>
        {list.pageItems
          .filter((item) => monthOf(item) === month)
          .map((item) => (
            <RecordRow key={item.id} {...{ list, item }} lead={dayOf(item)} />
          ))}
      </ul>
    </section>
  ));
}
