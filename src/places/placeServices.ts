import type { Cancelable } from '../platform';
import { pickRecoveryKey } from './backupPlace';

export interface BackupEntry {
  id: string;
  name: string;
  /** In milliseconds since 1970, where the place tells it. */
  storedAt?: number | null;
}

/** The key that this device keeps. It is read anew for each use, and no screen holds it. */
export interface StoredRecoveryKey {
  checkNumber: string;
  load(): Promise<string | null>;
}

export type ExchangeDirection = 'send' | 'receive';

/** What backup and sync lend to the screen of a place, which can't import them. What isn't lent has no button. */
export interface PlaceServices<Connection> {
  /** As the user typed it. */
  recoveryKey?: string;
  storedKey?: StoredRecoveryKey | null;
  backups?: {
    upload(connection: Connection, recoveryKey: string, options: Cancelable): Promise<BackupEntry>;
    download(connection: Connection, id: string, options: Cancelable): Promise<File>;
  };
  /** Sends or receives changes by hand, and answers the lines that tell how it went. */
  exchange?(
    connection: Connection,
    options: Cancelable & { direction: ExchangeDirection; recoveryKey: string },
  ): Promise<string>;
  /** Hears where dictionary pictures can go from now on; null: not to this place. */
  onPictureDestination?(connection: Connection | null): void;
}

type Keys = Pick<PlaceServices<unknown>, 'recoveryKey' | 'storedKey'>;

export const hasRecoveryKey = ({ storedKey, recoveryKey }: Keys): boolean =>
  Boolean(storedKey ?? pickRecoveryKey(null, recoveryKey));

export const takeRecoveryKey = async ({ storedKey, recoveryKey }: Keys): Promise<string | null> =>
  pickRecoveryKey(await storedKey?.load().catch(() => null), recoveryKey);
