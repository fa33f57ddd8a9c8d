import { type FormEvent, useId, useState } from 'react';
import { Button, PasswordInput } from '../../platform/ui';

interface Props {
  title: string;
  body: string;
  label: string;
  button: string;
  busy: boolean;
  onSubmit(secret: string): void;
}

/** Takes one secret, and forgets it as soon as it is handed on. */
export function SecretForm({ title, body, label, button, busy, onSubmit }: Props) {
  const [secret, setSecret] = useState('');
  const id = useId();
  function submit(event: FormEvent) {
    event.preventDefault();
    if (busy || !secret.trim()) return;
    onSubmit(secret);
    setSecret('');
  }
  return (
    <form className="hv-onepass__part" onSubmit={submit}>
      <h3 className="hvi-label">{title}</h3>
      <p className="hvi-hint">{body}</p>
      {label !== title && (
        <label className="hvi-label" htmlFor={id}>
          {label}
        </label>
      )}
      <PasswordInput
        id={id}
        aria-label={label}
        value={secret}
        onChange={(event) => setSecret(event.target.value)}
        autoComplete="off"
        spellCheck={false}
      />
      <div className="hv-connect__actions">
        <Button type="submit" disabled={busy || !secret.trim()}>
          {button}
        </Button>
      </div>
    </form>
  );
}
