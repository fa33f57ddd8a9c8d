/*
 * Holds one form that either signs in or registers, switched by isNew, with the field values in
 * one state object that outlives the switch. Requests run through the shared work object, whose
 * outcome also carries errors back to single inputs. Registering has a further stage: the address
 * must be confirmed in a dialog, which opens on leaving the address field or, at the latest, on
 * submitting. After a registration the form returns to signing in, with the address kept and both
 * passwords emptied.
 */
import { type ChangeEvent, type FocusEvent, type KeyboardEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { accountTexts } from '../../i18n';
import {
  fillTextPlaceholders,
  isNonIosBuild,
  isPlainObject,
  openExternalUrl,
  phonePlatform,
  storedValue,
  useI18n,
  useTexts,
} from '../../platform';
import { Button } from '../../platform/ui';
import { registerVellicord } from '../cloud/signIn/account';
import { loginVellicord } from '../cloud/signIn/signIn';
import { ConfirmAddressDialog } from './ConfirmAddressDialog';
import { PasswordField, TextField } from './fields';
import type { AccountWork } from './useAccountWork';
import { welcomeNewAccount } from './welcome';

const MIN_PASSWORD = 12;

/** The service's own page for new accounts, set when the app is built. */
const SIGN_UP_PAGE: string = import.meta.env.VITE_VELLICORD_SIGNUP_URL ?? '';

/**
 * Read when the form mounts, written after a successful sign-in, and removed as soon as the box is
 * unticked.
 */
const rememberedEmail = storedValue({
  key: 'halvenmoor.cloud-remembered-email.v1',
  read: (text) => text,
  fallback: '',
});

/**
 * Whatever is neither android nor ios counts as 'web' for the login.
 */
function devicePlatform(): 'android' | 'ios' | 'web' {
  const phone = phonePlatform();
  return phone === 'android' || phone === 'ios' ? phone : 'web';
}

interface SignInFormProps {
  work: AccountWork;
  online: boolean;
  onSignedIn?(): void;
  /** The new account waits for the link that was sent to its address. */
  onMailSent(): void;
}

/**
 * Spread over the fields, this empties both passwords and leaves the address and the name alone.
 */
const NO_SECRETS = { password: '', confirmation: '' };

export function SignInForm({ work, online, onSignedIn, onMailSent }: SignInFormProps) {
  const { locale } = useI18n();
  const { signIn: t, rules } = useTexts(accountTexts);
  const [isNew, setIsNew] = useState(false);
  const [fields, setFields] = useState(() => ({ email: rememberedEmail.get(), name: '', ...NO_SECRETS }));
  // Starts ticked exactly when an address had been remembered.
  const [remember, setRemember] = useState(fields.email !== '');
  /** A new account's address is only used once the user has looked at it twice. */
  const [confirmed, setConfirmed] = useState('');
  // Null means that no question is open. After a yes, submit decides what follows: true sends the
  // registration, false moves on to the name field.
  const [asking, setAsking] = useState<{ address: string; submit: boolean } | null>(null);
  const emailField = useRef<HTMLInputElement>(null);
  const nameField = useRef<HTMLInputElement>(null);

  const change = (changes: Partial<typeof fields>) => setFields((current) => ({ ...current, ...changes }));
  // An outcome tied to a field shows at that field and goes away with the next change in any bound
  // one. An outcome without a field stays.
  const bind = (name: keyof typeof fields) => ({
    value: fields[name],
    error: work.outcome?.field === name ? work.outcome.text : undefined,
    onChange(event: ChangeEvent<HTMLInputElement>) {
      change({ [name]: event.target.value });
      if (work.outcome?.field) work.tell(null);
    },
  });
  const address = fields.email.trim();

  // Fields and mode change only after the answer, so a rejected request leaves what the user typed
  // in place.
  async function register(email: string): Promise<string> {
    const { name: displayName, password } = fields;
    const answer = await registerVellicord({ email, password, displayName, locale });
    change({ email, ...NO_SECRETS });
    setIsNew(false);
    // Only an explicit true skips the mail. An answer of another shape counts as still waiting for
    // it.
    const needsNoMail = isPlainObject(answer) && answer.email_verified === true;
    if (!needsNoMail) onMailSent();
    return fillTextPlaceholders(needsNoMail ? t.registered : t.mailSent, { address: email });
  }

  // The steps depend on each other: a failed login stores no address and skips the welcome, and
  // onSignedIn waits until the welcome is through.
  async function signIn(): Promise<string> {
    await loginVellicord(address, fields.password, devicePlatform());
    if (remember) rememberedEmail.set(address);
    await welcomeNewAccount();
    onSignedIn?.();
    return t.connected;
  }

  // Signing in goes straight to the request. For a new account the first failed check ends the
  // submit, in the order name, password length, confirmation, address question.
  function submit(confirmedAddress?: string) {
    if (!isNew) return work.run('sign-in', signIn);
    const { name, password, confirmation } = fields;
    // A name of nothing but spaces satisfies "required" and is caught here.
    if (!name.trim()) return work.tell({ text: t.noName, field: 'name' });
    // The browser counts only what was typed, not what a password manager filled in.
    if (password.length < MIN_PASSWORD)
      return work.tell({ text: fillTextPlaceholders(rules.tooShort, { count: MIN_PASSWORD }), field: 'password' });
    // By now the length is settled: 11 characters have been turned away, 12 get this far.
    if (password !== confirmation) return work.tell({ text: t.mismatch, field: 'confirmation' });
    // An address edited after its confirmation differs from the confirmed one, so the question
    // comes again.
    if (!confirmedAddress && address !== confirmed) return setAsking({ address, submit: true });
    return work.run('sign-up', () => register(confirmedAddress ?? address));
  }

  // Inside this function isNew is still the mode being left. Going to sign-up empties an address
  // that is the remembered one, and coming back fills it in again. Any other address the user
  // typed is kept, because spreading false adds nothing.
  function switchMode() {
    const remembered = rememberedEmail.get();
    const isUntouched = !address || address === remembered;
    change({ ...NO_SECRETS, ...(isUntouched && { email: isNew ? remembered : '' }) });
    setConfirmed('');
    work.tell(null);
    setIsNew(!isNew);
  }

  // Beside a password the form comes next, and what is wrong with that is told before the question.
  const asksEarly = isNew && !fields.password;

  function askOnLeave({ target, relatedTarget }: FocusEvent<HTMLInputElement>) {
    // The dialog would swallow the click on a button, or what is typed into the next field. "Sign up" asks then.
    if (!asksEarly || asking || relatedTarget) return;
    // An empty or malformed address is left to the field's own rules; the question is put for a
    // valid one.
    if (address !== confirmed && target.validity.valid) setAsking({ address, submit: false });
  }

  // Enter would submit a form whose password is still empty. Here it blurs the field instead, and
  // that blur, having no relatedTarget, opens the question through askOnLeave. An Enter that ends
  // a composition belongs to the input method and is let through.
  function askOnEnter(event: KeyboardEvent<HTMLInputElement>) {
    if (!asksEarly || event.key !== 'Enter' || event.nativeEvent.isComposing || address === confirmed) return;
    event.preventDefault();
    if (event.currentTarget.reportValidity()) event.currentTarget.blur();
  }

  /** Closes the question first: with it the focus goes back to where it was. */
  function closeQuestion(next?: HTMLInputElement | null) {
    // flushSync takes the dialog out of the page before the next line runs. With an ordinary
    // update the dialog would still be there when focus is called, and its closing could take the
    // focus away again.
    flushSync(() => setAsking(null));
    next?.focus();
  }

  function confirmAddress() {
    if (!asking) return;
    setConfirmed(asking.address);
    closeQuestion(asking.submit ? null : nameField.current);
    // submit still sees the confirmed value of this render, so the address is handed over
    // directly. Without it the comparison would fail and the question would open again.
    if (asking.submit) void submit(asking.address);
  }

  const isBusy = work.running !== null;
  return (
    <>
      <form
        className="hv-account__form"
        onSubmit={(event) => {
          event.preventDefault();
          void submit();
        }}
      >
        <TextField
          ref={emailField}
          label={t.email}
          type="email"
          autoComplete="username"
          required
          maxLength={254}
          data-autofocus
          {...bind('email')}
          onBlur={askOnLeave}
          onKeyDown={askOnEnter}
        />
        {isNew && (
          <TextField ref={nameField} label={t.name} autoComplete="name" required maxLength={100} {...bind('name')} />
        )}
        <PasswordField
          label={t.password}
          autoComplete={isNew ? 'new-password' : 'current-password'}
          required
          minLength={isNew ? MIN_PASSWORD : undefined}
          maxLength={256}
          {...bind('password')}
        />
        {isNew && (
          <PasswordField
            label={t.confirmation}
            autoComplete="new-password"
            required
            maxLength={256}
            {...bind('confirmation')}
          />
        )}
        {!isNew && (
          <label className="hvi-check">
            <input
              type="checkbox"
              checked={remember}
              disabled={isBusy}
              onChange={({ target }) => {
                setRemember(target.checked);
                // Unticking forgets the address at once, while ticking stores nothing until a
                // sign-in succeeds.
                if (!target.checked) rememberedEmail.remove();
              }}
            />
            {t.remember}
          </label>
        )}
        <Button type="submit" size="lg" disabled={isBusy || !online}>
          {isBusy && <span className="hvi-spinner" />}
          {isNew ? t.signUp : t.signIn}
        </Button>
        <Button variant="ghost" disabled={isBusy} onClick={switchMode}>
          {isNew ? t.toSignIn : t.toSignUp}
        </Button>
        {SIGN_UP_PAGE && isNonIosBuild() && (
          <button type="button" className="hvi-link" onClick={() => openExternalUrl(SIGN_UP_PAGE)}>
            {t.website}
          </button>
        )}
      </form>
      {asking && (
        <ConfirmAddressDialog
          address={asking.address}
          isBusy={isBusy}
          onEdit={() => closeQuestion(emailField.current)}
          onConfirm={confirmAddress}
          onClose={() => setAsking(null)}
        />
      )}
    </>
  );
}
