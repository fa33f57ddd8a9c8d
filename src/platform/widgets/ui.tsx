export { Button, type ButtonProps } from './Button';
export { type Choice, ChoiceSelect, PickButton } from './ChoiceSelect';
export { DeviceNameField } from './DeviceNameField';
export { Fold } from './Fold';
export { InfoButton, MenuButton, MenuItem } from './Menu';
export { PasswordInput } from './PasswordInput';
export { WorkspaceEmptyState, WorkspaceHero } from './pageFrames';
export { Switch, type SwitchOption, Toggle } from './Switch';
export { type ModeTab, WorkspaceModeTabs } from './WorkspaceModeTabs';
