/*
 * Steps a hanging indent up or down, or switches it to automatic. It holds no state: each button
 * works out the next value from the one passed in and reports it through onChange.
 */
import { IndentDecrease, IndentIncrease } from 'lucide-react';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { IconTool, Tool } from '../controls';

/**
 * From 7.5 one step up gives 8, where the increase button switches off.
 */
const HANG_INDENT_STEP = 0.5;
const HANG_INDENT_MAX = 8;

interface StepperProps {
  /** Null when they differ. */
  value: number | 'auto' | null;
  disabled: boolean;
  testIdPrefix: string;
  onChange(value: number | 'auto'): void;
}

export function HangIndentStepper({ value, disabled, testIdPrefix, onChange }: StepperProps) {
  const { hang } = useTexts(studioTexts);
  const isAuto = value === 'auto';
  // Automatic and mixed values both count as 0 for stepping. From automatic, less gives a fixed 0
  // and more gives 0.5. From a mixed value less is disabled, and more sets 0.5. The display still
  // tells the two apart, with a dash for mixed.
  const number = isAuto ? 0 : (value ?? 0);
  return (
    <div className="hv-line" role="group" aria-label={hang.name} title={disabled ? hang.disabled : hang.name}>
      <IconTool
        icon={IndentDecrease}
        label={hang.less}
        data-testid={`${testIdPrefix}-hang-down`}
        disabled={disabled || (!isAuto && !number)}
        onClick={() => onChange(Math.max(0, number - HANG_INDENT_STEP))}
      />
      <span className="hv-num" data-testid={`${testIdPrefix}-hang-value`}>
        {isAuto ? hang.auto : (value ?? '–')}
      </span>
      <IconTool
        icon={IndentIncrease}
        label={hang.more}
        data-testid={`${testIdPrefix}-hang-up`}
        disabled={disabled || number >= HANG_INDENT_MAX}
        onClick={() => onChange(number + HANG_INDENT_STEP)}
      />
      <Tool
        title={hang.autoTitle}
        aria-pressed={isAuto}
        data-testid={`${testIdPrefix}-hang-auto`}
        disabled={disabled}
        onClick={() => onChange(isAuto ? 0 : 'auto')}
      >
        {hang.auto}
      </Tool>
    </div>
  );
}
