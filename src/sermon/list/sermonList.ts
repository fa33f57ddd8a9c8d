// What each workspace has stored. It is read while a list is shown, never while the user types.
import { create } from 'zustand';
import { api, type SermonCategory, type SermonListItem } from '../../api';
import { sermonListTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  pickTexts,
  showAlertDialog,
  showConfirmDialog,
  taskQueue,
  textOf,
} from '../../platform';
import { trashSermons, withdrawUndoOffer } from '../open/lifeCycle';
import type { Workspace } from '../open/saveQueue';
import { changeListFilters, useListSearch } from './listSearch';
import { prepareFacts } from './sermonFacts';

interface SermonList {
  /** Null until it was read. */
  sermons: readonly Readonly<SermonListItem>[] | null;
  trashedSermonIds: string[];
  isLoadFailed: boolean;
  categories: SermonCategory[];
}

const UNREAD: SermonList = { sermons: null, trashedSermonIds: [], isLoadFailed: false, categories: [] };

export const useSermonLists = create<Record<Workspace, SermonList>>(() => ({ management: UNREAD, analysis: UNREAD }));

export const useSeries = create<{ series: { id: string; title: string }[] }>(() => ({ series: [] }));

const update = (workspace: Workspace, change: Partial<SermonList>) =>
  useSermonLists.setState((lists) => ({ [workspace]: { ...lists[workspace], ...change } }));

export const CATEGORY_OPERATIONS = {
  management: {
    list: api.getSermonCategories,
    add: api.addSermonCategory,
    rename: api.renameSermonCategory,
    reorder: api.reorderSermonCategories,
    remove: api.deleteSermonCategory,
  },
  analysis: {
    list: api.getAnalysisSermonCategories,
    add: api.addAnalysisSermonCategory,
    rename: api.renameAnalysisSermonCategory,
    reorder: api.reorderAnalysisSermonCategories,
    remove: api.deleteAnalysisSermonCategory,
  },
};

export const loadCategories = async (workspace: Workspace): Promise<void> =>
  update(workspace, { categories: (await CATEGORY_OPERATIONS[workspace].list()).data });

export async function loadSeries() {
  const { data } = await api.getSermonSeriesList();
  const series = data.map(({ id, title }) => ({ id: textOf(id), title: textOf(title) }));
  useSeries.setState({ series });
  // Nobody could see which series the list is held to.
  const { series: wanted } = useListSearch.getState().filters;
  if (wanted && !series.some(({ id }) => id === wanted)) changeListFilters({ series: '' });
  return data;
}

const loading = taskQueue();
const waiting = new Set<Workspace>();

/** News that comes while a load waits for its turn is answered by that load. */
export async function loadSermonList(workspace: Workspace): Promise<void> {
  if (waiting.has(workspace)) return;
  waiting.add(workspace);
  await loading(async () => {
    waiting.delete(workspace);
    try {
      const isAnalysis = workspace === 'analysis';
      const { data: sermons } = await (isAnalysis ? api.getAnalysisSermons() : api.getSermons());
      const { data: trash } = await (isAnalysis ? api.getDeletedAnalysisSermons() : api.getDeletedSermons());
      await loadCategories(workspace);
      await prepareFacts(sermons);
      update(workspace, {
        sermons,
        trashedSermonIds: trash.map((item) => (typeof item === 'string' ? item : item.id)),
        isLoadFailed: false,
      });
    } catch (error) {
      console.warn('Failed to fetch sermons:', error);
      update(workspace, { isLoadFailed: true });
    }
  });
}

async function changeList(workspace: Workspace, failure: string, change: () => Promise<unknown>): Promise<void> {
  await change().catch((error) => void showAlertDialog(fillTextPlaceholders(failure, { error: errorMessage(error) })));
  await loadSermonList(workspace);
}

export async function bulkDeleteSelectedSermons(workspace: Workspace, ids: readonly string[]): Promise<boolean> {
  const t = pickTexts(sermonListTexts);
  const only = ids.length === 1 && useSermonLists.getState()[workspace].sermons?.find(({ id }) => id === ids[0]);
  if (
    !(await showConfirmDialog({
      title: (only && textOf(only.title)) || undefined,
      message: fillTextPlaceholders(t.confirmBulkDelete, { count: ids.length }),
      confirmLabel: t.toTrash,
      tone: 'danger',
    }))
  )
    return false;
  await changeList(workspace, t.deleteFailed, () => trashSermons(workspace, ids));
  return true;
}

/** Restores the whole trash. */
export const undoSermonDeletes = (workspace: Workspace): Promise<void> =>
  changeList(workspace, pickTexts(sermonListTexts).undoFailed, async () => {
    for (const id of useSermonLists.getState()[workspace].trashedSermonIds)
      await (workspace === 'analysis' ? api.restoreAnalysisSermon(id) : api.restoreSermon(id));
    withdrawUndoOffer();
  });

export async function confirmEmptyTrash(workspace: Workspace): Promise<void> {
  const t = pickTexts(sermonListTexts);
  if (await showConfirmDialog({ message: t.confirmEmptyTrash, confirmLabel: t.emptyTrash, tone: 'danger' }))
    await changeList(workspace, t.emptyTrashFailed, async () => {
      await api.emptyTrash();
      withdrawUndoOffer();
    });
}
