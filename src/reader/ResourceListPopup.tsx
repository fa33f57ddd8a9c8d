import type { ReactNode } from 'react';
import { useState } from 'react';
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
  /** Colours the ticks: indigo translations, violet commentaries, amber dictionaries, teal encyclopedias. */
  accent?: 'indigo' | 'violet' | 'amber' | 'teal';
  /** Names how many are ticked. With it the ticks count when "Done" is pressed; without it each counts at once. */
  confirm?(count: number): string;
  tabs?: ReactNode;
  onClose(): void;
}

/** A list to tick: what stands beside the passage, or the translations that it is shown in. Mount it to open it. */
export function ResourceListPopup({
  title,
  items,
  selectedIds,
  onChange,
  accent = 'indigo',
  confirm,
  tabs,
  onClose,
}: ResourceListPopupProps) {
  const t = useTexts(resourceListTexts);
  const [pending, setPending] = useState(selectedIds);
  const chosen = confirm ? pending : selectedIds;
  const change = confirm ? setPending : onChange;
  const hasAll = items.length > 0 && items.every(({ id }) => chosen.includes(id));
  return (
    <Dialog
      wide
      list
      title={title}
      className={`hv-resources hv-resources--${accent}`}
      tabs={tabs}
      onClose={onClose}
      headActions={
        <Button variant="ghost" size="sm" onClick={() => change(hasAll ? [] : items.map(({ id }) => id))}>
          {hasAll ? t.clearAll : t.selectAll}
        </Button>
      }
      actions={
        confirm && (
          <>
            <span>{confirm(chosen.length)}</span>
            <Button
              onClick={() => {
                onChange([...chosen]);
                onClose();
              }}
            >
              {t.done}
            </Button>
          </>
        )
      }
    >
      {items.map(({ id, title: name, badge }) => (
        <label key={id} className="hvi-row">
          <input
            type="checkbox"
            checked={chosen.includes(id)}
            onChange={({ target }) =>
              change(target.checked ? [...chosen, id] : chosen.filter((chosenId) => chosenId !== id))
            }
          />
          <span className="hvi-row__title">{name}</span>
          {badge && <span className="hvi-badge">{badge}</span>}
        </label>
      ))}
    </Dialog>
  );
}
