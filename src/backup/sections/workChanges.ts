import { onAppEvent, onRecordDbWritten, onSettingStored, settingKind } from '../../platform';

/** Record databases of work whose stores announce nothing themselves. */
const SILENT_DATABASES = [
  'halvenmoor-decks',
  'halvenmoor_mobile_generated_images',
  'halvenmoor_bible_overrides',
  'halvenmoor_schedule_events',
];

/** Hears every change of the user's work, but not of window positions and the like. */
export function watchLocalChanges(listener: () => void): () => void {
  const stops = [
    onAppEvent('halvenmoor-local-data-changed', listener),
    // A window that closes before they are saved must wait for their backup, too.
    onAppEvent('halvenmoor:work-typed', listener),
    onRecordDbWritten((name) => SILENT_DATABASES.includes(name) && listener()),
    onSettingStored((key) => settingKind(key) === 'work' && listener()),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
