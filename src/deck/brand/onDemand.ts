/** Few users ever bring a file, so its readers load when one does. */
import type * as Images from './brandImage';
import type * as Themes from './potxTheme';

export const importPotxTheme: typeof Themes.importPotxTheme = async (...given) =>
  (await import('./potxTheme')).importPotxTheme(...given);

export const reencodeBrandImageFile: typeof Images.reencodeBrandImageFile = async (...given) =>
  (await import('./brandImage')).reencodeBrandImageFile(...given);
