/*
 * Builds the one object through which the sync engine reaches the page, storage, places and
 * device. Some members hand on an imported function, others adapt a browser or phone API to the
 * shape that `SyncDeps` asks for. The store, keys, server client and lease adapter are obtained
 * once for each call of `createDefaultSyncDeps`, while a provider is made on request for a given
 * connection. Members that take a listener give back the way to stop it.
 */
import { version } from '../../../package.json';
import { hasVellicordSession } from '../../api';
import { createSpaceKeyStore, getAccountKeysInUse, normalizeSyncKey } from '../../backup';
import { isSyncSupportedPlatform } from '../../places';
import { getDefaultGoogleDriveSyncTokens, subscribeGoogleDriveDesktopSession } from '../../places/gdrive';
import {
  accountConnection,
  keepSyncFolder,
  moveToAccountConnection,
  webDavCollectionTarget,
} from '../../places/webdav';
import {
  detectPlatform,
  getCommandHostInvoke,
  getDeviceLabel,
  type HostInvoke,
  onAppEvent,
  onSettingStored,
  phonePlatform,
  requirePhonePlugin,
} from '../../platform';
import { saveEverything } from '../../shell';
import { joinInWorker } from '../../storage';
import { createSyncLeaseAdapter, takeOverEditLease } from '../lease';
import { createGoogleDriveSyncProvider, createSyncServerClient, createWebDavSyncProvider, toHex } from '../space';
import type { SyncDeps } from './control/deps';
import { createSnapshotReader, entryContentOf, validateEntryBytes } from './data/localSnapshot';
import { readSyncConnection } from './syncConnection';
import { applyAtStart, startOutcome } from './versions/startApply';
import { getSyncStore } from './versions/syncStore';

/**
 * A command host takes precedence: where `getCommandHostInvoke` finds one, this is false whatever
 * `phonePlatform` says.
 */
const isAndroid = () => !getCommandHostInvoke() && phonePlatform() === 'android';

/** Android's plugin takes what it needs and refuses fields that are null. */
const askPhone: HostInvoke = async (_command, request = {}) =>
  requirePhonePlugin('WebDavHttp').syncRequest(
    Object.fromEntries(Object.entries(request).filter(([, value]) => value !== null)),
  );

/**
 * The returned function removes the same `listener` reference from the same events, so the caller
 * has to keep it to end the subscription.
 */
const listenTo = (target: Window | Document, events: readonly string[], listener: () => void) => {
  for (const event of events) target.addEventListener(event, listener);
  return () => {
    for (const event of events) target.removeEventListener(event, listener);
  };
};

/** The settings that say where the user's data is kept. */
const isPlaceSetting = (key: string) => /^halvenmoor:(webdav:connection|backup-ux:home):/.test(key);

export const createDefaultSyncDeps = (): SyncDeps => ({
  supported: isSyncSupportedPlatform,
  store: getSyncStore(),
  keys: createSpaceKeyStore(),
  accountKeys: getAccountKeysInUse,
  normalizeKey: normalizeSyncKey,
  server: createSyncServerClient(),
  lease: createSyncLeaseAdapter(),
  askForLease: async () => (await takeOverEditLease({ asks: true })) === 'done',
  snapshot: {
    read: createSnapshotReader(),
    validate: validateEntryBytes,
    contentOf: entryContentOf,
    join: joinInWorker,
  },
  connection: readSyncConnection,
  // Without an account connection the falsy result is handed on as it is. `move` is passed
  // uncalled, so asking for the connection moves nothing.
  accountConnection() {
    const conn = accountConnection();
    return conn && { connection: { kind: 'webdav', conn }, move: moveToAccountConnection };
  },
  keepFolder: keepSyncFolder,
  createProvider: (connection) =>
    connection.kind === 'gdrive'
      ? createGoogleDriveSyncProvider({ tokens: getDefaultGoogleDriveSyncTokens() })
      : createWebDavSyncProvider(getCommandHostInvoke() ?? askPhone, webDavCollectionTarget(connection.conn)),
  clock: {
    // Counts from the page's start and doesn't jump when the system clock is set, so it suits
    // measuring waits but not times that outlive a reload.
    now: () => performance.now(),
    setTimer: (run, ms) => setTimeout(run, ms),
    clearTimer: (timer) => clearTimeout(timer as number),
  },
  now: () => new Date().toISOString(),
  isSignedIn: hasVellicordSession,
  isOnline: () => navigator.onLine,
  isVisible: () => !document.hidden,
  // A phone's own events tell more: see the phone's lifecycle.
  onVisibility: (listener) =>
    isAndroid() ? () => {} : listenTo(document, ['visibilitychange'], () => listener(!document.hidden)),
  onLocalWrite: (listener) => onAppEvent('halvenmoor-local-data-changed', listener),
  // Four sources feed one listener. Stored settings are filtered by key, so a setting that says
  // nothing about a place doesn't call it.
  onCircumstances(listener) {
    const stops = [
      onAppEvent('vellicord-session-changed', listener),
      onSettingStored((key) => isPlaceSetting(key) && listener()),
      subscribeGoogleDriveDesktopSession(listener),
      listenTo(window, ['online', 'offline'], listener),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  },
  deviceLabel: getDeviceLabel,
  platform: detectPlatform,
  appVersion: `${isAndroid() ? 'android' : 'desktop'} ${version}`.slice(0, 32),
  randomSpaceId: () => toHex(crypto.getRandomValues(new Uint8Array(16))),
  startOutcome: () => startOutcome.current,
  saveEverything,
  // The mark comes first, because the reload ends this page and nothing after it can be relied on
  // to run.
  reload() {
    applyAtStart.set(true);
    location.reload();
  },
});
