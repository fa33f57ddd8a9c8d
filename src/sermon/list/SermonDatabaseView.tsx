import { Database, Library, Tags, Trash2, Undo2 } from 'lucide-react';
import { type ReactNode, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { dbInfoTexts, sermonListTexts } from '../../i18n';
import { fillTextPlaceholders, onAppEvent, useI18n, useTexts } from '../../platform';
import { Button, EmptyStateCard, MenuButton, MenuItem } from '../../platform/ui';
import { StorageInventoryModal } from '../../settings/ui';
import { deleteOneSermon } from '../open/lifeCycle';
import { useWorkspace } from '../open/useOpenSermon';
import { filterSermonList } from './filters';
import { ListSearchBar } from './ListSearchBar';
import { matchesSearch, useListSearch, useStoreHits } from './listSearch';
import { SermonCategoryManager } from './SermonCategoryManager';
import { SermonRows } from './SermonRows';
import { sermonFacts } from './sermonFacts';
import {
  bulkDeleteSelectedSermons,
  confirmEmptyTrash,
  loadSermonList,
  undoSermonDeletes,
  useSermonLists,
} from './sermonList';
import './list.css';

interface SermonDatabaseViewProps {
  tabs: ReactNode;
  onOpen(id: string): void;
  onWrite(): void;
  onImport(): void;
}

function useShownSermons() {
  const workspace = useWorkspace();
  const { locale } = useI18n();
  const { sermons, categories } = useSermonLists((lists) => lists[workspace]);
  const search = useDeferredValue(useListSearch());
  const asksStore = workspace === 'management';
  const inQuery = useStoreHits(asksStore ? search.query : '', search.field);
  const inFilter = useStoreHits(asksStore ? search.filters.text : '', 'all');
  useEffect(() => {
    void loadSermonList(workspace);
    return onAppEvent('halvenmoor:sermons-changed', () => void loadSermonList(workspace));
  }, [workspace]);
  const all = useMemo(
    () => (sermons ?? []).map((sermon) => sermonFacts(sermon, categories, locale)),
    [sermons, categories, locale],
  );
  const shown = useMemo(
    () =>
      filterSermonList(all, search.filters, inFilter.textHit).filter((facts) =>
        matchesSearch(facts, search, inQuery.textHit),
      ),
    [all, search, inQuery.textHit, inFilter.textHit],
  );
  return { all, shown, isSearching: inQuery.isSearching || inFilter.isSearching };
}

export function SermonDatabaseView({ tabs, onOpen, onWrite, onImport }: SermonDatabaseViewProps) {
  const t = useTexts(sermonListTexts);
  const workspace = useWorkspace();
  const { sermons, trashedSermonIds, isLoadFailed } = useSermonLists((lists) => lists[workspace]);
  const { all, shown, isSearching } = useShownSermons();
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const [managesCategories, setManagesCategories] = useState(false);
  const [showsStorage, setShowsStorage] = useState(false);
  const { headerButton: storageInfo } = useTexts(dbInfoTexts);
  // What a filter hides is neither counted nor deleted.
  const shownIds = shown.map(({ sermon }) => sermon.id);
  const selected = shownIds.filter((id) => ticked.has(id));
  const isAllSelected = selected.length === shown.length;
  const counted = (text: string, { length }: readonly unknown[]) => fillTextPlaceholders(text, { count: length });

  return (
    <div className="hv-shelf">
      <section className="hv-shelf__main kv-scroll" aria-label={t.title}>
        <header className="hv-line hv-shelf__bar">
          {tabs}
          {shown.length < all.length && (
            <span className="hv-cap hv-wide" role="status">
              {fillTextPlaceholders(t.shownOf, { total: all.length, shown: shown.length })}
            </span>
          )}
          {shown.length + trashedSermonIds.length > 0 && (
            <div className="hv-line hv-bulk">
              {trashedSermonIds.length > 0 && (
                <Button variant="ghost" size="sm" onClick={() => undoSermonDeletes(workspace)}>
                  <Undo2 size={15} aria-hidden />
                  {counted(t.undo, trashedSermonIds)}
                </Button>
              )}
              {selected.length > 0 && (
                <Button
                  variant="ghost"
                  size="sm"
                  className="hv-risk"
                  onClick={async () => (await bulkDeleteSelectedSermons(workspace, selected)) && setTicked(new Set())}
                >
                  <Trash2 size={15} aria-hidden />
                  {counted(t.deleteSelected, selected)}
                </Button>
              )}
              {shown.length > 0 && (
                <Button variant="ghost" size="sm" onClick={() => setTicked(new Set(isAllSelected ? [] : shownIds))}>
                  {isAllSelected ? t.deselectAll : t.selectAll}
                </Button>
              )}
            </div>
          )}
          <MenuButton name={t.more}>
            <MenuItem icon={<Tags size={16} aria-hidden />} onSelect={() => setManagesCategories(true)}>
              {t.categories.manage}
            </MenuItem>
            <MenuItem icon={<Database size={16} aria-hidden />} onSelect={() => setShowsStorage(true)}>
              {storageInfo}
            </MenuItem>
            {trashedSermonIds.length > 0 && (
              <MenuItem risk icon={<Trash2 size={16} aria-hidden />} onSelect={() => confirmEmptyTrash(workspace)}>
                {t.emptyTrash}
              </MenuItem>
            )}
          </MenuButton>
        </header>
        {isLoadFailed && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {t.loadFailed}
            <Button variant="secondary" size="sm" className="hv-end" onClick={() => loadSermonList(workspace)}>
              {t.retry}
            </Button>
          </p>
        )}
        {all.length > 0 && <ListSearchBar all={all} isSearching={isSearching} />}
        <SermonRows
          rows={shown}
          selected={ticked}
          onOpen={onOpen}
          onDelete={(id) => deleteOneSermon(id, workspace)}
          onToggle={(id) =>
            setTicked(new Set(ticked.has(id) ? selected.filter((other) => other !== id) : [...selected, id]))
          }
        />
        {!sermons && !isLoadFailed && (
          <p className="hvi-empty" role="status">
            <span className="hvi-spinner" />
            {t.loading}
          </p>
        )}
        {sermons?.length === 0 && (
          <EmptyStateCard
            icon={Library}
            title={t.empty.title}
            steps={t.empty.steps}
            action={{ label: t.empty.write, onClick: onWrite }}
            secondary={{ label: t.empty.import, onClick: onImport }}
          />
        )}
        {all.length > 0 && !shown.length && !isSearching && (
          <p className="hvi-empty" role="status">
            {t.noMatch}
          </p>
        )}
      </section>
      <StorageInventoryModal isOpen={showsStorage} onClose={() => setShowsStorage(false)} />
      {managesCategories && <SermonCategoryManager onClose={() => setManagesCategories(false)} />}
    </div>
  );
}
