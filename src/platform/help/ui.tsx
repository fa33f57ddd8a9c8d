export { ButtonHelpPopup } from './ButtonHelpPopup';
export { Tooltip } from './Tooltip';
