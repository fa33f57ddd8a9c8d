import type { ReactNode } from 'react';
import { resourceListTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';

export interface ResourceListItem {
  id: string;
  title: string;
  badge?: string;
  /** Listed, but not on this device. */
  isMissing?: boolean;
  /** What brings a missing one here, or a newer version of it. */
  action?: ReactNode;
}

interface ResourceListPopupProps {
  title: string;
  items: readonly ResourceListItem[];
  selectedIds: readonly string[];
  /** The ticked ids in the order in which they were ticked. */
  onChange(ids: string[]): void;
  /** Said while nothing is listed: what can be downloaded says so in its own row. */
  emptyText?: string;
  /** Where further ones are; it stands below the list. */
  more?: ReactNode;
  tabs?: ReactNode;
  actions?: ReactNode;
  /** Another tab's content in place of the list. */
  children?: ReactNode;
  onClose(): void;
}

/** A list to tick: what stands beside the passage, or the translations that it is shown in. Mount it to open it. */
export function ResourceListPopup({
  title,
  items,
  selectedIds,
  onChange,
  emptyText,
  more,
  tabs,
  actions,
  children,
  onClose,
}: ResourceListPopupProps) {
  const t = useTexts(resourceListTexts);
  const offered = items.filter(({ isMissing }) => !isMissing).map(({ id }) => id);
  const hasAll = offered.length > 0 && offered.every((id) => selectedIds.includes(id));
  return (
    <Dialog
      wide
      list
      {...{ title, tabs, actions, onClose }}
      headActions={
        !children &&
        offered.length > 0 && (
          <>
            <span className="hvi-hint hv-num" role="status">
              {selectedIds.length}/{offered.length}
            </span>
            <Button variant="ghost" size="sm" onClick={() => onChange(hasAll ? [] : offered)}>
              {hasAll ? t.clearAll : t.selectAll}
            </Button>
          </>
        )
      }
    >
      {!items.length && emptyText && <p className="hvi-row hv-muted">{emptyText}</p>}
      {children ||
        items.map(({ id, title: name, badge, isMissing, action }) => (
          <label key={id} className="hvi-row">
            <input
              type="checkbox"
              disabled={isMissing}
              checked={selectedIds.includes(id)}
              onChange={({ target }) =>
                onChange(target.checked ? [...selectedIds, id] : selectedIds.filter((selected) => selected !== id))
              }
            />
            <span className="hvi-row__title">{name}</span>
            {badge && <span className="hvi-badge">{badge}</span>}
            {action}
          </label>
        ))}
      {!children && more && <div className="hvi-row">{more}</div>}
    </Dialog>
  );
}
