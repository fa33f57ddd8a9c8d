// Small pieces that all the backup's panels are made of.
import './backup.css';
import { type ComponentProps, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { errorMessage, onAppEvent } from '../platform';
import { Button, PasswordInput } from '../platform/ui';

export const Actions = ({ children }: { children: ReactNode }) => <div className="hv-backup__actions">{children}</div>;

export const Secondary = (props: ComponentProps<typeof Button>) => <Button variant="secondary" {...props} />;

export const Warning = ({ children }: { children: ReactNode }) =>
  children ? (
    <p className="hvi-note hvi-note--warn" role="alert">
      {children}
    </p>
  ) : null;

export const Status = ({ failed, children }: { failed?: boolean; children: ReactNode }) => (
  <p className="hv-backup__status" role="status" data-failed={failed || undefined}>
    {children}
  </p>
);

type FieldProps<Value> = { label: string; value: Value; onChange(value: Value): void; disabled?: boolean };

export const CheckField = ({ label, value, onChange, disabled }: FieldProps<boolean>) => (
  <label className="hvi-check">
    <input type="checkbox" checked={value} disabled={disabled} onChange={(event) => onChange(event.target.checked)} />
    {label}
  </label>
);

export const SecretField = ({
  label,
  onChange,
  autoComplete = 'off',
  ...input
}: FieldProps<string> & { autoComplete?: string }) => (
  <div className="hvi-field">
    <span className="hvi-label" aria-hidden>
      {label}
    </span>
    <PasswordInput
      className="hvi-input"
      aria-label={label}
      autoComplete={autoComplete}
      autoCapitalize="none"
      spellCheck={false}
      onChange={(event) => onChange(event.target.value)}
      {...input}
    />
  </div>
);

/** One action at a time; what it gives or throws becomes the message. */
export function useAction() {
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState('');
  const [failed, setFailed] = useState(false);
  const pressed = useRef<Element>(null);
  // A button that is disabled while its work runs loses the focus.
  useEffect(() => {
    if (!busy && document.activeElement === document.body && pressed.current instanceof HTMLElement)
      pressed.current.focus({ preventScroll: true });
  }, [busy]);
  async function run(action: () => Promise<string>): Promise<void> {
    if (busy) return;
    pressed.current = document.activeElement;
    setBusy(true);
    setMessage('');
    setFailed(false);
    setMessage(
      await action().catch((error) => {
        setFailed(true);
        return errorMessage(error);
      }),
    );
    setBusy(false);
  }
  return { busy, message, failed, setMessage, run };
}

/** The same for what makes backups: word of a failure stands until there is a later backup, whoever made it. */
export function useBackupAction() {
  const action = useAction();
  const forgetFailure = useEffectEvent(() => action.failed && action.setMessage(''));
  useEffect(() => onAppEvent('halvenmoor:backup-made', () => void forgetFailure()), []);
  return action;
}
