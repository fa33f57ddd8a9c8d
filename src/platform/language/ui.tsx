export { I18nProvider, type LocaleSettings } from './I18nProvider';
