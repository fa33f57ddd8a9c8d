import { libraryTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import type { LibraryItem } from '../records/libraryItems';
import { isFavoriteRecord, summarizeRecordForRow } from '../records/recordSummary';
import { recordTypeLabel } from '../records/recordTypes';
import type { LibraryList } from './listState';
import { RecordCard, timeOfItem } from './RecordCard';
import { RecordRow } from './RecordTable';

/** The page of a list inside another screen. */
export function CompactRecordList({ list }: { list: LibraryList }) {
  const { favorite } = useTexts(libraryTexts);
  const { locale } = useI18n();
  const { viewMode, pageItems } = list;
  if (viewMode !== 'list')
    return (
      <ul className={viewMode === 'card' ? 'record-cards' : 'record-cards record-cards--column'}>
        {pageItems.map((item) => (
          <RecordCard key={item.id} {...{ list, item }} showsPicture={viewMode === 'card'} />
        ))}
      </ul>
    );
  const factsOf = (item: LibraryItem) =>
    [
      recordTypeLabel(item.type),
      timeOfItem(item, locale),
      summarizeRecordForRow(item, locale === 'ko').chips[0],
      isFavoriteRecord(item) && favorite,
    ]
      .filter(Boolean)
      .join(' · ');
  return (
    <ul>
      {pageItems.map((item) => (
        <RecordRow key={item.id} {...{ list, item }} sub={factsOf(item)} />
      ))}
    </ul>
  );
}
