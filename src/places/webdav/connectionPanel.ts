import { useEffect, useState, useSyncExternalStore } from 'react';
import { nasFolderTexts, webDavFormTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  inBackground,
  isCommandHostApp,
  pickTexts,
  saveBlobWithPathPicker,
  taskQueue,
  useLatest,
} from '../../platform';
import type { PlaceServices } from '..';
import { takeRecoveryKey } from '../placeServices';
import type { WebDavConnection } from './address';
import {
  isFolderFixed,
  type Login,
  type LoginStored,
  noteFolder,
  storeFormLogin,
  storeWebDavLogin,
  switchRememberLogin,
  withSyncFolder,
  writeWebDavConnectionSettings,
} from './connectionOwner';
import {
  type AutoBackupStanding,
  classifyWebDavTestError,
  probeWebDavConnection,
  type WebDavProbeResult,
  webDavAutoBackupRow,
  webDavRememberRow,
  webDavTestErrorRows,
  webDavTestRows,
} from './connectionTest';
import { createWebDavFolderRequest, findNasStartFolder, webDavServerOrigin } from './nasFolders';
import {
  connectionOf,
  EMPTY_PANEL,
  type FolderPicker,
  namesAnotherLogin,
  rootConnectionOf,
  UNTESTED,
  type WebDavAction,
  type WebDavFields,
  type WebDavPanelState,
} from './panelState';
import { hasNativeWebDav, listWebDavBackups, webDavOperationErrorText } from './request';
import {
  defaultRememberLogin,
  keptPassword,
  onWebDavSettingsSaved,
  readSavedWebDavSettings,
  rememberOptOut,
} from './savedWebDav';

export interface WebDavPanelInputs extends PlaceServices<WebDavConnection> {
  /** "draft" is the wizard's: it stores nothing before a test has passed. */
  mode?: 'panel' | 'draft';
  disabled?: boolean;
  /** Has the automatic backup take up the saved connection. Without it, step 6 does not apply. */
  reconnectAutoBackup?(): Promise<AutoBackupStanding | null>;
  /** Another text after each backup that the saved connection has taken. */
  lastBackup?: string;
}

const texts = () => pickTexts(webDavFormTexts);

/** Requests to the host may overtake each other, and a late "clear" would take the new password with it. */
const inTurn = taskQueue();

/** All that a screen needs to connect a NAS: one state, and the changes that the user can make to it. */
export class WebDavConnectionPanel {
  #state = EMPTY_PANEL;
  readonly #listeners = new Set<() => void>();
  readonly #inputs: () => WebDavPanelInputs;
  #operation: AbortController | null = null;
  #edited = false;
  /** Done when no switch of "remember the login" runs. What is pressed during one waits for it. */
  #switched: Promise<void> = Promise.resolve();

  constructor(inputs: () => WebDavPanelInputs) {
    this.#inputs = inputs;
  }

