import { create } from 'zustand';
import { api } from '../../api';
import { illustrationFinderTexts } from '../../i18n';
import {
  errorMessage,
  hasErrorCode,
  isAbortError,
  isPlainObject,
  listOf,
  notify,
  pickTexts,
  showConfirmDialog,
  textOf,
} from '../../platform';
import type { IllustrationSearchRecord } from '../../storage';
import {
  ILLUSTRATION_KINDS,
  type IllustrationKind,
  type IllustrationSearchResult,
  isIllustrationKind,
  readIllustrationResult,
} from './itemText';

interface Finder {
  view: 'search' | 'history';
  topic: string;
  keywords: string;
  comment: string;
  /** In the order in which they were chosen. */
  selectedKinds: readonly IllustrationKind[];
  kindFilter: IllustrationKind | 'all';
  /** The search that runs, with what it asks; only it may write. */
  search: { stop: AbortController; asked: string } | null;
  formError: string;
  wasCancelled: boolean;
  result: IllustrationSearchResult | null;
  /** False when the history couldn't keep the result. */
  isStored: boolean;
  historyScope: 'active' | 'trash';
  history: readonly IllustrationSearchRecord[] | null;
  historyError: string;
}

export const useIllustrationFinder = create<Finder>()(() => ({
  view: 'search',
  topic: '',
  keywords: '',
  comment: '',
  selectedKinds: ILLUSTRATION_KINDS,
  kindFilter: 'all',
  search: null,
  formError: '',
  wasCancelled: false,
  result: null,
  isStored: true,
  historyScope: 'active',
  history: null,
  historyError: '',
}));
const { getState, setState } = useIllustrationFinder;

const texts = () => pickTexts(illustrationFinderTexts);

/** What a backend answered with its refusal. */
function responseOf(error: unknown): { status?: unknown; data: Record<string, unknown> } {
  const response = isPlainObject(error) && isPlainObject(error.response) ? error.response : {};
  return { status: response.status, data: isPlainObject(response.data) ? response.data : {} };
}

const failureText = (error: unknown, fallback: string) =>
  textOf(responseOf(error).data.error) || errorMessage(error) || fallback;

function isCancelledRequest(error: unknown): boolean {
  const { status, data } = responseOf(error);
  return isAbortError(error) || hasErrorCode(error, 'ERR_CANCELED') || status === 499 || data.cancelled === true;
}

const requestOf = ({ topic, keywords, comment, selectedKinds }: Finder) => ({
  topic: topic.trim(),
  keywords: keywords.trim() || undefined,
  comment: comment.trim() || undefined,
  categories: selectedKinds.length ? selectedKinds : ILLUSTRATION_KINDS,
});

/** True while the AI looks for just what the form says: the same search once more would only cost again. */
export const isBeingSearched = (finder: Finder): boolean => finder.search?.asked === JSON.stringify(requestOf(finder));

/** Searches for what the form says, in place of a search that still runs for something else. */
export async function runIllustrationSearch(): Promise<void> {
  const finder = getState();
  const request = requestOf(finder);
  if (!request.topic) return setState({ formError: texts().errors.topicRequired });
  if (isBeingSearched(finder)) return;
  finder.search?.stop.abort();
  const stop = new AbortController();
  const search = { stop, asked: JSON.stringify(request) };
  setState({ search, selectedKinds: request.categories, formError: '', wasCancelled: false });
  const end = (change: Partial<Finder>) => getState().search === search && setState({ ...change, search: null });
  try {
    const { data, isStored } = await api.searchIllustrationMaterials(request, { signal: stop.signal });
    end({ result: readIllustrationResult(data), isStored, kindFilter: 'all' });
    if (getState().view === 'history') await loadIllustrationHistory();
  } catch (error) {
    end(
      isCancelledRequest(error)
        ? { wasCancelled: true }
        : { formError: failureText(error, texts().errors.searchFailed) },
    );
  }
}

export function cancelIllustrationSearch(): void {
  getState().search?.stop.abort();
  setState({ search: null, wasCancelled: true });
}

let loads = 0;

export async function loadIllustrationHistory(historyScope = getState().historyScope): Promise<void> {
  const load = ++loads;
  setState({ historyScope, historyError: '', ...(historyScope !== getState().historyScope && { history: null }) });
  try {
    const { data } = await (historyScope === 'trash'
      ? api.getIllustrationMaterialTrash()
      : api.getIllustrationMaterialRecords());
    if (load === loads) setState({ history: listOf(data).length ? data : [] });
  } catch (error) {
    if (load === loads) setState({ historyError: failureText(error, texts().history.loadFailed) });
  }
}

/** Shows an earlier search with its form, without the AI. One that still runs ends in the history. */
export async function openIllustrationRecord(id: string): Promise<void> {
  try {
    const { data: record } = await api.getIllustrationMaterialRecord(id);
    const kinds = listOf(record.categories).filter(isIllustrationKind);
    setState({
      topic: textOf(record.topic),
      keywords: textOf(record.keywords),
      comment: textOf(record.comment),
      ...(kinds.length > 0 && { selectedKinds: kinds }),
      result: readIllustrationResult(record),
      isStored: true,
      kindFilter: 'all',
      view: 'search',
      search: null,
      formError: '',
      wasCancelled: false,
      historyError: '',
    });
  } catch (error) {
    setState({ historyError: failureText(error, texts().history.loadFailed) });
  }
}

async function changeHistory(change: Promise<unknown>): Promise<void> {
  try {
    await change;
    await loadIllustrationHistory();
  } catch (error) {
    setState({ historyError: failureText(error, texts().history.deleteFailed) });
  }
}

export const trashIllustrationRecord = (id: string) => changeHistory(api.deleteIllustrationMaterialRecord(id));
export const untrashIllustrationRecord = (id: string) => changeHistory(api.restoreIllustrationMaterialRecord(id));

export async function emptyIllustrationTrash(): Promise<void> {
  const { emptyTrash, emptyTrashConfirm } = texts().history;
  if (await showConfirmDialog({ message: emptyTrashConfirm, confirmLabel: emptyTrash, tone: 'danger' }))
    await changeHistory(api.permanentlyDeleteIllustrationMaterialRecords());
}

/** The session's store may be full. */
export function changeSelection(change: () => void): void {
  try {
    change();
  } catch (error) {
    notify({ type: 'error', title: texts().selection.failed, message: errorMessage(error) });
  }
}
