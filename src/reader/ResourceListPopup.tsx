import type { ReactNode } from 'react';
import { resourceListTexts } from '../i18n';
import { useTexts } from '../platform';
import { Button, Dialog } from '../platform/ui';

export interface ResourceListItem {
  id: string;
  title: string;
  badge?: string;
}

interface ResourceListPopupProps {
  title: string;
  items: readonly ResourceListItem[];
  selectedIds: readonly string[];
  /** The ticked ids in the order in which they were ticked. */
  onChange(ids: string[]): void;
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
  tabs,
  actions,
  children,
  onClose,
}: ResourceListPopupProps) {
  const t = useTexts(resourceListTexts);
  const hasAll = items.length > 0 && items.every(({ id }) => selectedIds.includes(id));
  return (
    <Dialog
      wide
      list
      {...{ title, tabs, actions, onClose }}
      headActions={
        !children && (
          <Button variant="ghost" size="sm" onClick={() => onChange(hasAll ? [] : items.map(({ id }) => id))}>
            {hasAll ? t.clearAll : t.selectAll}
          </Button>
        )
      }
    >
      {children ||
        items.map(({ id, title: name, badge }) => (
          <label key={id} className="hvi-row">
            <input
              type="checkbox"
              checked={selectedIds.includes(id)}
              onChange={({ target }) =>
                onChange(target.checked ? [...selectedIds, id] : selectedIds.filter((selected) => selected !== id))
              }
            />
            <span className="hvi-row__title">{name}</span>
            {badge && <span className="hvi-badge">{badge}</span>}
          </label>
        ))}
    </Dialog>
  );
}
