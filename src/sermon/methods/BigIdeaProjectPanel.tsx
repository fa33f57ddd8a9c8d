/*
 * Shows the research project stored with a sermon in four tabs: research, verse mapping, warnings
 * and evaluation. The project is read from the sermon record on each drawing, and without one the
 * panel draws nothing.
 */
import type { SermonRecord } from '../../api';
import { bigIdeaTexts } from '../../i18n';
import { textOf, useTexts } from '../../platform';
import { readBigIdeaFields, readBigIdeaProject } from '../open/methodFields';
import { BigIdeaResearchTabs } from '../wizards/BigIdeaResearchTabs';
import { VerseIdeaMappingView } from '../wizards/MappingViews';
import { MethodWarningsView } from '../wizards/MethodWarningsView';
import { PanelTabs } from '../wizards/ResearchParts';
import { mappingOf } from '../wizards/verseMapping';
import { EvaluationView } from './EvaluationView';
import './methods.css';

/** The study that a one-point sermon stands on, and the score of its manuscript. */
export function BigIdeaProjectPanel({ sermon }: { sermon: SermonRecord }) {
  const { panel: t } = useTexts(bigIdeaTexts);
  const project = readBigIdeaProject(sermon);
  if (!project) return null;
  // The chosen idea wins; until one is chosen the first candidate stands in, and with neither the
  // mapping tab gets empty values.
  const idea = project.selectedExegeticalIdea ?? project.exegeticalIdeaCandidates?.[0];
  const { warnings, validation } = project;
  // Functions and not elements, so that only the open tab is built. Their names must match the tab
  // names that PanelTabs passes back.
  const views = {
    research: () => <BigIdeaResearchTabs project={project} />,
    // The big idea in the sermon's own fields goes before the one in the project, so the mapping
    // follows what the sermon says now.
    mapping: () => (
      <VerseIdeaMappingView
        mappings={mappingOf(idea?.verseMapping)}
        bigIdea={textOf(readBigIdeaFields(sermon).big_idea) || textOf(idea?.exegeticalIdea)}
        validation={validation}
      />
    ),
    warnings: () => <MethodWarningsView warnings={warnings} validation={validation} />,
    evaluation: () => <EvaluationView method="ostrel" sermonId={sermon.id} evaluation={project.evaluation} />,
  };
  return (
    <section className="hv-method-project" aria-label={t.title}>
      <cite>{project.pericope}</cite>
      <PanelTabs label={t.title} tabs={t.tabs} badges={{ warnings: warnings?.length }}>
        {(tab) => views[tab]()}
      </PanelTabs>
    </section>
  );
}
