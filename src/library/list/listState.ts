/*
 * Keeps the state of one list of records and pictures, and derives from it what is shown. The
 * items of a scope are loaded, narrowed by favourites, search and kind, and cut into pages. Ticks
 * and the opened item are matched by id against the current items on each render, so they survive
 * a new load. Actions change the stores, drop what has gone from the ticks and the dialog, and
 * load again.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { saveLibraryImage } from '../../ai';
import { libraryTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, inBackground, onAppEvent, pickTexts, textOf } from '../../platform';
import {
  actionsOfItem,
  eraseItems,
  type ItemAction,
  openInWorkspace,
  restoreItems,
  type SelectRecord,
  trashItems,
} from '../records/libraryActions';
import { isImageGroup, type LibraryItem, type LibraryScope, loadLibraryItems } from '../records/libraryItems';
import { prepareSearch, searchItems } from '../records/recordSearch';
import { isFavoriteRecord } from '../records/recordSummary';
import { RECORD_TYPE_KEYS, type RecordTypeKey, recordTypeKey, WORKSPACE_RECORD_TYPES } from '../records/recordTypes';

export interface ListOptions {
  /** Only records of these stored types are listed, and only they leave the trash when it is emptied. */
  filterTypes?: readonly string[];
  /** The list inside another screen. */
  compact?: boolean;
  /** False while the screen is hidden: it loads when it is shown again. */
  active?: boolean;
  /**
   * Without it no item offers 'open', and a row in a compact list opens the dialog instead.
   */
  onSelectRecord?: SelectRecord;
}

/**
 * `items` is null until a load of this scope has succeeded, which is not the same as an empty
 * list. After a later failure the old rows stand beside the message.
 */
interface Loaded {
  scope: LibraryScope;
  items: readonly LibraryItem[] | null;
  failure: string;
}

/**
 * One shared array, so that `useMemo` doesn't see new items on each render before the load is
 * done.
 */
const NO_ITEMS: readonly LibraryItem[] = [];

/** An item that hasn't changed stays the object that it was. */
function keepUnchanged(items: readonly LibraryItem[], before: readonly LibraryItem[]): LibraryItem[] {
  // Fields of both versions are compared, so one that was dropped counts as a change. The test is
  // `===`: an array built anew makes the item a changed one.
  const known = new Map(before.map((item) => [item.id, item]));
  return items.map((item) => {
    const old = known.get(item.id);
    return old && Object.keys({ ...old, ...item }).every((field) => old[field] === item[field]) ? old : item;
  });
}

