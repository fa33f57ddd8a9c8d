// Where dictionary pictures can go just now. Only in memory, and gone when the account changes.
import { create } from 'zustand';
import type { GoogleDriveSession } from '../../places/gdrive';
import type { WebDavConnection } from '../../places/webdav';
import { onAppEvent } from '../../platform';

export type DictionaryImageDestination =
  { kind: 'webdav'; connection: WebDavConnection } | { kind: 'google_drive'; connection: GoogleDriveSession };
export type DestinationKind = DictionaryImageDestination['kind'];

export const useDictionaryImageDestinations = create<{ all: DictionaryImageDestination[] }>()(() => ({ all: [] }));

/** Without a destination the kind is taken away. */
export const configureDictionaryImageCloud = (kind: DestinationKind, destination?: DictionaryImageDestination): void =>
  useDictionaryImageDestinations.setState(({ all }) => ({
    all: [...all.filter((it) => it.kind !== kind), ...(destination ? [destination] : [])],
  }));

if (typeof window !== 'undefined')
  onAppEvent('vellicord-session-changed', () => useDictionaryImageDestinations.setState({ all: [] }));
