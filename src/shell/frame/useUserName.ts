import { useSyncExternalStore } from 'react';
import { frameTexts } from '../../i18n';
import { onAppEvent, useTexts } from '../../platform';
import { readDashboardUserName } from './greeting';

const subscribe = (listener: () => void) => onAppEvent('halvenmoor:dashboard-user-name', listener);

/** The name shown for the user, followed live. */
export function useUserName(): string {
  const { defaultUser } = useTexts(frameTexts).topbar;
  return useSyncExternalStore(subscribe, () => readDashboardUserName(defaultUser));
}
