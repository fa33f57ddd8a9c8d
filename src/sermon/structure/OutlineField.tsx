import { type ChangeEvent, useState } from 'react';
import { classNames } from '../../platform';

interface OutlineFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
  /** One line without it. */
  rows?: number;
  placeholder?: string;
  isLabelHidden?: boolean;
}

/** Shows what was typed while it has the focus: the stored value may be trimmed or formatted. */
export function OutlineField({ label, value, onChange, rows, placeholder, isLabelHidden }: OutlineFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  // A field of one line would run those of an older outline into one word.
  const [lines] = useState(() => value.split('\n').length);
  const height = rows || (lines > 1 && lines);
  const field = {
    className: 'hvi-input',
    value: typed ?? value,
    placeholder,
    onChange({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
      setTyped(target.value);
      onChange(target.value);
    },
    onBlur: () => setTyped(null),
  };
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: it holds one of the two.
    <label className="hvi-field">
      <span className={classNames('hvi-label', isLabelHidden && 'hvi-sr')}>{label}</span>
      {height ? <textarea rows={height} {...field} /> : <input {...field} />}
    </label>
  );
}
