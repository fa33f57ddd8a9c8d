import { useCatalogTranslation } from '../../platform';
import { Button } from '../../platform/ui';

interface HistorySelectionControlsProps {
  listed: readonly string[];
  /** Null outside the selection mode. */
  selected: readonly string[] | null;
  isTrash: boolean;
  isBusy: boolean;
  onSelect(ids: readonly string[] | null): void;
  onRestore(ids: readonly string[]): void;
  onDelete(ids: readonly string[]): void;
}

export function HistorySelectionControls({ listed, selected, isTrash, isBusy, ...on }: HistorySelectionControlsProps) {
  const { t } = useCatalogTranslation();
  const tool = { variant: 'ghost', size: 'sm', disabled: isBusy } as const;
  if (!selected)
    return (
      <Button {...tool} onClick={() => on.onSelect([])}>
        {t('library.select_mode')}
      </Button>
    );
  const hasAll = selected.length === listed.length;
  const action = { ...tool, disabled: isBusy || !selected.length };
  return (
    <>
      <Button {...tool} onClick={() => on.onSelect(null)}>
        {t('library.select_end')}
      </Button>
      <span className="hv-cap" role="status">
        {t('library.items_selected', { count: selected.length })}
      </span>
      <Button {...tool} onClick={() => on.onSelect(hasAll ? [] : listed)}>
        {t(hasAll ? 'library.deselect_all' : 'library.select_all')}
      </Button>
      {isTrash && (
        <Button {...action} onClick={() => on.onRestore(selected)}>
          {t('library.restore_selected')}
        </Button>
      )}
      <Button {...action} className="hv-risk" onClick={() => on.onDelete(selected)}>
        {t(isTrash ? 'library.permanent_delete_selected' : 'library.delete_selected')}
      </Button>
    </>
  );
}
