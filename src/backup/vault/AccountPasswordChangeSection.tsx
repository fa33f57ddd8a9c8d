import { type FormEvent, useState, useSyncExternalStore } from 'react';
import { getVellicordApiErrorMessage, hasVellicordSession } from '../../api';
import { accountPasswordTexts } from '../../i18n';
import { hasErrorCode, onAppEvent, useTexts } from '../../platform';
import { Button, OptionFold } from '../../platform/ui';
import { Actions, SecretField, Status, useAction } from '../parts';
import { changeAccountPassword, VAULT_PASSWORD_MIN_LENGTH } from './passwordChange';

const EMPTY = { current: '', next: '', confirm: '' };
const onSessionChange = (listener: () => void) => onAppEvent('vellicord-session-changed', listener);

export function AccountPasswordChangeSection() {
  const t = useTexts(accountPasswordTexts);
  const [typed, setTyped] = useState(EMPTY);
  const { busy, message, failed, run } = useAction();
  if (!useSyncExternalStore(onSessionChange, hasVellicordSession)) return null;

  async function change(): Promise<string> {
    if (typed.next.length < VAULT_PASSWORD_MIN_LENGTH) throw new Error(t.tooShort);
    if (typed.next !== typed.confirm) throw new Error(t.mismatch);
    try {
      return (await changeAccountPassword(typed.current, typed.next)).keyFileFollows ? t.success : t.keyFileStale;
    } catch (error) {
      if (hasErrorCode(error, 'CURRENT_PASSWORD_INVALID', 'INVALID_CREDENTIALS')) throw new Error(t.wrong);
      if (hasErrorCode(error, 'VAULT_VERSION_CONFLICT', 'VAULT_CONFLICT')) throw new Error(t.conflict);
      throw new Error(getVellicordApiErrorMessage(error, t.failed));
    } finally {
      setTyped(EMPTY);
    }
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    void run(change);
  }

  return (
    <OptionFold name={t.title}>
      <form className="hv-backup" onSubmit={submit}>
        <p className="hvi-hint">{t.help}</p>
        {(['current', 'next', 'confirm'] as const).map((field) => (
          <SecretField
            key={field}
            label={t[field]}
            value={typed[field]}
            disabled={busy}
            autoComplete={field === 'current' ? 'current-password' : 'new-password'}
            onChange={(text) => setTyped({ ...typed, [field]: text })}
          />
        ))}
        <Actions>
          <Button type="submit" disabled={busy || !Object.values(typed).every(Boolean)}>
            {busy ? t.busy : t.submit}
          </Button>
        </Actions>
        <Status failed={failed}>{message}</Status>
      </form>
    </OptionFold>
  );
}
