import { type Fields, fieldsOf, textOf, trimmedTextOf } from '../../platform';
import type { PreachingMethod } from '../open/methodResults';
import { normalizeBigIdeaProject, normalizePericopeProject } from '../outline';

/** The line that tells one saved study from another of the same passage. */
export function draftSummary(method: PreachingMethod, draft: Fields): string {
  const state = fieldsOf(draft.wizardState);
  const own = (): unknown[] => {
    if (method === 'ostrel') {
      const { homileticalIdeaCandidates: ideas, exegeticalIdeaCandidates: found } = normalizeBigIdeaProject(
        draft.project,
      );
      return [
        state.customBigIdea,
        ideas?.[Number(state.homIdx) || 0]?.homileticalIdea,
        found?.[Number(state.exeIdx) || 0]?.exegeticalIdea,
      ];
    }
    const { selectedPericopalTheology, pericopalTheologyCandidates } = normalizePericopeProject(draft.project);
    const candidate = pericopalTheologyCandidates?.[Number(state.theologyIdx) || 0]?.statement;
    return [state.customTheology, candidate, selectedPericopalTheology?.statement];
  };
  return [...own(), draft.userBrief, draft.pericope].map(trimmedTextOf).find(Boolean) ?? textOf(draft.pericope);
}
