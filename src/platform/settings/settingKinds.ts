/**
 * `work`: what the user made. `choice`: how he likes it. `device`: about this device, so no backup holds it. `browser`:
 * about this browser's own stores. Of `browser`, `cache` and `secret` there is no copy at all.
 */
export type SettingKind = 'work' | 'choice' | 'device' | 'browser' | 'cache' | 'secret';

/**
 * What the settings store holds, by how a key begins; the longest beginning counts, and any other key is a choice. One
 * table, since a backup reads keys whose screens were never opened.
 */
const KINDS: Record<string, SettingKind> = {
  'halvenmoor.mobile.scheduleEvents': 'work',
  'halvenmoor.mobile.series': 'work',
  'halvenmoor.mobile.todos': 'work',
  'halvenmoor.mobile.pptLogo': 'work',
  'halvenmoor.correction_dictionary.': 'work',
  'halvenmoor.pptStudio.slides.': 'work',
  'halvenmoor.pptStudio.brand': 'work',

  'halvenmoor:': 'device',
  'halvenmoor.mobile.deviceId': 'device',
  'halvenmoor.mobile.serverUrl': 'device',
  'halvenmoor.mobile.backupStatus': 'device',
  'halvenmoor.bibleEdits.': 'device',
  'halvenmoor.sync.': 'device',
  'halvenmoor.webdav.': 'device',
  'halvenmoor.kvmodule.': 'device',
  'halvenmoor.domain-db-fallback.': 'device',
  // Without its password, which no backup holds, it would take the place of a lock that works.
  'halvenmoor.sermon.security.': 'device',

  'halvenmoor.database-stored.': 'browser',
  'halvenmoor.work-copy.': 'browser',

  'hv.weather.nowCache': 'cache',
  'halvenmoor.home-greeting.verse-cache.': 'cache',
  'halvenmoor.homeGreeting.recent': 'cache',
  'halvenmoor.bible_registry_index.': 'cache',

  'secure:': 'secret',
  'halvenmoor:backup-key:wrap-cache:': 'secret',
};
const BEGINNINGS = Object.keys(KINDS).sort((a, b) => b.length - a.length);

export function settingKind(key: string): SettingKind {
  const beginning = BEGINNINGS.find((it) => key.startsWith(it));
  return beginning ? (KINDS[beginning] ?? 'choice') : 'choice';
}

/** What outlives this browser's stores. */
export const isCopiedSetting = (key: string): boolean => !['browser', 'cache', 'secret'].includes(settingKind(key));

/** What another device may get. */
export const isOwnSetting = (key: string): boolean => ['work', 'choice'].includes(settingKind(key));
