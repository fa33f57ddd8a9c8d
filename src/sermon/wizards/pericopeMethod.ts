// The rules of the pericope wizard: its steps, when each may be left, and the four calls behind it.

import { api } from '../../api';
import { fieldsOf, textOf } from '../../platform';
import { normalizePericopeProject, type PericopeProject } from '../outline';
import type { StudyMethod } from './methodStudy';

/**
 * The order matters: highestReachableStep answers with positions in this list, such as 4 for
 * 'theology' and 8 for 'approve', while mayGoOn looks its steps up by name. A step moved or
 * inserted here shifts those numbers too.
 */
export const PERICOPE_WIZARD_STEPS = [
  'setup',
  'analyze',
  'pericope',
  'textAction',
  'theology',
  'demand',
  'map',
  'fidelity',
  'approve',
] as const;

/**
 * theologyIdx and pointIndices are positions in the candidate lists of one project, so they mean
 * nothing for another; choicesFor sets them anew when the project changes.
 */
export type PericopeChoices = {
  step: number;
  theologyIdx: number;
  pointIndices: number[];
  customTheology: string;
  customDemand: string;
  theologyConfirmed: boolean;
};

const PERICOPE_WIZARD_INITIAL_STATE: PericopeChoices = {
  step: 0,
  theologyIdx: 0,
  pointIndices: [0, 1, 2],
  customTheology: '',
  customDemand: '',
  theologyConfirmed: false,
};

export const LEAST_POINTS = 2;
export const MOST_POINTS = 5;

/**
 * Undefined when the project has no candidates or the index lies past their end, so callers must
 * expect no theology.
 */
export const theologyOf = (project: PericopeProject, { theologyIdx }: PericopeChoices) =>
  project.pericopalTheologyCandidates?.[theologyIdx];

/** What would be approved. */
export function pericopePreview(project: PericopeProject, choices: PericopeChoices) {
  const theology = theologyOf(project, choices);
  // The first text that isn't empty wins: the preacher's own, then the chosen candidate's, then
  // the project's. An own text of spaces alone is trimmed to nothing and so falls through to the
  // candidate.
  return {
    theology:
      choices.customTheology.trim() || textOf(theology?.statement) || textOf(project.sermonMap?.pericopalTheology),
    demand:
      choices.customDemand.trim() ||
      textOf(theology?.divineDemand) ||
      textOf(project.divineDemand?.summary) ||
      textOf(project.sermonMap?.divineDemand),
  };
}

/** Whether the preacher has a theology of their own or a candidate's; the sermon map's alone can't be confirmed. */
export const hasTheology = (project: PericopeProject, choices: PericopeChoices): boolean =>
  Boolean(choices.customTheology.trim() || theologyOf(project, choices)?.statement);

const hasPericope = ({ structure, pericopeBoundary }: PericopeProject) =>
  Boolean(structure?.length || pericopeBoundary);
const hasTextAction = ({ textSays, textDoes }: PericopeProject) => Boolean(textSays?.length && textDoes?.length);
/**
 * The flag alone isn't enough: it may still be true after the own text was cleared and when no
 * candidate stands at the index.
 */
const isConfirmed = (project: PericopeProject, choices: PericopeChoices) =>
  choices.theologyConfirmed && hasTheology(project, choices);

/**
 * Counts only the indices that have a candidate. With [0, 1, 2] chosen and a single candidate the
 * result is 1, which is below LEAST_POINTS.
 */
const pointsOf = ({ pointCandidates = [] }: PericopeProject, { pointIndices }: PericopeChoices) =>
  pointIndices.filter((index) => pointCandidates[index]).length;

/** The last step that the step bar leads to: the study opens step by step. */
export function highestReachableStep(project: PericopeProject | null, choices: PericopeChoices): number {
  if (!project) return 1;
  // The checks run in step order and the first one that fails decides. Without a confirmed
  // theology, text action opens step 4, a pericope alone step 3, and neither of them step 2.
  if (!isConfirmed(project, choices)) return hasTextAction(project) ? 4 : hasPericope(project) ? 3 : 2;
  if (!pericopePreview(project, choices).demand) return 5;
  if (pointsOf(project, choices) < LEAST_POINTS) return 6;
  return project.validation ? 8 : 7;
}

export const pericopeMethod: StudyMethod<PericopeProject, PericopeChoices> = {
  kind: 'pellisand',
  steps: PERICOPE_WIZARD_STEPS,
  firstChoices: PERICOPE_WIZARD_INITIAL_STATE,
  judged: ['theologyIdx', 'customTheology', 'customDemand'],
  readProject: normalizePericopeProject,
  // The step and the preacher's own texts stay, but a confirmation given for earlier candidates
  // must not carry over to new ones. Two point candidates give [0, 1], and none give an empty
  // list.
  choicesFor: ({ pointCandidates = [] }, before) => ({
    ...before,
    theologyIdx: 0,
    theologyConfirmed: false,
    pointIndices: pointCandidates.slice(0, 3).map((_, index) => index),
  }),
  // sermonId is taken out of the setup, so it isn't sent with the request.
  analyze: async ({ sermonId, ...setup }, options) => (await api.analyzePellisandPericope(setup, options)).data,
  async check(project, choices) {
    // The check judges what will be approved, wherever it came from.
    const { theology: customTheology, demand: customDemand } = pericopePreview(project, choices);
    const request = { project, theologyIndex: choices.theologyIdx, customTheology, customDemand };
    return fieldsOf((await api.validatePellisandPericope(request)).data).validation;
  },
  async approve(project, choices) {
    const { theology, demand } = pericopePreview(project, choices);
    const { theologyIdx, pointIndices } = choices;
    // The texts that the preacher saw, wherever they came from.
    const request = {
      project,
      theologyIndex: theologyIdx,
      pointIndices,
      customTheology: theology,
      customDemand: demand,
    };
    return (await api.approvePellisandPericope(request)).data;
  },
  mayGoOn(step, project, choices) {
    const { theology, demand } = pericopePreview(project, choices);
    const points = pointsOf(project, choices);
    // The points are counted by pointsOf, so [0, 1, 7] with five candidates counts as 2 and passes
    // 'map'.
    const isReady: Readonly<Record<string, boolean>> = {
      pericope: hasPericope(project),
      textAction: hasTextAction(project),
      theology: isConfirmed(project, choices),
      demand: Boolean(demand),
      map: points >= LEAST_POINTS && points <= MOST_POINTS,
      fidelity: Boolean(project.validation),
      approve: Boolean(theology && demand),
    };
    // Steps without an entry, here 'setup' and 'analyze', hold nobody back.
    return isReady[step] ?? true;
  },
};
