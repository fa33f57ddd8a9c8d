import './AppShell.css';
import { useEffect } from 'react';
import { AppRail } from './appRail';
import { featuresOf, findScreenFeature } from './features';
import { useCompactShell } from './layout';
import { MobileBottomNav } from './MobileBottomNav';
import { NotBuiltYet } from './NotBuiltYet';
import { useNavigation } from './navigation';
import { Toasts } from './Toasts';
import { TopBar } from './TopBar';
import { listenForToasts } from './toasts';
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

/** The main window: everything the user sees in it lives here. */
export function AppShell() {
  const compact = useCompactShell();
  useEffect(listenForToasts, []);
  return (
    <div className={`app-shell ${compact ? 'app-shell--mobile' : 'app-shell--with-sidebar'}`}>
      {!compact && (
        <>
          <AppRail />
          <div className="hv-header">
            <div className="app-layout-frame">
              <TopBar />
            </div>
          </div>
        </>
      )}
      <main className="app-layout-frame">
        <Views />
      </main>
      {compact && <MobileBottomNav />}
      <Toasts />
    </div>
  );
}
