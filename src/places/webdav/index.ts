// The user's own NAS or WebDAV server: its address, requests and listings, the test, and the saved login.
export { type WebDavConnection, type WebDavTarget, webDavCollectionTarget } from './address';
export {
  accountConnection,
  folderBond,
  keepSyncFolder,
  moveToAccountConnection,
  returnToSyncFolder,
  takeAccountConnection,
} from './connectionOwner';
export { useWebDavConnectionPanel, WebDavConnectionPanel } from './connectionPanel';
export type { WebDavCheckRow } from './connectionTest';
export { entriesIn, parseMultistatus, pathBelow } from './multistatus';
export {
  createNasFolder,
  createWebDavFolderRequest,
  OWN_NAS_FOLDER,
  syncSpaceFolder,
  webDavFolderUrl,
  webDavServerOrigin,
} from './nasFolders';
export { addressOf, rootConnectionOf, type WebDavFields } from './panelState';
export { shouldTryNextPort, webDavPortCandidates } from './ports';
export {
  bodyFields,
  hostFailureReason,
  listWebDavFiles,
  WebDavNetworkError,
  WebDavStatusError,
  webDavFetch,
  webDavOperationErrorText,
} from './request';
export {
  isCertificateSkipSaved,
  onWebDavSettingsSaved,
  readSavedWebDavSettings,
  readWebDavSyncConnection,
} from './savedWebDav';
