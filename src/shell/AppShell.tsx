import './AppShell.css';
import { useEffect } from 'react';
import { isModernUi, isPhoneShellApp } from '../platform';
import { Button } from '../platform/ui';
import { introduceAccount, useAccountLabel } from './account';
import { AppRail } from './appRail';
import { ClassicSidebar } from './ClassicSidebar';
import { Companions } from './Companions';
import { ExitDialog } from './ExitDialog';
import { openExitDialog } from './exit';
import { featuresOf, findScreenFeature, hasOverlay } from './features';
import { LockNotice } from './LockNotice';
import { useCompactShell } from './layout';
import { MobileBottomNav } from './MobileBottomNav';
import { NotBuiltYet } from './NotBuiltYet';
import { useNavigation } from './navigation';
import { Overlays } from './Overlays';
import { openOverlay } from './openOverlays';
import { SermonSecurityGate } from './privacyLock/SermonSecurityGate';
import { listenToApp } from './shellEvents';
import { Toasts } from './Toasts';
import { TopBar } from './TopBar';
import { ScreenHost } from './viewHost';

function Views() {
  const activeView = useNavigation((state) => state.activeView);
  const visited = useNavigation((state) => state.visitedViews);
  return (
    <div className="app-main-shell">
      {featuresOf('screen')
        .filter(({ views }) => views.some((view) => visited.has(view)))
        .map((feature) => (
          <ScreenHost key={feature.views[0]} feature={feature} activeView={activeView} />
        ))}
      {!findScreenFeature(activeView) && <NotBuiltYet view={activeView} />}
    </div>
  );
}

/** Phones have no top bar; this line above their screens leads to the account. */
function PhoneAccountBar() {
  const label = useAccountLabel();
  return (
    <div className="hv-enginebar">
      <Button variant="ghost" size="sm" onClick={() => openOverlay('account')}>
        {label}
      </Button>
    </div>
  );
}

/** The main window: everything the user sees in it lives here. */
export function AppShell() {
  const compact = useCompactShell();
  useEffect(listenToApp, []);
  useEffect(introduceAccount, []);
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
      <Toasts />
      <LockNotice />
      <ExitDialog />
      <SermonSecurityGate />
    </>
  );
}
