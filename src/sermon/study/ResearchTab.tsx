import { useMemo } from 'react';
import { sermonStudyTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { RESEARCH_TABS, type ResearchTab, researchCards, STUDY_TABS, type StudyTab } from '../open/researchCards';
import { useSermonFields } from '../open/useOpenSermon';
import { ResearchPanel } from './ResearchPanel';
import { ResearchPanelFrame } from './ResearchPanelFrame';
import { SermonResearchNotes } from './SermonResearchNotes';

export function useResearchTabs(): { id: ResearchTab; label: string }[] {
  const { tabs, researchNotes } = useTexts(sermonStudyTexts);
  return RESEARCH_TABS.map((id) => ({ id, label: id === 'notes' ? researchNotes.tab : tabs[id].label }));
}

/** Only the tabs under which the open sermon has studies. */
export function useStudiedTabs(): { id: StudyTab; label: string }[] {
  const { tabs } = useTexts(sermonStudyTexts);
  const sermon = useSermonFields();
  const studied = useMemo(() => STUDY_TABS.filter((id) => sermon && researchCards(sermon, id).length), [sermon]);
  return studied.map((id) => ({ id, label: tabs[id].label }));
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
