import { useEffect } from 'react';
import { create } from 'zustand';
import { shallow } from 'zustand/shallow';
import { announce, onAppEvent, useLatest } from '../../platform';
import type { GuideContext, GuideScreen } from './screenGuides';

const UNTOLD: GuideContext = Object.freeze({});
const useContexts = create<{ readonly [Screen in GuideScreen]?: GuideContext }>()(() => ({}));

/** @public */
export const subscribeScreenGuides = (listener: () => void): (() => void) => useContexts.subscribe(listener);
/** @public */
export const getScreenGuideContext = (screen: GuideScreen): GuideContext => useContexts.getState()[screen] ?? UNTOLD;
export const useScreenGuideState = (screen?: GuideScreen): GuideContext =>
  useContexts((contexts) => (screen && contexts[screen]) ?? UNTOLD);

/** An equal context changes nothing, so screens may tell theirs as often as they like. */
export function setScreenGuideContext(screen: GuideScreen, context: GuideContext): void {
  if (shallow(useContexts.getState()[screen], context)) return;
  useContexts.setState({ [screen]: Object.freeze({ ...context }) });
}

/** A screen tells its guide how it stands. */
export function useScreenGuideContext(screen: GuideScreen, context: GuideContext): void {
  const text = JSON.stringify(context);
  useEffect(() => setScreenGuideContext(screen, JSON.parse(text)), [screen, text]);
}

export const requestGuideNavigation = (tab: string): void => announce('halvenmoor-guide-nav', { tab });
export const fireGuideAction = (screen: string, id: string): void =>
  announce('halvenmoor-guide-action', { screen, id });

/** Answers what the user chose in this screen's guide. */
export function useScreenGuideAction(screen: GuideScreen, onAction: (id: string) => void): void {
  const latest = useLatest(onAction);
  useEffect(
    () =>
      onAppEvent('halvenmoor-guide-action', (detail) => {
        if (detail?.screen === screen && typeof detail.id === 'string') latest.current(detail.id);
      }),
    [screen, latest],
  );
}
