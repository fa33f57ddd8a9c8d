import type { ReactNode } from 'react';
import { classNames, isModernUi } from '../../platform';
import { ScreenGuidePanel } from './ScreenGuidePanel';
import type { GuideScreen } from './screenGuides';

interface ScreenHeadProps {
  title: string;
  description?: string;
  actions?: ReactNode;
  /** The screen whose guide follows. */
  screenId?: GuideScreen;
}

/** The head of a screen. The classic chrome has none. */
export function ScreenHead({ title, description, actions, screenId }: ScreenHeadProps) {
  if (!isModernUi()) return null;
  return (
    <>
      <header className={classNames('hv-screen-head', actions ? 'hv-screen-head--actions' : '')}>
        <p className="hv-kicker">{title}</p>
        {description && <p className="hv-muted">{description}</p>}
        {actions && <div className="hv-screen-head__actions">{actions}</div>}
      </header>
      {screenId && <ScreenGuidePanel screenId={screenId} />}
    </>
  );
}
