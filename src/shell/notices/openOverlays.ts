import { create } from 'zustand';
import type { OverlayId } from '../features';

/** The windows of the frame: those that features plug in, and its own. */
export type FrameOverlay = OverlayId | 'palette' | 'user-name';

interface OpenOverlay {
  id: FrameOverlay;
  section?: string;
}

/** What is open over the screens, the topmost last. */
export const useOverlays = create<{ open: readonly OpenOverlay[] }>()(() => ({ open: [] }));

const others = (id: FrameOverlay) => useOverlays.getState().open.filter((overlay) => overlay.id !== id);

export const isOverlayOpen = (id: FrameOverlay): boolean => useOverlays.getState().open.some((it) => it.id === id);
export const openOverlay = (id: FrameOverlay, section?: string): void =>
  useOverlays.setState({ open: [...others(id), { id, section }] });
export const closeOverlay = (id: FrameOverlay): void => useOverlays.setState({ open: others(id) });
