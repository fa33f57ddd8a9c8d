/** The settings store is work, but for the keys that begin like these. */
const UNCOPIED = [
  // Secrets.
  'secure:',
  'halvenmoor:backup-key:wrap-cache:',
  // Caches.
  'hv.weather.nowCache',
  'halvenmoor.home-greeting.verse-cache.',
  'halvenmoor.homeGreeting.recent',
  'halvenmoor.bible_registry_index.',
  // What tells of this browser's own stores.
  'halvenmoor.database-stored.',
  'halvenmoor.work-copy.',
];

export const isCopiedSetting = (key: string): boolean => !UNCOPIED.some((start) => key.startsWith(start));
