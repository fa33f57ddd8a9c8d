/*
 * Wraps inputs, text areas and password inputs in a shared frame with a label, a hint and an
 * error. Field keeps the rule the browser found broken and hands the control its id, handlers and
 * ARIA attributes through a render function. The exported fields differ only in the control they
 * render.
 */
import { type ComponentProps, type FormEvent, type ReactNode, useId, useState } from 'react';
import { accountTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { PasswordInput } from '../../platform/ui';

interface Labelled {
  label: string;
  /** What is wrong with the value, beyond the rules of the field itself. */
  error?: string;
}

type Control = HTMLInputElement | HTMLTextAreaElement;
type Check = (event: FormEvent<Control>) => void;

interface FieldProps extends Labelled {
  minLength?: number;
  children(control: { id: string; onInvalid: Check; onInput: Check }): ReactNode;
}

/** Says a field's rule and its error below it. The browser's own bubble fades, and speaks the browser's language. */
function Field({ label, error: given, minLength, children }: FieldProps) {
  const { rules } = useTexts(accountTexts);
  const id = useId();
  // Set by the browser's validation and cleared by the next input, apart from the error the caller
  // gives.
  const [broken, setBroken] = useState<keyof typeof rules | null>(null);
  const say = (rule: keyof typeof rules) => fillTextPlaceholders(rules[rule], { count: minLength ?? 0 });
  // A broken rule hides the caller's error until the user types again.
  const error = broken ? say(broken) : given;
  // Without an error, a field with a minimum length states it as a hint; with minLength 12 the
  // count in that text is 12.
  const note = error || (minLength && say('least'));
  const onInvalid: Check = (event) => {
    const control = event.currentTarget;
    event.preventDefault();
    // An empty required field gives 'missing', and 5 typed characters where 12 are needed give
    // 'tooShort'. Any other failure is told as 'email', so a control with a further rule, such as
    // a pattern, needs a case of its own.
    setBroken(control.validity.valueMissing ? 'missing' : control.validity.tooShort ? 'tooShort' : 'email');
    // Each invalid control of a form gets its own event, so only the first one in the form takes
    // the focus.
    if (control.form?.querySelector(':invalid') === control) control.focus();
  };
  // Reaches the control together with the handlers, and ties the note below to it for screen
  // readers.
  const described = { 'aria-invalid': Boolean(error), 'aria-describedby': note ? `${id}-note` : undefined };
  return (
    <div className="hvi-field">
      <label className="hvi-label" htmlFor={id}>
        {label}
      </label>
      {children({ id, onInvalid, onInput: () => setBroken(null), ...described })}
      {note && (
        <p id={`${id}-note`} className={error ? 'hvi-error' : 'hvi-hint'} role={error ? 'alert' : undefined}>
          {note}
        </p>
      )}
    </div>
  );
}

/**
 * The caller's props come last and win: an onInput passed here would replace the one that clears
 * the broken rule.
 */
export const TextField = ({ label, error, ...input }: Labelled & ComponentProps<'input'>) => (
  <Field {...{ label, error }} minLength={input.minLength}>
    {(control) => <input className="hvi-input" {...control} {...input} />}
  </Field>
);

export const TextAreaField = ({ label, error, ...input }: Labelled & ComponentProps<'textarea'>) => (
  <Field {...{ label, error }} minLength={input.minLength}>
    {(control) => <textarea className="hvi-input" {...control} {...input} />}
  </Field>
);

export const PasswordField = ({ label, error, ...input }: Labelled & ComponentProps<typeof PasswordInput>) => (
  <Field {...{ label, error }} minLength={input.minLength}>
    {(control) => <PasswordInput {...control} {...input} />}
  </Field>
);
