import type { ReactNode } from 'react';
import { classNames } from '../widgets/classNames';
import type { IconComponent } from './icon';

interface EmptyStateAction {
  label: string;
  onClick(): void;
}

interface EmptyStateCardProps {
  icon: IconComponent;
  title: ReactNode;
  body?: ReactNode;
  /** How to fill the place; the first three are shown. */
  steps?: readonly string[];
  action?: EmptyStateAction;
  secondary?: EmptyStateAction;
  compact?: boolean;
}

/** Stands where something will be, and offers the way to start it. */
export function EmptyStateCard({ icon: Icon, title, body, steps, action, secondary, compact }: EmptyStateCardProps) {
  return (
    <div className={classNames('hvi-empty', compact && 'hvi-empty--compact')}>
      <span className="hvi-empty__icon" aria-hidden>
        <Icon size={compact ? 28 : 48} strokeWidth={1.25} />
      </span>
      <p className="hvi-empty__title">{title}</p>
      {body && <p className="hvi-empty__body">{body}</p>}
      {steps && (
        <ol className="hvi-empty__steps">
          {steps.slice(0, 3).map((step, index) => (
            <li key={step} className="hvi-empty__step">
              <span className="hvi-empty__num" aria-hidden>
                {index + 1}
              </span>
              {step}
            </li>
          ))}
        </ol>
      )}
      {(action || secondary) && (
        <div className="hvi-empty__actions">
          {action && (
            <button type="button" className="hvi-empty__btn hvi-empty__btn--primary" onClick={action.onClick}>
              {action.label}
            </button>
          )}
          {secondary && (
            <button type="button" className="hvi-empty__btn" onClick={secondary.onClick}>
              {secondary.label}
            </button>
          )}
        </div>
      )}
    </div>
  );
}
