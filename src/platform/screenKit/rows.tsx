import { ChevronDown } from 'lucide-react';
import { type CSSProperties, type ReactNode, useState } from 'react';

interface OptionProps {
  name: ReactNode;
  hint?: ReactNode;
  /** How it stands, in words; of a closed fold, the sum of its values. */
  state?: ReactNode;
  children?: ReactNode;
}

const OptionText = ({ name, hint, state }: OptionProps) => (
  <>
    <span className="hv-option__text">
      <b>{name}</b>
      {hint && <small>{hint}</small>}
    </span>
    {state && <span className="hv-line hv-option__state">{state}</span>}
  </>
);

/** A row of a long form: name and hint, then the control. */
export const OptionRow = ({ children, ...text }: OptionProps) => (
  <div className="hv-option">
    <OptionText {...text} />
    {children}
  </div>
);

interface OptionFoldProps extends OptionProps {
  /** Whether it starts open; with `onToggle`, whether it is. */
  open?: boolean;
  onToggle?(open: boolean): void;
  id?: string;
}

/** A row of a long form for what is set once; what it holds exists only while it is open. */
export function OptionFold({ children, open = false, onToggle, id, ...text }: OptionFoldProps) {
  const [own, setOwn] = useState(open);
  const isOpen = onToggle ? open : own;
  const toggle = onToggle ?? setOwn;
  return (
    <details
      id={id}
      className="hv-option-fold"
      open={isOpen}
      // A fold inside this one tells it too.
      onToggle={(event) => event.target === event.currentTarget && toggle(event.currentTarget.open)}
    >
      <summary className="hv-option">
        <OptionText {...text} />
        <ChevronDown size={16} aria-hidden />
      </summary>
      {isOpen && children}
    </details>
  );
}

interface StatusRowProps extends Omit<OptionProps, 'state'> {
  icon: ReactNode;
  tone?: 'ok' | 'warn' | 'bad';
}

/** Heads a form with how things stand, and the buttons that change it. */
export const StatusRow = ({ icon, tone = 'ok', children, ...text }: StatusRowProps) => (
  <div className={`hv-line hv-status hv-status--${tone}`}>
    {icon}
    <OptionText {...text} />
    {children}
  </div>
);

interface ListRowProps {
  title: ReactNode;
  /** The second line; a passage goes into a `cite`. */
  sub?: ReactNode;
  onOpen(): void;
  selection?: { label: string; selected: boolean; onChange(selected: boolean): void };
  /** Before the title: an icon, or a `time` with the day in a `b`. */
  lead?: ReactNode;
  /** Short columns, which narrow windows leave out. */
  details?: readonly ReactNode[];
  state?: ReactNode;
  /** Small buttons, seen on hover, focus or selection; phones leave them out. */
  actions?: ReactNode;
  /** For a windowed list. A row is 4 rem high, 3.25 rem on phones. */
  style?: CSSProperties;
}

/** A two-line row of a list. */
export const ListRow = ({ title, sub, onOpen, selection, lead, details, state, actions, style }: ListRowProps) => (
  <li className="hv-entry" style={style}>
    {selection && (
      <input
        type="checkbox"
        aria-label={selection.label}
        checked={selection.selected}
        onChange={(event) => selection.onChange(event.target.checked)}
      />
    )}
    {lead}
    <span className="hv-entry__columns">
      <button type="button" className="hv-entry__open" onClick={onOpen}>
        <span className="hvi-row__title">{title}</span>
        {sub && <span className="hvi-row__sub">{sub}</span>}
      </button>
      {details?.map((detail, index) => (
        <span key={index} className="hv-entry__more">
          {detail}
        </span>
      ))}
    </span>
    {state && <span className="hv-entry__state">{state}</span>}
    {actions && <span className="hv-line">{actions}</span>}
  </li>
);
