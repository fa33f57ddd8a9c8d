import './updates.css';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { updateNoticeTexts } from '../../i18n';
import {
  getAppVersion,
  getCommandHostInvoke,
  onAppEvent,
  openExternalUrl,
  storedValue,
  textOf,
  useI18n,
  useTexts,
} from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { saveEverything } from '../../shell';
import { type DesktopRelease, desktopPlatform, downloadPageOf, findDesktopRelease } from './desktopRelease';
import { compareVersions } from './versions';

interface DesktopReleaseNotice extends DesktopRelease {
  /** What the host hands out with an update that it can install; it goes back unchanged. */
  ticket: unknown;
}

const NOTHING: DesktopReleaseNotice = { ticket: null, version: '', notes: '', downloadUrl: null };

const dismissedVersion = storedValue({
  key: 'halvenmoor.desktop-update.dismissed',
  read: (text) => text,
  fallback: '',
});

async function offerOfHost(): Promise<DesktopReleaseNotice | null> {
  const answer = await getCommandHostInvoke()?.('check_desktop_update').catch(() => null);
  if (!Array.isArray(answer)) return null;
  const [ticket, version, notes] = answer;
  return { ticket, version: textOf(version), notes: textOf(notes), downloadUrl: null };
}

async function findOffer(signal: AbortSignal): Promise<DesktopReleaseNotice | null> {
  const offer = await offerOfHost();
  if (offer) return offer;
  const release = await findDesktopRelease({ signal });
  return release && { ...release, ticket: null };
}

/** Tells once of each new version; asked for, it always answers. */
export default function CommandHostUpdateNotice() {
  const t = useTexts(updateNoticeTexts);
  const { locale } = useI18n();
  const [notice, setNotice] = useState<DesktopReleaseNotice | null>(null);
  const [status, setStatus] = useState('');
  const [isAsked, setIsAsked] = useState(false);
  const [isInstalling, setIsInstalling] = useState(false);
  const preparing = useRef(false);
  const current = getAppVersion();

  const check = useEffectEvent(async (isManual: boolean, signal: AbortSignal) => {
    if (preparing.current || !current || !desktopPlatform() || !getCommandHostInvoke()) return;
    const show = (found: DesktopReleaseNotice, words: string) => {
      setStatus(words);
      setIsAsked(isManual);
      setNotice(found);
    };
    try {
      const offer = await findOffer(signal);
      if (signal.aborted) return;
      const isNews = offer && compareVersions(offer.version, current) > 0;
      if (isNews && (isManual || offer.version !== dismissedVersion.get())) show(offer, '');
      else if (isManual) show(NOTHING, t.none);
    } catch {
      if (isManual && !signal.aborted) show(NOTHING, t.failed);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new language has notes of its own
  useEffect(() => {
    const stopping = new AbortController();
    void check(false, stopping.signal);
    const stop = onAppEvent('halvenmoor:desktop-update-notice', () => void check(true, stopping.signal));
    return () => {
      stopping.abort();
      stop();
    };
  }, [locale]);

  if (!notice) return null;
  const { ticket, version, notes, downloadUrl } = notice;
  const page = ticket ? null : downloadPageOf(downloadUrl);

  function putOff() {
    if (isInstalling) return;
    if (version) dismissedVersion.set(version);
    setNotice(null);
  }

  async function install() {
    const invoke = getCommandHostInvoke();
    if (!notes.trim() || preparing.current || !invoke) return;
    preparing.current = true;
    setIsInstalling(true);
    setStatus(t.preparing);
    try {
      await saveEverything();
      await invoke('install_approved_desktop_update', { ticket });
    } catch {
      setStatus(t.notInstalled);
      setNotice({ ...notice, version, notes, downloadUrl, ticket: null });
    } finally {
      preparing.current = false;
      setIsInstalling(false);
    }
  }

  return (
    <Dialog
      // Asked for, it answers over the settings, from where it was called.
      unasked={!isAsked}
      title={t.title}
      onClose={putOff}
      actions={
        <>
          <Button variant="secondary" disabled={isInstalling} onClick={putOff}>
            {t.later}
          </Button>
          {version && page && (
            <Button disabled={isInstalling} onClick={() => openExternalUrl(page)}>
              {t.openPage}
            </Button>
          )}
          {Boolean(ticket) && (
            <Button disabled={isInstalling} onClick={install}>
              {t.install}
            </Button>
          )}
        </>
      }
    >
      {version && (
        <p>
          {current} → <b>{version}</b>
        </p>
      )}
      {notes && (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: long notes scroll by keyboard
        <div className="hv-update__notes hv-update__notes--scroll kv-scroll" tabIndex={0}>
          {notes}
        </div>
      )}
      <p role="status">{status}</p>
      {version && !ticket && !status && <p>{t.howTo}</p>}
    </Dialog>
  );
}
