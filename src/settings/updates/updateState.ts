import { getIpcRenderer, isPlainObject, textOf } from '../../platform';
import type { MobileReleaseInfo } from './androidRelease';

/** Where the update of a program stands that its host, or a phone, installs by itself. */
export interface UpdateState {
  enabled: boolean;
  /** "available", "uptodate", "downloading", "ready", "error", or another word of the host. */
  phase: string;
  currentVersion: string;
  availableVersion: string;
  releaseNotes: string;
  /** In per cent. */
  progress: number;
  error: string | null;
  errorCode: string | null;
  updateBaseUrl: string | null;
}

export const DEFAULT_UPDATE_STATE: UpdateState = {
  enabled: false,
  phase: 'idle',
  currentVersion: '',
  availableVersion: '',
  releaseNotes: '',
  progress: 0,
  error: null,
  errorCode: null,
  updateBaseUrl: null,
};

/** From the host or an event; null for what is no state. */
export function readUpdateState(value: unknown): UpdateState | null {
  if (!isPlainObject(value)) return null;
  return {
    enabled: value.enabled === true,
    phase: textOf(value.phase) || 'idle',
    currentVersion: textOf(value.currentVersion),
    availableVersion: textOf(value.availableVersion),
    releaseNotes: textOf(value.releaseNotes),
    progress: Number(value.progress) || 0,
    error: textOf(value.error) || null,
    errorCode: textOf(value.errorCode) || null,
    updateBaseUrl: textOf(value.updateBaseUrl) || null,
  };
}

export const isOfferPhase = ({ phase }: UpdateState): boolean => ['available', 'ready', 'downloading'].includes(phase);

export const updateStateFromCheck = (check: MobileReleaseInfo): UpdateState => ({
  ...DEFAULT_UPDATE_STATE,
  enabled: true,
  phase: check.newer ? 'available' : 'uptodate',
  currentVersion: check.currentVersion,
  availableVersion: check.newer ? check.availableVersion : '',
  releaseNotes: check.releaseNotes,
  updateBaseUrl: check.downloadUrl,
});

const FEED_FILE = /latest(-mac)?\.yml/i;

function isUpdateFeedMissing({ error, errorCode }: UpdateState): boolean {
  const text = error ?? '';
  if (errorCode === 'feed_not_found' || /\b404\b/.test(text) || /cannot find channel/i.test(text)) return true;
  return FEED_FILE.test(text) && /not found|404|httperror/i.test(text);
}

/** What the user reads of a failure: its first line. */
export function updateErrorText(state: UpdateState, noUpgradeFile: string): string {
  if (isUpdateFeedMissing(state)) return noUpgradeFile;
  return state.error?.split('\n', 1)[0]?.trim() ?? '';
}

export const invokeUpdateIpc = async (channel: string): Promise<unknown> => getIpcRenderer()?.invoke(channel);

/** Hears what the host reports, until the returned function is called. */
export function onUpdateIpc(channel: string, listener: (payload: unknown) => void): () => void {
  const renderer = getIpcRenderer();
  const hear = (_event: unknown, payload: unknown) => listener(payload);
  renderer?.on(channel, hear);
  return () => renderer?.removeListener(channel, hear);
}
