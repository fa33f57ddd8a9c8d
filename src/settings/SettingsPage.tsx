import { useState } from 'react';
import { isCompactShell, navigate, type ScreenProps } from '../shell';
import { type SettingsCategory, SettingsDialog } from './dialog/SettingsDialog';

/** A category of the settings as a page of the phone. */
export default function SettingsPage({ view, active }: ScreenProps) {
  const [busy, setBusy] = useState(false);
  // What was typed goes when the user leaves, and the settings load anew; a backup that still runs is waited for.
  if (!active && !busy) return null;
  const menu = view === 'settings-data' ? 'mobile-menu-materials' : 'mobile-menu-settings';
  return (
    <SettingsDialog
      key={view}
      embedded
      initialCategory={view.slice('settings-'.length) as SettingsCategory}
      onClose={() => navigate(isCompactShell() ? menu : 'dashboard')}
      onBusyChange={setBusy}
    />
  );
}
