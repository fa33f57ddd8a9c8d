/*
 * Shows the sign-in forms or the account, depending on whether a session exists, under a badge for
 * the service's reachability. One work object from useAccountWork goes to whichever child is
 * shown, and its latest outcome comes back here to feed both the badge and the status line.
 */
import './AccountPanel.css';
import { accountTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { getVellicordSessionRevision, hasVellicordSession } from '../cloud/session';
import { VellicordApiError } from '../cloud/vellicordError';
import { SignedIn } from './SignedIn';
import { SignedOut } from './SignedOut';
import { SignInPauseNotice } from './SignInPauseNotice';
import { useAccountWork } from './useAccountWork';
import { useCloudWithinReach, useVellicord } from './useVellicord';

/**
 * After a failure with one of these codes the badge says offline, even if the device has a
 * network.
 */
const UNREACHED = ['NETWORK_UNAVAILABLE', 'UNEXPECTED_ANSWER'];

/** Connects this installation to a Vellicord account, and shows what the account holds. */
export function AccountPanel({ onGoOn, onSignedIn }: { onGoOn?(): void; onSignedIn?(): void }) {
  const t = useTexts(accountTexts);
  const signedIn = useVellicord(hasVellicordSession);
  // Serves as the key of SignedIn: a new revision mounts it afresh, so nothing held in its state
  // passes from one session to the next.
  const session = useVellicord(getVellicordSessionRevision);
  const online = useCloudWithinReach();
  const work = useAccountWork();
  // An outcome that names a field is left out of the status line below.
  const { outcome } = work;
  // Other errors still show their text, but have no code to judge by. The children receive
  // `online`, not `isReached`, so a service that failed once can be tried again.
  const failure = outcome?.error instanceof VellicordApiError ? outcome.error : null;
  // The device's network alone doesn't tell whether the service answers.
  const isReached = online && !UNREACHED.includes(failure?.code ?? '');
  return (
    <section className="hv-account" aria-label={t.region}>
      {!signedIn && (
        <div className="hv-account__optional">
          <p>{t.signIn.withoutAccount}</p>
          {onGoOn && (
            <Button variant="secondary" size="lg" onClick={onGoOn}>
              {t.signIn.goOn}
            </Button>
          )}
        </div>
      )}
      <header className="hv-head">
        <h3 className="hv-head__title">{t.service}</h3>
        <Badge text={isReached ? t.online : t.offline} tone={isReached ? 'ok' : 'warn'} />
      </header>
      {signedIn ? (
        <SignedIn key={session} work={work} online={online} />
      ) : (
        <SignedOut work={work} online={online} onSignedIn={onSignedIn} />
      )}
      <div className="hv-account__outcome" role="status">
        {outcome && !outcome.field && (
          <p className={outcome.error ? 'hvi-note hvi-note--bad' : undefined}>{outcome.text}</p>
        )}
        {failure?.code === 'RATE_LIMITED' && <SignInPauseNotice retryAfterSeconds={failure.retryAfterSeconds} />}
      </div>
      <p className="hvi-hint">{t.footer}</p>
    </section>
  );
}
