import './screenKit.css';
import { screenKitText } from './screenKitText';

interface Crumb {
  label: string;
  onClick?(): void;
  /** It is the heading of the screen, too. */
  isTitle?: boolean;
  description?: string;
}

interface BreadcrumbsProps {
  /** From the start to the current page. */
  items: readonly Crumb[];
  ariaLabel?: string;
}

/** Shows where the user is. */
export function Breadcrumbs({ items, ariaLabel = screenKitText('where') }: BreadcrumbsProps) {
  return (
    <nav aria-label={ariaLabel}>
      <ol className="hvi-crumb">
        {items.map(({ label, onClick, isTitle, description }, index) => (
          <li key={index} className="hvi-crumb__item">
            {index > 0 && <span aria-hidden>›</span>}
            {isTitle ? (
              <h1 title={description}>{label}</h1>
            ) : index === items.length - 1 ? (
              <span className="hvi-crumb__current" aria-current="page">
                {label}
              </span>
            ) : onClick ? (
              <button type="button" className="hvi-crumb__link" onClick={onClick}>
                {label}
              </button>
            ) : (
              <span className="hvi-crumb__text">{label}</span>
            )}
          </li>
        ))}
      </ol>
    </nav>
  );
}
