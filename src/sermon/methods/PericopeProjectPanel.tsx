import { FileText } from 'lucide-react';
import type { SermonRecord } from '../../api';
import { pericopeTexts } from '../../i18n';
import { inBackground, textOf, useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { readPericopeFields, readPericopeProject } from '../open/methodFields';
import { savePericopeResearchAppendix } from '../outline';
import { TheologyMappingView } from '../wizards/MappingViews';
import { MethodWarningsView } from '../wizards/MethodWarningsView';
import { PericopeResearchTabs, TextSaysDoesView } from '../wizards/PericopeResearchTabs';
import { PanelTabs } from '../wizards/ResearchParts';
import { mappingOf } from '../wizards/verseMapping';
import { EvaluationView } from './EvaluationView';
import { PericopeMoveEditor } from './PericopeMoveEditor';
import { PericopeTestSuite } from './PericopeTestSuite';
import './methods.css';

interface PericopeProjectPanelProps {
  sermon: SermonRecord;
  /** Moves are written into the main points of the sermon too, which stand beside the panel. */
  writesBody?: boolean;
}

/** The study that a multi-point sermon stands on, its moves, and the score of its manuscript. */
export function PericopeProjectPanel({ sermon, writesBody = false }: PericopeProjectPanelProps) {
  const { panel: t } = useTexts(pericopeTexts);
  const { locale } = useI18n();
  const project = readPericopeProject(sermon);
  if (!project) return null;
  const theology = project.selectedPericopalTheology ?? project.pericopalTheologyCandidates?.[0];
  const { warnings, validation } = project;
  const views = {
    research: () => <PericopeResearchTabs project={project} />,
    textAction: () => <TextSaysDoesView project={project} />,
    mapping: () => (
      <TheologyMappingView
        mappings={mappingOf(theology?.textMapping)}
        theology={
          textOf(readPericopeFields(sermon).pericopal_theology) || textOf(project.selectedPericopalTheology?.statement)
        }
        validation={validation}
      />
    ),
    manuscript: () => <PericopeMoveEditor sermon={sermon} writesBody={writesBody} />,
    testSuite: () => <PericopeTestSuite project={project} />,
    warnings: () => <MethodWarningsView warnings={warnings} validation={validation} />,
    evaluation: () => <EvaluationView method="pellisand" sermonId={sermon.id} evaluation={project.evaluation} />,
  };
  return (
    <section className="hv-method-project" aria-label={t.title}>
      <header className="hv-line">
        <cite>{project.pericope}</cite>
        <Button
          variant="ghost"
          size="sm"
          className="hv-end"
          onClick={() =>
            inBackground('research as text', () => savePericopeResearchAppendix(project, sermon.title, locale))
          }
        >
          <FileText size={15} aria-hidden />
          {t.exportTxt}
        </Button>
      </header>
      <PanelTabs label={t.title} tabs={t.tabs}>
        {(tab) => views[tab]()}
      </PanelTabs>
    </section>
  );
}
