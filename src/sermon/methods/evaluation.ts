// Scoring a manuscript against its method's project. The result goes to the sermon that was scored, whichever is open.

import { create } from 'zustand';
import { api } from '../../api';
import { methodStudyTexts } from '../../i18n';
import { type Cancelable, type Fields, fieldsOf, pickTexts, showAlertDialog } from '../../platform';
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
import { preachedText } from '../text';

type Request = { sermon: Fields; project: unknown };

const METHODS = {
  ostrel: {
    read: readBigIdeaProject,
    update: updateBigIdeaProject,
    evaluate: (request: Request, options: Cancelable) => api.evaluateOstrelSermon(request, options),
  },
  pellisand: {
    read: readPericopeProject,
    update: updatePericopeProject,
    evaluate: (request: Request, options: Cancelable) => api.evaluatePellisandSermon(request, options),
  },
};

export const useEvaluations = create<{
  /** By the id of the sermon that is being scored. */
  running: Readonly<Record<string, AbortController | undefined>>;
  /** The sermon whose new score has just been stored. */
  savedId: string;
}>(() => ({ running: {}, savedId: '' }));

export const cancelEvaluation = (sermonId: string): void => useEvaluations.getState().running[sermonId]?.abort();

export async function evaluateSermon(method: PreachingMethod, workspace: Workspace): Promise<void> {
  const sermon = presentSermon(workspace);
  const { read, update, evaluate } = METHODS[method];
  const project = sermon && read(sermon);
  if (!project || useEvaluations.getState().running[sermon.id]) return;
  const { id } = sermon;
  const controller = new AbortController();
  const { signal } = controller;
  useEvaluations.setState(({ running }) => ({ running: { ...running, [id]: controller }, savedId: '' }));
  try {
    const judged = { ...sermon, content: preachedText(sermon) };
    const { evaluation } = fieldsOf((await evaluate({ sermon: judged, project }, { signal })).data);
    const isWorse = fieldsOf(evaluation).is_partial === true && project.evaluation?.is_partial !== true;
    if (isWorse && project.evaluation?.total != null)
      return void showAlertDialog(pickTexts(methodStudyTexts).evaluation.keptWhole);
    try {
      await changeSermon(id, (now) => update(now, { evaluation }), { workspace });
      if (openSermonOf(workspace)?.id === id) await openSermonOf(workspace)?.save();
      useEvaluations.setState({ savedId: id });
    } catch (error) {
      if (!isAlreadyReportedSaveError(error)) await showAlertDialog(pickTexts(methodStudyTexts).evaluation.saveFailed);
    }
  } catch (error) {
    if (!signal.aborted) showAiError(error);
  } finally {
    useEvaluations.setState(({ running }) => ({ running: { ...running, [id]: undefined } }));
  }
}
