import { ArrowRight, Download, Pencil, RotateCcw, Trash2 } from 'lucide-react';
import { createElement } from 'react';
import { libraryTexts } from '../../i18n';
import { classNames, fillTextPlaceholders, useTexts } from '../../platform';
import { IconButton, MenuButton, MenuItem } from '../../platform/ui';
import type { ItemAction } from '../records/libraryActions';
import type { LibraryItem } from '../records/libraryItems';
import { recordTitle } from '../records/recordSummary';
import type { LibraryList } from './listState';

export interface ItemProps {
  list: LibraryList;
  item: LibraryItem;
}

const ICONS = {
  restore: RotateCcw,
  open: ArrowRight,
  saveImage: Download,
  edit: Pencil,
  delete: Trash2,
  erase: Trash2,
};
const isRisk = (action: ItemAction) => action === 'delete' || action === 'erase';

/** Everything that can be done with an item. */
export function LibraryRowMenu({ list, item }: ItemProps) {
  const t = useTexts(libraryTexts);
  return (
    <MenuButton size="sm" name={fillTextPlaceholders(t.manage, { title: recordTitle(item) })}>
      {list.actionsOf(item).map((action) => (
        <MenuItem
          key={action}
          risk={isRisk(action)}
          icon={createElement(ICONS[action], { size: 16, 'aria-hidden': true })}
          onSelect={() => list.act(action, item)}
        >
          {t.actions[action]}
        </MenuItem>
      ))}
    </MenuButton>
  );
}

/** The same without opening a menu, where there is room. */
export function ItemButtons({ list, item }: ItemProps) {
  const { actions } = useTexts(libraryTexts);
  return list
    .actionsOf(item)
    .map((action) => (
      <IconButton
        key={action}
        icon={ICONS[action]}
        name={actions[action]}
        className={classNames(isRisk(action) && 'hv-risk')}
        onClick={() => list.act(action, item)}
      />
    ));
}

export function ItemTick({ list, item }: ItemProps) {
  const name = fillTextPlaceholders(useTexts(libraryTexts).select, { title: recordTitle(item) });
  return (
    <input
      type="checkbox"
      aria-label={name}
      checked={list.tickedIds.has(item.id)}
      onChange={() => list.toggleItemSelection(item)}
    />
  );
}
