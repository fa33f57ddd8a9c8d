/** What a toast shows. `onAction` runs when its action is pressed. */
export interface NotifyDetail {
  title?: string;
  message?: string;
  type?: 'success' | 'error' | 'warning' | 'info';
  actionText?: string;
  onAction?: () => void;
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
  'halvenmoor:dashboard-user-name': undefined;
  'halvenmoor:dashboard-greeting-mix': undefined;
  'halvenmoor-bible-catalog-updated': undefined;
  'kv-bible-catalog-changed': undefined;
  'kv-passage-selection-changed': { codes: string[] };
  'halvenmoor-sermon-writing-bible-changed': undefined;
  'baptism-view-changed': 'paedo' | 'credo';
  'halvenmoor-engine-changed': { logicEngine: string; visualEngine: string };
  'halvenmoor:sermon-security-changed': undefined;
  'halvenmoor-ui-theme': undefined;
  /** True while another window has the databases and this one waits for them. */
  'halvenmoor-open-elsewhere': boolean;
  /** The main databases and all modules were emptied; whatever is remembered of them is out of date. */
  'halvenmoor-databases-reset': undefined;
  /** Sent after the view changed, so that a sermon screen that is already there opens the sermon too. */
  'halvenmoor-open-sermon': { workspace: 'management' | 'analysis'; id: string };
  'halvenmoor:sermon-search': string;
  /** A set of the user's data was changed on this device, and the change is stored. */
  'halvenmoor-local-data-changed': { kind: 'domain-db' | 'idb-json'; name: string };
}

export function announce<Name extends keyof AppEvents>(
  name: Name,
  ...[detail]: AppEvents[Name] extends undefined ? [] : [AppEvents[Name]]
): void {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Hears an application event until the returned function is called. */
export function onAppEvent<Name extends keyof AppEvents>(
  name: Name,
  handler: (detail: AppEvents[Name]) => void,
): () => void {
  const listener = (event: Event) => handler((event as CustomEvent<AppEvents[Name]>).detail);
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}

export const notify = (detail: NotifyDetail) => announce('halvenmoor-notify', detail);
