/*
 * Draws a list of saved records with its search, filters, toolbar, pager and detail dialog, either
 * in full or compact. One call of `useLibraryList` holds the state, and its result goes down to
 * the parts as `list`. They read what to draw from it, and changes go back through its `set` and
 * `filter`. `Items` chooses the view or the notice for an empty list, and the dialog appears
 * whenever `list.opened` is set.
 */
import './library.css';
import { ChevronLeft, ChevronRight, FolderOpen, Search, Trash2 } from 'lucide-react';
import { type CSSProperties, lazy, type ReactNode, Suspense, useEffect, useRef } from 'react';
import { libraryTexts } from '../../i18n';
import { fillTextPlaceholders, inBackground, useTexts } from '../../platform';
import { EmptyStateCard, FailureNote, IconButton, SectionHead } from '../../platform/ui';
import { requestGuideNavigation } from '../../shell';
import { CompactRecordList } from './CompactRecordList';
import { LibraryToolbar } from './LibraryToolbar';
import { type LibraryList, type ListOptions, useLibraryList } from './listState';
import { RecordCard } from './RecordCard';
import { RecordTable } from './RecordTable';
import { RecordTimeline } from './RecordTimeline';
import { TypeFilter } from './TypeFilter';

/**
 * A function of its own, so that the effect below can fetch the same module before the dialog is
 * first drawn. A repeated import doesn't load it twice.
 */
const loadDialog = () => import('../detail/RecordDialog');
const RecordDialog = lazy(loadDialog);

/**
 * Three cases, and their order matters: items exist but the search or a filter hides them, the
 * trash is empty, or the library has nothing yet. Only the full library adds a button for the
 * first step.
 */
function NothingShown({ list: { items, isTrash, compact } }: { list: LibraryList }) {
  const { empty } = useTexts(libraryTexts);
  if (items.length) return <EmptyStateCard compact icon={Search} title={empty.title} body={empty.subtitle} />;
  if (isTrash) return <EmptyStateCard compact icon={Trash2} title={empty.trash} />;
  const action = compact ? undefined : { label: empty.firstAction, onClick: () => requestGuideNavigation('bible') };
  return <EmptyStateCard {...{ compact, action }} icon={FolderOpen} title={empty.first} body={empty.firstStep} />;
}

function Items({ list }: { list: LibraryList }) {
  // Without a finished load an empty notice would claim too much. After a failed first load, the
  // failure note stands here alone.
  if (!list.isLoaded) return null;
  if (!list.shown.length) return <NothingShown list={list} />;
  // Asked before the view modes, so a compact list has one form whatever `viewMode` says.
  if (list.compact) return <CompactRecordList list={list} />;
  if (list.viewMode === 'list') return <RecordTable list={list} />;
  if (list.viewMode === 'timeline') return <RecordTimeline list={list} />;
  // Cards are what remains. The slider's size reaches the stylesheet as `--card`, for example
  // '220px'.
  return (
    <ul className="record-cards" style={{ '--card': `${list.thumbnailSize}px` } as CSSProperties}>
      {list.pageItems.map((item) => (
        <RecordCard key={item.id} {...{ list, item }} />
      ))}
    </ul>
  );
}

/**
 * `count` is the number of items over all pages, not on this one. In the full library 30 items
 * make two pages and the text counts 30; with 24 or fewer there is one page and no pager.
 */
function Pager({ list: { page, pageCount, shown }, onTurn }: { list: LibraryList; onTurn(page: number): void }) {
  const { pager } = useTexts(libraryTexts);
  if (pageCount < 2) return null;
  return (
    <nav className="hv-line library__pager" aria-label={pager.label}>
      <IconButton
        icon={ChevronLeft}
        name={pager.previous}
        className="hvi-flip"
        disabled={page === 1}
        onClick={() => onTurn(page - 1)}
      />
      <span role="status">{fillTextPlaceholders(pager.status, { page, pages: pageCount, count: shown.length })}</span>
      <IconButton
        icon={ChevronRight}
        name={pager.next}
        className="hvi-flip"
        disabled={page === pageCount}
        onClick={() => onTurn(page + 1)}
      />
    </nav>
  );
}

interface ResourceLibraryProps extends ListOptions {
  /** Heads the compact list. */
  customTitle?: string;
  /** What the screen adds to the list's menu. */
  menuItems?: ReactNode;
}

/** The saved records and pictures: as the library, or `compact` as the history of another screen. */
export function ResourceLibrary({ customTitle, menuItems, ...options }: ResourceLibraryProps) {
  const t = useTexts(libraryTexts);
  // The hook loads again when `filterTypes` is another array, even with the same types in it. A
  // caller should therefore pass a constant, not an array written inline.
  const list = useLibraryList(options);
  const { compact, isLoaded, opened, thumbnailSize } = list;
  const bar = useRef<HTMLDivElement>(null);
  // Fetches the dialog's code once the rows are there, so that the first opening needn't wait for
  // it.
  useEffect(() => inBackground('record dialog', () => isLoaded && loadDialog()), [isLoaded]);
  const title = customTitle ?? t.title;
  return (
    <section
      className={compact ? 'library library--compact' : 'library hv-shelf'}
      aria-label={title}
      aria-busy={!isLoaded && !list.failure}
    >
      <div className="library__filters">
        {compact && <SectionHead title={title} guide={isLoaded ? `${list.shown.length}` : undefined} />}
        <label className="hvi-search">
          <Search size={16} aria-hidden />
          <input
            type="search"
            aria-label={t.searchPlaceholder}
            placeholder={t.searchPlaceholder}
            value={list.searchText}
            onChange={(event) => list.filter({ searchText: event.target.value })}
          />
        </label>
        {!options.filterTypes && list.items.length > 0 && <TypeFilter list={list} />}
        {!compact && list.viewMode === 'card' && (
          <label className="library__size hv-wide">
            {t.thumbnailSize} {thumbnailSize}px
            <input
              type="range"
              min={180}
              max={420}
              step={10}
              value={thumbnailSize}
              onChange={(event) => list.set({ thumbnailSize: event.target.valueAsNumber })}
            />
          </label>
        )}
      </div>
      <div className={compact ? undefined : 'hv-shelf__main'}>
        <div ref={bar}>
          <LibraryToolbar {...{ list, menuItems }} />
        </div>
        {list.failure && <FailureNote message={`${t.errors.loadFailed} ${list.failure}`} onRetry={list.reload} />}
        <Items list={list} />
        <Pager
          list={list}
          onTurn={(page) => {
            // Through `set` and not `filter`, which would go back to page 1 and clear the ticks.
            list.set({ page });
            // 'nearest' doesn't move the view while the toolbar is wholly in sight. After a turn
            // at the foot of a long page it brings the toolbar back.
            bar.current?.scrollIntoView({ block: 'nearest' });
          }}
        />
      </div>
      <Suspense>{opened && <RecordDialog list={list} item={opened.item} startsEditing={opened.editing} />}</Suspense>
    </section>
  );
}
