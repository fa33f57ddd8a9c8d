import { screenKitTexts } from '../../i18n';
import { type AppLocale, getAppLocale } from '../language/appLocale';

export const screenKitText = (
  key: keyof ReturnType<typeof screenKitTexts>,
  locale: AppLocale = getAppLocale(),
): string => screenKitTexts(locale)[key];
