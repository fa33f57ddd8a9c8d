// A phone stops a hidden app soon, so its coming and going decide when to sync.
import { loadPhonePlugin } from '../platform';
import type { SyncController } from './engine';
import { release } from './lease';

const RESUME_DOWNLOAD_GAP_MS = 30_000;

export type LifecycleEvent = 'start' | 'resume' | 'pause';
type LifecycleAction = 'upload' | 'download' | 'pause-downloads' | 'resume-downloads' | 'release-if-clean';

interface Standing {
  localDirty: boolean;
  /** Null before the first. */
  msSinceLastDownload: number | null;
}

export function planLifecycleSync(
  event: LifecycleEvent,
  { localDirty, msSinceLastDownload }: Standing,
): LifecycleAction[] {
  const upload: LifecycleAction[] = localDirty ? ['upload'] : [];
  if (event === 'start') return [...upload, ...(localDirty ? (['release-if-clean'] as const) : []), 'download'];
  if (event === 'pause') return ['pause-downloads', ...upload, 'release-if-clean'];
  const isOld = msSinceLastDownload === null || msSinceLastDownload > RESUME_DOWNLOAD_GAP_MS;
  return ['resume-downloads', ...upload, ...(isOld ? (['download'] as const) : [])];
}

/** Runs until the returned function is called. */
export function followPhone(controller: SyncController): () => void {
  let lastDownload: number | null = null;
  const actions: Record<LifecycleAction, () => unknown> = {
    // Takes a free lease by itself.
    upload: () => controller.uploadNow(),
    async download() {
      await controller.downloadNow();
      lastDownload = performance.now();
    },
    'pause-downloads': () => controller.pauseDownloads(),
    'resume-downloads': () => controller.resumeDownloads(),
    'release-if-clean': () => (controller.getStatus().localDirty ? undefined : release()),
  };

  async function follow(event: LifecycleEvent): Promise<void> {
    const { localDirty } = controller.getStatus();
    const msSinceLastDownload = lastDownload === null ? null : performance.now() - lastDownload;
    for (const action of planLifecycleSync(event, { localDirty, msSinceLastDownload })) {
      try {
        await actions[action]();
      } catch (error) {
        console.warn('[device sync]', action, error);
      }
    }
  }

  const listening = loadPhonePlugin('App')?.addListener(
    'appStateChange',
    ({ isActive }) => void follow(isActive ? 'resume' : 'pause'),
  );
  void controller.start({ skipInitialRequests: true }).then(() => follow('start'));
  return () => void Promise.resolve(listening).then((listener) => listener?.remove());
}
