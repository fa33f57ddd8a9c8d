import { bibleTexts, studyGuideTexts } from '../i18n';
import { useTexts } from '../platform';
import { WorkspaceModeTabs } from '../platform/ui';
import { StillBeingBuilt } from '../shell/ui';
import type { ReaderContentMode } from './BiblePassageReader';

const TOOLS = ['original', 'commentary', 'dictionary', 'encyclopedia', 'ai'] as const;
type Tool = (typeof TOOLS)[number];

interface ResearchToolsProps {
  /** What is open beside the text; the tabs follow it. */
  mode: ReaderContentMode;
  onOpen(mode: ReaderContentMode): void;
  onOpenChat(): void;
}

/** The side column of a wide window. */
export function ResearchTools({ mode, onOpen, onOpenChat }: ResearchToolsProps) {
  const { tools } = useTexts(studyGuideTexts);
  const { strongs } = useTexts(bibleTexts).tabHints;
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
        {/* NOT_AVAILABLE_YET */}
        {active === 'original' ? <StillBeingBuilt purpose={strongs} /> : <p className="hv-muted">{tools.shown}</p>}
      </div>
    </aside>
  );
}