/** Follows the two stores. Only the newest load counts, and the rows stay until it has come. */
function useLibraryItems(scope: LibraryScope, { filterTypes, active = true }: ListOptions) {
  const [loaded, setLoaded] = useState<Loaded>();
  const [attempt, setAttempt] = useState(0);
  const reload = useCallback(() => setAttempt((count) => count + 1), []);
  useEffect(() => onAppEvent('halvenmoor-research-records-changed', reload), [reload]);
  useEffect(() => onAppEvent('halvenmoor-generated-images-changed', reload), [reload]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt is a load.
  useEffect(() => {
    // A hidden list keeps its rows. Events still raise `attempt`, and since `active` is a
    // dependency, a single load follows when it is shown.
    if (!active) return;
    // Each run has its own flag, which the cleanup below lowers when the scope, the types or the
    // attempt change. A late answer then finds it false and is dropped.
    let isNewest = true;
    const itemsOf = (before?: Loaded) => (before?.scope === scope ? before.items : null);
    loadLibraryItems(scope, filterTypes).then(
      (items) =>
        isNewest && setLoaded((before) => ({ scope, items: keepUnchanged(items, itemsOf(before) ?? []), failure: '' })),
      (error) => isNewest && setLoaded((before) => ({ scope, items: itemsOf(before), failure: errorMessage(error) })),
    );
    return () => {
      isNewest = false;
    };
  }, [scope, filterTypes, active, attempt]);

  // Just after a change of scope `loaded` still belongs to the other one. It then counts as not
  // loaded, so active records are never drawn as trash.
  const { items = null, failure = '' } = loaded?.scope === scope ? loaded : {};
  useEffect(() => inBackground('library search', () => items && prepareSearch(items)), [items]);
  return { items: items ?? NO_ITEMS, isLoaded: items !== null, failure, reload };
}

export type ViewMode = 'timeline' | 'card' | 'list';

interface Filter {
  scope: LibraryScope;
  typeFilter: RecordTypeKey | 'all';
  searchText: string;
  favoritesOnly: boolean;
}

/**
 * What was asked for, not what is in force: `page` may lie past the last page and `tickedIds` may
 * name hidden items. Both are cut down when read.
 */
interface ListState extends Filter {
  viewMode: ViewMode;
  thumbnailSize: number;
  page: number;
  tickedIds: ReadonlySet<string>;
  /** What the dialog shows. */
  opened: { item: LibraryItem; editing: boolean } | null;
}

const START: ListState = {
  scope: 'active',
  typeFilter: 'all',
  searchText: '',
  favoritesOnly: false,
  viewMode: 'list',
  thumbnailSize: 220,
  page: 1,
  tickedIds: new Set(),
  opened: null,
};

function narrow(items: readonly LibraryItem[], { scope, typeFilter: wanted, searchText, favoritesOnly }: Filter) {
  // The favourites switch keeps its value in the trash but does nothing there.
  const found = searchItems(favoritesOnly && scope === 'active' ? items.filter(isFavoriteRecord) : items, searchText);
  const keys = found.map(({ type }) => recordTypeKey(type));
  const counts = new Map<string, number>();
  for (const key of keys) counts.set(key, (counts.get(key) ?? 0) + 1);
  // The order is that of `RECORD_TYPE_KEYS`, so the kinds don't change places as the search
  // changes.
  const typeCounts = RECORD_TYPE_KEYS.map((key) => ({ key, count: counts.get(key) ?? 0 })).filter(
    ({ count }) => count > 0,
  );
  // If none of the wanted kind is left, 'all' applies, and the other finds are shown instead of an
  // empty list.
  const typeFilter = typeCounts.find(({ key }) => key === wanted)?.key ?? ('all' as const);
  return {
    typeCounts,
    typeFilter,
    shown: typeFilter === 'all' ? found : found.filter((_, at) => keys[at] === typeFilter),
  };
}

/** The state of one list of saved records, and all that can be done to it. */
export function useLibraryList(options: ListOptions) {
  const { compact = false, onSelectRecord } = options;
  const [state, setState] = useState(START);
  // Builds on the latest state, so two calls in one handler add up, as in `openRow`.
  const set = (change: Partial<ListState>) => setState((before) => ({ ...before, ...change }));
  const { scope, typeFilter: chosenType, searchText, favoritesOnly, tickedIds } = state;
  const { items, reload, ...loading } = useLibraryItems(scope, options);
  const { shown, typeFilter, typeCounts } = useMemo(
    () => narrow(items, { scope, typeFilter: chosenType, searchText, favoritesOnly }),
    [items, scope, chosenType, searchText, favoritesOnly],
  );
  // Writes the fallback of `narrow` back during the render; the next render finds both equal and
  // stops. Without `isLoaded` a chosen kind would be lost while rows are still coming, as no kinds
  // are counted then.
  if (loading.isLoaded && typeFilter !== chosenType) set({ typeFilter });

  const pageSize = compact ? 12 : 24;
  const pageCount = Math.max(1, Math.ceil(shown.length / pageSize));
  // With 50 items at 24 a page there are 3 pages. If deleting leaves 40, there are 2, and a stored
  // page 3 is read as 2.
  const page = Math.min(state.page, pageCount);
  /** What is ticked but out of sight is left alone. */
  const ticked = shown.filter(({ id }) => tickedIds.has(id));
  const isTrash = scope === 'trash';
  const { trash: questions } = pickTexts(libraryTexts);

  // `action` gives false when the question was declined or a store failed. Ticks and dialog then
  // stay, but the list loads again, since one of the two stores may have changed. Restored items
  // count as gone too, because they leave the trash.
  async function apply(action: typeof trashItems, targets: readonly LibraryItem[], question?: string) {
    if (!(await action(targets, question))) return reload();
    const gone = new Set(targets.map(({ id }) => id));
    // Reads the state as it is after the wait, so ticks set meanwhile are kept.
    setState(({ tickedIds, opened, ...rest }) => ({
      ...rest,
      tickedIds: new Set([...tickedIds].filter((id) => !gone.has(id))),
      opened: opened && gone.has(opened.item.id) ? null : opened,
    }));
    reload();
  }
  // A new scope, kind or search text clears the ticks. A change that names `favoritesOnly` keeps
  // them.
  const filter = (change: Partial<Filter>) =>
    set({ ...change, page: 1, ...(!('favoritesOnly' in change) && { tickedIds: new Set() }) });
  const openRecordDetail = (item: LibraryItem, editing = false) => set({ opened: { item, editing } });

  // Of these, only `erase` asks first; `delete` just moves the item to the trash.
  const itemActions: Record<ItemAction, (item: LibraryItem) => unknown> = {
    open(item) {
      set({ opened: null });
      return onSelectRecord && openInWorkspace(item, onSelectRecord);
    },
    edit: (item) => openRecordDetail(item, true),
    saveImage: (item) => saveLibraryImage(textOf(item.visual_image), item.query),
    restore: (item) => apply(restoreItems, [item]),
    delete: (item) => apply(trashItems, [item]),
    erase: (item) => apply(eraseItems, [item], isImageGroup(item) ? questions.eraseImages : questions.eraseOne),
  };

  // The order counts: `typeFilter`, `page` and `opened` replace the stored values spread in first.
  // `opened` takes the item from the newest load, or the one it was opened with if that is no
  // longer listed. Page 2 at 24 a page is `slice(24, 48)`.
  return {
    ...state,
    ...loading,
    compact,
    isTrash,
    items,
    shown,
    ticked,
    typeFilter,
    typeCounts,
    page,
    pageCount,
    set,
    filter,
    reload,
    openRecordDetail,
    pageItems: shown.slice((page - 1) * pageSize, page * pageSize),
    opened: state.opened && {
      ...state.opened,
      item: items.find(({ id }) => id === state.opened?.item.id) ?? state.opened.item,
    },
    actionsOf: (item: LibraryItem) => actionsOfItem(item, scope, onSelectRecord !== undefined),
    act: (action: ItemAction, item: LibraryItem) => itemActions[action](item),
    openRow(item: LibraryItem) {
      if (compact && onSelectRecord && !isTrash && WORKSPACE_RECORD_TYPES.includes(item.type)) itemActions.open(item);
      else if (isImageGroup(item) && state.viewMode === 'list') {
        // From the table, a group of pictures leads to the cards found for its prompt instead of
        // the dialog.
        filter({ typeFilter: 'generatedImage', searchText: item.query });
        set({ viewMode: 'card' });
      } else openRecordDetail(item);
    },
    toggleItemSelection: ({ id }: LibraryItem) =>
      set({
        tickedIds: new Set(tickedIds.has(id) ? [...tickedIds].filter((each) => each !== id) : [...tickedIds, id]),
      }),
    // Means all pages, not just this one. With 3 of 10 ticked it ticks all 10; with 10 of 10 it
    // clears them.
    toggleSelectAll: () => set({ tickedIds: new Set(ticked.length === shown.length ? [] : shown.map(({ id }) => id)) }),
    restore: (targets: readonly LibraryItem[]) => apply(restoreItems, targets),
    deleteSelectedItems: () => (isTrash ? apply(eraseItems, ticked, questions.eraseTicked) : apply(trashItems, ticked)),
    deleteAllShownItems: () =>
      isTrash ? apply(eraseItems, shown, questions.eraseShown) : apply(trashItems, shown, questions.trashShown),
    /** Whatever the search says, but only the kinds that this list shows. */
    emptyLibraryTrash: () =>
      apply(eraseItems, items, fillTextPlaceholders(questions.emptyConfirm, { count: items.length })),
  };
}

export type LibraryList = ReturnType<typeof useLibraryList>;
