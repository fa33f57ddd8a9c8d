import './screenKit.css';
import { type ComponentProps, type ReactNode, useId } from 'react';
import type { HelpKey } from '../help/controlHelpTexts';
import { classNames } from '../widgets/classNames';
import type { IconComponent } from './icon';

/** Columns of the twelve that a tile takes. */
type Span = 3 | 4 | 5 | 6 | 7 | 12;

interface HubTileGroupProps {
  label: string;
  className?: string;
  children: ReactNode;
}

/** The grid of tiles at the head of a screen with several tools. */
export function HubTileGroup({ label, className, children }: HubTileGroupProps) {
  return (
    <div role="group" aria-label={label} className={classNames('hv-grid', className)}>
      {children}
    </div>
  );
}

interface HubNavTileProps extends Pick<ComponentProps<'button'>, 'onClick' | 'onPointerDown' | 'onTouchStart'> {
  icon: IconComponent;
  title: string;
  description?: string;
  chip?: ReactNode;
  span?: Span;
  /** Key of the help that a long press shows. */
  dataHelp?: HelpKey;
  dataNav?: string;
}

/** Opens one of the screen's tools. */
export function HubNavTile({
  icon: Icon,
  title,
  description,
  chip,
  span = 3,
  dataHelp,
  dataNav,
  ...handlers
}: HubNavTileProps) {
  return (
    <button type="button" className={`hvi-tile hv-span-${span}`} data-help={dataHelp} data-nav={dataNav} {...handlers}>
      <span className="hvi-tile__icon" aria-hidden>
        <Icon size={18} strokeWidth={1.75} />
      </span>
      <span className="hvi-tile__text">
        <span className="hvi-tile__title">{title}</span>
        {description && <span className="hvi-tile__hint">{description}</span>}
      </span>
      {chip && <span className="hvi-tile__aside">{chip}</span>}
    </button>
  );
}

interface HubMetricTileProps {
  icon?: IconComponent;
  title: string;
  value: ReactNode;
  sub?: string;
  span?: Span;
  ariaLabel?: string;
  onClick?(): void;
}

/** One figure with its name; a button when there is more to see. @public */
export function HubMetricTile({ icon: Icon, title, value, sub, span = 3, ariaLabel, onClick }: HubMetricTileProps) {
  const className = `hv-card hv-stat hv-span-${span}`;
  const content = (
    <>
      <span className="hv-stat__label">
        {Icon && <Icon size={18} strokeWidth={1.75} />}
        {title}
      </span>
      {sub && <span className="hv-stat__sub">{sub}</span>}
      <span className="hv-stat__value">{value}</span>
    </>
  );
  return onClick ? (
    <button type="button" className={className} aria-label={ariaLabel} onClick={onClick}>
      {content}
    </button>
  ) : (
    <section className={className} aria-label={ariaLabel}>
      {content}
    </section>
  );
}

interface HubSectionTileProps {
  icon?: IconComponent;
  title?: string;
  span?: Span;
  className?: string;
  children: ReactNode;
}

export function HubSectionTile({ icon: Icon, title, span = 12, className, children }: HubSectionTileProps) {
  const titleId = useId();
  return (
    <section className={classNames(`hv-card hv-span-${span}`, className)} aria-labelledby={title ? titleId : undefined}>
      {title && (
        <div className="hv-head">
          <h2 className="hv-head__title hv-head__title--icon" id={titleId}>
            {Icon && <Icon size={18} strokeWidth={1.75} />}
            {title}
          </h2>
        </div>
      )}
      {children}
    </section>
  );
}
