import './screenKit.css';
import { type AppLocale, getAppLocale } from '../language/appLocale';
import { Button } from '../widgets/Button';
import { classNames } from '../widgets/classNames';
import { screenKitText } from './screenKitText';
import { type StepState, stepProgressText } from './steps';

export interface Step {
  /** Unique in its list. */
  id: string;
  title: string;
  hint?: string;
  state: StepState;
}

interface StepListProps {
  steps: readonly Step[];
  /** An empty one draws no line; without one it says "Next step". */
  title?: string;
  layout?: 'row' | 'column';
  ariaLabel?: string;
  /** "boxes" is the wide form with a line from step to step. */
  variant?: 'dots' | 'boxes';
  locale?: AppLocale;
  /** A button on the current step. */
  action?: { label: string; onClick(): void };
}

const STATE_GLYPHS: Partial<Record<StepState, string>> = { done: '✓', warn: '!' };

export function StepList({
  steps,
  locale = getAppLocale(),
  title = screenKitText('next', locale),
  layout = 'row',
  ariaLabel = title,
  variant = 'dots',
  action,
}: StepListProps) {
  if (!steps.length) return null;
  return (
    <div className="hvi-steps">
      {title && <p className="hvi-steps__title">{title}</p>}
      <p className="hvi-sr">
        {stepProgressText(
          steps.map((step) => step.state),
          locale,
        )}
      </p>
      <ol
        className={`hvi-steps__list hvi-steps__list--${variant === 'boxes' ? 'boxes' : layout}`}
        aria-label={ariaLabel}
      >
        {steps.map(({ id, title: name, hint, state }, index) => (
          <li
            key={id}
            className={classNames('hvi-steps__item', `hvi-steps__item--${state}`)}
            aria-current={state === 'current' ? 'step' : undefined}
          >
            <span className={`hvi-steps__dot hvi-steps__dot--${state}`} aria-hidden>
              {STATE_GLYPHS[state] ?? index + 1}
            </span>
            <div className="hvi-steps__body">
              <span className="hvi-steps__item-title">{name}</span>
              {hint && <span className="hvi-steps__hint">{hint}</span>}
              {state === 'current' && action && (
                <Button variant="secondary" size="sm" className="hvi-steps__action" onClick={action.onClick}>
                  {action.label}
                </Button>
              )}
            </div>
          </li>
        ))}
      </ol>
    </div>
  );
}
