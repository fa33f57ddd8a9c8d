/*
 * Draws one sermon as a row whose small print gives the creation date, the type and, where there
 * is one, the category. It serves two places: onTimeline adds the timeline class and a line for
 * the topic, which is left out when the topic is empty. The small print sits inside the title
 * button, so a press on it opens the sermon too.
 */
import { memo } from 'react';
import { sermonListTexts } from '../../../i18n';
import { classNames, useTexts } from '../../../platform';
import { OpenTitle, RowTools, SelectBox, type SermonRowProps, StatusBadge, useRowModel } from './rowParts';

/** Tells when the sermon was made: on the timeline, and in the list of the classic chrome. */
export const StampedRow = memo(function StampedRow({
  facts,
  isSelected,
  actions,
  onTimeline,
}: SermonRowProps & { onTimeline: boolean }) {
  const t = useTexts(sermonListTexts);
  const row = useRowModel(facts);
  return (
    <li className={classNames('hv-entry hv-entry--stamped', onTimeline && 'hv-entry--timeline')}>
      <SelectBox {...{ row, isSelected, actions }} />
      <OpenTitle {...{ row, actions }}>
        <small>
          {row.created} · {row.type}
          {row.category && ` · ${row.category}`}
        </small>
        {onTimeline && row.topic && (
          <small>
            {t.topic}: {row.topic}
          </small>
        )}
      </OpenTitle>
      <span className="hv-entry__state">
        <StatusBadge row={row} />
      </span>
      <RowTools {...{ row, actions }} />
    </li>
  );
});
