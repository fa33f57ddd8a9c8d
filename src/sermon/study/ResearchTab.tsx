import { sermonStudyTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { ResearchPanel } from './ResearchPanel';
import { ResearchPanelFrame } from './ResearchPanelFrame';
import { RESEARCH_TABS, type ResearchTab } from './researchCards';
import { SermonResearchNotes } from './SermonResearchNotes';

export function useResearchTabs(): { id: ResearchTab; label: string }[] {
  const { tabs, researchNotes } = useTexts(sermonStudyTexts);
  return RESEARCH_TABS.map((id) => ({ id, label: id === 'notes' ? researchNotes.tab : tabs[id].label }));
}

/** The study of the passage, or the preacher's own notes on it. */
export function ResearchTabPanel({ tab, onFullView }: { tab: ResearchTab; onFullView?(): void }) {
  const { title } = useTexts(sermonStudyTexts).researchNotes;
  if (tab !== 'notes') return <ResearchPanel tab={tab} onFullView={onFullView} />;
  return (
    <ResearchPanelFrame panelId={tab} title={title} onFullView={onFullView}>
      <SermonResearchNotes />
    </ResearchPanelFrame>
  );
}
