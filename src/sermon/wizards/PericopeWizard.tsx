/*
 * Supplies the step views, texts and reach rule that turn the general StudyWizard into the wizard
 * for a pericope. Each view gets the study with its current project and choices, draws from them,
 * and sends edits back through study.choose or study.changeProject; the views keep no state of
 * their own. What the preacher types outranks a proposed candidate, and a changed theology has to
 * be confirmed again. Later steps read the result through theologyOf and pericopePreview, so they
 * follow the choices made earlier.
 */
import { CircleCheck, Plus, X } from 'lucide-react';
import { bigIdeaTexts, methodStudyTexts, pericopeTexts } from '../../i18n';
import { fieldsOf, fillTextPlaceholders, listOf, notify, useTexts } from '../../platform';
import { SortableList, withMoved } from '../../platform/sorting/ui';
import { Button } from '../../platform/ui';
import type { PericopeProject, ProjectItem } from '../outline';
import { Purpose, Verdict } from './BigIdeaWizard';
import { CandidateList, OwnWords } from './CandidateList';
import { TheologyMappingView } from './MappingViews';
import { MethodWarningsView } from './MethodWarningsView';
import { PericopeResearchTabs, TextSaysDoesView } from './PericopeResearchTabs';
import {
  hasTheology,
  highestReachableStep,
  LEAST_POINTS,
  MOST_POINTS,
  type PericopeChoices,
  pericopeMethod,
  pericopePreview,
  theologyOf,
} from './pericopeMethod';
import { FindingList, LabeledList, Paragraph, read } from './ResearchParts';
import { type MethodWizardProps, type StepProps, StudyWizard } from './StudyWizard';

type Props = StepProps<PericopeProject, PericopeChoices>;

/**
 * The pericope texts are spread last, so they win where both sets have the same key. It calls
 * hooks, so it has to run before any early return of a component.
 */
const useWizardTexts = () => ({ ...useTexts(methodStudyTexts).wizard, ...useTexts(pericopeTexts).wizard });

/**
 * Each row is spread into a new object, so the mapping views get copies of the rows and not the
 * project's own row objects.
 */
const mappingOf = (theology: ProjectItem | undefined) =>
  listOf(theology?.textMapping).map((row) => ({ ...fieldsOf(row) }));

/**
 * The boundary stands above the tabs as well as in one of them, so it stays in sight whichever tab
 * is open.
 */
function PericopeStep({ project }: Props) {
  const t = useWizardTexts();
  const boundary = project.pericopeBoundary;
  return (
    <>
      {boundary && (
        <div className="hv-boundary">
          <FindingList
            items={[
              [t.boundary, boundary.status],
              [t.recommended, boundary.recommendedRange],
            ]}
          />
          <Paragraph text={boundary.reason} />
        </div>
      )}
      <PericopeResearchTabs project={project} />
    </>
  );
}

/**
 * Own words and a chosen candidate exclude each other on screen: while there are own words, -1 is
 * passed as the chosen index and no candidate is marked. Editing the words or choosing a candidate
 * takes back the confirmation, so a confirmation can't carry over to a theology it wasn't given
 * for.
 */
