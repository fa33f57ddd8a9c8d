import type { ReactNode } from 'react';
import { screenHeadTexts } from '../../i18n';
import { classNames, isModernUi, useTexts } from '../../platform';
import { ScreenGuidePanel } from './ScreenGuidePanel';
import type { GuideScreen } from './screenGuides';

interface ScreenHeadProps {
  /** Without one, title and description are those of `screenHeadTexts`. */
  title?: string;
  description?: string;
  actions?: ReactNode;
  /** The screen whose guide follows. */
  screenId?: GuideScreen;
}

/** The head of a screen. The classic chrome has none. */
export function ScreenHead({ actions, screenId, ...own }: ScreenHeadProps) {
  const heads: Partial<Record<GuideScreen, typeof own>> = useTexts(screenHeadTexts);
  const { title, description } = { ...(screenId && heads[screenId]), ...own };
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
