import { api, hasVellicordSession } from '../../api';
import { dictionaryEntryTexts, dictionaryTexts } from '../../i18n';
import { fillTextPlaceholders, getAppLocale, isAbortError, isPlainObject, notify, pickTexts } from '../../platform';
import { useNavigation } from '../../shell';
import { askSavedOrNewSearch, pushRecentTerm, setSearchText, useDictionary } from './dictionaryState';
import { fetchRecord, findSavedDictionaryRecord, isSameTerm, picturesOf, type SavedRecord } from './savedStudies';
import { Study, studyOfRecord } from './study';
import {
  type DictionaryStudyResult,
  extractAnswerStrongsNumber,
  firstText,
  normalizeDictionaryResult,
} from './studyResult';

const { getState, setState } = useDictionary;

const TRANSPORT_TEXT =
  /^(failed to fetch|load failed|network error|network request failed|request failed with status code \d+)$/i;

function messageIn(value: unknown): string {
  return isPlainObject(value) ? messageIn(value.message) || messageIn(value.detail) : firstText(value).trim();
}

/** The server's own words where it has any; what a failed connection says helps nobody. */
export function extractErrorMessage(error: unknown, fallback: string): string {
  if (!isPlainObject(error)) return fallback;
  const body = isPlainObject(error.response) && isPlainObject(error.response.data) ? error.response.data : {};
  return (
    [body.error, body.detail, body.message, error.message]
      .map(messageIn)
      .find((text) => text && !TRANSPORT_TEXT.test(text)) ?? fallback
  );
}

export const isSearchCancelled = (error: unknown): boolean =>
  isAbortError(error) || (isPlainObject(error) && (error.name === 'CanceledError' || error.message === 'canceled'));

/** The record that the user wants to see, or what they want instead. */
async function offerSavedRecord(term: string, signal: AbortSignal): Promise<SavedRecord | 'cancel' | 'refresh'> {
  const found = await findSavedDictionaryRecord(term, getAppLocale());
  const choice = found ? await askSavedOrNewSearch(term, signal) : 'refresh';
  const record = found && choice === 'saved' ? ((await fetchRecord(String(found.id))) ?? found) : null;
  signal.throwIfAborted();
  return record ?? (choice === 'cancel' ? 'cancel' : 'refresh');
}

async function askAi(term: string, signal: AbortSignal): Promise<Study> {
  const locale = getAppLocale();
  const { data } = await api.searchDictionary(term, { signal, locale });
  signal.throwIfAborted();
  const result = normalizeDictionaryResult(extractAnswerStrongsNumber(isPlainObject(data) ? data : {}), term);
  const entry: DictionaryStudyResult = {
    ...result,
    id: undefined,
    contentSource: 'gemini-api',
    responseLocale: locale,
    savedQuery: term,
    favorite: false,
  };
  return new Study({ entry, recordId: null, isSaved: false, ...picturesOf(entry) });
}

/** What the screen says itself needs no notice, which would say it twice. */
function tellFailure(message: string): void {
  const { searchFailed } = pickTexts(dictionaryTexts).notify;
  if (useNavigation.getState().activeView !== 'dictionary') notify({ type: 'error', title: searchFailed, message });
}

async function searchAndShow(term: string, forceRefresh: boolean, signal: AbortSignal): Promise<void> {
  const { notify: news, errors } = pickTexts(dictionaryTexts);
  const choice = forceRefresh ? 'refresh' : await offerSavedRecord(term, signal);
  if (choice === 'cancel') return;
  setState({ view: 'result' });
  if (choice === 'refresh' && hasVellicordSession())
    notify({
      type: 'info',
      title: news.searchStart,
      message: fillTextPlaceholders(news.searchStartMessage, { query: term }),
    });
  const study = choice === 'refresh' ? await askAi(term, signal) : studyOfRecord(choice);
  if (!study) throw new Error(pickTexts(dictionaryEntryTexts).errors.unreadableChoice);
  // The next search needn't wait until this answer is saved.
  setState({ study, search: null });
  pushRecentTerm(term);
  if (choice !== 'refresh') return;
  try {
    await study.save();
  } catch {
    if (getState().study === study) setState({ error: errors.saveFailed });
    return tellFailure(errors.saveFailed);
  }
  notify({
    type: 'success',
    title: news.searchDone,
    message: fillTextPlaceholders(news.searchDoneMessage, { query: term }),
  });
}

