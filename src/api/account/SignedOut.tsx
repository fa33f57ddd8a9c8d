/*
 * Shows the sign-in form and, while a new account waits for its mail, a second form for the link
 * from it. That second form appears in two ways: SignInForm reports that a mail was sent, or a
 * sign-in fails with EMAIL_UNVERIFIED. The latter sets the state during rendering, which React
 * repeats at once; the check for !awaitsMail keeps this from looping.
 */
import { type FormEvent, useState } from 'react';
import { accountTexts } from '../../i18n';
import { hasErrorCode, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { verifyVellicordEmailLink } from '../cloud/signIn/account';
import { PasswordField } from './fields';
import { SignInForm } from './SignInForm';
import type { AccountWork } from './useAccountWork';

interface SignedOutProps {
  work: AccountWork;
  online: boolean;
  onSignedIn?(): void;
}

/** Signing in or up, and confirming the address of a new account. */
export function SignedOut({ work, online, onSignedIn }: SignedOutProps) {
  const { verify } = useTexts(accountTexts);
  /** No account of the program's own service waits for a mail. */
  const [awaitsMail, setAwaitsMail] = useState(false);
  const [link, setLink] = useState('');
  // The mail may have come after the program was closed.
  if (!awaitsMail && hasErrorCode(work.outcome?.error, 'EMAIL_UNVERIFIED')) setAwaitsMail(true);

  function confirm(event: FormEvent) {
    event.preventDefault();
    // The link is emptied and its form hidden only after the service has accepted it. When that
    // fails, both stay, so the user can correct the link or try again.
    void work.run('verify', async () => {
      await verifyVellicordEmailLink(link);
      setLink('');
      setAwaitsMail(false);
      return verify.done;
    });
  }

  return (
    <>
      <SignInForm work={work} online={online} onSignedIn={onSignedIn} onMailSent={() => setAwaitsMail(true)} />
      {awaitsMail && (
        <form className="hv-account__form" onSubmit={confirm}>
          <PasswordField
            label={verify.link}
            autoComplete="off"
            required
            value={link}
            onChange={(event) => setLink(event.target.value)}
          />
          <Button type="submit" variant="secondary" disabled={work.running !== null || !online}>
            {verify.submit}
          </Button>
        </form>
      )}
    </>
  );
}
