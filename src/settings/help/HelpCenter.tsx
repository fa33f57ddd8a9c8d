/*
 * Shows the help screen as a row of tabs above one scrolling panel. Two states steer it: the
 * chosen tab, and the chosen menu of the manual. Pages that point into the manual call openManual,
 * which sets both, while the manual page changes only the menu. After a change of either, an
 * effect brings the panel back to its top.
 */
import './help.css';
import {
  BookOpenText,
  CircleQuestionMark,
  Coins,
  LifeBuoy,
  type LucideIcon,
  MessageCircleQuestionMark,
  Rocket,
} from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { helpUiTexts } from '../../i18n';
import { isModernUi, useTexts } from '../../platform';
import { WorkspaceModeTabs } from '../../platform/ui';
import { ScreenHead } from '../../shell/ui';
import type { HelpTabId, MenuId } from './content/shapes';
import { HelpContactTab } from './HelpContactTab';
import { HelpCostsPage } from './HelpCostsPage';
import { HelpFaqTab } from './HelpFaqTab';
import { HelpManualPage } from './HelpMenuGuide';
import { HelpStartPage } from './HelpStartPage';
import { HelpSystemPage } from './HelpSystemPage';
import { useHelpContent } from './useHelpContent';

/**
 * The Record type asks for an icon for every tab id, so a new id does not compile until it has one
 * here.
 */
const TAB_ICONS: Readonly<Record<HelpTabId, LucideIcon>> = {
  system: CircleQuestionMark,
  faq: MessageCircleQuestionMark,
  manual: BookOpenText,
  costs: Coins,
  start: Rocket,
  contact: LifeBuoy,
};

/** The screen "help": six pages, of which one is shown. */
export default function HelpCenter() {
  const { HELP_TABS } = useHelpContent();
  const { classicLook } = useTexts(helpUiTexts);
  const [tab, setTab] = useState<HelpTabId>('system');
  // Kept here and not in the manual page, so that other pages can choose a menu before that page
  // exists and the choice outlives a change of tab.
  const [menu, setMenu] = useState<MenuId>('basics');
  const page = useRef<HTMLDivElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another page begins at its top.
  useEffect(() => {
    if (!page.current) return;
    // The scrolling element stays mounted while its content is swapped, so it would keep the old
    // page's offset.
    page.current.scrollTop = 0;
    // On phones the window scrolls, and the tabs with it.
    if (page.current.getBoundingClientRect().top < 0) page.current.scrollIntoView();
  }, [tab, menu]);

  // Both updates fall into one render when called from a click, so the manual opens directly on
  // the wanted menu.
  function openManual(id: MenuId): void {
    setMenu(id);
    setTab('manual');
  }
  // Only the entry for the current tab is called. Leaving a tab unmounts its page, so state held
  // inside it, such as the search in the questions, starts afresh on return.
  const pages: Readonly<Record<HelpTabId, () => ReactNode>> = {
    system: () => <HelpSystemPage onManual={openManual} />,
    faq: () => <HelpFaqTab onManual={openManual} />,
    manual: () => <HelpManualPage menu={menu} onChange={setMenu} />,
    costs: () => <HelpCostsPage />,
    start: () => <HelpStartPage />,
    contact: () => <HelpContactTab />,
  };
  // Names the panel for screen readers; undefined, and so no label, if the content lists no such
  // tab.
  const label = HELP_TABS.find(({ id }) => id === tab)?.label;
  return (
    <div className="hv-screen">
      <ScreenHead screenId="help">
        <WorkspaceModeTabs
          tiles
          className="hv-help__tabs"
          activeId={tab}
          tabs={HELP_TABS.map(({ id, label: name }) => {
            const Icon = TAB_ICONS[id];
            return { id, label: name, icon: <Icon size={18} aria-hidden /> };
          })}
          onChange={(id) => setTab(id as HelpTabId)}
        />
      </ScreenHead>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, also by keyboard. */}
      <div ref={page} className="hv-help" role="tabpanel" aria-label={label} tabIndex={0}>
        <div className="hv-help__page">
          {!isModernUi() && <p className="hvi-note">{classicLook}</p>}
          {pages[tab]()}
        </div>
      </div>
    </div>
  );
}
