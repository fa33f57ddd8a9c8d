import { type FormEvent, useEffect, useState } from 'react';
import { backupPasswordTexts } from '../../i18n';
import type { BackupPlace } from '../../places';
import { useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { confirmKeyCheck } from './keyCheck';
import { autoBackupKeyFingerprint } from './keyForm';
import { loadAutoBackupKey } from './keyStores';
import { openKeyWrapStore, resolveKeyWrapPlace } from './keyWrapStore';

interface Props {
  onClose(): void;
  onConfirmed(): void;
  /** Where the key file lies; without it, where the user's backups go. */
  place?: BackupPlace;
}

/** Takes the only text of a form and clears its field, so that no secret stays on the screen. */
function takeSecret(event: FormEvent<HTMLFormElement>): string {
  event.preventDefault();
  const [secret = ''] = [...new FormData(event.currentTarget).values()].map(String);
  event.currentTarget.reset();
  return secret;
}

/** Lets the user prove to know the backup password, or to have the recovery sheet at hand. */
export function BackupPasswordCheckDialog({ onClose, onConfirmed, place }: Props) {
  const texts = useTexts(backupPasswordTexts);
  const words = texts.checkDoc;
  /** The check number of this device's key: undefined until it is known, null when this device keeps no key. */
  const [keyNumber, setKeyNumber] = useState<string | null>();
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState('');

  useEffect(() => {
    let shown = true;
    const read = async () => {
      const key = await loadAutoBackupKey();
      const number = key && (await autoBackupKeyFingerprint(key));
      if (shown) setKeyNumber(number);
    };
    read().catch((error) => console.warn('[backup key]', error));
    return () => {
      shown = false;
    };
  }, []);

  function confirmed() {
    confirmKeyCheck();
    onConfirmed();
    onClose();
  }

  /** What is wrong with the password; nothing when it opens the key of this device. */
  async function problemWith(password: string): Promise<string> {
    const unlocked = await openKeyWrapStore(place ?? resolveKeyWrapPlace()).unlock(password, { everyFile: true });
    if (!unlocked.ok) {
      return { 'wrong-password': texts.wrong, 'no-wrap': texts.noWrap, unreadable: texts.unreadable }[unlocked.reason];
    }
    const numbers = await Promise.all(unlocked.keys.map(autoBackupKeyFingerprint));
    return !keyNumber || numbers.includes(keyNumber) ? '' : words.mismatchNo;
  }

  async function checkPassword(event: FormEvent<HTMLFormElement>) {
    const password = takeSecret(event);
    if (!password || busy || keyNumber === undefined) return;
    setBusy(true);
    setProblem('');
    try {
      const found = await problemWith(password);
      if (found) setProblem(found);
      else confirmed();
    } catch {
      setProblem(texts.unreadable);
    } finally {
      setBusy(false);
    }
  }

  function checkSheet(event: FormEvent<HTMLFormElement>) {
    const typed = takeSecret(event).trim().toLowerCase();
    if (!typed || busy) return;
    if (typed === keyNumber) confirmed();
    else setProblem(words.mismatchNo);
  }

  return (
    <Dialog
      title={words.dialogTitle}
      onClose={() => !busy && onClose()}
      actions={
        <Button variant="secondary" disabled={busy} onClick={onClose}>
          {words.later}
        </Button>
      }
    >
      <form className="hvi-field" onSubmit={checkPassword}>
        <label className="hvi-field">
          <span className="hvi-label">{words.passwordLabel}</span>
          <input
            className="hvi-input"
            name="password"
            type="password"
            autoComplete="off"
            spellCheck={false}
            required
            data-autofocus
          />
        </label>
        <Button type="submit" disabled={busy || keyNumber === undefined}>
          {words.byPassword}
        </Button>
      </form>
      {keyNumber && (
        <form className="hvi-field" onSubmit={checkSheet}>
          <p className="hvi-hint">{words.bySheet}</p>
          <label className="hvi-field">
            <span className="hvi-label">{words.sheetLabel}</span>
            <input className="hvi-input" name="number" maxLength={8} autoComplete="off" spellCheck={false} required />
          </label>
          <Button type="submit" variant="secondary" disabled={busy}>
            {words.sheetSubmit}
          </Button>
        </form>
      )}
      {busy && <p role="status">{words.checking}</p>}
      {problem && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {problem}
        </p>
      )}
    </Dialog>
  );
}
