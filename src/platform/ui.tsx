export { Button, type ButtonProps } from './Button';
export { ButtonHelpPopup } from './ButtonHelpPopup';
export { type Choice, ChoiceSelect } from './ChoiceSelect';
export { ConfirmDialogHost } from './ConfirmDialogHost';
export { Dialog, ModalFrame } from './Dialog';
export { I18nProvider, type LocaleSettings } from './I18nProvider';
export { PanelResizeHandles } from './PanelResizeHandles';
export { Tooltip } from './Tooltip';
