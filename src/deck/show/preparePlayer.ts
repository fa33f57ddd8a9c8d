import type { SlideScene } from '../model/slideScene';
import { loadMotionLibrary } from '../motion/library/loadLibrary';
import type { MotionLibrary } from '../motion/library/lookup';
import type { SceneMotion } from '../motion/sceneMotion';
import type { ResolveImageUrl } from '../render/imageData';
import { loadSlideFaces } from '../text/slideFaces';

/** What every player is given. */
export interface PlayerProps {
  scenes: readonly SlideScene[];
  /** One plan for each scene. */
  motion: readonly SceneMotion[];
  startIndex?: number;
  resolveImageUrl?: ResolveImageUrl;
  reduceMotion?: boolean;
  locale?: string;
  onClose(): void;
}

export const noPicture: ResolveImageUrl = () => '';

/** Waits for the faces of the slides' texts, so that no line jumps. Null when the library fails: the slides then show whole. */
export async function preparePlayer(scenes: readonly SlideScene[]): Promise<MotionLibrary | null> {
  const text = scenes
    .flatMap(({ nodes }) => nodes.flatMap((node) => (node.kind === 'text' ? node.lines : [])))
    .join('');
  const library = loadMotionLibrary().catch((error) => {
    console.warn('[slides] The slides are shown without motion.', error);
    return null;
  });
  await loadSlideFaces(text);
  return library;
}
