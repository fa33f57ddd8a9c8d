import { type ComponentProps, useId } from 'react';
import { PasswordInput } from '../../platform/ui';

interface Labelled {
  label: string;
}

export const TextField = ({ label, ...input }: Labelled & ComponentProps<'input'>) => (
  <label className="hvi-field">
    <span className="hvi-label">{label}</span>
    <input className="hvi-input" {...input} />
  </label>
);

export const TextAreaField = ({ label, ...input }: Labelled & ComponentProps<'textarea'>) => (
  <label className="hvi-field">
    <span className="hvi-label">{label}</span>
    <textarea className="hvi-input" {...input} />
  </label>
);

export function PasswordField({ label, ...input }: Labelled & ComponentProps<typeof PasswordInput>) {
  const id = useId();
  return (
    <div className="hvi-field">
      <label className="hvi-label" htmlFor={id}>
        {label}
      </label>
      <PasswordInput id={id} {...input} />
    </div>
  );
}
