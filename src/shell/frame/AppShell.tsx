/*
 * Lays out the main window and starts what listens for as long as it is mounted. The compact
 * layout swaps the side menu and top bar for an account line and a bottom bar, while the screens
 * stay in the same `main`. Which screens are mounted comes from the navigation store and the
 * registered features. Overlays, notices, the exit dialog and the security gate stand beside the
 * layout, so they don't depend on its width.
 */
import './AppShell.css';
import { useEffect, useLayoutEffect } from 'react';
import { getAppVersion, isModernUi, isPhoneShellApp } from '../../platform';
import { Button } from '../../platform/ui';
import { ExitDialog } from '../exit/ExitDialog';
import { openExitDialog } from '../exit/exit';
import { featuresOf, hasOverlay } from '../features';
import { useNavigation } from '../navigation/navigation';
import { useOwnPlace } from '../navigation/ownPlace';
import { listenToApp } from '../navigation/shellEvents';
import { ScreenHost } from '../navigation/viewHost';
import { LockNotice } from '../notices/LockNotice';
import { Overlays } from '../notices/Overlays';
import { openOverlay } from '../notices/openOverlays';
import { PutAwayNotices } from '../notices/PutAwayNotices';
import { MobileBottomNav } from '../phone/MobileBottomNav';
import { SermonSecurityGate } from '../privacyLock/SermonSecurityGate';
import { introduceAccount, useAccountLabel } from './account';
import { AppRail } from './appRail';
import { ClassicSidebar } from './ClassicSidebar';
import { Companions } from './Companions';
import { useCompactShell } from './layout';
import { keepRoomForText } from './room';
import { TopBar } from './TopBar';

function Views() {
  const activeView = useNavigation((state) => state.activeView);
  // A screen is mounted once one of its views is in this set and stays while one remains there,
  // hidden or not. That keeps its state when another comes to the front. With views A and B in one
  // feature, going from A to B keeps the same host, because the key is the first view. The store
  // must replace the set to announce a visit; one changed in place would look the same to this
  // selector.
  const visited = useNavigation((state) => state.visitedViews);
  useOwnPlace(activeView);
  return (
    <div className="app-main-shell">
      {featuresOf('screen')
        .filter(({ views }) => views.some((view) => visited.has(view)))
        .map((feature) => (
          <ScreenHost key={feature.views[0]} feature={feature} activeView={activeView} />
        ))}
    </div>
  );
}

/** Phones have no top bar; this line above their screens leads to the account. */
function PhoneAccountBar() {
  const label = useAccountLabel();
  return (
    <div className="hv-enginebar">
      <span>v{getAppVersion()}</span>
      <PutAwayNotices />
      <Button variant="ghost" size="sm" onClick={() => openOverlay('account')}>
        {label}
      </Button>
    </div>
  );
}

/** The main window: everything the user sees in it lives here. */
export function AppShell() {
  const compact = useCompactShell();
  // Before the first drawing: what the user sees takes keys at once.
  useLayoutEffect(listenToApp, []);
  // React takes what the function returns as the clean-up, so it may return only nothing or a
  // function. The empty list ties it to mounting, not to each drawing.
  useLayoutEffect(keepRoomForText, []);
  useEffect(introduceAccount, []);
  // `compact` depends on the layout, not on the host: a narrow browser window also gets the bottom
  // bar, but `onExit` is passed only inside the phone app.
  return (
    <>
      <Companions place="background" />
      <div className={`app-shell ${compact ? 'app-shell--mobile' : 'app-shell--with-sidebar'}`}>
        {!compact && (
          <>
            {isModernUi() ? <AppRail /> : <ClassicSidebar />}
            <div className="hv-header">
              <div className="app-layout-frame">
                <TopBar />
              </div>
            </div>
          </>
        )}
        <main className="app-layout-frame">
          <Companions place="banner" />
          {compact && hasOverlay('account') && <PhoneAccountBar />}
          <Views />
        </main>
        {compact && <MobileBottomNav onExit={isPhoneShellApp() ? openExitDialog : undefined} />}
      </div>
      <Overlays />
      <Companions place="notices" />
      <LockNotice />
      <ExitDialog />
      <SermonSecurityGate />
    </>
  );
}
