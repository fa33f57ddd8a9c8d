import { ownErrorWords } from '../codedError';

interface ListenerHandle {
  remove(): unknown;
}

/** A file of the app: in its cache, which the phone may clear, in its lasting data folder, or in a public one. */
interface PhoneFile {
  path: string;
  directory: 'CACHE' | 'DATA' | 'DOCUMENTS' | 'EXTERNAL_STORAGE' | 'EXTERNAL';
}

interface PhoneFileMove {
  from: string;
  to: string;
  directory: PhoneFile['directory'];
  toDirectory: PhoneFile['directory'];
}

interface PhoneDatabase {
  database: string;
  readonly: boolean;
}
interface PhoneStatement {
  statement: string;
  values: unknown[];
}

/**
 * The phone's native plugins with the calls that the app makes; a feature adds its own plugin here.
 * A method that the phone lacks rejects with a message that says "not implemented".
 */
export interface PhonePlugins {
  App: {
    addListener(
      event: 'appStateChange',
      listener: (state: { isActive: boolean }) => void,
    ): Promise<ListenerHandle> | ListenerHandle;
    addListener(event: 'backButton', listener: () => void): Promise<ListenerHandle> | ListenerHandle;
    exitApp(): Promise<unknown>;
    getInfo?(): Promise<{ build?: string }>;
  };
  CameraPermission: {
    request(): Promise<{ granted?: boolean }>;
    openSettings(): Promise<unknown>;
    pickImages(): Promise<{ images?: unknown }>;
    pickVideos(): Promise<{ canceled?: boolean; videos?: unknown }>;
  };
  /** Databases that the phone keeps as files. Bytes travel as lists of numbers. */
  CapacitorSQLite: {
    isDBOpen(db: PhoneDatabase): Promise<{ result?: boolean }>;
    createConnection(
      db: PhoneDatabase & { encrypted: boolean; mode: 'no-encryption'; version: number },
    ): Promise<unknown>;
    open(db: PhoneDatabase): Promise<unknown>;
    query(db: PhoneDatabase & PhoneStatement): Promise<{ values?: Record<string, unknown>[] }>;
    run(db: PhoneDatabase & PhoneStatement): Promise<unknown>;
    execute(db: PhoneDatabase & { statements: string }): Promise<unknown>;
    /** Runs all statements in one transaction. */
    executeSet(db: PhoneDatabase & { set: PhoneStatement[]; transaction: true }): Promise<unknown>;
    closeConnection(db: PhoneDatabase): Promise<unknown>;
  };
  Device: {
    getId(): Promise<{ identifier?: string }>;
    getInfo?(): Promise<{ manufacturer?: string; model?: string; platform?: string }>;
  };
  Filesystem: {
    /** Files are read and written as base64. */
    readFile(file: PhoneFile): Promise<{ data: string | Blob }>;
    writeFile(file: PhoneFile & { data: string; recursive: boolean }): Promise<{ uri?: string }>;
    getUri(file: PhoneFile): Promise<{ uri: string }>;
    deleteFile(file: PhoneFile): Promise<unknown>;
    copy(files: PhoneFileMove): Promise<unknown>;
    rename(files: PhoneFileMove): Promise<unknown>;
    rmdir(folder: PhoneFile & { recursive: boolean }): Promise<unknown>;
    readdir(folder: PhoneFile): Promise<{ files: (string | { name: string; type?: string })[] }>;
  };
  GoogleDriveAuth: {
    isAvailable(): Promise<unknown>;
    authorize(options: { interactive: boolean }): Promise<unknown>;
    clearToken(token: { accessToken: string }): Promise<unknown>;
  };
  InstallApk: {
    fetchText(address: { url: string }): Promise<{ body?: string }>;
    openUrl(address: { url: string }): Promise<unknown>;
    download(file: { url: string; fileName: string }): Promise<{ path?: string }>;
    install(file: { path: string; expectedVersion: string }): Promise<unknown>;
    addListener(
      event: 'progress',
      listener: (progress: { percent: number }) => void,
    ): Promise<ListenerHandle> | ListenerHandle;
  };
  MicrophonePermission: {
    request(): Promise<{ granted?: boolean }>;
    setRecognitionBeepMuted(options: { muted: boolean }): Promise<unknown>;
  };
  OpenMail: { compose(mail: { address: string }): Promise<unknown> };
  Preferences: {
    get(entry: { key: string }): Promise<{ value: string | null }>;
    set(entry: { key: string; value: string }): Promise<unknown>;
    remove(entry: { key: string }): Promise<unknown>;
  };
  SaveDownload: {
    saveBytes(file: {
      fileName: string;
      mimeType: string;
      base64: string;
      byteLength: number;
      cachePath?: string;
    }): Promise<{ path?: string; uri?: string; size?: number }>;
    saveText(file: { fileName: string; text: string }): Promise<{ path?: string; uri?: string }>;
    renderHtmlPdf(page: {
      html: string;
      fileName: string;
    }): Promise<{ cachePath?: string; fileName?: string; byteLength?: number; size?: number }>;
    pickText(): Promise<{ canceled?: boolean; text?: string }>;
    takeLastPickedText(): Promise<{ found?: boolean; text?: string }>;
    pickPortableModules(): Promise<{
      canceled?: boolean;
      files?: { name: string; cacheName?: string; uri?: string }[];
    }>;
    copyPortableModule(file: { uri: string; name: string }): Promise<{ cacheName?: string }>;
  };
  SecureStore: {
    isAvailable(): Promise<{ available?: boolean }>;
    get(entry: { name: string }): Promise<{ value?: string | null }>;
    set(entry: { name: string; value: string }): Promise<unknown>;
    remove(entry: { name: string }): Promise<unknown>;
  };
  SecurityBiometric: {
    status(): Promise<{ face?: boolean; fingerprint?: boolean }>;
    authenticate(options: { type: 'face' | 'fingerprint' }): Promise<{ success?: boolean }>;
    addListener(event: 'deviceScreenOff', listener: () => void): Promise<ListenerHandle> | ListenerHandle;
  };
  Share: { share(item: { title: string; text?: string; url?: string; dialogTitle?: string }): Promise<unknown> };
  SystemFonts: {
    list(): Promise<unknown>;
    read(font: { path: string }): Promise<{ data?: string }>;
  };
  WebDavHttp: {
    request(options: Record<string, unknown>): Promise<unknown>;
    syncRequest(options: Record<string, unknown>): Promise<unknown>;
  };
}

