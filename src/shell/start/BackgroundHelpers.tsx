import { useEffect } from 'react';
import { isMobileApp, observeAppEnvironment } from '../../platform';
import { ButtonHelpPopup } from '../../platform/ui';
import { ImageProgressToast } from '../notices/ImageProgressToast';
import { watchSwipeRows } from '../phone/swipeRows';
import { BaptismTermRewriter } from './baptismTermRewriter';
import { WelcomeHost } from './welcome';

/** What the frame needs only once the first screen stands. */
export default function BackgroundHelpers() {
  useEffect(observeAppEnvironment, []);
  useEffect(BaptismTermRewriter, []);
  useEffect(() => (isMobileApp() ? watchSwipeRows(document.body) : undefined), []);
  return (
    <>
      <ButtonHelpPopup />
      <ImageProgressToast />
      <WelcomeHost />
    </>
  );
}
