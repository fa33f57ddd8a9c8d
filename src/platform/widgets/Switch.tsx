import type { ComponentProps, ReactNode } from 'react';
import type { HelpKey } from '../help/controlHelpTexts';
import { classNames } from './classNames';

export interface SwitchOption<Value> {
  value: Value;
  label: string;
  icon?: ReactNode;
  tooltip?: string;
  /** Key of the help that a long press shows. */
  helpId?: HelpKey;
  disabled?: boolean;
}

interface SwitchProps<Value> {
  label: string;
  value: Value | null;
  options: readonly SwitchOption<Value>[];
  /** Also for a press on the one that is chosen. */
  onChange(value: NoInfer<Value>): void;
  /** The labels become tooltips. */
  iconsOnly?: boolean;
  className?: string;
}

/** Two to four choices side by side. */
export function Switch<const Value>({ options, iconsOnly, ...group }: SwitchProps<Value>) {
  return (
    <div className={classNames('hv-switch', group.className)} role="group" aria-label={group.label}>
      {options.map(({ value, label, icon, tooltip, helpId, disabled }) => (
        <button
          key={label}
          type="button"
          aria-pressed={value === group.value}
          aria-label={iconsOnly ? label : undefined}
          data-tooltip={tooltip ?? (iconsOnly ? label : undefined)}
          data-help={helpId}
          disabled={disabled}
          onClick={() => group.onChange(value)}
        >
          {icon}
          {!iconsOnly && label}
        </button>
      ))}
    </div>
  );
}

interface ToggleProps extends Omit<ComponentProps<'button'>, 'onChange'> {
  label: string;
  on: boolean;
  onChange(on: boolean): void;
}

/** On or off, at once. */
export const Toggle = ({ label, on, onChange, ...rest }: ToggleProps) => (
  <button
    type="button"
    className="hv-toggle"
    aria-label={label}
    aria-pressed={on}
    onClick={() => onChange(!on)}
    {...rest}
  />
);
