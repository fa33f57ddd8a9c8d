// The one controller of the app, made at its first use.
import { useSyncExternalStore } from 'react';
import { returnToSyncFolder } from '../../places/webdav';
import { runOnce } from '../../platform';
import type { SyncController } from './control/operations';
import { INITIAL_SYNC_STATUS, type SyncStatus } from './control/status';

let status = INITIAL_SYNC_STATUS;
const listeners = new Set<() => void>();

export const getSyncController = runOnce(async (): Promise<SyncController> => {
  const [{ createSyncController }, { createDefaultSyncDeps }] = await Promise.all([
    import('./control/controller'),
    import('./syncDeps'),
  ]);
  const controller = createSyncController(createDefaultSyncDeps());
  controller.subscribe((next) => {
    status = next;
    for (const listener of [...listeners]) listener();
  });
  return controller;
});

export const getSyncStatus = (): SyncStatus => status;

export function subscribeSync(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const useSyncStatus = (): SyncStatus => useSyncExternalStore(subscribeSync, getSyncStatus);

type Operation = {
  [Name in keyof SyncController]: SyncController[Name] extends (...args: never[]) => Promise<unknown> ? Name : never;
}[keyof SyncController];

const call =
  <Name extends Operation>(name: Name) =>
  async (...args: Parameters<SyncController[Name]>): Promise<Awaited<ReturnType<SyncController[Name]>>> => {
    const controller = await getSyncController();
    return (controller[name] as (...given: unknown[]) => never)(...args);
  };

/** @public */
export const startSync = call('start');
export const enableAsFirstDevice = call('enableAsFirstDevice');
export const joinExistingSpace = call('joinExistingSpace');
export const createNewSpace = call('createNewSpace');
export const disableSync = call('disableSync');
export const syncNow = call('syncNow');

/** Tries again, where the connection has left the sync's folder from there. */
export async function syncAgain(): Promise<void> {
  if (status.bindingMismatch === 'other-folder') await returnToSyncFolder();
  await syncNow();
}

export const markApplyAndReload = call('markApplyAndReload');
export const listLocalCopies = call('listLocalCopies');
export const restoreLocalCopy = call('restoreLocalCopy');
export const deleteConflictCopy = call('deleteConflictCopy');
export const getServerSyncSpaceState = call('serverSpaceState');
/** @public */
export const fetchServerSpaceMeta = call('getSpaceMeta');
/** @public */
export const checkKeyOpensServerSpace = call('checkKeyOpensSpace');
