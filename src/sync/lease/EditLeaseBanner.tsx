/*
 * Shows at most one warning about the editing lease, chosen from the sync phase and the shared
 * lease state, and reports a lost lease once as a notification. A loss also turns on the read-only
 * advice, which in turn lets the banner with the takeover button appear.
 */
import { openAccount } from '../../shell';
import './editLease.css';
import { type ReactNode, useEffect } from 'react';
import { editLeaseTexts } from '../../i18n';
import { fillTextPlaceholders, notify, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { useSyncStatus } from '../engine';
import { dismissLostNotice, isHeldElsewhere, setReadOnlyAdvised } from './editLease';
import { isAbandoned } from './leaseRecord';
import { leaseHolderLabel, takeOverEditLease } from './leaseRunner';
import { useEditLeaseState } from './useEditLease';

const Banner = ({ text, note, children }: { text: string; note?: string; children?: ReactNode }) => (
  <div className="hvi-note hvi-note--warn hv-lease-banner" role="status">
    <p>
      <strong>{text}</strong> {note}
    </p>
    {children}
  </div>
);

/** Above the screens: why what is written here may not reach the other devices. */
export default function EditLeaseBanner() {
  const t = useTexts(editLeaseTexts);
  const state = useEditLeaseState();
  const { phase } = useSyncStatus();
  const { status, lease, lostNotice, readOnlyAdvised } = state;

  useEffect(() => {
    if (!lostNotice) return;
    // Clearing the notice makes the effect run again with null and stop there, so one loss is told
    // once. The local `lostNotice` still has the holder for the message.
    dismissLostNotice();
    setReadOnlyAdvised(true);
    notify({ type: 'warning', message: fillTextPlaceholders(t.lostNotice, { holder: leaseHolderLabel(lostNotice) }) });
  }, [lostNotice, t]);

  async function takeOver() {
    if ((await takeOverEditLease()) === 'failed') notify({ type: 'error', message: t.takeoverFailed });
  }

  // Comes before the other cases: where sync is off or unsupported, the state of the lease is of
  // no concern to the user.
  if (phase === 'off' || phase === 'unsupported') return null;
  if (status === 'signed-out')
    return (
      <Banner text={t.bannerSignedOut}>
        <Button variant="secondary" size="sm" onClick={openAccount}>
          {t.signIn}
        </Button>
      </Banner>
    );
  // Also true for a free lease that was left with unpublished changes, hence the two texts. A user
  // who chose to edit anyway has no advice set and sees no banner.
  if (isHeldElsewhere(state) && readOnlyAdvised)
    return (
      <Banner
        text={fillTextPlaceholders(isAbandoned(lease) ? t.bannerLeft : t.bannerReadOnly, {
          holder: leaseHolderLabel(lease),
        })}
        note={t.bannerOtherSyncNote}
      >
        <Button variant="secondary" size="sm" onClick={takeOver}>
          {t.bannerTakeover}
        </Button>
      </Banner>
    );
  return status === 'offline' ? <Banner text={t.bannerOffline} /> : null;
}
