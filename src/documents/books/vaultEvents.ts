/*
 * Keeps a live picture of the backend's work on the books, fed by one server-sent event stream.
 * listenToVault opens the stream and reopens it; readStream passes each message to takeVaultEvent,
 * which hands it to takeBatch or takeStatus, and these write to the vaultWork store. Beside the
 * store, announcements tell of a changed list, and notices tell the user how a file or a batch
 * ended. The pause clock, the pending list change and the failure count are module variables, so
 * they outlast a reconnect.
 */
import { createParser } from 'eventsource-parser';
import { createStore } from 'zustand/vanilla';
import { VAULT_EVENTS_URL } from '../../api';
import { bookTexts } from '../../i18n';
import {
  announce,
  fillTextPlaceholders as fill,
  getAppLocale,
  isPlainObject,
  notify,
  parseJsonLoose,
  pickTexts,
  textOf,
  wait,
} from '../../platform';
import type { BookBatchProgress, BookTaskMap, BookTaskStatus } from './taskProgress';

interface VaultWork {
  /** The stream is open, so what is shown is true. */
  isConnected: boolean;
  tasks: BookTaskMap;
  batch: BookBatchProgress | null;
}

const QUIET: VaultWork = { isConnected: false, tasks: {}, batch: null };

/** What the backend is doing with the books; one stream feeds the frame and every screen. */
export const vaultWork = createStore<VaultWork>(() => QUIET);

const RECONNECT_MS = 5000;
const LEAST_PAUSE_MS = 400;
const LIST_CHANGE_MS = 800;

let lastTaken = 0;
/** News that needn't be shown comes faster than anyone can read. */
function comesTooSoon(): boolean {
  // One clock serves all files, and a refused message leaves it as it was: messages at 0, 300 and
  // 450 ms are taken, refused and taken.
  if (Date.now() - lastTaken < LEAST_PAUSE_MS) return true;
  lastTaken = Date.now();
  return false;
}

let isListChanging = false;
/** One reload for a folder full of news. */
function announceListChange(): void {
  if (isListChanging) return;
  isListChanging = true;
  // The timer runs from the first news and isn't restarted by later ones, so a steady flow can't
  // put the reload off for ever.
  setTimeout(() => {
    isListChanging = false;
    announce('vault-update');
  }, LIST_CHANGE_MS);
}

const numberOf = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

let failures = 0;
/**
 * Must run while the store still holds the batch, since the total is read from there. A total of
 * 10 with 2 failures is told as 8 processed, in a warning. A total of 0 or 1 gives no notice, as
 * takeStatus tells of a single file itself.
 */
function tellEndOfBatch(): void {
  const { total = 0 } = vaultWork.getState().batch ?? {};
  const { progress, statusBar } = pickTexts(bookTexts);
  const done = fill(progress.batchCount, { processed: total - failures, total });
  const failed = failures ? ` · ${fill(statusBar.failedCount, { count: failures })}` : '';
  if (total > 1) notify({ type: failures ? 'warning' : 'success', message: done + failed });
  failures = 0;
}

function takeBatch(event: Record<string, unknown>): void {
  const [total, processed, remaining] = [event.total, event.processed, event.remaining].map(numberOf) as [
    number,
    number,
    number,
  ];
  const activeFiles = Array.isArray(event.activeFiles) ? event.activeFiles.map(textOf) : [];
  const currentFile = textOf(event.currentFile) || (activeFiles[0] ?? null);
  // Only zeros throughout end a batch: 5 of 5 processed with 0 remaining still keeps it in the
  // store. An absent figure counts as 0 through numberOf.
  const isOver = !total && !processed && !remaining && !activeFiles.length;
  if (isOver) tellEndOfBatch();
  vaultWork.setState({ batch: isOver ? null : { total, processed, remaining, activeFiles, currentFile } });
}

function takeStatus(event: Record<string, unknown>): void {
  const file = textOf(event.file);
  const status = textOf(event.status);
  if (!file) return;
  const { tasks } = vaultWork.getState();
  if (!['success', 'error', 'removed'].includes(status)) {
    // Only updates for a file already in the store can be dropped; its first news and its end
    // always get through.
    if (tasks[file] && comesTooSoon()) return;
    const task: BookTaskStatus = { ...event, lastUpdate: new Date().toLocaleTimeString() };
    vaultWork.setState({ tasks: { ...tasks, [file]: task } });
    return;
  }
  const { [file]: _ended, ...others } = tasks;
  vaultWork.setState({ tasks: others });
  announceListChange();
  // A whole folder is told of at its end.
  if ((vaultWork.getState().batch?.total ?? 0) > 1) {
    if (status === 'error') failures += 1;
    return;
  }
  const { analyzeDone, analyzeFailed } = pickTexts(bookTexts).notify;
  if (status === 'success') notify({ type: 'success', message: fill(analyzeDone, { title: file }) });
  if (status === 'error')
    notify({ type: 'error', title: fill(analyzeFailed, { title: file }), message: textOf(event.error) });
}

export function takeVaultEvent(data: string): void {
  const event = parseJsonLoose(data);
  if (!isPlainObject(event) || event.type === 'connected') return;
  // Tested before the vault, so a reset counts whichever vault it names.
  if (event.type === 'reset') {
    vaultWork.setState({ tasks: {}, batch: null });
    announce('vault-reset');
  } else if (event.vault !== 'book') return;
  else if (event.type === 'batch-status') takeBatch(event);
  else if (event.type === 'status') takeStatus(event);
  else announceListChange();
}

async function readStream(signal: AbortSignal): Promise<void> {
  const response = await fetch(VAULT_EVENTS_URL, { signal, headers: { 'X-App-Locale': getAppLocale() } });
  if (!response.ok || !response.body) throw new Error(`The stream of the book library answered ${response.status}`);
  // What happened before isn't told again.
  vaultWork.setState({ isConnected: true, tasks: {}, batch: null });
  const parser = createParser({ onEvent: ({ data }) => takeVaultEvent(data) });
  // A chunk may break off inside a character or an event; the decoder and the parser keep the
  // unfinished part until the next chunk.
  const reader = response.body.pipeThrough(new TextDecoderStream()).getReader();
  for (let part = await reader.read(); !part.done; part = await reader.read()) parser.feed(part.value);
}

/** Hears the backend until the returned function is called; a stream that breaks off is opened again. */
export function listenToVault(): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  async function listen() {
    while (!signal.aborted) {
      // A stream that simply ends takes the same way as one that fails: the store goes quiet, then
      // comes the pause. An abort is no error and isn't logged.
      await readStream(signal).catch((error) => signal.aborted || console.warn('[books]', error));
      vaultWork.setState(QUIET);
      await wait(RECONNECT_MS, { signal }).catch(() => {});
    }
  }
  void listen();
  return () => listening.abort();
}
