import type { ReactNode } from 'react';
import { studyGuideTexts } from '../i18n';
import { useTexts } from '../platform';
import { WorkspaceModeTabs } from '../platform/ui';
import type { ReferenceMode } from './resources/useReferenceResources';

const TOOLS = ['original', 'commentary', 'dictionary', 'encyclopedia', 'ai'] as const;
type Tool = (typeof TOOLS)[number];

/** What is open beside the text; "version" is the text alone. */
export type ReaderContentMode = 'version' | ReferenceMode;

interface ResearchToolsProps {
  /** What is open beside the text; the tabs follow it. */
  mode: ReaderContentMode;
  onOpen(mode: ReaderContentMode): void;
  onOpenChat(): void;
  /** What the tab of the original words shows. */
  original: ReactNode;
}

/** The side column of a wide window. */
export function ResearchTools({ mode, onOpen, onOpenChat, original }: ResearchToolsProps) {
  const { tools } = useTexts(studyGuideTexts);
  const active: Tool = mode === 'version' ? 'original' : mode;

  const press = (tool: Tool) => {
    if (tool === 'ai') onOpenChat();
    else if (tool !== 'original') onOpen(tool);
    else if (active !== 'original') onOpen('version');
  };

  return (
    <aside className="hv-side hv-tools kv-scroll" aria-label={tools.title}>
      <WorkspaceModeTabs
        tiles
        ariaLabel={tools.tabsLabel}
        activeId={active}
        onChange={(id) => press(id as Tool)}
        tabs={TOOLS.map((id) => ({ id, label: tools.tabs[id] }))}
      />
      <div role="tabpanel" aria-label={tools.tabs[active]}>
        {active === 'original' ? original : <p className="hv-muted">{tools.shown}</p>}
      </div>
    </aside>
  );
}
