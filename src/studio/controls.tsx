// The small controls that all panes of the studio are made of.
import type { LucideIcon } from 'lucide-react';
import { type ComponentProps, type KeyboardEvent, type ReactNode, useId } from 'react';
import { classNames } from '../platform';
import { Button, type ButtonProps } from '../platform/ui';

/**
 * Button's own `icon` is taken out of the type, since Tool draws the Lucide component itself and
 * doesn't hand it on.
 */
interface ToolProps extends Omit<ButtonProps, 'icon'> {
  icon?: LucideIcon;
}

/**
 * The spread comes after `variant` and `size`, so these two are only defaults: a caller that asks
 * for `secondary` gets it. The icon is hidden from screen readers, so a tool without text needs a
 * label, as IconTool gives it.
 */
export const Tool = ({ icon: Icon, children, ...button }: ToolProps) => (
  <Button variant="ghost" size="sm" {...button}>
    {Icon && <Icon size={16} aria-hidden />}
    {children}
  </Button>
);

/** Its label is its tooltip, or stands beside the icon where there is room for a caption. */
export const IconTool = ({
  label,
  captioned,
  className,
  ...tool
}: ToolProps & { label: string; captioned?: boolean }) => (
  <Tool aria-label={label} title={label} className={classNames(!captioned && 'btn-icon', className)} {...tool}>
    {captioned && label}
  </Tool>
);

/**
 * The third entry is the font that Select draws this choice in; Tabs passes over it.
 */
export type Option<Value> = readonly [value: Value, label: string, fontFamily?: string];

/** The choices of a table of texts. */
export const optionsOf = <Value extends string>(labels: Readonly<Record<Value, string>>) =>
  Object.entries(labels) as [Value, string][];

interface SelectProps<Value> extends Omit<ComponentProps<'select'>, 'value' | 'onChange'> {
  label: string;
  value: Value;
  options: readonly Option<Value>[];
  /**
   * NoInfer leaves it to `value` and `options` to settle what Value is, so a handler that expects
   * other values is an error, not a wider type.
   */
  onChange(value: NoInfer<Value>): void;
  /** In a bar: without a box, after this quiet word. */
  caption?: string;
  mark?: ReactNode;
}

/**
 * The chosen option is looked up by its index, not read from the element's value, which would be a
 * plain string and lose the type. This holds because the options are drawn one to one and in
 * order; a filter in the drawing alone would shift the choices.
 */
export function Select<Value extends string>({
  label,
  value,
  options,
  onChange,
  caption,
  mark,
  ...select
}: SelectProps<Value>) {
  // With a caption the full label moves to the tooltip, and it names the select for screen readers
  // in both forms.
  return (
    <label
      className={caption === undefined ? 'hv-pw-prop' : 'hv-pw-pick'}
      title={caption === undefined ? undefined : label}
    >
      <span className="hv-cap">
        {caption ?? label}
        {mark}
      </span>
      <select
        aria-label={label}
        value={value}
        onChange={({ target }) => onChange(options[target.selectedIndex]![0])}
        {...select}
      >
        {options.map(([each, text, fontFamily]) => (
          <option key={each} value={each} style={{ fontFamily }}>
            {text}
          </option>
        ))}
      </select>
    </label>
  );
}

interface TextFieldProps extends Pick<ComponentProps<'input'>, 'placeholder' | 'maxLength'> {
  label: string;
  value: string;
  /**
   * Given, and not 0, it makes the field a textarea of that many rows; else it's a single-line
   * input.
   */
  rows?: number;
  onChange(value: string): void;
}

export function PaneTextField({ label, onChange, ...field }: TextFieldProps) {
  const id = useId();
  // If `rows` came or went while the field stands, React would put a new element in its place, and
  // focus and caret would be lost.
  const Field = field.rows ? 'textarea' : 'input';
  return (
    <div className="hv-pw-prop">
      <label className="hv-cap" htmlFor={id}>
        {label}
      </label>
      <Field id={id} onChange={({ target }) => onChange(target.value)} {...field} />
    </div>
  );
}