function TheologyStep({ study, project, choices }: Props) {
  const t = useWizardTexts();
  const { customTheology } = choices;
  // Trimmed, so a field with nothing but spaces counts as no own words and the chosen candidate
  // stays in force.
  const own = customTheology.trim();
  const chosen = theologyOf(project, choices);
  const mappings = mappingOf(chosen);
  // Choosing a candidate overwrites the typed theology. The notice with its undo comes only when
  // there were own words to lose.
  function choose(theologyIdx: number) {
    study.choose({ theologyIdx, customTheology: '', theologyConfirmed: false });
    if (!own) return;
    notify({
      type: 'info',
      message: t.ownTheologyReplaced,
      actionText: t.undo,
      // The closure still holds the words from before the choice. Undo puts them back but leaves
      // theologyIdx at the new candidate, which is then hidden behind the own words; the
      // confirmation has to be given anew.
      onAction: () => study.choose({ customTheology, theologyConfirmed: false }),
    });
  }
  return (
    <>
      <CandidateList
        title={t.theologyCandidates}
        candidates={project.pericopalTheologyCandidates}
        chosen={own ? -1 : choices.theologyIdx}
        onChoose={choose}
      >
        {({ statement, totalScore }) => (
          <>
            <b>{read(statement)}</b>
            {read(totalScore) && (
              <small>
                {t.score}: {read(totalScore)}
              </small>
            )}
          </>
        )}
      </CandidateList>
      <OwnWords
        label={t.customTheology}
        value={choices.customTheology}
        onChange={(customTheology) => study.choose({ customTheology, theologyConfirmed: false })}
      />
      {mappings.length > 0 && (
        <TheologyMappingView
          // What is said of each verse is said of the candidate.
          mappings={own ? mappings.map(({ ref }) => ({ ref })) : mappings}
          theology={own || read(chosen?.statement)}
        />
      )}
      {choices.theologyConfirmed ? (
        <p className="hv-line hv-verdict" data-pass role="status">
          <CircleCheck size={16} aria-hidden />
          {t.theologyConfirmed}
        </p>
      ) : (
        <div className="hv-confirm">
          <Button
            variant="secondary"
            fullWidth
            disabled={!hasTheology(project, choices)}
            onClick={() => study.choose({ theologyConfirmed: true })}
          >
            {t.confirmTheology}
          </Button>
          <p className="hvi-hint">{t.stepLockHint}</p>
        </div>
      )}
    </>
  );
}

function DemandStep({ study, project, choices }: Props) {
  const t = useWizardTexts();
  // The fallback object lets the fields below be read without a guard; without a goal they are
  // undefined and their paragraph and rows are left out.
  const goal = project.christiconicGoal ?? {};
  // The preview is computed with customDemand overridden, so the quoted proposal doesn't change
  // while the preacher types a demand below it.
  const proposed = pericopePreview(project, { ...choices, customDemand: '' }).demand;
  return (
    <>
      {proposed && (
        <blockquote className="hv-approval">
          <small>Demand</small>
          {proposed}
        </blockquote>
      )}
      <OwnWords
        label={t.customDemand}
        value={choices.customDemand}
        onChange={(customDemand) => study.choose({ customDemand })}
      />
      <Paragraph text={goal.summary} />
      <FindingList
        items={[
          ['Christlike', goal.christlikeVirtue],
          ['Gospel', goal.gospelEnablement],
          ['Spirit', goal.spiritDependence],
        ]}
      />
      <Paragraph text={project.audienceAnalysis} />
      <Purpose purpose={project.purposeStatement} />
    </>
  );
}

/**
 * Used for the visible text, for the name given to the sortable list and for the label of the
 * remove button, so all three agree. A point without a heading goes by its claim.
 */
const nameOfPoint = ({ heading, claim }: ProjectItem) => read(heading) || read(claim);

