import { type ChangeEvent, type SyntheticEvent, useState } from 'react';
import { classNames } from '../../platform';
import { useOpenSermon } from '../open/useOpenSermon';

interface OutlineFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
  /** One line without it. */
  rows?: number;
  placeholder?: string;
  isLabelHidden?: boolean;
  /** Where a word begins that only keeps the place: what is typed replaces it. */
  placeholderStart?: number;
}

/**
 * Shows what was typed while it has the focus: the stored value may be trimmed or formatted. Where the manuscript says
 * something else meanwhile, that is shown.
 */
export function OutlineField({ label, value, onChange, rows, placeholder, ...props }: OutlineFieldProps) {
  const { isLabelHidden, placeholderStart } = props;
  const reading = useOpenSermon((open) => open.reading);
  const [typed, setTyped] = useState<{ text: string; reading?: number } | null>(null);
  // A field of one line would run those of an older outline into one word.
  const [lines] = useState(() => value.split('\n').length);
  const height = rows || (lines > 1 && lines);
  const selectPlaceholder = ({ currentTarget }: SyntheticEvent<HTMLInputElement | HTMLTextAreaElement>) => {
    if (placeholderStart) currentTarget.setSelectionRange(placeholderStart, value.length);
  };
  const field = {
    className: 'hvi-input',
    value: typed?.reading === reading && typed ? typed.text : value,
    placeholder,
    onChange({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
      setTyped({ text: target.value, reading });
      onChange(target.value);
    },
    onBlur: () => setTyped(null),
    onFocus: selectPlaceholder,
    // The press itself puts the caret elsewhere after the focus has come.
    onClick: selectPlaceholder,
  };
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: it holds one of the two.
    <label className="hvi-field">
      <span className={classNames('hvi-label', isLabelHidden && 'hvi-sr')}>{label}</span>
      {height ? <textarea rows={height} {...field} /> : <input {...field} />}
    </label>
  );
}
