import type { ReactNode } from 'react';
import { screenHeadTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { ScreenGuidePanel, type ScreenGuidePanelProps } from './ScreenGuidePanel';
import type { GuideScreen } from './screenGuides';

interface ScreenHeadProps extends Omit<ScreenGuidePanelProps, 'topAction'> {
  /** Folds and help at the end of the first row. The classic chrome has none. */
  actions?: ReactNode;
  /** The second row: tabs or steps. */
  children?: ReactNode;
}

/**
 * The head of a screen, in two rows: where the user is and what comes next, then tabs, steps or figures. Title and
 * description are those of `screenHeadTexts` unless given. The classic chrome keeps only `tools` and `children`.
 */
export function ScreenHead({ actions, children, ...own }: ScreenHeadProps) {
  const heads: Partial<Record<GuideScreen, { title: string; description: string }>> = useTexts(screenHeadTexts);
  return (
    <>
      <ScreenGuidePanel {...(own.screenId && heads[own.screenId])} {...own} topAction={actions} />
      {children}
    </>
  );
}
