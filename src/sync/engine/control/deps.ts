import type { DataContent, DataSetToJoin, JoinedDataSet } from '../../../storage';
import type { SyncLeaseAdapter } from '../../lease';
import type { SyncProvider, SyncServer } from '../../space';
import type { ApplyOutcome } from '../versions/apply';
import type { StoredEntry, SyncEntry, SyncStore } from '../versions/syncStore';
import type { SyncClock, SyncTiming } from './scheduler';
import type { SyncConnection, SyncPlace } from './status';

/** Everything that the sync touches outside itself. */
export interface SyncDeps {
  supported(): boolean;
  store: SyncStore;
  keys: { load(): Promise<string | null>; save(key: string): Promise<void>; clear(): Promise<void> };
  /** The keys in the account's vault, the newest first; none while signed out. */
  accountKeys(): readonly string[];
  /** Gives a typed key in its one form, or fails with the text for the user. */
  normalizeKey(text: string): string;
  server: SyncServer;
  lease: SyncLeaseAdapter;
  /** Asks the user whether this device may take the lease from another one; true when it has it then. */
  askForLease(): Promise<boolean>;
  /** This device's data sets. */
  snapshot: {
    read(): Promise<StoredEntry[]>;
    /** Fails when a received data set isn't sound. */
    validate(entry: SyncEntry): Promise<void>;
    contentOf(entry: SyncEntry): Promise<DataContent>;
    /** Joins this device's data set to that of another one. */
    join(entry: DataSetToJoin): Promise<JoinedDataSet>;
  };
  /** To the place where the space lies; without one, to the place that the user has chosen. */
  connection(liesIn?: SyncPlace): Promise<SyncConnection | null>;
  /** Where the account's other devices keep their data, when that is elsewhere; `move` goes over to it for good. */
  accountConnection(): { connection: SyncConnection; move(): Promise<void> } | null;
  /** Tells the owner of the NAS connection which folder it may not leave, and the space in it; null for none. */
  keepFolder(address: string | null, spaceId?: string): void;
  createProvider(connection: SyncConnection): SyncProvider;
  /** For pauses. A computer's date can jump by years. */
  clock: SyncClock;
  /** The date, as ISO time. */
  now(): string;
  isSignedIn(): boolean;
  isOnline(): boolean;
  isVisible(): boolean;
  /** Each calls its listener until the returned function is called. */
  onVisibility(listener: (isVisible: boolean) => void): () => void;
  onLocalWrite(listener: () => void): () => void;
  /** A sign-in or its end, the network, or another connection. */
  onCircumstances(listener: () => void): () => void;
  deviceLabel(): string;
  platform(): string;
  appVersion: string;
  randomSpaceId(): string;
  /** How applying a received version went at this start. */
  startOutcome(): ApplyOutcome;
  /** Fails when something that is still open could not be saved. */
  saveEverything(): Promise<void>;
  /** Loads the page again; a version that waits is applied first. */
  reload(): void;
  timing?: SyncTiming;
}