/** Offers a saved entry first; otherwise asks the AI and saves its answer. */
export async function runDictionarySearch(text: string, { forceRefresh = false } = {}): Promise<void> {
  const term = text.trim();
  if (!term || getState().search || getState().drawing) return;
  const search = new AbortController();
  setSearchText(term);
  setState({ search, error: '' });
  try {
    await searchAndShow(term, forceRefresh, search.signal);
  } catch (error) {
    if (search.signal.aborted || isSearchCancelled(error)) return;
    const { errors } = pickTexts(dictionaryTexts);
    const message = extractErrorMessage(error, errors.fetchFailed);
    setState({ error: message });
    tellFailure(message);
  } finally {
    if (getState().search === search) setState({ search: null });
  }
}

export function cancelDictionarySearch(): void {
  getState().search?.abort();
  setState({ search: null });
}

/** Puts another entry beside the one that is shown. */
export async function runDictionaryComparison(text: string): Promise<void> {
  const term = text.trim();
  if (!term || getState().comparison) return;
  const { compare } = pickTexts(dictionaryEntryTexts);
  if (isSameTerm(term, getState().study?.content.entry.term)) return setState({ compareError: compare.sameTerm });
  const comparison = new AbortController();
  const { signal } = comparison;
  setState({ comparison, compareError: '' });
  try {
    const choice = await offerSavedRecord(term, signal);
    if (choice === 'cancel') return;
    const compared = choice === 'refresh' ? await askAi(term, signal) : studyOfRecord(choice);
    if (!compared) throw new Error(compare.unreadable);
    // An answer is there to be read, also when the store refuses it.
    const isKept =
      choice !== 'refresh' ||
      (await compared.save().then(
        () => true,
        () => false,
      ));
    signal.throwIfAborted();
    setState({ compared, compareError: isKept ? '' : pickTexts(dictionaryTexts).errors.saveFailed });
    pushRecentTerm(term);
  } catch (error) {
    if (!signal.aborted && !isSearchCancelled(error))
      setState({ compareError: extractErrorMessage(error, pickTexts(dictionaryTexts).errors.fetchFailed) });
  } finally {
    if (getState().comparison === comparison) setState({ comparison: null });
  }
}

/** In the error line while the study is shown, else in a toast. */
export function reportFailure(study: Study, message: string): void {
  if (getState().study === study && getState().view === 'result') setState({ error: message });
  else notify({ type: 'error', title: study.content.entry.term, message });
}

export async function toggleDictionaryFavorite(study: Study): Promise<void> {
  const mark = (favorite: boolean) => study.change({ entry: { ...study.content.entry, favorite } });
  const { favorite } = study.content.entry;
  mark(!favorite);
  await study.save().catch(() => {
    mark(favorite);
    reportFailure(study, pickTexts(dictionaryTexts).errors.saveFailed);
  });
}

let openings = 0;

/** Opens a record of the history or of another screen. One that has only a query is searched for. */
export async function openDictionaryRecord(record: SavedRecord): Promise<void> {
  const opening = ++openings;
  const query = firstText(record.query);
  setSearchText(query);
  if (!record.id && !record.content && record.type === 'dictionary') {
    setState({ view: 'result' });
    return runDictionarySearch(query);
  }
  try {
    const whole = (record.id ? await fetchRecord(String(record.id)) : null) ?? record;
    if (opening !== openings) return;
    if (record.type === 'dictionary_chat') return setState({ view: 'chat', conversation: whole });
    const study = studyOfRecord(whole);
    setState({ view: 'result', study, error: study ? '' : pickTexts(dictionaryEntryTexts).errors.unreadable });
  } catch {
    if (opening === openings)
      setState({ view: 'result', study: null, error: pickTexts(dictionaryTexts).errors.fetchFailed });
  }
}
