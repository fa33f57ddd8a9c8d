import { Star } from 'lucide-react';
import { useState } from 'react';
import { saveLibraryImage } from '../../ai';
import { libraryTexts } from '../../i18n';
import { fillTextPlaceholders, formatDateTime, useI18n, useTexts } from '../../platform';
import { EnlargeableImage } from '../detail/FullViewImage';
import { LibraryImage } from '../LibraryImage';
import { RecordTypeIcon } from '../RecordTypeIcon';
import { isImageGroup, type LibraryItem } from '../records/libraryItems';
import { formatTimeAgo, isFavoriteRecord, recordTitle, summarizeRecordForRow } from '../records/recordSummary';
import { recordTypeKey, recordTypeLabel } from '../records/recordTypes';
import { ItemButtons, type ItemProps, ItemTick } from './LibraryRowMenu';

/** A word may be looked up twice in an hour, so an entry tells its time. */
export const timeOfItem = ({ type, created_at }: LibraryItem, locale: string): string =>
  type === 'dictionary' ? formatDateTime(created_at, locale) : formatTimeAgo(created_at, locale);

const MOST_PICTURES = 4;

export function RecordCard({ list, item, showsPicture = true }: ItemProps & { showsPicture?: boolean }) {
  const t = useTexts(libraryTexts);
  const { locale } = useI18n();
  const [unreadable, setUnreadable] = useState('');
  const title = recordTitle(item);
  const { preview, question, chips, thumbnail } = summarizeRecordForRow(item, locale === 'ko');
  const pictures = isImageGroup(item) ? item.visual_images : [];
  return (
    <li className="record-card">
      <div className="hv-line record-card__head">
        <ItemTick {...{ list, item }} />
        <RecordTypeIcon of={recordTypeKey(item.type)} />
        <span className="truncate">{recordTypeLabel(item.type)}</span>
        {isFavoriteRecord(item) && <Star size={14} fill="currentColor" role="img" aria-label={t.favorite} />}
        <time className="hv-end truncate" title={formatDateTime(item.created_at, locale)}>
          {timeOfItem(item, locale)}
        </time>
      </div>
      {showsPicture && pictures.length > 0 && (
        <div className="record-card__pictures">
          {pictures.slice(0, MOST_PICTURES).map((src, at) => (
            <EnlargeableImage
              key={src}
              src={src}
              title={title}
              alt={`${title} ${at + 1}`}
              isGenerated
              onSave={() => saveLibraryImage(src, title)}
            />
          ))}
        </div>
      )}
      {showsPicture && thumbnail && thumbnail !== unreadable && (
        <LibraryImage
          className="record-card__picture"
          src={thumbnail}
          alt={fillTextPlaceholders(t.image.saved, { title })}
          loading="lazy"
          onError={() => setUnreadable(thumbnail)}
        />
      )}
      <button type="button" className="record-card__open" title={title} onClick={() => list.openRow(item)}>
        <b>{title}</b>
        {question && <span>Q. {question}</span>}
        {preview && <span>{preview}</span>}
      </button>
      <div className="hv-line record-card__foot">
        <span className="me-auto truncate">
          {pictures.length ? fillTextPlaceholders(t.image.count, { count: pictures.length }) : chips.join(' · ')}
        </span>
        <ItemButtons {...{ list, item }} />
      </div>
    </li>
  );
}