/** What the phone shell places on the window. */
export interface PhoneShell {
  isNativePlatform?(): boolean;
  getPlatform?(): string;
  /** An address under which the page can read a file of the phone. */
  convertFileSrc?(uri: string): string;
  Plugins?: Partial<PhonePlugins>;
}

declare global {
  interface Window {
    Capacitor?: PhoneShell;
  }
}

export const getPhoneShell = (): PhoneShell | null => globalThis.window?.Capacitor ?? null;

/** "android" or "ios" in the phone shell, else another text or none. */
export const phonePlatform = (): string => String(getPhoneShell()?.getPlatform?.() ?? '').toLowerCase();

/** A native plugin, or null when the page runs elsewhere or the phone lacks it. */
export const loadPhonePlugin = <Name extends keyof PhonePlugins>(name: Name): PhonePlugins[Name] | null =>
  getPhoneShell()?.Plugins?.[name] ?? null;

/** For calls that have no other way: a missing plugin fails as a missing method does. */
export function requirePhonePlugin<Name extends keyof PhonePlugins>(name: Name): PhonePlugins[Name] {
  const plugin = loadPhonePlugin(name);
  if (!plugin) throw new Error(`${name} is not implemented here`);
  return plugin;
}

/** True for the answer of a plugin that lacks the called method; callers then take their other way. */
export const isNotImplemented = (error: unknown): boolean =>
  /not implemented|unimplemented/i.test(ownErrorWords(error));
