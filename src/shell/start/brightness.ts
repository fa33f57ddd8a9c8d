import { saveAppSettings, showDarkTheme } from '../../platform';

/** The user's choice between light and dark; it holds at the next start too. */
export function chooseDarkTheme(dark: boolean): void {
  showDarkTheme(dark);
  saveAppSettings({ theme: dark ? 'dark' : 'light' });
}
