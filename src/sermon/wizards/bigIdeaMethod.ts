// The rules of the big-idea wizard: its steps, when each may be left, and the four calls behind it.

import { api } from '../../api';
import { fieldsOf, textOf } from '../../platform';
import { type BigIdeaProject, normalizeBigIdeaProject } from '../outline';
import type { StudyMethod } from './methodStudy';

/**
 * The order is part of the saved data, because `step` is an index into this list: 2 is 'research',
 * where a finished analysis lands, and 7 is 'approve'. Moving an entry would open saved drafts at
 * another step.
 */
export const BIG_IDEA_WIZARD_STEPS = [
  'setup',
  'analyze',
  'research',
  'bigIdea',
  'theology',
  'design',
  'fidelity',
  'approve',
] as const;

export type BigIdeaChoices = {
  step: number;
  exeIdx: number;
  homIdx: number;
  customSubject: string;
  customComplement: string;
  customBigIdea: string;
};

/**
 * Also the pattern for reopening a draft: openStudy takes a saved choice only if its type matches
 * the value here, and otherwise uses this value.
 */
const BIG_IDEA_WIZARD_INITIAL_STATE: BigIdeaChoices = {
  step: 0,
  exeIdx: 0,
  homIdx: 0,
  customSubject: '',
  customComplement: '',
  customBigIdea: '',
};

/**
 * Undefined without candidates or with an index past their end; mayGoOn relies on that.
 */
export const exegeticalIdeaOf = (project: BigIdeaProject, { exeIdx }: BigIdeaChoices) =>
  project.exegeticalIdeaCandidates?.[exeIdx];
const homileticalIdeaOf = (project: BigIdeaProject, { homIdx }: BigIdeaChoices) =>
  project.homileticalIdeaCandidates?.[homIdx];

/** What would be approved. */
export function bigIdeaPreview(project: BigIdeaProject, choices: BigIdeaChoices) {
  // Typed words win unless they are blank. With '  ' typed as the big idea, the chosen homiletical
  // sentence is used, and without one the exegetical sentence.
  const exegetical = exegeticalIdeaOf(project, choices);
  return {
    subject: choices.customSubject.trim() || textOf(exegetical?.subject),
    complement: choices.customComplement.trim() || textOf(exegetical?.complement),
    bigIdea:
      choices.customBigIdea.trim() ||
      textOf(homileticalIdeaOf(project, choices)?.homileticalIdea) ||
      textOf(exegetical?.exegeticalIdea),
  };
}

export const bigIdeaMethod: StudyMethod<BigIdeaProject, BigIdeaChoices> = {
  kind: 'ostrel',
  steps: BIG_IDEA_WIZARD_STEPS,
  firstChoices: BIG_IDEA_WIZARD_INITIAL_STATE,
  judged: ['exeIdx', 'customSubject', 'customComplement'],
  readProject: normalizeBigIdeaProject,
  // The old indices would point into the new list of candidates, so both go back to 0, while typed
  // texts stay.
  choicesFor: (_, before) => ({ ...before, exeIdx: 0, homIdx: 0 }),
  analyze: async ({ sermonId, ...setup }, options) => (await api.analyzeOstrelBigIdea(setup, options)).data,
  async check(project, choices) {
    // The check judges what will be approved, wherever it came from.
    const { subject, complement } = bigIdeaPreview(project, choices);
    // Only the chosen entry of a copy is replaced, so the index still fits and the study's own
    // project stays as it is.
    const exegeticalIdeaCandidates = project.exegeticalIdeaCandidates?.map((idea, index) =>
      index === choices.exeIdx ? { ...idea, subject, complement } : idea,
    );
    const request = { project: { ...project, exegeticalIdeaCandidates }, exegeticalIndex: choices.exeIdx };
    return fieldsOf((await api.validateOstrelBigIdea(request)).data).validation;
  },
  // Blank texts are sent as undefined, not as empty strings.
  approve: async (project, { exeIdx, homIdx, customSubject, customComplement, customBigIdea }) =>
    (
      await api.approveOstrelBigIdea({
        project,
        exegeticalIndex: exeIdx,
        homileticalIndex: homIdx,
        customSubject: customSubject.trim() || undefined,
        customComplement: customComplement.trim() || undefined,
        customBigIdea: customBigIdea.trim() || undefined,
      })
    ).data,
  mayGoOn(step, project, choices) {
    if (step === 'bigIdea') return exegeticalIdeaOf(project, choices) !== undefined;
    if (step === 'design') return homileticalIdeaOf(project, choices) !== undefined;
    // The last step needs subject, complement and big idea all non-empty, whether typed or taken
    // from a candidate.
    return step !== 'approve' || Object.values(bigIdeaPreview(project, choices)).every(Boolean);
  },
};
