import { slot } from '../platform';

/** What backups must know of the device sync, which builds on them. While nothing fills it, sync is off. */
export interface DeviceSync {
  phase(): string;
  /** Resolves when nothing of it runs any more. */
  turnOff(): Promise<void>;
  invalidateKeyCache(): void;
  /** Changes wait, and could go to the other devices now. */
  closeArmed(): boolean;
  /** Sends them, and lets another device edit. */
  leave(): Promise<void>;
  /** Whether data that was sealed with the old key still lies at the place. */
  serverSpace(): Promise<'exists' | 'none' | 'unknown'>;
}

export const deviceSync = slot<DeviceSync>('device sync');

export const syncPhase = (): string => deviceSync.get()?.phase() ?? 'off';
export const isSyncOn = (): boolean => !['off', 'unsupported'].includes(syncPhase());
