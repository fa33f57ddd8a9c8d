/*
 * Holds the pieces that the row and card views are put together from, and the props they share. A
 * view calls useRowModel once and passes the resulting row to each part. The parts keep no state:
 * they report a press through RowActions with the sermon's id, and the owner of the list answers
 * with new props.
 */
import { SquarePen, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { sermonListTexts } from '../../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';
import type { SermonFacts } from '../sermonFacts';
import { type RowModel, rowModel } from './rowModel';

export interface RowActions {
  onToggle(id: string): void;
  onOpen(id: string): void;
  onDelete(id: string): void;
}

/**
 * The selection comes as a plain boolean for this one sermon. With stable facts and actions, a
 * tick therefore redraws just the memoized row it concerns and not the whole list.
 */
export interface SermonRowProps {
  facts: SermonFacts;
  isSelected: boolean;
  actions: RowActions;
}

export const useRowModel = (facts: SermonFacts): RowModel => rowModel(facts, useI18n().locale);

interface PartProps {
  row: RowModel;
  actions: RowActions;
}

/**
 * The box is controlled: it shows a tick only once onToggle has led to a new isSelected.
 */
export function SelectBox({ row, isSelected, actions }: PartProps & { isSelected: boolean }) {
  const t = useTexts(sermonListTexts);
  return (
    <input
      type="checkbox"
      aria-label={fillTextPlaceholders(t.select, { title: row.title })}
      checked={isSelected}
      onChange={() => actions.onToggle(row.id)}
    />
  );
}

export const OpenTitle = ({ row, actions, children }: PartProps & { children?: ReactNode }) => (
  <button type="button" className="hv-entry__open" onClick={() => actions.onOpen(row.id)}>
    <span className="hvi-row__title">{row.title}</span>
    {children}
  </button>
);

export const StatusBadge = ({ row: { isDraft, status } }: { row: RowModel }) =>
  isDraft ? <span className="hvi-badge hvi-badge--warn">{status}</span> : status;

/**
 * withName turns the open button from a bare icon into one with a short text; the delete button
 * stays an icon.
 */
export function RowTools({ row, actions, withName }: PartProps & { withName?: boolean }) {
  const t = useTexts(sermonListTexts);
  return (
    <span className="hv-line">
      <Button variant="ghost" size="sm" icon={!withName} aria-label={t.open} onClick={() => actions.onOpen(row.id)}>
        <SquarePen size={16} aria-hidden />
        {withName && t.openShort}
      </Button>
      <Button variant="ghost" size="sm" icon aria-label={t.delete} onClick={() => actions.onDelete(row.id)}>
        <Trash2 size={16} aria-hidden />
      </Button>
    </span>
  );
}