/** The chosen points in their order, two to five of them. */
function PointPicker({ study, project, choices }: Props) {
  const t = useWizardTexts();
  // These are positions in pointCandidates, and their order is the order of the points in the
  // sermon. Reordering the candidates themselves would make them point elsewhere.
  const { pointIndices } = choices;
  const candidates = project.pointCandidates ?? [];
  // An index without a candidate is dropped. With three candidates and indices 2, 7, 0, the list
  // shows candidates 2 and 0. Each point keeps its index, which serves as its identity when
  // dragging and removing.
  const chosen = pointIndices.flatMap((index) => {
    const point = candidates[index];
    return point ? [{ index, point }] : [];
  });
  // What isn't chosen stays in the order of the candidates, whatever the order of the chosen ones.
  const others = candidates.flatMap((point, index) => (pointIndices.includes(index) ? [] : [{ index, point }]));
  // Taken from the shown points and not from pointIndices, so the positions a drag reports fit
  // this array even when an index was dropped. In the example above it is 2, 0, and the next
  // change saves it without the 7.
  const indices = chosen.map(({ index }) => index);
  // Moving, removing and adding each hand over a complete new list; the current array is never
  // changed in place.
  const choose = (next: number[]) => study.choose({ pointIndices: next });
  // The remove button needs more than LEAST_POINTS chosen points and the add list fewer than
  // MOST_POINTS, so one click can't take the choice below the least or above the most. A choice
  // that starts out too short can still be filled up here.
  return (
    <section>
      <h3>{t.selectedPoints}</h3>
      <p className="hvi-hint">{chosen.length ? t.pointDragHint : t.pointMinMax}</p>
      <SortableList
        label={t.selectedPoints}
        items={chosen}
        idOf={({ index }) => String(index)}
        nameOf={({ point }) => nameOfPoint(point)}
        onMove={(from, to) => choose(withMoved(indices, from, to))}
      >
        {({ index, point }, at) => (
          <>
            <span className="hv-cap">{at + 1}</span>
            <span className="hv-point">
              <b>{nameOfPoint(point)}</b>
              <small>{[read(point.textRange), read(point.moveFunction)].filter(Boolean).join(' · ')}</small>
            </span>
            {chosen.length > LEAST_POINTS && (
              <Button
                variant="ghost"
                size="sm"
                icon
                aria-label={fillTextPlaceholders(t.removePoint, { name: nameOfPoint(point) })}
                onClick={() => choose(indices.filter((each) => each !== index))}
              >
                <X size={15} aria-hidden />
              </Button>
            )}
          </>
        )}
      </SortableList>
      {chosen.length < MOST_POINTS && others.length > 0 && (
        <>
          <h4>{t.addPoint}</h4>
          <ul className="hv-add-points">
            {others.map(({ index, point }) => (
              <li key={index}>
                <Button variant="ghost" size="sm" onClick={() => choose([...indices, index])}>
                  <Plus size={15} aria-hidden />
                  {nameOfPoint(point)}
                </Button>
              </li>
            ))}
          </ul>
        </>
      )}
    </section>
  );
}

/** The moves of the sermon map, which keep all their fields when their order changes. */
function SermonMapMoveList({ study, project }: Props) {
  const t = useWizardTexts();
  // The moves are copied, so renumbering them below leaves the objects in the project as they are.
  const moves = listOf(project.sermonMap?.moves).map((move) => ({ ...fieldsOf(move) }));
  // Stands after the text hook, since hooks have to run in the same order on every render, with
  // moves or without.
  if (!moves.length) return null;
  const nameOf = (move: ProjectItem) => read(move.mainClaim) || read(move.moveFunction);
  // A drop writes the whole map again: the spread keeps its other fields, and order is counted
  // anew from 1. If the third of three moves goes to the top, it gets order 1 and the former first
  // and second get 2 and 3. Without the renumbering, the order fields would contradict the order
  // of the list.
  return (
    <section>
      <h3>{t.sermonMap}</h3>
      <p className="hvi-hint">{t.mapDragHint}</p>
      <SortableList
        label={t.sermonMap}
        items={moves}
        idOf={(move) => `${read(move.order)} ${nameOf(move)}`}
        nameOf={nameOf}
        onMove={(from, to) =>
          study.changeProject({
            sermonMap: {
              ...project.sermonMap,
              moves: withMoved(moves, from, to).map((move, index) => ({ ...move, order: index + 1 })),
            },
          })
        }
      >
        {(move, at) => (
          <>
            <span className="hv-cap">{at + 1}</span>
            <span className="hv-point">
              {nameOf(move)}
              <small>{[read(move.textRange), read(move.moveFunction)].filter(Boolean).join(' · ')}</small>
            </span>
          </>
        )}
      </SortableList>
    </section>
  );
}

