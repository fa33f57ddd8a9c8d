// The user's own NAS or WebDAV server: its address, requests and listings, the test, and the saved login.
export { buildWebDavCollectionUrl, type WebDavConnection, type WebDavTarget, webDavCollectionTarget } from './address';
export {
  accountConnection,
  folderBond,
  moveToAccountConnection,
  returnToSyncFolder,
  syncFolder,
  takeAccountConnection,
} from './connectionOwner';
export { useWebDavConnectionPanel, WebDavConnectionPanel, type WebDavPanelInputs } from './connectionPanel';
export {
  type AutoBackupStanding,
  summarizeWebDavTest,
  type WebDavCheckRow,
} from './connectionTest';
export { parseMultistatus, pathBelow } from './multistatus';
export {
  createNasFolder,
  createWebDavFolderRequest,
  webDavFolderUrl,
  webDavServerOrigin,
} from './nasFolders';
export { addressOf, rootConnectionOf, type WebDavFields } from './panelState';
export { shouldTryNextPort, webDavPortCandidates } from './ports';
export {
  listWebDavBackups,
  listWebDavFiles,
  WebDavNetworkError,
  WebDavStatusError,
  webDavFetch,
  webDavOperationErrorText,
} from './request';
export {
  isCertificateSkipSaved,
  keptPassword,
  readSavedWebDavSettings,
  readWebDavSyncConnection,
} from './savedWebDav';
