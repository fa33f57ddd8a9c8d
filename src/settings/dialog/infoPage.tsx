import { ChevronLeft, ChevronRight, type LucideIcon, X } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { Button } from '../../platform/ui';

interface HeadProps {
  titleId: string;
  title: string;
  subtitle?: string;
  closeLabel: string;
  onClose(): void;
  backLabel: string;
  /** Phones only. */
  onBack?(): void;
  /** It heads a page, not a window over one. */
  isPage?: boolean;
}

export const SettingsInfoHeader = ({ titleId, title, subtitle, isPage, ...ways }: HeadProps) => {
  const Title = isPage ? 'h1' : 'h2';
  return (
    <div className="hvi-dialog__head">
      {ways.onBack && (
        <Button variant="ghost" icon aria-label={ways.backLabel} title={ways.backLabel} onClick={ways.onBack}>
          <ChevronLeft className="hvi-flip" size={18} aria-hidden />
        </Button>
      )}
      <Title className="hvi-dialog__title" id={titleId}>
        {title}
      </Title>
      {subtitle && <p className="hv-settings__subtitle">{subtitle}</p>}
      <Button variant="ghost" icon aria-label={ways.closeLabel} title={ways.closeLabel} onClick={ways.onClose}>
        <X size={18} aria-hidden />
      </Button>
    </div>
  );
};

export interface CategoryEntry<Id> {
  id: Id;
  label: string;
  icon: LucideIcon;
  hint?: string;
}

interface CategoriesProps<Id> {
  label: string;
  categories: readonly CategoryEntry<Id>[];
  onChange(id: Id): void;
}

/** Arrows move along the tabs, Enter chooses. */
function moveAlong(event: KeyboardEvent<HTMLElement>): void {
  const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
  if (!step) return;
  event.preventDefault();
  const tabs = [...event.currentTarget.querySelectorAll('button')];
  tabs.at((tabs.indexOf(document.activeElement as HTMLButtonElement) + step) % tabs.length)?.focus();
}

export function SettingsInfoNav<Id extends string>({
  label,
  categories,
  active,
  onChange,
}: CategoriesProps<Id> & { active: Id }) {
  return (
    <div className="hvi-seg" role="tablist" aria-label={label} onKeyDown={moveAlong}>
      {categories.map(({ id, label: name }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === active}
          tabIndex={id === active ? 0 : -1}
          onClick={() => onChange(id)}
        >
          {name}
        </button>
      ))}
    </div>
  );
}

/** The list that phones begin with. */
export const SettingsPhoneHub = <Id extends string>({ label, categories, onChange }: CategoriesProps<Id>) => (
  <>
    <p className="hvi-hint">{label}</p>
    {categories.map(({ id, label: name, icon: Icon, hint }) => (
      <button
        key={id}
        type="button"
        className="hv-option"
        data-help={`menu.settings-${id}`}
        onClick={() => onChange(id)}
      >
        <Icon size={18} aria-hidden />
        <span className="hv-option__text">
          <b>{name}</b>
          {hint && <small>{hint}</small>}
        </span>
        <ChevronRight className="hvi-flip" size={16} aria-hidden />
      </button>
    ))}
  </>
);
