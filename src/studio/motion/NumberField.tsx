import { type ComponentProps, useState } from 'react';

interface NumberFieldProps extends Omit<ComponentProps<'input'>, 'value'> {
  label: string;
  value: number | undefined;
  /** On Enter and on leaving, when something was typed; undefined for an emptied field. What isn't taken disappears. */
  onCommit(value: number | undefined): unknown;
}

export function NumberField({ label, value, onCommit, ...input }: NumberFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  function commit({ validity }: HTMLInputElement) {
    if (typed !== null && !validity.badInput) onCommit(typed.trim() ? Number(typed) : undefined);
    setTyped(null);
  }
  return (
    <input
      type="number"
      inputMode="decimal"
      aria-label={label}
      title={label}
      value={typed ?? value ?? ''}
      onChange={({ target }) => setTyped(target.value)}
      onBlur={({ target }) => commit(target)}
      onKeyDown={({ key, currentTarget }) => key === 'Enter' && commit(currentTarget)}
      {...input}
    />
  );
}
