import { GitCommitVertical, LayoutGrid, List } from 'lucide-react';
import { createElement, type ReactNode } from 'react';
import { libraryTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button, MenuButton, MenuItem, Switch } from '../../platform/ui';
import type { LibraryList } from './listState';

const VIEW_MODES = [
  ['timeline', GitCommitVertical],
  ['card', LayoutGrid],
  ['list', List],
] as const;

function TickedActions({ list }: { list: LibraryList }) {
  const t = useTexts(libraryTexts);
  const { ticked, isTrash } = list;
  const counted = (text: string) => fillTextPlaceholders(text, { count: ticked.length });
  return (
    <div className="hv-line hv-bulk hv-foot" role="group" aria-label={counted(t.selected)}>
      {isTrash && (
        <Button variant="ghost" size="sm" onClick={() => list.restore(ticked)}>
          {counted(t.bulkRestore)}
        </Button>
      )}
      <Button variant="ghost" size="sm" className="hv-risk" onClick={list.deleteSelectedItems}>
        {counted(isTrash ? t.bulkErase : t.bulkDelete)}
      </Button>
    </div>
  );
}

/** The one bar of the list: library or trash, what is ticked, the view, and the rest in a menu. */
export function LibraryToolbar({ list, menuItems }: { list: LibraryList; menuItems?: ReactNode }) {
  const t = useTexts(libraryTexts);
  const { scope, isTrash, items, shown, ticked } = list;
  const isNoneShown = shown.length === 0;
  const selectAll = !isNoneShown && ticked.length === shown.length ? t.deselectAll : t.selectAll;
  return (
    <div className="hv-line hv-shelf__bar">
      <div className="hvi-seg" role="group" aria-label={t.scopes.label}>
        {(['active', 'trash'] as const).map((each) => (
          <button key={each} type="button" aria-pressed={each === scope} onClick={() => list.filter({ scope: each })}>
            {t.scopes[each]}
          </button>
        ))}
      </div>
      {ticked.length > 0 ? (
        <TickedActions list={list} />
      ) : (
        isTrash &&
        items.length > 0 && (
          <Button variant="ghost" size="sm" className="hv-risk hv-wide" onClick={list.emptyLibraryTrash}>
            {t.trash.empty}
          </Button>
        )
      )}
      {!isNoneShown && (
        <Button variant="ghost" size="sm" className="hv-wide" onClick={list.toggleSelectAll}>
          {selectAll}
        </Button>
      )}
      <Switch
        iconsOnly
        label={t.viewModes.label}
        value={list.viewMode}
        options={VIEW_MODES.map(([value, icon]) => ({
          value,
          label: t.viewModes[value],
          icon: createElement(icon, { size: 16, 'aria-hidden': true }),
        }))}
        onChange={(viewMode) => list.set({ viewMode })}
      />
      <MenuButton size="sm" name={t.more}>
        {menuItems}
        <MenuItem disabled={isNoneShown} onSelect={list.toggleSelectAll}>
          {selectAll}
        </MenuItem>
        {isTrash && (
          <MenuItem disabled={isNoneShown} onSelect={() => list.restore(shown)}>
            {t.restoreAll}
          </MenuItem>
        )}
        <MenuItem risk disabled={isNoneShown} onSelect={list.deleteAllShownItems}>
          {isTrash ? t.eraseAll : t.deleteAll}
        </MenuItem>
        {isTrash && (
          <MenuItem risk disabled={!items.length} onSelect={list.emptyLibraryTrash}>
            {t.trash.empty}
          </MenuItem>
        )}
      </MenuButton>
    </div>
  );
}
