import type { ReactNode } from 'react';
import { screenHeadTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import { findScreen } from '../navigation/screenRegistry';
import { ScreenGuidePanel, type ScreenGuidePanelProps } from './ScreenGuidePanel';

interface ScreenHeadProps extends Omit<ScreenGuidePanelProps, 'topAction'> {
  /** Folds and help at the end of the first row. The classic chrome has none. */
  actions?: ReactNode;
  /** The second row: tabs or steps. */
  children?: ReactNode;
}

/**
 * The head of a screen, in two rows: where the user is and what comes next, then tabs, steps or figures. Title and
 * description are those of `screenHeadTexts`, else those of the menus, unless given. The classic chrome keeps only `tools` and `children`.
 */
export function ScreenHead({ actions, children, ...own }: ScreenHeadProps) {
  const { locale } = useI18n();
  const heads: Readonly<Record<string, { title: string; description: string }>> = useTexts(screenHeadTexts);
  const screen = findScreen(own.screenId ?? '');
  return (
    <>
      <ScreenGuidePanel
        description={screen?.description[locale]}
        {...(own.screenId && heads[own.screenId])}
        {...own}
        topAction={actions}
      />
      {children}
    </>
  );
}
