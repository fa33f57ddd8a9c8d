import { dismissTopConfirmDialog, loadPhonePlugin, offerAppEvent } from '../../platform';
import { closeResearchFullReader, exitSermonFocus } from '../navigation/fullViews';
import { homeView, navigationBlocked, showView, useNavigation } from '../navigation/navigation';
import { closeOverlay, useOverlays } from '../notices/openOverlays';
import { isShellLocked } from '../privacyLock/lockState';

/** Closes the topmost window over the screens, unless it stepped back inside itself. False when none is open. */
function backFromOverlay(): boolean {
  const top = useOverlays.getState().open.at(-1);
  if (!top) return false;
  if (top.id !== 'settings' || !offerAppEvent('halvenmoor:settings-back', undefined)) closeOverlay(top.id);
  return true;
}

/** The last tab of the Bible study screen. */
function backInBible(): boolean {
  const { activeView, bibleMode, bibleModeStack } = useNavigation.getState();
  const last = bibleModeStack.at(-1);
  if (activeView !== 'bible' || last === undefined) return false;
  useNavigation.setState({ bibleMode: last, bibleModeStack: bibleModeStack.slice(0, -1) });
  return last !== bibleMode;
}

function backInSermon(): boolean {
  const { activeView, sermonSection, sermonResetKey } = useNavigation.getState();
  if (activeView !== 'sermon' || sermonSection === 'home') return false;
  useNavigation.setState({ sermonResetKey: sermonResetKey + 1 });
  return true;
}

function backToLastView(): void {
  const { activeView, backStack } = useNavigation.getState();
  const last = backStack.at(-1);
  showView(last !== undefined && last !== activeView ? last : homeView(), { backStack: backStack.slice(0, -1) });
}

/** One press of the phone's back button: the first step that applies ends it. */
export function pressBack(): void {
  if (isShellLocked()) return;
  if (dismissTopConfirmDialog() || closeResearchFullReader() || exitSermonFocus()) return;
  if (navigationBlocked() || backFromOverlay()) return;
  if (offerAppEvent('halvenmoor:mobile-back', { activeTab: useNavigation.getState().activeView })) return;
  if (!backInBible() && !backInSermon()) backToLastView();
}

export function listenForPhoneBack(): () => void {
  const handle = Promise.resolve(loadPhonePlugin('App')?.addListener('backButton', pressBack));
  return () => void handle.then((listening) => listening?.remove());
}