  readonly getState = (): WebDavPanelState => this.#state;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  async #until(holds: (state: WebDavPanelState) => boolean): Promise<void> {
    if (holds(this.#state)) return;
    await new Promise<void>((resolve) => {
      const stop = this.subscribe(() => {
        if (!holds(this.#state)) return;
        stop();
        resolve();
      });
    });
  }

  get #isDraft(): boolean {
    return this.#inputs().mode === 'draft';
  }

  get #login(): Login {
    const { fields, rememberAuthentication: remember, secureStorageAvailable: secureStorage } = this.#state;
    const { password, ...settings } = fields;
    return { settings, password, remember, secureStorage };
  }

  #set(change: Partial<WebDavPanelState>): void {
    this.#state = { ...this.#state, ...change };
    for (const listener of this.#listeners) listener();
  }

  /** The form keeps what was typed at once, but never as a login that background work may use untested. */
  #keepTyped(): void {
    if (this.#isDraft) return;
    const { settings, remember, secureStorage } = this.#login;
    writeWebDavConnectionSettings({
      ...settings,
      rememberAuthentication: remember && secureStorage && this.#state.connected,
    });
  }

  /** Takes up the saved connection, also one that the wizard or a sign-in saves later. The answer closes the panel. */
  open(): () => void {
    let shown = new AbortController();
    const leave = () => {
      shown.abort();
      this.cancel();
    };
    const takeUp = (test: () => Promise<unknown>) => {
      leave();
      shown = new AbortController();
      const { signal } = shown;
      inBackground('saved NAS', () => this.#restore(signal, test));
    };
    takeUp(() => this.run('test'));
    // The wizard goes on to find the folder. A second list of folders would take the focus away from it.
    const takeUpBeside = () => takeUp(() => this.#runAlone('test'));
    const stop = onWebDavSettingsSaved(() => !this.#edited && this.#differsFromSaved() && takeUpBeside());
    return () => {
      stop();
      leave();
    };
  }

  #differsFromSaved(): boolean {
    const record = readSavedWebDavSettings();
    const saved = record && withSyncFolder(record);
    const { fields } = this.#state;
    const names = ['serverAddress', 'port', 'folderPath', 'username'] as const;
    return saved !== null && names.some((name) => saved[name] !== fields[name]);
  }

  /** A backup has reached the NAS, so a test that failed before it may no longer be true. */
  async testAgain(): Promise<void> {
    await this.#until(({ running }) => running === null);
    const hasFailed = this.#state.checkRows.some(({ state }) => state === 'fail');
    if (hasFailed && readSavedWebDavSettings()?.rememberAuthentication) await this.#runAlone('test');
  }

  async #restore(signal: AbortSignal, test: () => Promise<unknown>): Promise<void> {
    const saved = readSavedWebDavSettings();
    const { rememberAuthentication: savedRemember, ...typed } = withSyncFolder(saved ?? this.#login.settings);
    // What the wizard connects is for work without a user, which checks certificates.
    const skipCertificateVerification = typed.skipCertificateVerification && isCommandHostApp() && !this.#isDraft;
    // Shown at once: the key store may first ask the user to unlock it.
    this.#set({ fields: { ...this.#state.fields, ...typed, skipCertificateVerification } });
    const secureStore = await keptPassword.canKeep();
    const kept = secureStore && savedRemember !== false ? await inTurn(keptPassword.load) : '';
    signal.throwIfAborted();

    const draft = this.#isDraft;
    const legacySavedCredential = savedRemember === undefined && kept !== '';
    const remember = defaultRememberLogin({
      secureStore,
      draft,
      optOut: rememberOptOut.get(),
      savedRemember,
      legacySavedCredential,
    });
    this.#set({ rememberAuthentication: remember, secureStorageAvailable: secureStore, settingsRestored: true });
    // The user was quicker, and the kept password may be another server's.
    if (this.#edited) return;
    // One that was taken up before may be another server's too.
    this.#set({ fields: { ...this.#state.fields, password: remember ? kept : '' } });
    if (!saved) return;
    if (!draft && legacySavedCredential) writeWebDavConnectionSettings({ ...saved, rememberAuthentication: true });
    if (!draft && connectionOf(this.#state.fields)) await test();
    else this.#set({ status: remember ? texts().status.retypePassword : texts().status.typePassword });
  }

  /** The one way to change a field. */
  connectionChanged(change: Partial<WebDavFields>): void {
    const before = this.#state.fields;
    const fields = withSyncFolder({ ...before, ...change });
    if (this.#isDraft && namesAnotherLogin(before, fields)) fields.password = change.password ?? '';
    const { remember, secureStorage } = this.#login;
    if (!this.#isDraft) {
      this.#inputs().onPictureDestination?.(null);
      if (remember && secureStorage) void inTurn(keptPassword.clear);
    }
    // What still runs would answer for the old fields.
    this.cancel();
    this.#edited = true;
    this.#set({ ...UNTESTED, fields, picker: null });
    this.#keepTyped();
  }

  /** The wizard tries ports by itself, with the password as it was typed. */
  setPortForAutoTry(port: string | number): void {
    this.connectionChanged({ port: String(port), password: this.#state.fields.password });
  }

  setFileName(fileName: string): void {
    this.#set({ fileName });
  }

  async updateRememberAuthentication(remember: boolean): Promise<void> {
    while (this.#state.running === 'remember') await this.#switched;
    this.#switched = this.#switchRemember(remember);
    return this.#switched;
  }

  async #switchRemember(remember: boolean): Promise<void> {
    if (remember) rememberOptOut.remove();
    else rememberOptOut.set(true);
    if (this.#isDraft) return this.#set({ rememberAuthentication: remember });
    if (this.#state.running) return;
    this.#edited = true;
    const login = { ...this.#login, remember, password: this.#state.connected ? this.#login.password : '' };
    const { status } = texts();
    this.#set({ running: 'remember', rememberAuthentication: remember });
    if (!(await inTurn(() => switchRememberLogin(login))))
      return this.#set({ running: null, rememberAuthentication: !remember, status: status.switchFailed });
    if (remember) {
      const stored = webDavRememberRow({ ...login, connectOk: true, settingsStored: true, credentialStored: true });
      const checkRows = this.#state.checkRows.map((row) => (row.row === 5 && login.password ? stored : row));
      this.#set({ running: null, checkRows, status: login.password ? status.loginSaved : status.loginToBeSaved });
    } else
      this.#set({
        ...UNTESTED,
        running: null,
        picker: null,
        fields: { ...this.#state.fields, password: '' },
        status: status.loginRemoved,
      });
    this.#keepTyped();
    void this.#showAutoBackup();
  }

  async reconnectAutoBackup(): Promise<AutoBackupStanding | null> {
    try {
      return (await this.#inputs().reconnectAutoBackup?.()) ?? null;
    } catch {
      return null;
    }
  }

  /** Step 6 comes after the others, and only to the rows that it was asked for. */
  async #showAutoBackup(): Promise<void> {
    if (!this.#inputs().reconnectAutoBackup) return;
    const { checkRows, connected, fields } = this.#state;
    const standing = await this.reconnectAutoBackup();
    if (!connected || this.#state.checkRows !== checkRows) return;
    const facts = {
      ...standing,
      connectOk: true,
      readFailed: !standing,
      certSkipped: fields.skipCertificateVerification,
    };
    this.#set({ checkRows: [...checkRows.slice(0, 5), webDavAutoBackupRow(facts)] });
  }

  async openPicker(): Promise<void> {
    const root = rootConnectionOf(this.#state.fields);
    if (!root || !hasNativeWebDav() || isFolderFixed()) return;
    const searching: FolderPicker = { kind: 'searching' };
    this.#set({ picker: searching });
    const picker = await findPicker(root);
    if (this.#state.picker === searching) this.#set({ picker });
  }

  closePicker(): void {
    this.#set({ picker: null });
  }

  /** The root is chosen too: without a slash it would mean that no folder was. */
  async selectPickerFolder(folderPath: string): Promise<void> {
    if (isFolderFixed()) return;
    this.connectionChanged({ folderPath: folderPath || '/' });
    await this.#runAlone('test');
  }

  cancel(): void {
    this.#operation?.abort();
  }

  /** Only a test has an answer, and none when it was refused or cancelled. Failures are shown, never thrown. */
  async run(action: WebDavAction): Promise<WebDavProbeResult | undefined> {
    const result = await this.#runAlone(action);
    if (result?.kind === 'connected' && !this.#state.fields.folderPath.trim()) void this.openPicker();
    return result;
  }

  async #runAlone(action: WebDavAction): Promise<WebDavProbeResult | undefined> {
    // Only then it is known whether the login can be kept: the key store may first ask the user to unlock it.
    await this.#until(({ settingsRestored }) => settingsRestored);
    while (this.#state.running === 'remember') await this.#switched;
    const { fields, running, connected } = this.#state;
    const connection = connectionOf(fields);
    if (!connection || running || this.#inputs().disabled || (action !== 'test' && !connected)) return;
    const operation = new AbortController();
    const { signal } = operation;
    this.#operation = operation;
    this.#set({ running: action, status: '' });
    try {
      if (action === 'test') return await this.#test(connection, signal);
      this.#set({ status: await this.#work(action, connection, signal) });
    } catch (error) {
      if (action !== 'test')
        this.#set({ status: signal.aborted ? texts().status.cancelled : webDavOperationErrorText(error) });
      else if (signal.aborted) this.#set({ checkCancelled: true });
      else
        this.#set({
          checkRows: webDavTestErrorRows(
            fields.folderPath.trim() ? 'folder' : 'root',
            classifyWebDavTestError(error).outcome,
          ),
        });
    } finally {
      this.#operation = null;
      this.#set({ running: null });
    }
  }

  async #test(connection: WebDavConnection, signal: AbortSignal): Promise<WebDavProbeResult> {
    // The saved login stays as it is: a NAS that is only away now must not lose its backups and the sync for good.
    this.#set({ ...UNTESTED, picker: null });
    const rootUrl = webDavServerOrigin(connection);
    const result = await probeWebDavConnection({
      request: createWebDavFolderRequest(connection, { signal }),
      rootUrl,
      folderUrl: connection.collectionUrl === rootUrl.href ? null : new URL(connection.collectionUrl),
      listBackups: () => listWebDavBackups(connection, { signal }),
      signal,
    });
    const isMissing = result.kind === 'failed' && result.outcome.kind === 'http' && result.outcome.status === 404;
    if (isMissing || result.kind === 'connected') noteFolder(connection, !isMissing);
    if (result.kind === 'failed') {
      this.#set({ checkRows: webDavTestRows(result.stage, result.outcome, result.networkReason) });
      return result;
    }
    const { fields } = this.#state;
    const login = this.#login;
    const stored = await inTurn(() => this.#store(login, signal));
    // Once the login is stored it is too late to cancel; only other fields undo the test.
    if (this.#state.fields !== fields) signal.throwIfAborted();
    const { reconnectAutoBackup, onPictureDestination } = this.#inputs();
    this.#set({
      connected: true,
      files: result.files,
      checkRows: [
        ...webDavTestRows('folder', { kind: 'ok' }),
        webDavRememberRow({ ...login, ...stored, connectOk: true }),
        { row: 6, state: reconnectAutoBackup ? 'later' : 'na' },
      ],
    });
    onPictureDestination?.(connection);
    void this.#showAutoBackup();
    return result;
  }

  #store(login: Login, signal: AbortSignal): Promise<LoginStored> | LoginStored {
    // Waiting for its turn it may have been overtaken by another connection.
    signal.throwIfAborted();
    if (this.#isDraft) return storeWebDavLogin(login);
    // What was only taken up is saved already, and by now the wizard may have saved a better one.
    return this.#edited ? storeFormLogin(login) : { settingsStored: true, credentialStored: true };
  }

  /** Answers the status line. */
  async #work(
    action: Exclude<WebDavAction, 'test'>,
    connection: WebDavConnection,
    signal: AbortSignal,
  ): Promise<string> {
    const { backups, exchange, ...keys } = this.#inputs();
    const { status, needsKey } = texts();
    if (action === 'list') {
      const files = await listWebDavBackups(connection, { signal });
      this.#set({ files });
      return fillTextPlaceholders(status.found, { count: files.length });
    }
    if (action === 'download') {
      const file = await backups?.download(connection, this.#state.fileName.trim(), { signal });
      return file && (await saveBlobWithPathPicker(file, file.name)).saved ? status.downloaded : '';
    }
    const recoveryKey = await takeRecoveryKey(keys);
    if (!recoveryKey) return needsKey;
    if (action !== 'upload')
      return (
        (await exchange?.(connection, { direction: action === 'sync' ? 'send' : 'receive', recoveryKey, signal })) ?? ''
      );
    if (!backups) return '';
    const { name } = await backups.upload(connection, recoveryKey, { signal });
    this.#set({ fileName: name, files: [...new Set([...this.#state.files, name])].sort() });
    return fillTextPlaceholders(status.uploaded, { name });
  }
}

async function findPicker(root: WebDavConnection): Promise<FolderPicker> {
  try {
    const server = { request: createWebDavFolderRequest(root), origin: webDavServerOrigin(root) };
    const startPath = await findNasStartFolder(server, root.username);
    return startPath === null ? { kind: 'failed', text: texts().noStart } : { kind: 'open', server, startPath };
  } catch (error) {
    return { kind: 'failed', text: errorMessage(error) || pickTexts(nasFolderTexts).loadFailed };
  }
}

/** A panel for as long as the screen is shown. */
export function useWebDavConnectionPanel(inputs: WebDavPanelInputs): [WebDavPanelState, WebDavConnectionPanel] {
  const latest = useLatest(inputs);
  const [panel] = useState(() => new WebDavConnectionPanel(() => latest.current));
  useEffect(() => panel.open(), [panel]);
  useEffect(() => void (inputs.lastBackup && panel.testAgain()), [panel, inputs.lastBackup]);
  return [useSyncExternalStore(panel.subscribe, panel.getState), panel];
}
