import { phonePlatform } from '../../platform';

export type FontOs = 'android' | 'ios' | 'mac' | 'windows' | 'linux' | 'other';

/** Whose system fonts the page can count on. */
export function detectFontOs(userAgent: string, platform: string, touchPoints: number): FontOs {
  const either = (pattern: RegExp) => pattern.test(userAgent) || pattern.test(platform);
  if (/android/i.test(userAgent)) return 'android';
  if (either(/iphone|ipad|ipod/i)) return 'ios';
  // Tablets of this maker call themselves desktop computers; only they have a touch screen.
  if (/macintosh|mac os x/i.test(userAgent) || /^mac/i.test(platform)) return touchPoints > 1 ? 'ios' : 'mac';
  if (/windows/i.test(userAgent) || /^win/i.test(platform)) return 'windows';
  if (/linux|x11|cros/i.test(userAgent) || /linux/i.test(platform)) return 'linux';
  return 'other';
}

/** Tells the styles which system the page runs on. */
export function applySystemFlags(): void {
  const { dataset } = document.documentElement;
  dataset.fontOs = detectFontOs(navigator.userAgent, navigator.platform, navigator.maxTouchPoints);
  const phone = phonePlatform();
  if (phone === 'ios' || phone === 'android') dataset.appOs = phone;
  else delete dataset.appOs;
}
