import { getIpcRenderer, inBackground, isModernUi, onAppEvent } from '../../platform';
import { openExitDialog, prepareExit, runBeforeExitHooks } from '../exit/exit';
import { closeOverlay, isOverlayOpen, openOverlay } from '../notices/openOverlays';
import { listenForToasts } from '../notices/toastQueue';
import { listenForPhoneBack } from '../phone/phoneBack';
import { listenForNewAccount } from '../start/newAccount';
import { loadStartupSettings } from '../start/settingsRecord';
import { navigate, navigationBlocked, openAccount, openPassage, showView } from './navigation';

/** The question that another screen hands to the dictionary or the Bible study screen. */
function prefillResearch(detail: { text: string; target?: string }): void {
  const query = String(detail?.text ?? '').trim();
  if (!query || navigationBlocked()) return;
  if (detail.target === 'dictionary') {
    showView('dictionary', {
      request: { type: 'open-record', recordType: 'dictionary', data: { type: 'dictionary', query } },
    });
  } else {
    showView('bible', {
      sermonBridge: false,
      request: { type: 'open-record', recordType: 'study', data: { type: 'study', query } },
    });
  }
}

const navigateByEvent = (detail: { tab?: unknown }) => {
  if (typeof detail?.tab === 'string') navigate(detail.tab);
};

function listenForNavigation(): () => void {
  const stops = [
    onAppEvent('halvenmoor-quiet-navigate', navigateByEvent),
    onAppEvent('halvenmoor-guide-nav', navigateByEvent),
    onAppEvent('halvenmoor-research-prefill', prefillResearch),
    onAppEvent('brindlewood-research-prefill', prefillResearch),
    onAppEvent('halvenmoor-bible-passage', (detail) => openPassage(detail ?? {})),
    onAppEvent('halvenmoor:open-account', openAccount),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Finds a screen; the classic chrome has no palette, so there it leads to the search field. */
function findScreen(): void {
  if (isOverlayOpen('palette')) closeOverlay('palette');
  // Whoever left an open dialog by this key would lose what stands in it.
  else if (document.querySelector('[aria-modal="true"]')) return;
  else if (isModernUi()) openOverlay('palette');
  else document.querySelector<HTMLInputElement>('.hv-topbar input[type="search"]')?.focus();
}

/** With Ctrl or Command. The browser would answer "s" by offering the page itself as a file. */
const SHORTCUTS: Partial<Record<string, () => void>> = {
  k: findScreen,
  s: () => inBackground('save key', () => runBeforeExitHooks('save-now')),
};

/** With Korean input on, S gives "ㄴ": then the key's place counts. */
const letterOf = ({ key, code }: KeyboardEvent): string =>
  (/^[a-z]$/i.test(key) ? key : code.replace('Key', '')).toLowerCase();

function listenForShortcuts(): () => void {
  const onKeyDown = (event: KeyboardEvent) => {
    if (!(event.ctrlKey || event.metaKey) || event.altKey) return;
    const run = SHORTCUTS[letterOf(event)];
    if (!run) return;
    event.preventDefault();
    if (!event.repeat) run();
  };
  window.addEventListener('keydown', onKeyDown);
  return () => window.removeEventListener('keydown', onKeyDown);
}

/** The desktop host asks the page to end the app, or tells it that the app ends now. */
function listenForHostExit(): () => void {
  const renderer = getIpcRenderer();
  const onExit = () => openExitDialog();
  const onPrepare = () => void prepareExit();
  renderer?.on('initiate-exit', onExit);
  renderer?.on('prepare-exit', onPrepare);
  return () => {
    renderer?.removeListener('initiate-exit', onExit);
    renderer?.removeListener('prepare-exit', onPrepare);
  };
}

/** Everything that reaches the frame from other parts, the keyboard and the host, for as long as the window lives. */
export function listenToApp(): () => void {
  const stops = [
    listenForToasts(),
    listenForNewAccount(),
    listenForNavigation(),
    listenForShortcuts(),
    listenForPhoneBack(),
    listenForHostExit(),
    loadStartupSettings(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
