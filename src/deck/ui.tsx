import { lazy } from 'react';

export { SlideSvg } from './render/SlideSvg';
export type { PlayerProps } from './show/preparePlayer';

/** Each player is a module of its own. For a caller that tells the user when one can't be loaded. */
export const loadPlayer = {
  slideshow: () => import('./show/PptSlideshow'),
  presenter: () => import('./show/PptPresenterView'),
  preview: () => import('./show/PptSlidePreviewPlayer'),
};

export const PptSlideshow = lazy(loadPlayer.slideshow);
export const PptPresenterView = lazy(loadPlayer.presenter);
export const PptSlidePreviewPlayer = lazy(loadPlayer.preview);
export const PptAudienceWindow = lazy(() => import('./show/PptAudienceWindow'));
