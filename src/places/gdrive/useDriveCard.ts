import { useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { googleDriveTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  isPlainObject,
  saveBlobWithPathPicker,
  showConfirmDialog,
  useLatest,
  useTexts,
} from '../../platform';
import type { BackupEntry, ExchangeDirection, PlaceServices } from '..';
import { takeRecoveryKey } from '../placeServices';
import type { GoogleDriveSession } from './accessTokens';
import { listGoogleDriveBackups } from './backupInventory';
import { createDriveSignIn, type DriveSignInKind } from './signIns';
import { getDefaultGoogleDriveSyncTokens, resetGoogleDriveSyncAuthCache } from './syncTokens';

export interface DriveCardInputs extends PlaceServices<GoogleDriveSession> {
  strategy: DriveSignInKind;
  clientId: string;
  /** Whether this device holds none of the user's data now: then an upload is asked about first. */
  localEmpty?(): Promise<boolean>;
  onUploaded?(isoTime: string): void;
}

/** What the Drive card knows and does. One thing runs at a time, and each ends in a status line. */
export function useDriveCard(inputs: DriveCardInputs) {
  const { strategy, clientId, backups, exchange } = inputs;
  const t = useTexts(googleDriveTexts);
  const signIn = useMemo(() => createDriveSignIn(strategy, clientId), [strategy, clientId]);
  const session = useSyncExternalStore(signIn.sessions.subscribe, signIn.sessions.get);
  const [ready, setReady] = useState(false);
  const [busy, setBusy] = useState(false);
  const [status, setStatus] = useState('');
  const [listed, setListed] = useState<readonly BackupEntry[]>([]);
  const operation = useRef<AbortController | null>(null);
  const latest = useLatest(inputs);

  useEffect(() => {
    const shown = new AbortController();
    const tell = (isReady: boolean, text: string) => {
      if (shown.signal.aborted) return;
      setReady(isReady);
      if (text) setStatus(text);
    };
    signIn.ready(shown.signal).then(
      (text) => tell(true, text),
      (error) => tell(false, errorMessage(error)),
    );
    let wasConnected = signIn.sessions.get() !== null;
    const stop = signIn.sessions.subscribe(() => {
      const isConnected = signIn.sessions.get() !== null;
      // It began or ended elsewhere, as at a sign-out: what the card last said no longer holds.
      if (isConnected !== wasConnected && !operation.current) setStatus('');
      wasConnected = isConnected;
      if (isConnected) return;
      setListed([]);
      latest.current.onPictureDestination?.(null);
    });
    return () => {
      stop();
      shown.abort();
      operation.current?.abort();
    };
  }, [signIn, latest]);

  useEffect(() => {
    if (session) latest.current.onPictureDestination?.(session);
  }, [session, latest]);

  async function run(work: (signal: AbortSignal) => Promise<string>, meanwhile = ''): Promise<void> {
    if (operation.current) return;
    operation.current = new AbortController();
    const { signal } = operation.current;
    setBusy(true);
    setStatus(meanwhile);
    try {
      setStatus(await work(signal));
    } catch (error) {
      setStatus(signal.aborted ? t.status.cancelled : errorMessage(error));
    } finally {
      operation.current = null;
      setBusy(false);
    }
  }

  /** Drive may refuse a token before its time; a second try with a new one shows whether the sign-in has ended. */
  const runInDrive = (work: (session: GoogleDriveSession, signal: AbortSignal) => Promise<string>) =>
    run(async (signal) => {
      const first = await signIn.fresh(signal);
      return work(first, signal).catch(async (error) => {
        if (!isPlainObject(error) || error.status !== 401) throw error;
        return work(await signIn.fresh(signal, first), signal);
      });
    });

  async function requireKey(): Promise<string> {
    const key = await takeRecoveryKey(inputs);
    if (!key) throw new Error(t.errors.needsKey);
    return key;
  }

  return {
    connected: session !== null,
    ready,
    busy,
    status,
    listed,
    setStatus,
    cancel: () => operation.current?.abort(),
    connect: () => run(signIn.connect, strategy === 'desktop-loopback' ? t.status.inBrowser : ''),
    disconnect: () =>
      run(() => {
        getDefaultGoogleDriveSyncTokens().invalidate();
        resetGoogleDriveSyncAuthCache();
        return signIn.disconnect();
      }),
    list: () =>
      runInDrive(async (fresh, signal) => {
        const found = await listGoogleDriveBackups(fresh, { signal });
        setListed(found);
        return fillTextPlaceholders(t.status.found, { count: found.length });
      }),
    async upload() {
      if (!backups || ((await inputs.localEmpty?.()) && !(await showConfirmDialog(t.emptyConfirm)))) return;
      await runInDrive(async (fresh, signal) => {
        const { name } = await backups.upload(fresh, await requireKey(), { signal });
        latest.current.onUploaded?.(new Date().toISOString());
        return fillTextPlaceholders(t.status.uploaded, { name });
      });
    },
    download: (id: string) =>
      runInDrive(async (fresh, signal) => {
        const file = await backups?.download(fresh, id, { signal });
        return file && (await saveBlobWithPathPicker(file, file.name)).saved ? t.status.downloaded : '';
      }),
    exchange: (direction: ExchangeDirection) =>
      runInDrive(
        async (fresh, signal) =>
          (await exchange?.(fresh, { direction, recoveryKey: await requireKey(), signal })) ?? '',
      ),
  };
}
