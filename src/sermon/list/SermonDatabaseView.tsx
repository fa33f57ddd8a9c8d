import { CalendarDays, GitCommitVertical, LayoutGrid, Library, List, Tags, Trash2, Undo2 } from 'lucide-react';
import { lazy, type ReactNode, Suspense, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { sermonListTexts } from '../../i18n';
import {
  classNames,
  fillTextPlaceholders as fill,
  inBackground,
  isModernUi,
  onAppEvent,
  useHasRoom,
  useI18n,
  useTexts,
} from '../../platform';
import { Button, EmptyStateCard, FailureNote, MenuButton, MenuItem, Switch } from '../../platform/ui';
import { useSermonDbCollapsed } from '../../shell';
import { copySermonToDate } from '../calendar/copyToDate';
import { SermonCalendar } from '../calendar/SermonCalendar';
import { deleteOneSermon } from '../open/lifeCycle';
import { useWorkspace } from '../open/useOpenSermon';
import { ClassicFilterRow } from './ClassicFilterRow';
import { sermonFacetCounts } from './facets';
import { EMPTY_SERMON_FILTERS, hasActiveSermonFilters } from './filters';
import { changeListFilters, LIST_VIEWS, searchSermonList, setListFilters, useListSearch } from './listSearch';
import { showReadManuscripts, useKeptManuscripts, useManuscripts } from './manuscripts';
import { SermonDetailSearch, useDetailSearchOpen } from './SermonDetailSearch';
import { type SermonFacts, sermonFacts } from './sermonFacts';
import {
  bulkDeleteSelectedSermons,
  confirmEmptyTrash,
  loadSeries,
  loadSermonList,
  undoSermonDeletes,
  useSeries,
  useSermonLists,
} from './sermonList';
import { SermonViews, useIsTable } from './views/SermonViews';
import './list.css';

const SermonCategoryManager = lazy(async () => ({
  default: (await import('./SermonCategoryManager')).SermonCategoryManager,
}));

const VIEW_ICONS = { timeline: GitCommitVertical, card: LayoutGrid, list: List, calendar: CalendarDays };
/** Of the list with the search beside it, in rem. The columns of a table leave the titles nothing in less. */
const WIDTH_WITH_SEARCH = { list: 57, table: 64 };
const STATUS_TABS = ['all', 'draft', 'final'] as const;
type StatusTab = (typeof STATUS_TABS)[number];

interface SermonDatabaseViewProps {
  tabs: ReactNode;
  onOpen(id: string): void;
  onWrite(): void;
  onImport(): void;
  /** A new sermon on a day, taken from another one when its id is given. */
  onCreateOnDate(isoDate: string, sourceId?: string): void;
}

function useFoundSermons() {
  const workspace = useWorkspace();
  const { locale } = useI18n();
  const { sermons, categories } = useSermonLists((lists) => lists[workspace]);
  const { series } = useSeries();
  const search = useListSearch();
  useEffect(() => {
    void loadSermonList(workspace);
    inBackground('sermon series', loadSeries);
    return onAppEvent('halvenmoor:sermons-changed', () => void loadSermonList(workspace));
  }, [workspace]);
  const hasWords = Boolean(search.query.trim() || search.filters.text.trim());
  const isRead = useManuscripts(workspace, sermons, { isAwaited: hasWords });
  const manuscripts = useKeptManuscripts();
  // Each letter finds what has been read by then.
  useEffect(() => useListSearch.subscribe(showReadManuscripts), []);
  const all = useMemo(
    () => (sermons ?? []).map((sermon) => sermonFacts(sermon, categories, locale)),
    [sermons, categories, locale],
  );
  const found = useMemo(() => searchSermonList({ all, manuscripts }, search), [all, manuscripts, search]);
  // The rows come first: counting their facets takes as long again.
  const counted = useDeferredValue(all);
  const facets = useMemo(() => sermonFacetCounts(counted, series), [counted, series]);
  return { all, found, facets, isSearching: hasWords && !isRead };
}

/** What is ticked, of the rows shown: what a filter or tab hides is neither counted nor deleted. */
function useSelection(shown: readonly SermonFacts[]) {
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const shownIds = shown.map(({ sermon }) => sermon.id);
  const selected = shownIds.filter((id) => ticked.has(id));
  const isAllSelected = selected.length === shown.length;
  return {
    ticked,
    selected,
    isAllSelected,
    toggleAll: () => setTicked(new Set(isAllSelected ? [] : shownIds)),
    clear: () => setTicked(new Set()),
    setTicked,
  };
}

export function SermonDatabaseView({ tabs, onOpen, onWrite, onImport, onCreateOnDate }: SermonDatabaseViewProps) {
  const t = useTexts(sermonListTexts);
  const workspace = useWorkspace();
  const empty = workspace === 'analysis' ? t.emptyAnalysis : t.empty;
  const isModern = isModernUi();
  const shelf = useRef<HTMLDivElement>(null);
  const main = useRef<HTMLElement>(null);
  const { sermons, isLoadFailed } = useSermonLists((lists) => lists[workspace]);
  const { filters, view } = useListSearch();
  const { all, found, facets, isSearching } = useFoundSermons();
  const isTable = useIsTable(view);
  const hasRoomBeside = useHasRoom(shelf, WIDTH_WITH_SEARCH[isTable ? 'table' : 'list']);
  const [tab, setTab] = useState<StatusTab>('all');
  const shown = useMemo(
    () =>
      view === 'calendar'
        ? []
        : isTable && tab !== 'all'
          ? found.filter(({ isDraft }) => isDraft === (tab === 'draft'))
          : found,
    [found, isTable, tab, view],
  );
  const selection = useSelection(shown);
  const { setTicked } = selection;
  const actions = useMemo(
    () => ({
      onOpen,
      onDelete(id: string) {
        const { sermons } = useSermonLists.getState()[workspace];
        void deleteOneSermon(id, workspace, sermons?.find((sermon) => sermon.id === id) ?? {});
      },
      onToggle: (id: string) =>
        setTicked((ticked) => new Set(ticked.has(id) ? [...ticked].filter((other) => other !== id) : [...ticked, id])),
    }),
    [onOpen, workspace, setTicked],
  );
  const fold = useDetailSearchOpen(hasRoomBeside);
  const [isCollapsed] = useSermonDbCollapsed();
  const isBare = isModern && isCollapsed;
  const detailSearch = isModern && !isBare && all.length > 0 && (
    <SermonDetailSearch
      {...{ filters, facets, isSearching, fold }}
      onChange={changeListFilters}
      resultCount={found.length}
      totalCount={all.length}
    />
  );
  const isBeside = fold.isOpen && hasRoomBeside;

  return (
    <div ref={shelf} className="hv-shelf">
      <section ref={main} className="hv-shelf__main kv-scroll" aria-label={t.title}>
        <header className="hv-line hv-shelf__bar">
          {isBare ? <CollapsedSummary total={all.length} shown={found.length} /> : tabs}
          <BulkActions shown={shown} selection={selection} isBare={isBare} />
          {!isBare && (
            <div className="hv-line">
              <ViewSwitch />
              <ListMenu />
            </div>
          )}
        </header>
        {isLoadFailed && <FailureNote message={t.loadFailed} onRetry={() => loadSermonList(workspace)} />}
        {!isBeside && detailSearch}
        {!isModern && all.length > 0 && <ClassicFilterRow {...{ facets, isSearching }} />}
        {isTable && found.length > 0 && <StatusTabs {...{ tab, setTab, found }} />}
        {view === 'calendar' && sermons ? (
          <SermonCalendar
            all={sermons}
            sermons={found.map(({ sermon }) => sermon)}
            onOpenSermon={({ id }) => onOpen(id)}
            onCreateOnDate={(isoDate, sermon) => onCreateOnDate(isoDate, sermon?.id)}
            onCopyToDate={(isoDate, { id }) => {
              const sermon = sermons.find((each) => each.id === id);
              if (sermon) void copySermonToDate(sermon, isoDate, { workspace });
            }}
          />
        ) : (
          view !== 'calendar' &&
          shown.length > 0 && (
            <SermonViews frame={main} {...{ view, actions }} rows={shown} selected={selection.ticked} />
          )
        )}
        {!sermons && !isLoadFailed && (
          <p className="hvi-empty" role="status">
            <span className="hvi-spinner" />
            {t.loading}
          </p>
        )}
        {sermons?.length === 0 && view !== 'calendar' && (
          <EmptyStateCard
            icon={Library}
            title={empty.title}
            steps={empty.steps}
            action={{ label: empty.write, onClick: onWrite }}
            secondary={{ label: empty.import, onClick: onImport }}
          />
        )}
        {all.length > 0 && !shown.length && !isSearching && view !== 'calendar' && (
          <p className="hvi-empty" role="status">
            {found.length ? t.statusTabs.empty : t.noMatch}
          </p>
        )}
      </section>
      {isBeside && detailSearch}
    </div>
  );
}

function CollapsedSummary({ total, shown }: { total: number; shown: number }) {
  const t = useTexts(sermonListTexts);
  const { filters } = useListSearch();
  return (
    <p className="hv-line hv-list-summary" role="status">
      {fill(t.shownOf, { total, shown })}
      {hasActiveSermonFilters(filters) && (
        <>
          <span className="hvi-badge hvi-badge--chosen">{t.filtersOn}</span>
          <Button variant="ghost" size="sm" onClick={() => setListFilters(EMPTY_SERMON_FILTERS)}>
            {t.clear}
          </Button>
        </>
      )}
    </p>
  );
}

interface BulkActionsProps {
  shown: readonly SermonFacts[];
  selection: ReturnType<typeof useSelection>;
  isBare: boolean;
}

function BulkActions({ shown, selection, isBare }: BulkActionsProps) {
  const t = useTexts(sermonListTexts);
  const workspace = useWorkspace();
  const trashed = useSermonLists((lists) => lists[workspace].trashedSermonIds);
  const { selected, isAllSelected, toggleAll, clear } = selection;
  if (shown.length + trashed.length === 0) return null;
  return (
    <div className="hv-line hv-bulk hv-foot">
      {trashed.length > 0 && (
        <Button variant="ghost" size="sm" onClick={() => undoSermonDeletes(workspace)}>
          <Undo2 size={15} aria-hidden />
          {fill(t.undo, { count: trashed.length })}
        </Button>
      )}
      {isBare && selected.length > 0 && <span>{fill(t.selected, { count: selected.length })}</span>}
      {selected.length > 0 && (
        <Button
          variant="ghost"
          size="sm"
          className="hv-risk"
          onClick={async () => (await bulkDeleteSelectedSermons(workspace, selected)) && clear()}
        >
          <Trash2 size={15} aria-hidden />
          {fill(t.deleteSelected, { count: selected.length })}
        </Button>
      )}
      {shown.length > 0 && (!isBare || selected.length > 0) && (
        <Button variant="ghost" size="sm" onClick={isBare ? clear : toggleAll}>
          {isAllSelected || isBare ? t.deselectAll : t.selectAll}
        </Button>
      )}
    </div>
  );
}

function ViewSwitch() {
  const t = useTexts(sermonListTexts);
  const view = useListSearch((search) => search.view);
  return (
    <Switch
      iconsOnly
      label={t.viewName}
      value={view}
      options={LIST_VIEWS.map((value) => {
        const Icon = VIEW_ICONS[value];
        return { value, label: t.views[value], icon: <Icon size={16} aria-hidden /> };
      })}
      onChange={(chosen) => useListSearch.setState({ view: chosen })}
    />
  );
}

function ListMenu() {
  const t = useTexts(sermonListTexts);
  const workspace = useWorkspace();
  const trashed = useSermonLists((lists) => lists[workspace].trashedSermonIds);
  const [opened, setOpened] = useState(false);
  return (
    <>
      <MenuButton name={t.more}>
        <MenuItem icon={<Tags size={16} aria-hidden />} onSelect={() => setOpened(true)}>
          {t.categories.manage}
        </MenuItem>
        {trashed.length > 0 && (
          <MenuItem risk icon={<Trash2 size={16} aria-hidden />} onSelect={() => confirmEmptyTrash(workspace)}>
            {t.emptyTrash}
          </MenuItem>
        )}
      </MenuButton>
      {opened && (
        <Suspense>
          <SermonCategoryManager onClose={() => setOpened(false)} />
        </Suspense>
      )}
    </>
  );
}

interface StatusTabsProps {
  tab: StatusTab;
  setTab(tab: StatusTab): void;
  found: readonly SermonFacts[];
}

function StatusTabs({ tab, setTab, found }: StatusTabsProps) {
  const { statusTabs: t } = useTexts(sermonListTexts);
  const drafts = found.filter(({ isDraft }) => isDraft).length;
  const counts = { all: found.length, draft: drafts, final: found.length - drafts };
  return (
    <div className="hvi-seg hv-status-tabs" role="tablist" aria-label={t.name}>
      {STATUS_TABS.map((id) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={tab === id}
          className={classNames(tab === id && 'is-active')}
          onClick={() => setTab(id)}
        >
          {t[id]} <span className="hv-cap">{counts[id]}</span>
        </button>
      ))}
    </div>
  );
}
