import { type ComponentProps, type ReactNode, useId, useState } from 'react';
import { scheduleDialogTexts } from '../../../i18n';
import { useTexts, useUnsavedInput } from '../../../platform';
import { LAST_DAY } from '../../../platform/days';
import { Button, Dialog } from '../../../platform/ui';

/** A dialog's fields, its error line, and whether it is saving. */
export function useDialogForm<Form extends object>(initial: Form, onClose: () => void) {
  const [first] = useState(initial);
  const [form, setForm] = useState(first);
  const [error, setError] = useState('');
  const [isSaving, setSaving] = useState(false);
  function change(fields: Partial<Form>) {
    setForm((old) => ({ ...old, ...fields }));
    setError('');
  }
  return {
    form,
    change,
    error,
    setError,
    isSaving,
    onClose,
    isChanged: Object.entries(form).some(([name, value]) => value !== first[name as keyof Form]),
    /** The props of the text field for one of them. */
    field: (name: keyof Form) => ({
      value: String(form[name]),
      onText: (text: string) => change({ [name]: text } as Partial<Form>),
    }),
    /** The action gives true when the dialog is done, a text when it failed, and false when that was told already. */
    async run(action: () => Promise<boolean | string>) {
      if (isSaving) return;
      setSaving(true);
      const outcome = await action();
      setSaving(false);
      if (outcome === true) onClose();
      else setError(outcome || '');
    },
  };
}

interface FormDialogProps {
  title: string;
  guide: string;
  state: { error: string; isSaving: boolean; isChanged: boolean; onClose(): void };
  /** Buttons at the start of the foot. */
  extra?: ReactNode;
  onSubmit(): void;
  children: ReactNode;
}

export function FormDialog({ title, guide, state, extra, onSubmit, children }: FormDialogProps) {
  const t = useTexts(scheduleDialogTexts);
  const id = useId();
  const { error, isSaving, isChanged, onClose } = state;
  const mayDiscardInput = useUnsavedInput(isChanged);
  const close = async () => !isSaving && (await mayDiscardInput()) && onClose();
  return (
    <Dialog
      title={title}
      onClose={close}
      actions={
        <>
          {extra}
          <Button className="hv-end" variant="secondary" disabled={isSaving} onClick={close}>
            {t.cancel}
          </Button>
          <Button type="submit" form={id} disabled={isSaving}>
            {isSaving ? t.saving : t.save}
          </Button>
        </>
      }
    >
      <form
        id={id}
        className="hv-plan-form"
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          onSubmit();
        }}
        // The Enter that ends a Korean syllable isn't meant for the form.
        onKeyDown={(event) => event.key === 'Enter' && event.nativeEvent.isComposing && event.preventDefault()}
      >
        <p className="hvi-hint">{guide}</p>
        {children}
        {error && (
          <p key={error} ref={showAtOnce} className="hvi-note hvi-note--bad" role="alert">
            {error}
          </p>
        )}
      </form>
    </Dialog>
  );
}

export const showAtOnce = (element: HTMLElement | null): void => void element?.scrollIntoView({ block: 'nearest' });

export interface TextFieldProps extends ComponentProps<'input'> {
  label: string;
  onText(text: string): void;
}

export const DialogTextField = ({ label, onText, ...input }: TextFieldProps) => (
  <label className="hvi-field">
    <span className="hvi-label">{label}</span>
    <input
      className="hvi-input"
      autoComplete="off"
      max={input.type === 'date' ? LAST_DAY : undefined}
      onChange={(event) => onText(event.target.value)}
      {...input}
    />
  </label>
);
