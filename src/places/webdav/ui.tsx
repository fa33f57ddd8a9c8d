export { NasFolderBrowser } from './NasFolderBrowser';
export { WebDavConnectionTest } from './WebDavConnectionTest';
export { WebDavSettingsForm } from './WebDavSettingsForm';
