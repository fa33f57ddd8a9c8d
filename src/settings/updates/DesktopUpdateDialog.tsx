import './updates.css';
import { useEffect, useEffectEvent, useState } from 'react';
import { helpUiTexts } from '../../i18n';
import { errorMessage, getAppVersion, getIpcRenderer, onAppEvent, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { getLastMobileRelease, isAndroidShell, lookupMobileRelease } from './androidRelease';
import {
  DEFAULT_UPDATE_STATE,
  invokeUpdateIpc,
  isOfferPhase,
  onUpdateIpc,
  readUpdateState,
  type UpdateState,
  updateErrorText,
  updateStateFromCheck,
} from './updateState';
import { useReleaseInstall } from './useReleaseInstall';

/** The phone's own steps in the words of a host. */
function phoneState(offer: UpdateState, release: ReturnType<typeof useReleaseInstall>): UpdateState {
  const { step, progress, error } = release;
  if (step === 'idle') return error ? { ...offer, phase: 'error', error } : offer;
  return { ...offer, phase: step === 'downloading' ? step : 'ready', progress, error: error || offer.error };
}

/** Offers a newer program where a host, or an Android phone, installs it by itself. */
export function DesktopUpdateDialog() {
  const t = useTexts(helpUiTexts).appUpdate;
  const [offer, setOffer] = useState(DEFAULT_UPDATE_STATE);
  const [isOpen, setIsOpen] = useState(false);
  const [dismissed, setDismissed] = useState('');
  const [isInstalling, setIsInstalling] = useState(false);
  const release = useReleaseInstall();
  const hasHost = getIpcRenderer() !== null;
  const isPhone = !hasHost && isAndroidShell();
  const state = isPhone ? phoneState(offer, release) : offer;
  const merge = (change: Partial<UpdateState>) => setOffer((now) => ({ ...now, ...change }));

  const onHostState = useEffectEvent((payload: unknown) => {
    const next = readUpdateState(payload);
    if (!next) return;
    setOffer(next);
    if (isOfferPhase(next) && next.availableVersion && next.availableVersion !== dismissed) setIsOpen(true);
  });
  const onOpenRequest = useEffectEvent((detail: unknown) => {
    if (hasHost) return setIsOpen(true);
    if (!isPhone) return;
    const asked = readUpdateState(detail);
    const known = getLastMobileRelease();
    if (asked?.availableVersion) {
      setOffer(asked);
      setIsOpen(isOfferPhase(asked));
    } else if (known?.newer) {
      setOffer(updateStateFromCheck(known));
      setIsOpen(true);
    }
  });
  useEffect(() => {
    if (hasHost)
      invokeUpdateIpc('app-update:get-status').then(
        (answer) => setOffer((now) => readUpdateState(answer) ?? now),
        () => {},
      );
    if (isPhone)
      lookupMobileRelease(getAppVersion()).then(
        (found) => found.newer && setOffer(updateStateFromCheck(found)),
        () => {},
      );
    const stops = [
      onUpdateIpc('app-update-status', (payload) => onHostState(payload)),
      onAppEvent('app-update:open-dialog', (detail) => onOpenRequest(detail)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [hasHost, isPhone]);

  if (!isOpen || !(hasHost || isPhone)) return null;
  const isDownloading = state.phase === 'downloading';
  const isReady = state.phase === 'ready';
  const error = updateErrorText(state, t.noUpgradeFile);

  function later() {
    if (isDownloading) return;
    setDismissed(state.availableVersion || dismissed);
    setIsOpen(false);
  }

  async function download() {
    if (isPhone) {
      if (state.updateBaseUrl) await release.download(state.updateBaseUrl);
      else merge({ phase: 'error', error: t.noUpgradeFile });
      return;
    }
    const answer = await invokeUpdateIpc('app-update:download').catch(() => null);
    setOffer((now) => readUpdateState(answer) ?? now);
  }

  async function install() {
    // Nobody installs what nobody described.
    if (!state.releaseNotes.trim()) return merge({ phase: 'error', error: t.noUpgradeFile });
    if (isPhone) return release.install(state.availableVersion);
    setIsInstalling(true);
    await invokeUpdateIpc('app-update:install').catch((failure) =>
      merge({ phase: 'error', error: errorMessage(failure) }),
    );
    setIsInstalling(false);
  }

  const busy = isInstalling || release.isBusy;
  return (
    <Dialog
      title={t.dialogTitle}
      onClose={later}
      actions={
        isDownloading ? undefined : (
          <>
            <Button variant="secondary" onClick={later}>
              {isReady ? t.installLater : t.later}
            </Button>
            <Button disabled={busy} onClick={isReady ? install : download}>
              {busy && <span className="hvi-spinner" />}
              {isReady ? (busy ? t.installing : t.installNow) : t.download}
            </Button>
          </>
        )
      }
    >
      <p>
        v{state.currentVersion || '?'} → v{state.availableVersion || '?'}
      </p>
      <p>{isPhone ? t.mobileDialogDesc : t.dialogDesc}</p>
      {state.releaseNotes && <div className="hv-update__notes hv-update__notes--scroll">{state.releaseNotes}</div>}
      {isDownloading && (
        <>
          <p>
            {t.downloading} {state.progress}%
          </p>
          <progress className="hv-update__bar" max={100} value={Math.max(4, state.progress)} />
        </>
      )}
      {error && (
        <p className="hvi-error" role="alert">
          {error}
        </p>
      )}
    </Dialog>
  );
}
