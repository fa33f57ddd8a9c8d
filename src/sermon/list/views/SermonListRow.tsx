/*
 * Draws one sermon as a row of the modern list, with its day, title, reference, type, category and
 * state.
 */
import { memo } from 'react';
import { OpenTitle, RowTools, SelectBox, type SermonRowProps, StatusBadge, useRowModel } from './rowParts';

/** `withMonth`: there are no months above the rows. */
export const SermonListRow = memo(function ListRow({
  facts,
  isSelected,
  actions,
  withMonth,
}: SermonRowProps & { withMonth: boolean }) {
  // With withMonth the day 2026-03-08 gives "08" and then "26.03", cut from the year's third digit
  // to the month. Without a day the cut is empty and fullDay supplies a dash. Under month headings
  // the weekday stands there instead.
  const row = useRowModel(facts);
  return (
    <li className="hv-entry">
      <SelectBox {...{ row, isSelected, actions }} />
      <time dateTime={row.day || undefined}>
        <b>{row.dayNumber}</b>
        {withMonth ? row.day.slice(2, 7).replace('-', '.') || row.fullDay : row.weekday}
      </time>
      <span className="hv-entry__columns">
        <OpenTitle {...{ row, actions }}>
          <cite>{row.reference}</cite>
        </OpenTitle>
        <span className="hv-entry__more">{row.type}</span>
        <span className="hv-entry__more" title={row.category}>
          {row.category}
        </span>
      </span>
      <span className="hv-entry__state">
        <StatusBadge row={row} />
      </span>
      <RowTools {...{ row, actions }} />
    </li>
  );
});
