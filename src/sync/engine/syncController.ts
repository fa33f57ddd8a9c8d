// The one controller of the app, made at its first use.
import { useSyncExternalStore } from 'react';
import { CodedError, runOnce } from '../../platform';
import type { SyncController } from './operations';
import { INITIAL_SYNC_STATUS, type SyncConnection, type SyncStatus } from './status';

const status = INITIAL_SYNC_STATUS;
const listeners = new Set<() => void>();

export const getSyncController = runOnce(async (): Promise<SyncController> => {
  throw new CodedError('NOT_AVAILABLE_YET', 'Device sync is not available yet');
});

export const getSyncStatus = (): SyncStatus => status;

export function subscribeSync(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const useSyncStatus = (): SyncStatus => useSyncExternalStore(subscribeSync, getSyncStatus);

let connectionSource: () => Promise<SyncConnection | null> = async () => null;

/** Where the sync asks for the connection to use. */
export function setSyncConnectionSource(source: typeof connectionSource): void {
  connectionSource = source;
}

type Operation = {
  [Name in keyof SyncController]: SyncController[Name] extends (...args: never[]) => Promise<unknown> ? Name : never;
}[keyof SyncController];

const call =
  <Name extends Operation>(name: Name) =>
  async (...args: Parameters<SyncController[Name]>): Promise<Awaited<ReturnType<SyncController[Name]>>> => {
    const controller = await getSyncController();
    return (controller[name] as (...given: unknown[]) => never)(...args);
  };

export const startSync = call('start');
export const enableAsFirstDevice = call('enableAsFirstDevice');
export const joinExistingSpace = call('joinExistingSpace');
export const createNewSpace = call('createNewSpace');
export const disableSync = call('disableSync');
export const syncNow = call('syncNow');
export const markApplyAndReload = call('markApplyAndReload');
export const listLocalCopies = call('listLocalCopies');
export const restoreLocalCopy = call('restoreLocalCopy');
export const deleteConflictCopy = call('deleteConflictCopy');
export const getServerSyncSpaceState = call('serverSpaceState');
export const fetchServerSpaceMeta = call('getSpaceMeta');
export const checkKeyOpensServerSpace = call('checkKeyOpensSpace');
