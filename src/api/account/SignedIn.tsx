/*
 * Shows a signed-in account and offers refreshing, signing out and deleting. The overview is read
 * when the component mounts online and whenever the connection returns; the refresh button and a
 * removed device read it again through the same refreshAccount. The usage history can replace its
 * own part of that state with another page. User actions run through the shared work object, which
 * disables the buttons while one is running, whereas the automatic load reports its errors to it
 * directly.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { accountTexts } from '../../i18n';
import { runMoment, showConfirmDialog, useTexts } from '../../platform';
import { Button, DeviceNameField } from '../../platform/ui';
import { isVellicordAiEnabled } from '../cloud/session';
import { logoutVellicord } from '../cloud/signIn/account';
import { accountErrorText } from './accountErrors';
import { deleteVellicordAccount } from './deleteAccount';
import { type AccountOverview, getVellicordOverview } from './overview';
import { RegisteredDevices } from './RegisteredDevices';
import { SupportSection } from './support/SupportSection';
import { UsageHistory } from './usage/UsageHistory';
import type { AccountWork } from './useAccountWork';
import { useVellicord } from './useVellicord';

interface SignedInProps {
  work: AccountWork;
  online: boolean;
}

/** What could not be read is null. */
type ReadOverview = { [Part in keyof AccountOverview]: AccountOverview[Part] | null };
/**
 * Stands in after a failed first load, so that the sections can tell "failed" (null) from "still
 * being read" (undefined).
 */
const UNREADABLE: ReadOverview = { profile: null, activity: null, devices: null };

/** What the account holds on the server, and the ways out of it. */
export function SignedIn({ work, online }: SignedInProps) {
  const { account: t } = useTexts(accountTexts);
  const isAiOn = useVellicord(isVellicordAiEnabled);
  const [overview, setOverview] = useState<ReadOverview>();
  // Errors are passed on: the automatic load catches them itself, and the other callers run inside
  // work.run. The state is set only after a successful read, so a failed refresh keeps the old
  // values.
  const refreshAccount = async () => setOverview(await getVellicordOverview());

  // As an effect event it sees the current work object without making the effect depend on it;
  // otherwise a new work object could start another load.
  const load = useEffectEvent(() =>
    refreshAccount().catch((error) => {
      // Values read earlier survive a failed reload; only a first load that fails falls back to
      // the nulls.
      setOverview((current) => current ?? UNREADABLE);
      work.tell({ text: accountErrorText(error), error });
    }),
  );
  // Going from offline to online changes the dependency and loads again. While offline nothing is
  // read.
  useEffect(() => {
    if (online) void load();
  }, [online]);

  /** An edit lease is given back while the account still can. */
  const signOut = () =>
    work.run('sign-out', async () => {
      // Has to be awaited before the logout, because afterwards there is no session left to act
      // with.
      await runMoment('before-sign-out');
      // It ends here even when the service doesn't hear of it.
      await logoutVellicord().catch(() => {});
      return t.signedOut;
    });

  async function deleteAccount() {
    const isSure = await showConfirmDialog({
      title: t.deleteTitle,
      message: t.deleteMessage,
      tone: 'danger',
      confirmLabel: t.deleteConfirm,
      cancelLabel: t.cancel,
    });
    if (!isSure) return;
    await work.run('delete', async () => {
      // Comes before the deletion for the same reason as in signOut: deleteVellicordAccount clears
      // the session once the service has answered.
      await runMoment('before-sign-out');
      return deleteVellicordAccount();
    });
  }

  const isBusy = work.running !== null;
  return (
    <>
      <dl className="hv-account__who">
        <dt>{t.label}</dt>
        <dd>{overview?.profile?.email || t.connected}</dd>
      </dl>
      <UsageHistory
        page={overview?.activity}
        onPage={(activity) => setOverview((current) => current && { ...current, activity })}
        work={work}
      />
      <RegisteredDevices devices={overview?.devices} onRemoved={refreshAccount} work={work} online={online} />
      <DeviceNameField />
      <div className="hv-account__actions">
        {isAiOn && <span className="hvi-hint">{t.usingAi}</span>}
        <Button
          variant="secondary"
          disabled={isBusy || !online}
          onClick={() => work.run('refresh', async () => refreshAccount().then(() => t.refreshed))}
        >
          {work.running === 'refresh' && <span className="hvi-spinner" />}
          {t.refresh}
        </Button>
        <Button variant="secondary" disabled={isBusy} onClick={signOut}>
          {t.signOut}
        </Button>
        <Button variant="ghost" disabled={isBusy} onClick={deleteAccount}>
          {work.running === 'delete' && <span className="hvi-spinner" />}
          {t.delete}
        </Button>
      </div>
      <SupportSection online={online} />
    </>
  );
}