/**
 * The text hook sits inside the props of LabeledList but still runs on every render of this
 * component. Putting that list behind a condition would break the rule of hooks.
 */
const MapStep = (props: Props) => (
  <>
    <PointPicker {...props} />
    <SermonMapMoveList {...props} />
    <LabeledList label={useTexts(bigIdeaTexts).wizard.titleCandidates} items={props.project.titleCandidates} />
  </>
);

function FidelityStep({ study, project, choices }: Props) {
  const t = useWizardTexts();
  // Asks the study just whether a check is running. Until it ends, the spinner replaces the
  // findings, so warnings and verdict aren't shown while they are being worked out.
  const isChecking = study.use(({ work }) => work === 'check');
  if (isChecking)
    return (
      <p className="hv-line" role="status">
        <span className="hvi-spinner" /> {t.validating}
      </p>
    );
  const { warnings, validation } = project;
  return (
    <>
      <TheologyMappingView
        mappings={mappingOf(theologyOf(project, choices))}
        theology={pericopePreview(project, choices).theology}
        validation={validation}
      />
      <MethodWarningsView warnings={warnings} validation={validation} emptyMessage={t.fidelityEmpty} />
    </>
  );
}

function ApproveStep({ project, choices, isManual }: Props) {
  const t = useWizardTexts();
  const { theology, demand } = pericopePreview(project, choices);
  // Both parts are needed for an approval, so with either one blank the step draws nothing of its
  // own.
  if (!theology || !demand) return null;
  return (
    <>
      <blockquote className="hv-approval">
        <small>{t.pericopalTheology}</small>
        <strong>{theology}</strong>
        <span>Demand: {demand}</span>
      </blockquote>
      <Verdict validation={project.validation} />
      <p className="hvi-hint">{isManual ? t.approveHintManual : t.approveHint}</p>
    </>
  );
}

/**
 * StudyWizard looks up the view by step id, so the keys have to match the ids of pericopeMethod.
 * The setup and analyze steps have no entry, because StudyWizard draws them itself.
 */
const VIEWS = {
  pericope: PericopeStep,
  // Wrapped because TextSaysDoesView takes the project alone, not the full step props.
  textAction: ({ project }: Props) => <TextSaysDoesView project={project} />,
  theology: TheologyStep,
  demand: DemandStep,
  map: MapStep,
  fidelity: FidelityStep,
  approve: ApproveStep,
};

/** What a step means, and what the preacher does in it. */
function StepGuideCard({ step }: { step: string }) {
  const { guide } = useTexts(methodStudyTexts);
  const { stepGuides } = useTexts(pericopeTexts);
  // The step comes in as a plain string, so it is searched for among the entries instead of used
  // as a typed key. A step without a guide finds nothing and gets no card.
  const shown = Object.entries(stepGuides).find(([id]) => id === step)?.[1];
  if (!shown) return null;
  return (
    <aside className="hv-step-guide" aria-label={guide.section}>
      <h3>{shown.title}</h3>
      <p>{shown.meaning}</p>
      <ul className="hv-bullets" aria-label={guide.tasks}>
        {shown.tasks.map((task) => (
          <li key={task}>{task}</li>
        ))}
      </ul>
      <p className="hv-cap">{shown.tips}</p>
    </aside>
  );
}

/** From a passage to its theology, its demand and the points of the sermon, in nine steps. */
export function PericopeWizard(props: MethodWizardProps) {
  // The label for approving lies outside the wizard texts, while StudyWizard expects one flat set,
  // so the two are merged below.
  const { wizard, approveAndGenerate } = useTexts(pericopeTexts);
  return (
    <StudyWizard
      {...props}
      method={pericopeMethod}
      texts={{ ...wizard, approveAndGenerate }}
      views={VIEWS}
      guideOf={(step) => <StepGuideCard step={step} />}
      reach={highestReachableStep}
    />
  );
}
