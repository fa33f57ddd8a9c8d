// Scoring a manuscript against its method's project. The result goes to the sermon that was scored, whichever is open.
import { create } from 'zustand';
import { api } from '../../api';
import { methodStudyTexts } from '../../i18n';
import { pickTexts, showAlertDialog } from '../../platform';
import { showAiError } from '../drafting/aiJob';
import {
  readBigIdeaProject,
  readPericopeProject,
  updateBigIdeaProject,
  updatePericopeProject,
} from '../open/methodFields';
import type { PreachingMethod } from '../open/methodResults';
import { changeSermon, openSermonOf, presentSermon } from '../open/openSermon';
import { isAlreadyReportedSaveError, type Workspace } from '../open/saveQueue';
import { type LooseSermon, preachedText } from '../text';
import { fieldsOf } from '../wizards/studyDrafts';

const METHODS = {
  ostrel: {
    read: readBigIdeaProject,
    update: updateBigIdeaProject,
    evaluate: (request: { sermon: LooseSermon; project: unknown }) => api.evaluateOstrelSermon(request),
  },
  pellisand: {
    read: readPericopeProject,
    update: updatePericopeProject,
    evaluate: (request: { sermon: LooseSermon; project: unknown }) => api.evaluatePellisandSermon(request),
  },
};

export const useEvaluations = create<{
  /** The ids of the sermons that are being scored. */
  running: readonly string[];
  /** The sermon whose new score has just been stored. */
  savedId: string;
}>(() => ({ running: [], savedId: '' }));

export async function evaluateSermon(method: PreachingMethod, workspace: Workspace): Promise<void> {
  const sermon = presentSermon(workspace);
  const { read, update, evaluate } = METHODS[method];
  const project = sermon && read(sermon);
  if (!project || useEvaluations.getState().running.includes(sermon.id)) return;
  const { id } = sermon;
  useEvaluations.setState(({ running }) => ({ running: [...running, id], savedId: '' }));
  try {
    const judged = { ...sermon, content: preachedText(sermon) };
    const { evaluation } = fieldsOf((await evaluate({ sermon: judged, project })).data);
    try {
      await changeSermon(id, (now) => update(now, { evaluation }), { workspace });
      if (openSermonOf(workspace)?.id === id) await openSermonOf(workspace)?.save();
      useEvaluations.setState({ savedId: id });
    } catch (error) {
      if (!isAlreadyReportedSaveError(error)) await showAlertDialog(pickTexts(methodStudyTexts).evaluation.saveFailed);
    }
  } catch (error) {
    showAiError(error);
  } finally {
    useEvaluations.setState(({ running }) => ({ running: running.filter((each) => each !== id) }));
  }
}
