import type { ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import {
  applyUiChrome,
  initAppDeviceMode,
  isCommandHostApp,
  isMobileApp,
  ownDatabases,
  runMoment,
  startWorkCopy,
} from '../../platform';
import { ConfirmDialogHost, I18nProvider } from '../../platform/ui';
import { joinWork } from '../../storage';
import { featuresOf } from '../features';
import { AppShell } from '../frame/AppShell';
import { FatalErrorBoundary } from '../navigation/errorBoundaries';
import { homeView, showView } from '../navigation/navigation';
import { watchAppLock } from '../privacyLock/lockState';
import { keepClicksOnTheirScreen } from './clickSeries';
import { DropGuard } from './dropGuard';
import { OpenElsewhere } from './OpenElsewhere';
import { applySystemFlags } from './pageFlags';
import { settingsRecord } from './settingsRecord';
import { tellUnawaitedFailures } from './unawaitedFailures';
import { WorkComesBack, WorkIsOutOfReach } from './WorkComesBack';
import { keepNumbersFromWheel, keepPlaceAfterSyllable } from './wheelGuard';

/** Shows the content of a window, with what every window of the app has around it. */
const renderInAppFrame = (root: Root, content: ReactNode) =>
  root.render(
    <FatalErrorBoundary>
      <I18nProvider settings={settingsRecord}>
        {content}
        <ConfirmDialogHost />
      </I18nProvider>
    </FatalErrorBoundary>,
  );

/** Another window may have the user's data open; this one says so, and starts when that is closed. */
async function databasesAreOurs(root: Root): Promise<void> {
  // A page that reloads needs a moment to let go.
  const notice = setTimeout(() => renderInAppFrame(root, <OpenElsewhere />), 1000);
  await ownDatabases();
  clearTimeout(notice);
}

async function workIsThere(root: Root): Promise<void> {
  try {
    const showReturn = () => renderInAppFrame(root, <WorkComesBack />);
    await startWorkCopy(showReturn);
    await joinWork(showReturn);
  } catch (error) {
    console.error('[work copy]', error);
    renderInAppFrame(root, <WorkIsOutOfReach />);
    await new Promise(() => {});
  }
}

async function windowContent(root: Root): Promise<ReactNode> {
  const address = new URLSearchParams(location.search);
  const ownWindow = featuresOf('window').find((feature) => feature.matches(address));
  if (ownWindow) {
    const { default: Content } = await ownWindow.load();
    return <Content />;
  }
  const prepare = async () => {
    await databasesAreOurs(root);
    await workIsThere(root);
    await runMoment('before-first-screen');
  };
  await Promise.all([watchAppLock(), prepare()]);
  showView(homeView());
  return <AppShell />;
}

/** Starts the window that the page's address asks for. */
export async function startApp(): Promise<void> {
  applyUiChrome();
  applySystemFlags();
  initAppDeviceMode();
  if (isCommandHostApp() && !isMobileApp()) DropGuard();
  keepNumbersFromWheel();
  keepPlaceAfterSyllable();
  keepClicksOnTheirScreen();
  tellUnawaitedFailures();
  const container = document.getElementById('root');
  if (!container) return;
  const root: Root = createRoot(container);
  renderInAppFrame(root, await windowContent(root));
}
