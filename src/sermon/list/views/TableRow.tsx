/*
 * Draws the table form of the sermon list: a head with the column names, and one row for each
 * sermon. Head and rows are separate elements that share class names for their columns, so a
 * column added, moved or renamed in one needs the same change in the other.
 */
import { FileText } from 'lucide-react';
import { memo } from 'react';
import { sermonListTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { OpenTitle, RowTools, SelectBox, type SermonRowProps, StatusBadge, useRowModel } from './rowParts';

/** Names the columns to the eye; each row names itself to screen readers. */
export function TableHead() {
  const { columns } = useTexts(sermonListTexts);
  return (
    <div className="hv-entry hv-entry--table hv-entry--head hv-wide" aria-hidden>
      <span className="hv-entry__open">{columns.title}</span>
      <span className="hv-entry__passage">{columns.passage}</span>
      <span className="hv-entry__more">{columns.category}</span>
      <span className="hv-entry__date">{columns.date}</span>
      <span className="hv-entry__state">{columns.status}</span>
      <span className="hv-line" />
    </div>
  );
}

export const TableRow = memo(function TableRow({ facts, isSelected, actions }: SermonRowProps) {
  const row = useRowModel(facts);
  // A press on the bare row opens the sermon, but one that lands in a button, an input, a label or
  // the tools is left to that control. Without this test a press on the title would bubble up and
  // call onOpen twice, and a press on the bin would open the sermon besides asking to delete it.
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: a wider place for the press on the title
    <li
      className="hv-entry hv-entry--table"
      onClick={({ target }) =>
        target instanceof Element && !target.closest('button, input, label, .hv-line') && actions.onOpen(row.id)
      }
    >
      <FileText className="hv-wide" size={16} aria-hidden />
      <OpenTitle {...{ row, actions }}>
        <small className="hv-narrow">{[row.reference, row.fullDay].filter(Boolean).join(' · ')}</small>
      </OpenTitle>
      <cite className="hv-entry__passage">{row.reference}</cite>
      <span className="hv-entry__more" title={row.category}>
        {row.category}
      </span>
      <time className="hv-entry__date" dateTime={row.day || undefined}>
        {row.fullDay}
      </time>
      <span className="hv-entry__state">
        <StatusBadge row={row} />
      </span>
      <RowTools {...{ row, actions }} />
      <SelectBox {...{ row, isSelected, actions }} />
    </li>
  );
});
