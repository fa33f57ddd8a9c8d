import { isPlainObject, jsonReader, storedValue } from '../platform';

/** The saved connection to a NAS or WebDAV server; its password lies elsewhere. */
export interface SavedWebDav {
  serverAddress: string;
}

const stored = storedValue<SavedWebDav | null>({
  key: 'halvenmoor:webdav:connection:v1',
  read: jsonReader((value) =>
    isPlainObject(value) ? { serverAddress: String(value.serverAddress ?? '') } : undefined,
  ),
  fallback: null,
});

export const readSavedWebDavSettings = (): SavedWebDav | null => stored.get();
