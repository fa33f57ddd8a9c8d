import { CircleCheck, TriangleAlert } from 'lucide-react';
import { bigIdeaTexts, methodStudyTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { BigIdeaProject } from '../outline';
import { BigIdeaResearchTabs } from './BigIdeaResearchTabs';
import { type BigIdeaChoices, bigIdeaMethod, bigIdeaPreview, exegeticalIdeaOf } from './bigIdeaMethod';
import { CandidateList, OwnWords } from './CandidateList';
import { VerseIdeaMappingView } from './MappingViews';
import { MethodWarningsView } from './MethodWarningsView';
import { FindingList, LabeledList, Paragraph, read } from './ResearchParts';
import { type MethodWizardProps, type StepProps, StudyWizard } from './StudyWizard';

type Props = StepProps<BigIdeaProject, BigIdeaChoices>;

const useWizardTexts = () => ({ ...useTexts(methodStudyTexts).wizard, ...useTexts(bigIdeaTexts).wizard });

function ResearchStep({ project }: Props) {
  const t = useWizardTexts();
  return (
    <>
      <BigIdeaResearchTabs project={project} />
      {project.warnings?.length ? (
        <section>
          <h3>{t.researchWarnings}</h3>
          <MethodWarningsView warnings={project.warnings} />
        </section>
      ) : null}
    </>
  );
}

function BigIdeaStep({ study, project, choices }: Props) {
  const t = useWizardTexts();
  const { draft } = useTexts(bigIdeaTexts);
  const chosen = exegeticalIdeaOf(project, choices);
  const mappings = Array.isArray(chosen?.verseMapping) ? chosen.verseMapping : [];
  return (
    <>
      <CandidateList
        title={t.exegeticalCandidates}
        candidates={project.exegeticalIdeaCandidates}
        chosen={choices.exeIdx}
        onChoose={(exeIdx) => study.choose({ exeIdx })}
      >
        {({ subject, complement, exegeticalIdea, totalScore }) => (
          <>
            <span>
              {draft.subject}: {read(subject)}
            </span>
            <span>
              {draft.complement}: {read(complement)}
            </span>
            <b>{read(exegeticalIdea)}</b>
            {read(totalScore) && (
              <small>
                {t.score}: {read(totalScore)}
              </small>
            )}
          </>
        )}
      </CandidateList>
      <div className="hv-side-by-side">
        <OwnWords
          label={t.customSubject}
          value={choices.customSubject}
          onChange={(customSubject) => study.choose({ customSubject })}
        />
        <OwnWords
          label={t.customComplement}
          value={choices.customComplement}
          onChange={(customComplement) => study.choose({ customComplement })}
        />
      </div>
      {mappings.length > 0 && (
        <section>
          <h3>{t.mappingPreview}</h3>
          <VerseIdeaMappingView mappings={mappings} bigIdea={read(chosen?.exegeticalIdea)} />
        </section>
      )}
    </>
  );
}

function TheologyStep({ project }: Props) {
  const t = useWizardTexts();
  const { nothing } = useTexts(methodStudyTexts);
  const principle = project.theologicalPrinciple ?? {};
  return (
    <FindingList
      empty={nothing}
      items={[
        [t.originalMeaning, principle.originalMeaning],
        [t.timelessTruth, principle.timelessTruth],
        [t.modernApplication, principle.modernApplication],
        [t.connectionLogic, principle.connectionLogic],
        [t.audienceAnalysis, project.audienceAnalysis],
        [t.canonicalLink, project.canonicalConnection],
        [t.christologicalLink, project.christologicalConnection],
      ]}
    />
  );
}

/** What the sermon is to do to its hearers. */
export function Purpose({ purpose = {} }: { purpose?: BigIdeaProject['purposeStatement'] }) {
  const { wizard: t } = useTexts(bigIdeaTexts);
  return read(purpose.fullStatement) ? (
    <section>
      <h3>{t.purposeStatement}</h3>
      <Paragraph text={purpose.fullStatement} />
      <FindingList
        items={[
          [t.know, purpose.know],
          [t.feel, purpose.feel],
          [t.do, purpose.do],
        ]}
      />
    </section>
  ) : null;
}

function DesignStep({ study, project, choices }: Props) {
  const t = useWizardTexts();
  const { devQuestions } = useTexts(bigIdeaTexts);
  const { purposeStatement: purpose, titleCandidates } = project;
  const questions: Readonly<Record<string, readonly string[]>> = project.developmentalQuestions ?? {};
  return (
    <>
      <CandidateList
        title={t.homileticalCandidates}
        candidates={project.homileticalIdeaCandidates}
        chosen={choices.homIdx}
        onChoose={(homIdx) => study.choose({ homIdx })}
      >
        {({ homileticalIdea, type }) => (
          <>
            <b>{read(homileticalIdea)}</b>
            {read(type) && (
              <small>
                {t.typeLabel}: {read(type)}
              </small>
            )}
          </>
        )}
      </CandidateList>
      <OwnWords
        label={t.customBigIdea}
        value={choices.customBigIdea}
        onChange={(customBigIdea) => study.choose({ customBigIdea })}
      />
      <Purpose purpose={purpose} />
      {Object.values(questions).some((list) => list.length) && (
        <section>
          <h3>{t.devQuestions}</h3>
          {Object.entries(devQuestions).map(([kind, label]) => (
            <LabeledList key={kind} label={label} items={questions[kind]} />
          ))}
        </section>
      )}
      <LabeledList label={t.titleCandidates} items={titleCandidates} />
    </>
  );
}

function FidelityStep({ study, project, choices }: Props) {
  const t = useWizardTexts();
  const isChecking = study.use(({ work }) => work === 'check');
  const mappings = exegeticalIdeaOf(project, choices)?.verseMapping;
  if (isChecking)
    return (
      <p className="hv-line" role="status">
        <span className="hvi-spinner" /> {t.validating}
      </p>
    );
  return (
    <>
      <VerseIdeaMappingView
        mappings={Array.isArray(mappings) ? mappings : []}
        bigIdea={bigIdeaPreview(project, choices).bigIdea}
        validation={project.validation}
      />
      <section>
        <h3>{t.warningsPanel}</h3>
        <MethodWarningsView
          warnings={project.warnings}
          validation={project.validation}
          emptyMessage={t.fidelityEmpty}
        />
      </section>
    </>
  );
}

function ApproveStep({ project, choices, isManual }: Props) {
  const t = useWizardTexts();
  const { draft } = useTexts(bigIdeaTexts);
  const preview = bigIdeaPreview(project, choices);
  const { validation } = project;
  if (!Object.values(preview).every(Boolean)) return null;
  return (
    <>
      <blockquote className="hv-approval">
        <small>{t.bigIdeaLabel}</small>
        <strong>{preview.bigIdea}</strong>
        <span>
          {draft.subject}: {preview.subject}
        </span>
        <span>
          {draft.complement}: {preview.complement}
        </span>
      </blockquote>
      <Verdict validation={validation} />
      <p className="hvi-hint">{isManual ? t.approveHintManual : t.approveHint}</p>
    </>
  );
}

export function Verdict({ validation }: { validation: BigIdeaProject['validation'] }) {
  if (!validation) return null;
  const Icon = validation.overallPass === true ? CircleCheck : TriangleAlert;
  return (
    <p className="hv-line hv-verdict" data-pass={validation.overallPass === true}>
      <Icon size={16} aria-hidden />
      {read(validation.summary)}
    </p>
  );
}

const VIEWS = {
  research: ResearchStep,
  bigIdea: BigIdeaStep,
  theology: TheologyStep,
  design: DesignStep,
  fidelity: FidelityStep,
  approve: ApproveStep,
};

/** From a passage to one idea that carries the sermon, in eight steps. */
export function BigIdeaWizard(props: MethodWizardProps) {
  const { wizard, approveAndGenerate } = useTexts(bigIdeaTexts);
  return <StudyWizard {...props} method={bigIdeaMethod} texts={{ ...wizard, approveAndGenerate }} views={VIEWS} />;
}
