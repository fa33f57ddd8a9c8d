/** Runs a command of the desktop host. What it answers is outside data: check it before use. */
export type HostInvoke = (command: string, args?: Record<string, unknown>) => Promise<unknown>;

/** Operations that the IPC host offers under one name; any of them may be missing. */
export type HostOperations = Readonly<Record<string, (...args: unknown[]) => unknown>>;

/** What the IPC host places on the window. */
export interface IpcHostBridge {
  isIpcHost: true;
  sqlite?: HostOperations;
  aiDb?: HostOperations;
  moduleDb?: HostOperations;
  bibleData?: HostOperations;
  passageTts?: HostOperations;
  exportBlob?(file: { suggestedName: string; base64: string }): Promise<unknown>;
  shell?: { showItemInFolder(path: string): unknown; openExternal?(url: string): unknown };
}

type IpcListener = (event: unknown, ...args: unknown[]) => void;

/** The request and event channels of the IPC host. */
export interface IpcRenderer {
  invoke(channel: string, argument?: unknown): Promise<unknown>;
  on(channel: string, listener: IpcListener): void;
  removeListener(channel: string, listener: IpcListener): void;
}

/** What our own desktop host gives the page for the copy of the user's work. */
interface WorkCopyHost {
  /** For the calls of a worker, to which the host's script can't add it. */
  token(): string;
}

/** What must end before the window may close. */
interface LastTask {
  isWaiting(): boolean;
  finish(): Promise<void>;
}

declare global {
  interface Window {
    /** `hasBooks`: it also answers the requests of the book library. */
    __KV_HOST__?: {
      invoke: HostInvoke;
      holdCloseFor?(task: LastTask): void;
      workCopy?: WorkCopyHost;
      hasBooks?: boolean;
    };
    __KV_HOST_ARCH__?: string;
    __KV_IPC_HOST__?: IpcHostBridge;
    __KV_HOST_REQUIRE__?: (module: string) => { ipcRenderer?: IpcRenderer };
  }
}

/** The only way to the desktop host's commands; null when the page runs elsewhere. */
export function getCommandHostInvoke(): HostInvoke | null {
  const invoke = globalThis.window?.__KV_HOST__?.invoke;
  return typeof invoke === 'function' ? invoke : null;
}

/** While the task waits, the host's own window stays when the user closes it, until the task has ended. */
export const holdCloseFor = (task: LastTask): void => globalThis.window?.__KV_HOST__?.holdCloseFor?.(task);

export const getWorkCopyHost = (): WorkCopyHost | null => globalThis.window?.__KV_HOST__?.workCopy ?? null;

/** Ends the name of a worker whose page has that host, since a worker can't see it. */
export const WITH_WORK_COPY = ' with work copy';

export const isWorkCopied = (): boolean =>
  globalThis.window ? getWorkCopyHost() !== null : `${globalThis.self?.name}`.endsWith(WITH_WORK_COPY);

/** For what the desktop host may do or leave: nothing happens without it, and a refusal answers undefined. */
export async function invokeDesktopCommandQuietly(command: string, args?: Record<string, unknown>): Promise<unknown> {
  try {
    return await getCommandHostInvoke()?.(command, args);
  } catch {
    return undefined;
  }
}

/** The IPC host's bridge object, or null outside that host. */
export function getElectronAPI(): IpcHostBridge | null {
  const bridge = globalThis.window?.__KV_IPC_HOST__;
  return bridge?.isIpcHost === true ? bridge : null;
}

function loadIpcRenderer(): IpcRenderer | undefined {
  try {
    return globalThis.window?.__KV_HOST_REQUIRE__?.('electron').ipcRenderer;
  } catch {
    return undefined;
  }
}

export function getIpcRenderer(): IpcRenderer | null {
  const renderer = loadIpcRenderer();
  return typeof renderer?.invoke === 'function' ? renderer : null;
}

/** True inside the IPC host, also when it shows the page without its bridge object. */
export function isElectronApp(): boolean {
  if (!globalThis.window) return false;
  return (
    getElectronAPI() !== null ||
    Boolean(globalThis.process?.versions?.electron) ||
    /electron/i.test(navigator.userAgent) ||
    loadIpcRenderer() !== undefined
  );
}
