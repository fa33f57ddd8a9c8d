import { useEffect, useState } from 'react';
import { backupPasswordTexts, keyResetTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Switch } from '../../platform/ui';
import type { KeyFileState } from '../keyFiles/keyFileStore';
import { BACKUP_PASSWORD_ISSUE_KEYS, checkBackupPassword } from '../keyFiles/passwordRules';
import { openKeyWrapStore, resolveKeyWrapPlace } from '../keys/keyWrapStore';
import { Actions, Secondary, SecretField, Status, useAction, Warning } from '../parts';
import { getAccountKeys } from '../vault/vaultService';

/** What the key file is written with after the reset; without a password there is none to write. */
export interface HeldPassword {
  password?: string;
  /** Files under an earlier password stay beside the new one. */
  isNew?: boolean;
  ring: readonly string[];
}

const PATIENCE_MS = 15_000;

/** Asks for the backup password where the place has a key file. `onReady` must keep its identity. */
export function PasswordBox({
  held,
  onReady,
}: {
  held: HeldPassword | null;
  onReady(held: HeldPassword | null): void;
}) {
  const t = useTexts(keyResetTexts);
  const words = useTexts(backupPasswordTexts);
  const [presence, setPresence] = useState<'checking' | KeyFileState>('checking');
  const [isNew, setIsNew] = useState(false);
  const [password, setPassword] = useState('');
  const [again, setAgain] = useState('');
  const { busy, message, run } = useAction();

  useEffect(() => {
    if (presence !== 'checking') return;
    onReady(null);
    void openKeyWrapStore(resolveKeyWrapPlace())
      .status({ signal: AbortSignal.timeout(PATIENCE_MS) })
      .catch(() => 'unknown' as const)
      .then((state) => {
        setPresence(state);
        if (state !== 'present') onReady({ ring: [] });
      });
  }, [presence, onReady]);

  async function take(): Promise<string> {
    const checked = checkBackupPassword(password, again);
    if (isNew && !checked.ok) return t[BACKUP_PASSWORD_ISSUE_KEYS[checked.issue]];
    const opened = isNew
      ? ({ ok: true, keys: getAccountKeys() } as const)
      : await openKeyWrapStore(resolveKeyWrapPlace()).unlock(password, { everyFile: true });
    if (!opened.ok)
      return { 'wrong-password': words.wrong, 'no-wrap': words.noWrap, unreadable: words.unreadable }[opened.reason];
    onReady({ password, isNew, ring: opened.keys });
    return '';
  }

  if (presence === 'checking') return <Status>{words.checkDoc.checking}</Status>;
  if (presence === 'none') return null;
  if (presence === 'unknown')
    return (
      <>
        <Warning>{t.pwUnknown}</Warning>
        <Actions>
          <Secondary onClick={() => setPresence('checking')}>{t.pwRetry}</Secondary>
        </Actions>
      </>
    );
  if (held) return <Status>{t.pwReady}</Status>;
  return (
    <>
      <p className="hvi-hint">{t.pwBody}</p>
      <Actions>
        <Switch
          label={t.pwLabel}
          value={isNew}
          onChange={setIsNew}
          options={[
            { value: false, label: t.pwUseCurrent },
            { value: true, label: t.pwSetNew },
          ]}
        />
      </Actions>
      <SecretField label={t.pwLabel} value={password} onChange={setPassword} />
      {isNew && <SecretField label={t.pwLabel2} value={again} onChange={setAgain} />}
      <Warning>{message}</Warning>
      <Actions>
        <Secondary disabled={busy || !password} onClick={() => run(take)}>
          {t.pwSubmit}
        </Secondary>
      </Actions>
    </>
  );
}
