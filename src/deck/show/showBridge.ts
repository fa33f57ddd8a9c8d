// Between the presenter's console and the audience window: through the desktop host, or else a popup and a channel.
import { getCommandHostInvoke, isPlainObject } from '../../platform';
import type { SlideScene } from '../model/slideScene';
import type { SceneMotion } from '../motion/sceneMotion';
import { imageUrlToDataUrl, type ResolveImageUrl } from '../render/imageData';
import type { ShowAction, ShowPosition } from './reduceShow';

const SHOW_PACKAGE_WAIT_MS = 8000;

/** All that the audience window needs; it opens no database. */
export interface ShowPackage {
  scenes: readonly SlideScene[];
  /** As data URLs, by image id: each once, however many slides show it. */
  pictures: Record<string, string>;
  motion: readonly SceneMotion[];
  position: ShowPosition;
  locale: string;
  reduceMotion?: boolean;
}

/** The audience is told places, never keys: a message that is late or lost is made good by the next. */
export type ShowMessage =
  | { type: 'ready' | 'audienceClosed' }
  | { type: 'package'; pkg: ShowPackage }
  | { type: 'state'; position: ShowPosition }
  /** A key that the projected window heard: a click there takes the remote control's keys. */
  | { type: 'key'; action: ShowAction };

export interface SlideshowMonitor {
  index: number;
  primary: boolean;
  /** It holds the app's window. */
  current?: boolean;
  width: number;
  height: number;
}

export interface AudienceHandle {
  close(): void;
}

export const isPhoneUserAgent = (): boolean => /android|iphone|ipad|ipod/i.test(globalThis.navigator?.userAgent ?? '');
export const canUseDesktopShow = (): boolean => !!getCommandHostInvoke() && !isPhoneUserAgent();

/** Nothing without the host, or when it refuses. */
async function askHost(command: string, args?: Record<string, unknown>): Promise<{ value: unknown } | undefined> {
  if (!canUseDesktopShow()) return undefined;
  try {
    return { value: await getCommandHostInvoke()?.(command, args) };
  } catch (error) {
    console.info(`[slides] ${command}`, error);
    return undefined;
  }
}

export async function listSlideshowMonitors(): Promise<SlideshowMonitor[]> {
  const monitors = (await askHost('slideshow_monitors'))?.value;
  return Array.isArray(monitors) ? monitors : [];
}

export const setDesktopFullscreen = async (on: boolean): Promise<boolean> =>
  !!(await askHost('slideshow_fullscreen', { on }));

let channel: BroadcastChannel | undefined;
function showChannel(): BroadcastChannel | undefined {
  channel ??= globalThis.BroadcastChannel && new BroadcastChannel('hv-show');
  return channel;
}

export function subscribeShowMessages(handler: (message: ShowMessage) => void): () => void {
  const hear = (message: unknown) =>
    isPlainObject(message) && typeof message.type === 'string' && handler(message as ShowMessage);
  const listening = new AbortController();
  addEventListener('hv-show-sync', (event) => hear((event as CustomEvent).detail), { signal: listening.signal });
  showChannel()?.addEventListener('message', ({ data }) => hear(data), { signal: listening.signal });
  return () => listening.abort();
}

export async function sendShowMessage(target: 'main' | 'audience', message: ShowMessage): Promise<void> {
  if (!canUseDesktopShow() || !(await askHost('slideshow_sync', { target, json: JSON.stringify(message) })))
    showChannel()?.postMessage(message);
}

/** A picture that can't be had is left out. */
export async function inlineSceneImages(
  scenes: readonly SlideScene[],
  resolveImageUrl: ResolveImageUrl,
): Promise<ShowPackage['pictures']> {
  const ids = new Set(
    scenes.flatMap(({ nodes }) => nodes.flatMap((node) => (node.kind === 'image' && !node.src ? node.imageId : []))),
  );
  const found = await Promise.allSettled(
    [...ids].map(async (id) => [id, await imageUrlToDataUrl(await resolveImageUrl(id))] as const),
  );
  return Object.fromEntries(
    found.flatMap((picture) =>
      picture.status === 'fulfilled' && picture.value[1] ? [[picture.value[0], picture.value[1]]] : [],
    ),
  );
}

function closeHostAudience(): void {
  void askHost('slideshow_close_audience');
  void askHost('slideshow_clear_package');
}

/** Null when no window could be opened. Without a monitor the host chooses. */
export async function openAudienceOutput(pkg: ShowPackage, monitorIndex?: number): Promise<AudienceHandle | null> {
  if (canUseDesktopShow()) {
    const isOpen =
      (await askHost('slideshow_stage_package', { json: JSON.stringify(pkg) })) &&
      (await askHost('slideshow_open_audience', { monitorIndex: monitorIndex ?? null }));
    if (isOpen) return { close: closeHostAudience };
    closeHostAudience();
    return null;
  }
  const popup = isPhoneUserAgent()
    ? null
    : window.open(`${location.pathname}?hvAudience=1`, 'hv-audience', 'popup,width=1280,height=720');
  if (!popup) return null;
  const unsubscribe = subscribeShowMessages(
    ({ type }) => type === 'ready' && void sendShowMessage('audience', { type: 'package', pkg }),
  );
  return {
    close() {
      unsubscribe();
      popup.close();
    },
  };
}

/** For the audience window, when it starts. The console answers its "ready" with where the show stands now. */
export async function readShowPackage(): Promise<ShowPackage | null> {
  void sendShowMessage('main', { type: 'ready' });
  if (canUseDesktopShow()) return JSON.parse(String((await askHost('slideshow_read_package'))?.value || null));
  return new Promise((resolve) => {
    const answer = (pkg: ShowPackage | null) => {
      unsubscribe();
      resolve(pkg);
    };
    const unsubscribe = subscribeShowMessages((message) => message.type === 'package' && answer(message.pkg));
    setTimeout(answer, SHOW_PACKAGE_WAIT_MS, null);
  });
}

export function closeAudienceWindow(): void {
  void sendShowMessage('main', { type: 'audienceClosed' });
  if (canUseDesktopShow()) void askHost('slideshow_close_audience');
  else window.close();
}
