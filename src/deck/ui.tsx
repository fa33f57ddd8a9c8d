import { lazy } from 'react';

export type { ResolveImageUrl } from './render/imageData';
export { SlideSvg, type SlideSvgProps } from './render/SlideSvg';
export type { PptPresenterViewProps } from './show/PptPresenterView';
export type { PptSlideshowProps } from './show/PptSlideshow';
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
