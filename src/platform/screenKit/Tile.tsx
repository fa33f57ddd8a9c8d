import type { ReactNode } from 'react';
import type { HelpKey } from '../help/controlHelpTexts';
import { classNames } from '../widgets/classNames';
import { Badge, type BadgeProps } from './Badge';
import type { IconComponent } from './icon';
import { screenKitText } from './screenKitText';

const ICON_SIZES = { sm: 16, md: 20, lg: 24 };

interface TileProps {
  icon: IconComponent;
  title: string;
  hint?: string;
  badge?: Pick<BadgeProps, 'text' | 'tone'>;
  recommended?: boolean;
  recommendedLabel?: string;
  size?: keyof typeof ICON_SIZES;
  layout?: 'row' | 'stacked';
  onClick?(): void;
  disabled?: boolean;
  ariaLabel?: string;
  /** Key of the help that a long press shows. */
  dataHelp?: HelpKey;
  className?: string;
  /** Further content of a tile that isn't a button. */
  children?: ReactNode;
}

/** Something the user can do here, or a short summary. */
export function Tile({
  icon: Icon,
  title,
  hint,
  badge,
  recommended = false,
  recommendedLabel = screenKitText('recommended'),
  size = 'md',
  layout = 'row',
  onClick,
  disabled = false,
  ariaLabel,
  dataHelp,
  className,
  children,
}: TileProps) {
  const classes = classNames(
    `hvi-tile hvi-tile--${size}`,
    layout === 'stacked' && 'hvi-tile--stacked',
    recommended && 'hvi-tile--rec',
    className,
  );
  const Title = onClick ? 'span' : 'h3';
  const content = (
    <>
      <span className="hvi-tile__icon" aria-hidden>
        <Icon size={ICON_SIZES[size]} strokeWidth={1.75} />
      </span>
      <span className="hvi-tile__text">
        <Title className="hvi-tile__title">{title}</Title>
        {hint && <span className="hvi-tile__hint">{hint}</span>}
      </span>
      {(recommended || badge) && (
        <span className="hvi-tile__aside">
          {recommended && <span className="hvi-rec-chip">{recommendedLabel}</span>}
          {badge && <Badge {...badge} />}
        </span>
      )}
    </>
  );
  if (!onClick) {
    return (
      <article className={classes} aria-label={ariaLabel} data-help={dataHelp}>
        {content}
        {children}
      </article>
    );
  }
  return (
    <button
      type="button"
      className={classes}
      aria-label={ariaLabel}
      data-help={dataHelp}
      disabled={disabled}
      onClick={onClick}
    >
      {content}
    </button>
  );
}

interface TileGridProps {
  label: string;
  kind?: 'tiles' | 'wide' | 'actions';
  className?: string;
  children: ReactNode;
}

export function TileGrid({ label, kind = 'tiles', className, children }: TileGridProps) {
  return (
    <div role="group" aria-label={label} className={classNames(`hvi-grid hvi-grid--${kind}`, className)}>
      {children}
    </div>
  );
}
