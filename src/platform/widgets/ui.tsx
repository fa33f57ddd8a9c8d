export { Button, type ButtonProps } from './Button';
export { type Choice, ChoiceSelect } from './ChoiceSelect';
export { DeviceNameField } from './DeviceNameField';
export { Fold } from './Fold';
export { MenuButton, MenuItem } from './Menu';
export { PasswordInput } from './PasswordInput';
export { WorkspaceEmptyState, WorkspaceHero } from './pageFrames';
export { type ModeTab, WorkspaceModeTabs } from './WorkspaceModeTabs';
