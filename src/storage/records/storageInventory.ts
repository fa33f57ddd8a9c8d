/** One store in the device's storage report. */
export interface StorageInventoryEntry {
  id: string;
  name: string;
  kind: 'core';
  format: string;
  path: string;
  exists: true;
  connected: true;
  sizeBytes: number;
  walBytes: 0;
  shmBytes: 0;
  totalBytes: number;
  modifiedAt: string;
  status: 'connected';
}

interface EntrySource {
  id: string;
  name: string;
  /** The store's records; their size as JSON stands for the store's size. */
  value: unknown;
  format?: string;
  path?: string;
}

export function storageInventoryEntry({
  id,
  name,
  value,
  format = 'indexeddb',
  path = `IndexedDB/${id}`,
}: EntrySource): StorageInventoryEntry {
  const sizeBytes = jsonByteSize(value);
  return {
    id,
    name,
    kind: 'core',
    format,
    path,
    exists: true,
    connected: true,
    sizeBytes,
    walBytes: 0,
    shmBytes: 0,
    totalBytes: sizeBytes,
    modifiedAt: new Date().toISOString(),
    status: 'connected',
  };
}

function jsonByteSize(value: unknown): number {
  try {
    return new Blob([JSON.stringify(value ?? null)]).size;
  } catch {
    return 0;
  }
}

/** How many records of one kind are live and in the trash. */
export interface StorageInventoryCategory {
  id: string;
  group: string;
  type: string;
  dbName: string;
  active: number;
  trash: number;
}
