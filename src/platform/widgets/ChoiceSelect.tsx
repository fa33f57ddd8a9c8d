import { Check, ChevronDown, ListChecks, X } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import { ModalFrame } from '../dialogs/Dialog';
import { getCommonTexts } from '../language/useI18n';
import { Button } from './Button';
import { classNames } from './classNames';
import { moveWithArrows } from './listKeys';

export interface Choice {
  value: string;
  label: string;
}

interface ChoiceSelectProps {
  value: string;
  onChange(value: string): void;
  options: readonly Choice[];
  label: string;
  placeholder?: string;
  disabled?: boolean;
  className?: string;
  tooltip?: string;
  /** A narrower sheet, for short labels. */
  compactSheet?: boolean;
  /** Without a box, for bars and filters. */
  unboxed?: boolean;
  /** A quiet word before the value. */
  caption?: string;
}

/** A value without a box that opens a chooser of its own. */
export const PickButton = ({ className, children, ...rest }: ComponentProps<'button'>) => (
  <button type="button" className={classNames('hv-pick', className)} aria-haspopup="dialog" {...rest}>
    {children}
    <ChevronDown size={14} aria-hidden />
  </button>
);

/** A select for fingers: its choices open as a sheet. */
export function ChoiceSelect({ compactSheet, className, tooltip, disabled, ...choice }: ChoiceSelectProps) {
  const { value, options, label, placeholder, onChange, unboxed, caption } = choice;
  const [open, setOpen] = useState(false);
  const shown = options.find((option) => option.value === value)?.label ?? (placeholder || label);
  return (
    <>
      <button
        type="button"
        className={classNames(unboxed ? 'hv-pick' : 'app-choice-select', className)}
        aria-haspopup="dialog"
        aria-expanded={open}
        aria-label={shown.startsWith(label) ? shown : `${label}: ${shown}`}
        data-tooltip={tooltip}
        disabled={disabled}
        onClick={() => setOpen(true)}
      >
        {caption && <span className="hv-cap">{caption}</span>} {shown}
        <ChevronDown size={14} aria-hidden />
      </button>
      {open && (
        <ChoiceSheet
          {...{ value, options, label, compact: compactSheet }}
          onClose={() => setOpen(false)}
          onChoose={(chosen) => {
            setOpen(false);
            onChange(chosen);
          }}
        />
      )}
    </>
  );
}

interface ChoiceSheetProps extends Pick<ChoiceSelectProps, 'value' | 'options' | 'label'> {
  compact?: boolean;
  onChoose(value: string): void;
  onClose(): void;
}

function ChoiceSheet({ value, options, label, compact, onChoose, onClose }: ChoiceSheetProps) {
  return (
    <ModalFrame
      onClose={onClose}
      layerClassName="app-choice-sheet-shell"
      className={classNames('app-choice-sheet', compact && 'app-choice-sheet--compact')}
      aria-label={label}
    >
      <div className="hvi-dialog__head">
        <ListChecks size={18} aria-hidden />
        <h2 className="hvi-dialog__title">{label}</h2>
        <Button variant="ghost" size="sm" icon aria-label={getCommonTexts().close} onClick={onClose}>
          <X size={18} aria-hidden />
        </Button>
      </div>
      <div className="app-choice-sheet__list" role="listbox" aria-label={label} onKeyDown={moveWithArrows}>
        {options.map((option, index) => {
          const active = option.value === value;
          const start = active || (index === 0 && !options.some((other) => other.value === value));
          return (
            <button
              key={option.value || '__empty__'}
              type="button"
              role="option"
              aria-selected={active}
              tabIndex={start ? 0 : -1}
              data-autofocus={start || undefined}
              className={classNames('app-choice-sheet-option', active && 'is-active')}
              onClick={() => onChoose(option.value)}
            >
              {option.label}
              {active && <Check size={16} aria-hidden />}
            </button>
          );
        })}
      </div>
    </ModalFrame>
  );
}
