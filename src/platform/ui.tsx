export { Button, type ButtonProps } from './Button';
export { I18nProvider, type LocaleSettings } from './I18nProvider';
