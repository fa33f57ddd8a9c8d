/** What a toast shows. `onAction` runs when its action is pressed. */
export interface NotifyDetail {
  title?: string;
  message?: string;
  type?: 'success' | 'error' | 'warning' | 'info';
  actionText?: string;
  onAction?: () => void;
  /** Takes the notice away, once what it offers is no longer to be had. */
  signal?: AbortSignal;
}

/**
 * Every application event with what it carries (undefined: nothing).
 * Features add their own line here; the names are also heard by other windows and older pages, so they never change.
 */
export interface AppEvents {
  'halvenmoor-notify': NotifyDetail;
  /** The same from pages of earlier releases. */
  'brindlewood-notify': NotifyDetail;
  'tavisk-notify': NotifyDetail;
  /** The first thing that the clean-up at the exit does. */
  'halvenmoor:app-exiting': undefined;
  /** An image is being made (under an id of its own), or is done. */
  'halvenmoor-image-progress': { id: string; active: boolean };
  /** A new account signs in on this device for the first time. */
  'halvenmoor-welcome': { name: string };
  'halvenmoor:dashboard-user-name': undefined;
  'halvenmoor:dashboard-greeting-mix': undefined;
  /** Other Bibles can be read on this device than before. */
  'halvenmoor-bible-catalog-updated': undefined;
  /** Always followed by the one above, which is the one to hear. */
  'kv-bible-catalog-changed': undefined;
  /** Files were dropped on the card of an import method. */
  'kv:import-method-drop': { methodLabel: string; files: File[] };
  /** Dictionaries, commentaries and encyclopedias. */
  'kv-reference-resources-changed': undefined;
  /** The text size of the word popover, in pixels. */
  'kv-strongs-popover-font-changed': number;
  'kv-passage-selection-changed': { codes: string[] };
  /** Reading aloud comes to this passage, from the chapter that it read before. */
  'kv-passage-continuous-reading-changed': {
    parsed: { book: string; chapter: number; startVerse: number; endVerse: number };
    before: { book: string; chapter: number } | null;
  };
  /** How texts are read aloud; carries all settings. */
  'passage-tts-settings-changed': object;
  'passage-reading-engine-changed': string;
  /** Sent by the two stores when a change is stored. */
  'halvenmoor-research-records-changed': undefined;
  'halvenmoor-generated-images-changed': undefined;
  'kv:research-search-history-changed': undefined;
  /** Asks for a search of the history to be run again. */
  'kv:research-history-rerun': { channel: string; source: string; query: string; researchMode?: string };
  'kv-module-usage-updated': undefined;
  'halvenmoor-sermon-writing-bible-changed': undefined;
  /** The user's correction rules changed, in this window or another; the version grows with each change. */
  'halvenmoor-correction-dictionary-changed': { version: number };
  'baptism-view-changed': 'paedo' | 'credo';
  'halvenmoor-engine-changed': { logicEngine: string; visualEngine: string };
  'halvenmoor:sermons-changed': undefined;
  /** These were deleted for good. What belongs to one of them goes too. */
  'halvenmoor:sermons-erased': { ids: readonly string[] };
  'halvenmoor:sermon-security-changed': undefined;
  'halvenmoor-ui-theme': undefined;
  /** The main databases and all modules were emptied; whatever is remembered of them is out of date. */
  'halvenmoor-databases-reset': undefined;
  /** The open sermon was stored. */
  'halvenmoor-sermon-saved': undefined;
  'illustration-selection-changed': undefined;
  /** Requests to show another view. What comes from outside this build may hold anything. */
  'halvenmoor-quiet-navigate': { tab?: unknown };
  'halvenmoor-guide-nav': { tab?: unknown };
  /** Asks a screen to do what the user chose in a guide. */
  'halvenmoor-guide-action': { screen?: unknown; id?: unknown };
  'halvenmoor-research-prefill': { text: string; target?: string };
  'brindlewood-research-prefill': { text: string; target?: string };
  'halvenmoor-bible-passage': { query: string; fromSermon?: boolean; viewMode?: string };
  /** Shows a passage in the reader, from a reference anywhere in the study screen. */
  'halvenmoor-open-bible-passage': { reference: string };
  /** Asks for the end of a running task, by the name that the user reads. */
  'halvenmoor-task-cancel': { file: string };
  'brindlewood-task-cancel': { file: string };
  /** A passage for the sermon that is being written. */
  'halvenmoor-sermon-insert-bible': { text: string };
  /** Where backups go, or when the last one was made. */
  'halvenmoor:backup-home-changed': undefined;
  'halvenmoor:manual-backup-log-changed': undefined;
  /** A locked backup is complete, made by itself or by hand. */
  'halvenmoor:backup-made': undefined;
  'halvenmoor:vault-state-changed': undefined;
  /** Something waits for a sign-in. */
  'halvenmoor:open-account': undefined;
  /** Somebody signed in to or out of the account, or turned its AI on or off. */
  'vellicord-session-changed': undefined;
  /** An AI request was answered, so its cost may be known. */
  'ai-usage-updated': undefined;
  /** The list of AI requests and their costs was emptied. */
  'kv-ai-cost-updated': undefined;
  'halvenmoor-schedule-events-changed': undefined;
  /** Shows this day (2026-03-07) in the schedule. */
  'halvenmoor-select-schedule-date': string;
  /** The backend stored something that the dashboard may show. */
  'halvenmoor-dashboard-data-changed': undefined;
  'halvenmoor-sermon-db-collapsed': undefined;
  /** Opens the window that offers a new version; the detail is an offer that somebody found. */
  'app-update:open-dialog': unknown;
  /** Asks for news of a new version, and shows the answer whatever it is. */
  'halvenmoor:desktop-update-notice': undefined;
  /** The phone's back button: whoever can step back inside its own screen takes it. */
  'halvenmoor:settings-back': undefined;
  'halvenmoor:settings-closed': undefined;
  'halvenmoor:mobile-back': { activeTab: string };
  /** The book library: its list or a book in it changed, it was emptied, or its categories were put in order. */
  'vault-update': undefined;
  'vault-reset': undefined;
  'vault-book-updated': { id: number };
  category_order_updated: undefined;
  /** A set of the user's data was changed on this device, and the change is stored. */
  'halvenmoor-local-data-changed': { kind: 'domain-db' | 'idb-json'; name: string };
  /** Words were typed that no store has yet. */
  'halvenmoor:work-typed': undefined;
}

export function announce<Name extends keyof AppEvents>(
  name: Name,
  ...[detail]: AppEvents[Name] extends undefined ? [] : [AppEvents[Name]]
): void {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Announces something that one listener may take for itself with `event.preventDefault()`. True when one did. */
export function offerAppEvent<Name extends keyof AppEvents>(name: Name, detail: AppEvents[Name]): boolean {
  return !window.dispatchEvent(new CustomEvent(name, { detail, cancelable: true }));
}

/** Hears an application event until the returned function is called. */
export function onAppEvent<Name extends keyof AppEvents>(
  name: Name,
  handler: (detail: AppEvents[Name], event: Event) => void,
): () => void {
  const listener = (event: Event) => handler((event as CustomEvent<AppEvents[Name]>).detail, event);
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}

export const notify = (detail: NotifyDetail) => announce('halvenmoor-notify', detail);
