import './SyncPanel.css';
import { type ComponentProps, useEffect, useState } from 'react';
import { deviceSync } from '../backup';
import { syncTexts } from '../i18n';
import { isSyncSupportedPlatform } from '../places';
import { inBackground, phonePlatform, scheduleDeferredStartup, useTexts } from '../platform';
import { ApplyVersionDialog, useQuietKeyboard } from './ApplyVersionDialog';
import { getSyncController, getSyncStatus, type SyncStatus, useSyncStatus } from './engine';
import { setReadOnlyAdvised } from './lease/editLease';
import { useEditLeaseState } from './lease/useEditLease';
import { leaveDevice } from './leaveDevice';
import { followPhone } from './phoneLifecycle';

const BAR_DELAY_MS = 800;

async function runSync(): Promise<() => void> {
  const controller = await getSyncController();
  const stop = deviceSync.fill({
    phase: () => getSyncStatus().phase,
    async turnOff() {
      await controller.disableSync();
      await controller.whenIdle();
    },
    invalidateKeyCache: controller.invalidateKeyCache,
    serverSpace: controller.serverSpaceState,
    closeArmed: controller.closeArmed,
    leave: leaveDevice,
  });
  if (phonePlatform() !== 'android') {
    await controller.start();
    return stop;
  }
  const leave = followPhone(controller);
  return () => {
    leave();
    stop();
  };
}

function phoneBarText({ phase, error }: SyncStatus): 'updateRequired' | 'offline' | 'syncing' | null {
  if (phase === 'off' || phase === 'unsupported') return null;
  if (error?.code === 'SYNC_APP_UPDATE_REQUIRED') return 'updateRequired';
  if (phase === 'offline') return 'offline';
  return phase === 'downloading' ? 'syncing' : null;
}

/** A thin line at a phone's top edge. What is over in a moment isn't told. */
function PhoneSyncBar({ text }: { text: NonNullable<ReturnType<typeof phoneBarText>> }) {
  const texts = useTexts(syncTexts).mobileBar;
  const [isLong, setIsLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), BAR_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    (text !== 'syncing' || isLong) && (
      <p className="hv-sync-bar" role="status">
        {texts[text]}
      </p>
    )
  );
}

function QuietQuestion(question: ComponentProps<typeof ApplyVersionDialog>) {
  return useQuietKeyboard() && <ApplyVersionDialog {...question} />;
}

function NewVersion({ status }: { status: SyncStatus }) {
  const { lease } = useEditLeaseState();
  const [putOff, setPutOff] = useState<number>();
  // Nothing is sent from here before the version is applied, so whoever takes the editing over is asked again.
  const editing = lease?.mine ? lease.epoch : 0;
  const onLater = () => {
    setPutOff(editing);
    // While a version waits nobody is asked who edits: the banner tells it.
    setReadOnlyAdvised(true);
  };
  return editing !== putOff && <QuietQuestion {...{ status, onLater }} />;
}

/** Keeps the devices in step while the app runs, and asks before a received version is applied. */
export default function SyncHost() {
  const status = useSyncStatus();
  useEffect(() => {
    if (!isSyncSupportedPlatform()) return;
    let stop: (() => void) | undefined;
    let isGone = false;
    // Comparing all data with the last version can wait for a calm moment.
    scheduleDeferredStartup(async () => {
      inBackground('slides of deleted sermons', async () => (await import('./erasedSermons')).eraseSlidesOfErased());
      stop = await runSync();
      if (isGone) stop();
    });
    return () => {
      isGone = true;
      stop?.();
    };
  }, []);
  const barText = phonePlatform() === 'android' && phoneBarText(status);
  return (
    <>
      {barText && <PhoneSyncBar key={barText} text={barText} />}
      {status.readyGeneration !== null && <NewVersion key={status.readyGeneration} status={status} />}
    </>
  );
}
