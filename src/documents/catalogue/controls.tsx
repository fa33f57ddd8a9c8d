import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type ComponentProps, useEffect, useRef } from 'react';
import { pdfPreviewTexts } from '../../i18n';
import { useTexts, type Words, wordsNow } from '../../platform';
import { Button, IconButton } from '../../platform/ui';

/** Of the three steps in the head: a method is chosen, it has its files, they are imported. */
export interface StepsProps {
  onStepsDone(count: number): void;
}

export function useStepsDone(hasFiles: boolean, isImported: boolean, { onStepsDone }: StepsProps): void {
  const count = isImported ? 3 : hasFiles ? 2 : 1;
  useEffect(() => {
    onStepsDone(count);
    return () => onStepsDone(1);
  }, [count, onStepsDone]);
}

export const Outcome = ({ error, message }: { error?: Words; message?: Words }) => (
  <>
    {error && (
      <p className="hvi-note hvi-note--bad" role="alert">
        {wordsNow(error)}
      </p>
    )}
    {message && (
      <p className="hvi-note" role="status">
        {wordsNow(message)}
      </p>
    )}
  </>
);

interface CheckBoxProps {
  label: string;
  checked: boolean;
  onChange(checked: boolean): void;
}

export const CheckBox = ({ label, checked, onChange }: CheckBoxProps) => (
  <label className="hvi-check">
    <input type="checkbox" checked={checked} onChange={({ target }) => onChange(target.checked)} />
    {label}
  </label>
);

interface TextFieldProps {
  label: string;
  value: string;
  placeholder?: string;
  problem?: string;
  type?: 'number';
  /** Makes it a text area. */
  rows?: number;
  onChange(value: string): void;
  onBlur?(): void;
}

export function LabelledText({ label, problem, onChange, ...rest }: TextFieldProps) {
  const Field = rest.rows ? 'textarea' : 'input';
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: Field is the control
    <label className="hvi-field">
      <span className="hvi-label">{label}</span>
      <Field
        className="hvi-input"
        spellCheck={false}
        aria-invalid={Boolean(problem)}
        onChange={({ target }) => onChange(target.value)}
        {...rest}
      />
      {problem && (
        <span className="hvi-error" role="alert">
          {problem}
        </span>
      )}
    </label>
  );
}

export function PageTurner({ page, count, onTurn }: { page: number; count: number; onTurn(page: number): void }) {
  const t = useTexts(pdfPreviewTexts);
  return (
    <span className="hv-line">
      <IconButton icon={ChevronLeft} name={t.previous} disabled={page <= 1} onClick={() => onTurn(page - 1)} />
      <span className="hv-num">{`${page} / ${count}`}</span>
      <IconButton icon={ChevronRight} name={t.next} disabled={page >= count} onClick={() => onTurn(page + 1)} />
    </span>
  );
}

interface FileButtonProps extends ComponentProps<typeof Button> {
  accept: string;
  onFile(file: File): unknown;
}

export function FileButton({ accept, onFile, ...button }: FileButtonProps) {
  const input = useRef<HTMLInputElement>(null);
  return (
    <>
      <Button {...button} onClick={() => input.current?.click()} />
      <input
        ref={input}
        type="file"
        hidden
        accept={accept}
        onChange={({ target }) => {
          const file = target.files?.[0];
          target.value = '';
          if (file) onFile(file);
        }}
      />
    </>
  );
}
