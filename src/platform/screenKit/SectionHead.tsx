import type { ReactNode } from 'react';
import type { IconComponent } from './icon';

interface SectionHeadProps {
  /** Of the heading, so that a region or a guide can point at it. */
  id?: string;
  title: string;
  guide?: string;
  icon?: IconComponent;
  level?: 2 | 3;
  actions?: ReactNode;
}

/** Names a section, says what it is for, and ends with its controls. */
export function SectionHead({ id, title, guide, icon: Icon, level, actions }: SectionHeadProps) {
  const Heading = level === 3 ? 'h3' : 'h2';
  return (
    <div className="hv-head">
      {Icon && <Icon size={16} aria-hidden />}
      <Heading id={id} className="hv-head__title">
        {title}
      </Heading>
      {guide && (
        <p className="hv-head__guide" title={guide}>
          {guide}
        </p>
      )}
      {actions && <div className="hv-head__actions">{actions}</div>}
    </div>
  );
}
