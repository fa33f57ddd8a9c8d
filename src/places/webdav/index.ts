// The user's own NAS or WebDAV server: its address, requests and listings, the test, and the saved login.
export { buildWebDavCollectionUrl, type WebDavConnection, type WebDavTarget, webDavCollectionTarget } from './address';
export {
  accountConnection,
  folderBond,
  moveToAccountConnection,
  returnToSyncFolder,
  storeWebDavLogin,
  syncFolder,
  takeAccountConnection,
  writeWebDavConnectionSettings,
} from './connectionOwner';
export { useWebDavConnectionPanel, WebDavConnectionPanel, type WebDavPanelInputs } from './connectionPanel';
export {
  type AutoBackupStanding,
  summarizeWebDavTest,
  type WebDavCheckRow,
  type WebDavProbeResult,
} from './connectionTest';
export { entriesIn, type MultistatusEntry, parseMultistatus, parseWebDavXml, pathBelow } from './multistatus';
export {
  createNasFolder,
  createWebDavFolderRequest,
  type NasFolderRequest,
  webDavFolderUrl,
  webDavServerOrigin,
} from './nasFolders';
export { addressOf, connectionOf, rootConnectionOf, type WebDavFields, type WebDavPanelState } from './panelState';
export { shouldTryNextPort, webDavPortCandidates } from './ports';
export {
  canUseAndroidWebDav,
  hasNativeWebDav,
  listWebDavBackups,
  listWebDavFiles,
  WebDavNetworkError,
  WebDavStatusError,
  webDavFetch,
  webDavOperationErrorText,
} from './request';
export {
  getWebDavCredentialInvoke,
  isCertificateSkipSaved,
  keptPassword,
  readSavedWebDavSettings,
  readWebDavSyncConnection,
  type WebDavConnectionSettings,
} from './savedWebDav';
