/*
 * Carries a study from setup through analysis to approval, for whichever preaching method is
 * passed in. The outer component opens a study, new or from a draft, and shows a spinner until it
 * is there; the inner one reads the study's state and draws the current step. Project, choices,
 * running work and errors live in the study object, so the views and the footer act on it and are
 * redrawn from it. Before the wizard closes or moves to another study, mayClose has to agree.
 */
import { TriangleAlert } from 'lucide-react';
import { type ComponentType, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { CutNote } from '../../ai/answer/ui';
import { methodStudyTexts } from '../../i18n';
import { type Fields, fillTextPlaceholders, inBackground, useTexts } from '../../platform';
import { Button, FailureNote } from '../../platform/ui';
import { type Choices, type MethodStudy, type MethodStudyResult, openStudy, type StudyMethod } from './methodStudy';
import { FindingList } from './ResearchParts';
import { ResearchWizardShell, WizardStepper } from './ResearchWizardShell';

export interface MethodWizardProps {
  onClose(): void;
  pericope: string;
  userBrief?: string;
  audience?: string;
  targetMinutes?: number;
  /** A saved study to go on with. */
  initialDraft?: Fields | null;
  sermonId?: string | null;
  /** An approval goes into the sermon and starts no generation. */
  isManual?: boolean;
  onDraftSaved?(): void;
  /** Called once the approved study is saved. The wizard closes when this has ended. */
  onApproved(result: MethodStudyResult): unknown;
}

/**
 * The study is there for making changes; project and choices are its values at this render. The
 * project is not null here, since a view is drawn only once an analysis has given one.
 */
export interface StepProps<Project extends Fields, Chosen extends Choices> {
  study: MethodStudy<Project, Chosen>;
  project: Project;
  choices: Chosen;
  isManual: boolean;
}

interface MethodTexts {
  title: string;
  /**
   * Labels by step id. A step of the method without a label is shown by its id.
   */
  steps: Readonly<Record<string, string>>;
  intro: string;
  flowHint: string;
  analyzing: string;
  approveAndGenerate: string;
}

interface StudyWizardProps<Project extends Fields, Chosen extends Choices> extends MethodWizardProps {
  method: StudyMethod<Project, Chosen>;
  texts: MethodTexts;
  /** What each step after the analysis shows. */
  views: Readonly<Record<string, ComponentType<StepProps<Project, Chosen>>>>;
  /** Shown at the start of a step. */
  guideOf?(step: string): ReactNode;
  /** The furthest step that the step bar leads to; without it the bar can't be pressed. */
  reach?(project: Project | null, choices: Chosen): number;
}

/**
 * This text goes into the study as its audience whatever the interface language; SetupFacts
 * recognises it and shows the translated word instead. Changing it would make studies saved with
 * it show the raw text.
 */
const STANDARD_AUDIENCE = '장년';

/** Leads through the study of a passage by one of the preaching methods. */
export function StudyWizard<Project extends Fields, Chosen extends Choices>(props: StudyWizardProps<Project, Chosen>) {
  const [study, setStudy] = useState<MethodStudy<Project, Chosen> | null>(null);
  // An effect event, so it reads the current props without being a dependency. The effect below
  // can then run once per mount and not open a new study whenever a prop changes.
  const open = useEffectEvent(async (isWanted: () => boolean) => {
    // These defaults stand in for undefined only. Audience and sermonId are handled with || below,
    // so that blank text is replaced as well.
    const { method, initialDraft = null, pericope, userBrief = '', audience, targetMinutes = 30, sermonId } = props;
    const setup = {
      pericope,
      userBrief,
      audience: audience || STANDARD_AUDIENCE,
      targetMinutes,
      sermonId: sermonId || null,
    };
    const opened = await openStudy(method, setup, initialDraft);
    // Attached before the study is shown, so a save that follows the first edit is already
    // reported.
    opened.onSaved = () => props.onDraftSaved?.();
    if (isWanted()) setStudy(opened);
  });
  useEffect(() => {
    // Opening is asynchronous, and the wizard may be gone by the time it ends. The cleanup clears
    // the flag, and a study that arrives afterwards isn't put into state.
    let isWanted = true;
    inBackground('method study', () => open(() => isWanted));
    return () => {
      isWanted = false;
    };
  }, []);
  return study ? (
    <OpenStudy {...props} study={study} onStudy={setStudy} />
  ) : (
    <ResearchWizardShell
      title={props.texts.title}
      subtitle={props.pericope}
      storageKeyPrefix={props.method.kind}
      onClose={props.onClose}
      footer={null}
    >
      <span className="hvi-spinner" />
    </ResearchWizardShell>
  );
}

interface OpenStudyProps<Project extends Fields, Chosen extends Choices> extends StudyWizardProps<Project, Chosen> {
  study: MethodStudy<Project, Chosen>;
  onStudy(study: MethodStudy<Project, Chosen>): void;
}

function OpenStudy<Project extends Fields, Chosen extends Choices>(props: OpenStudyProps<Project, Chosen>) {
  const { study, method, texts, isManual = false } = props;
  const { buttons: t, wizard, drafts, errors } = useTexts(methodStudyTexts);
  const { project, choices, work, error: failed, saving } = study.use();
  // An error of the study's own work comes before a failed save, as there is room for one message.
  const error = failed || (saving === 'failed' && errors.draftSaveFailed);
  const { step } = choices;
  const stepId = study.stepId;
  // Undefined for the setup and analyze steps if views has no entry for them; the shell content
  // below draws those two itself.
  const View = props.views[stepId];

  async function close() {
    // If mayClose answers false, the wizard stays open.
    if (await study.mayClose()) props.onClose();
  }
  /** A study that has an answer keeps it: the next analysis is another study. */
  async function research() {
    // Without an answer there is nothing to keep, so the same study is analysed, also when a
    // failed analysis is tried again.
    if (!project) return void study.analyze();
    if (!(await study.mayClose())) return;
    const next = study.another();
    // Shown before its analysis starts, so the waiting text and the cancel button belong to the
    // new study.
    props.onStudy(next);
    // Stops here if the analysis succeeded, or if the new study is no longer the one shown and
    // mustn't pull the wizard back.
    if ((await next.analyze()) || !next.isShown) return;
    await next.mayClose();
    // The failed study is left behind, so its error is copied to the earlier one, which is then
    // shown again with its answer intact. Without the copy, the wizard would jump back and give no
    // reason.
    study.use.setState({ error: next.state.error });
    props.onStudy(study.show());
  }
  async function approve() {
    const result = await study.approve();
    // The approval has to be saved before anyone is told of it, so without a result, or when
    // mayClose refuses, onApproved isn't called.
    if (!result || !(await study.mayClose())) return;
    try {
      // Awaited even though its type is unknown: a promise holds the closing back until the
      // receiver is done, and a rejected one leads to the catch.
      await props.onApproved(result);
      props.onClose();
    } catch (failure) {
      // The wizard stays open and shows the failure, so the approval can be tried again.
      study.show().fail(failure, errors.approveFailed);
    }
  }

  const saved = { idle: '', saving: drafts.saving, saved: drafts.saved, failed: drafts.saveFailed }[saving];
  // One condition for both Next and Approve: there is an answer, no work is running, and the
  // method accepts the choices of this step.
  const mayGoOn = project !== null && work === null && method.mayGoOn(stepId, project, choices);
  const isLast = step === method.steps.length - 1;
  const isAnalyzing = work === 'analysis';
  // Stays undefined for a method without a reach rule, and the step bar then gets no click
  // handler. With one, clicks are still ignored while work is running.
  const reach = props.reach?.(project, choices);

  // A retry is offered only for a failed analysis that left no project; other errors appear as a
  // plain note above the step. The click count tested at Next is 0 for the keyboard and 1 for a
  // first click, so both pass.
  return (
    <ResearchWizardShell
      title={texts.title}
      subtitle={study.setup.pericope}
      storageKeyPrefix={method.kind}
      onClose={close}
      pageKey={stepId}
      steps={
        <WizardStepper
          steps={method.steps.map((id) => texts.steps[id] ?? id)}
          currentStep={step}
          maxReachableStep={reach}
          onStepClick={reach === undefined ? undefined : (index) => work === null && study.goTo(index)}
          trailing={
            <span className="hv-saved" data-status={saving} role="status">
              {saved}
            </span>
          }
        />
      }
      footer={
        <>
          <Button variant="secondary" disabled={step === 0 || work !== null} onClick={() => study.goTo(step - 1)}>
            {t.prev}
          </Button>
          <span className="hv-end" />
          {step === 0 && (
            <Button variant={project ? 'ghost' : 'primary'} disabled={work !== null} onClick={research}>
              {project ? t.researchAgain : t.startResearch}
            </Button>
          )}
          {project && !isLast && (
            // The second half of a double click must not leave a step unread: the one after it may ask the AI.
            <Button disabled={!mayGoOn} onClick={({ detail }) => detail < 2 && study.goTo(step + 1)}>
              {t.next}
            </Button>
          )}
          {isLast && (
            <Button disabled={!mayGoOn} onClick={approve}>
              {work === 'approval' && <span className="hvi-spinner" />}
              {isManual ? wizard.approveManual : texts.approveAndGenerate}
            </Button>
          )}
        </>
      }
    >
      {error &&
        (stepId === 'analyze' && !project ? (
          <FailureNote message={error} onRetry={research} />
        ) : (
          <p className="hvi-note hvi-note--bad" role="alert">
            <TriangleAlert size={16} aria-hidden />
            {error}
          </p>
        ))}
      <CutNote answer={project} />
      {props.guideOf?.(stepId)}
      {stepId === 'setup' && (
        <>
          <p>{texts.intro}</p>
          <SetupFacts study={study} />
          <p className="hvi-hint">{project ? wizard.againHint : texts.flowHint}</p>
          {!project && <p className="hvi-hint">{wizard.needsAi}</p>}
        </>
      )}
      {stepId === 'analyze' &&
        (isAnalyzing ? (
          <div className="hv-wizard__wait" role="status">
            <span className="hvi-spinner" />
            <p>{texts.analyzing}</p>
            <p className="hvi-hint">{wizard.stayOrGo}</p>
            <Button variant="secondary" onClick={() => study.cancelAnalysis()}>
              {t.cancel}
            </Button>
          </div>
        ) : (
          !error && <p>{project ? wizard.analyzed : wizard.analyzePrompt}</p>
        ))}
      {project && View && <View {...{ study, project, choices, isManual }} />}
    </ResearchWizardShell>
  );
}

/**
 * Shows the setup the study was opened with, not the current props, since a saved study may have
 * been made for other values. A blank direction leaves its row out.
 */
function SetupFacts<Project extends Fields, Chosen extends Choices>({
  study: { setup },
}: {
  study: MethodStudy<Project, Chosen>;
}) {
  const { wizard: t } = useTexts(methodStudyTexts);
  return (
    <FindingList
      items={[
        [t.audience, setup.audience === STANDARD_AUDIENCE ? t.adults : setup.audience],
        [t.targetMinutes, fillTextPlaceholders(t.targetMinutesValue, { n: setup.targetMinutes })],
        [t.direction, setup.userBrief],
      ]}
    />
  );
}