/**
 * The tick follows `on` alone, so it doesn't move until the caller passes the new value.
 * Attributes with a hyphen, such as `data-testid`, pass the type check undeclared and land on the
 * input, not on the label.
 */
export const Checkbox = ({
  label,
  on,
  onChange,
  ...input
}: {
  label: string;
  on: boolean;
  onChange(on: boolean): void;
}) => (
  <label className="hvi-check">
    <input type="checkbox" checked={on} onChange={({ target }) => onChange(target.checked)} {...input} />
    {label}
  </label>
);

/** A name, and controls that have their own. */
export const PaneRow = ({ label, mark, children }: { label: string; mark?: ReactNode; children: ReactNode }) => (
  <div className="hv-pw-prop" role="group" aria-label={label}>
    <span className="hv-cap">
      {label}
      {mark}
    </span>
    <div className="hv-pw-wrap">{children}</div>
  </div>
);

export const ChangedDot = ({ on, label }: { on: boolean | undefined; label: string }) =>
  on ? (
    <span className="hv-pw-dot" role="img" aria-label={label} title={label}>
      ●
    </span>
  ) : null;

export const Hint = (props: ComponentProps<'p'>) => <p className="hv-pw-hint" {...props} />;

/**
 * An `alert` is read out at once, a `status` when the screen reader is next idle, so only the tone
 * `bad` interrupts.
 */
export const Note = ({ tone, ...note }: ComponentProps<'div'> & { tone?: 'warn' | 'bad' }) => (
  <div
    className={classNames('hvi-note', tone && `hvi-note--${tone}`)}
    role={tone === 'bad' ? 'alert' : 'status'}
    {...note}
  />
);

/** For a list of tabs or radio buttons: the arrows, Home and End choose, round and round. */
export function chooseWithArrows(event: KeyboardEvent<HTMLElement>): void {
  const choices = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="tab"], [role="radio"]')];
  const at = choices.findIndex((choice) => choice.matches('[aria-selected="true"], [aria-checked="true"]'));
  // With the last of three chosen, `at` is 2: next is 0, previous is 1. With the first chosen,
  // previous is -1, which `at()` reads as the last. With none chosen `at` is -1, and Math.max
  // keeps previous at -1 instead of -2.
  const [next, previous] = [(at + 1) % choices.length, Math.max(at, 0) - 1];
  // Outside a radiogroup this is false and spreads to nothing, so Up and Down keep their usual
  // work there.
  const vertical = event.currentTarget.matches('[role="radiogroup"]') && { ArrowDown: next, ArrowUp: previous };
  const to = { ArrowRight: next, ArrowLeft: previous, Home: 0, End: -1, ...vertical }[event.key];
  // Compared with undefined because 0 is a real target. Other keys, Tab among them, go on
  // untouched.
  if (to === undefined) return;
  event.preventDefault();
  // The click runs the choice's own handler, so keys and mouse choose the same way. Focus must be
  // moved as well, since a click from code doesn't do it.
  choices.at(to)?.click();
  choices.at(to)?.focus();
}

interface TabsProps<Value> {
  label: string;
  /** A tab's id is this and its value; the panel's is this and "panel". */
  idPrefix: string;
  value: Value;
  options: readonly Option<Value>[];
  onChange(value: NoInfer<Value>): void;
}

/**
 * Only the chosen tab can be reached with the Tab key, and the arrows lead to the others, so
 * `value` has to be one of the options. All tabs point to one panel, which the caller draws.
 */
export const Tabs = <Value extends string>({ label, idPrefix, value, options, onChange }: TabsProps<Value>) => (
  <div className="hvi-seg" role="tablist" aria-label={label} onKeyDown={chooseWithArrows}>
    {options.map(([each, text]) => (
      <button
        key={each}
        type="button"
        role="tab"
        id={idPrefix + each}
        aria-controls={`${idPrefix}panel`}
        aria-selected={each === value}
        tabIndex={each === value ? 0 : -1}
        onClick={() => onChange(each)}
      >
        {text}
      </button>
    ))}
  </div>
);
