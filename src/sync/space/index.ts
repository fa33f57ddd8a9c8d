// The sealed space in the user's own cloud: its files, the places that hold them, and the service that counts versions.
export type { SyncProvider, SyncServer } from './contracts';
export { createGoogleDriveSyncProvider } from './googleDriveProvider';
export {
  ancestorsAfter,
  buildSyncManifest,
  decodeSyncManifest,
  encodeSyncManifest,
  entryKey,
  generationInName,
  goesOnFrom,
  isJoined,
  type ManifestEntry,
  SYNC_ENTRIES,
  type SyncManifest,
  syncManifestFileName,
  type VersionMark,
} from './manifest';
export {
  deriveSyncKeys,
  joinSyncChunks,
  manifestLabel,
  objectLabel,
  openSyncBlob,
  readSyncChunk,
  type SyncKeys,
  sealSyncBlob,
  sha256Hex,
  syncChunkNames,
  syncObjectName,
  toHex,
} from './sealedObjects';
export { createSyncServerClient } from './syncServer';
export { createWebDavSyncProvider } from './webDavProvider';
