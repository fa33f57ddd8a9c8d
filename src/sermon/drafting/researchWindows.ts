// The hand-overs to and from the research of the two preaching methods.

import { create } from 'zustand';
import { bigIdeaTexts, pericopeTexts, sermonDraftingTexts } from '../../i18n';
import {
  type Fields,
  fieldsOf,
  getAppLocale,
  getIpcRenderer,
  inBackground,
  isPlainObject,
  pickTexts,
  showAlertDialog,
  textOf,
} from '../../platform';
import { formatReferenceParts } from '../../scripture/references';
import { toKoreanSectionTags } from '../editor/sectionTags';
import { useSection } from '../list/sections';
import { useChoices } from '../open/choices';
import {
  applyMethodResearchResult,
  METHOD_TYPES,
  type MethodResult,
  type PreachingMethod,
} from '../open/methodResults';
import { openSermonOf } from '../open/openSermon';
import { isAlreadyReportedSaveError } from '../open/saveQueue';
import { normalizeBigIdeaProject } from '../outline';
import type { studyUnderWay } from '../wizards/methodStudy';
import { buildBigIdeaDraftHtml } from '../wizards/workingDraft';
import { useAiJob } from './aiJob';
import { generateSermonWith } from './generation';

/**
 * The same object goes to the desktop host or into the store, and its fields come back as the
 * `request` of approveResearch. There they are read as unknown values, since they may have passed
 * through another window.
 */
export interface ResearchWindowRequest {
  kind: PreachingMethod;
  mode: 'manual' | 'ai';
  title: string;
  pericope: string;
  userBrief: string;
  audience?: unknown;
  targetMinutes: number;
  initialDraft: Fields | null;
  sermonId: string | null;
  category: string;
}

/**
 * `wizard` is the request that the page itself shows because no native window took it. `panel`
 * names the method whose research was last approved into a sermon by hand.
 */
interface MethodResearch {
  wizard: ResearchWindowRequest | null;
  panel: PreachingMethod | null;
  /** Grows when a research draft of the method was saved. */
  draftsVersion: Record<PreachingMethod, number>;
}

export const useMethodResearch = create<MethodResearch>(() => ({
  wizard: null,
  panel: null,
  draftsVersion: { ostrel: 0, pellisand: 0 },
}));

/**
 * A count and not a flag, so that two saves in a row are two changes for whoever watches it.
 */
export const noteResearchDraftSaved = (kind: PreachingMethod): void =>
  useMethodResearch.setState(({ draftsVersion }) => ({
    draftsVersion: { ...draftsVersion, [kind]: draftsVersion[kind] + 1 },
  }));

/**
 * The import is inside the try as well: if the module fails to load or the search fails, the
 * research opens without an earlier study instead of not at all.
 */
async function findUnderWay(kind: PreachingMethod, wanted: Parameters<typeof studyUnderWay>[1]) {
  try {
    const { studyUnderWay } = await import('../wizards/methodStudy');
    return await studyUnderWay(kind, wanted);
  } catch (error) {
    console.warn('[method study]', error);
    return null;
  }
}

/** In a window of the desktop host where it has one, else in the page. A study goes on where it was left. */
export async function openResearchWindow(kind: PreachingMethod, chosen: Fields | null = null): Promise<void> {
  const { passage, aiTopic, targetMinutes, category } = useChoices.getState();
  // A chosen study may bring its own passage, so only a fresh start insists on one.
  if (!chosen && !passage) return showAlertDialog(pickTexts(sermonDraftingTexts).alerts.selectBibleFirst);
  const sermonId = openSermonOf('management')?.id ?? null;
  const pericope = passage ? formatReferenceParts(passage, getAppLocale()) : '';
  // A chosen draft is taken as it is; the search for an unfinished study runs only without one.
  const draft = chosen ?? (await findUnderWay(kind, { pericope, userBrief: aiTopic.trim(), sermonId }));
  // The sermon that comes of it is as long as the study was made for.
  if (chosen) useChoices.setState({ targetMinutes: Number(chosen.targetMinutes) || targetMinutes });
  // What the draft says goes before the present choices. With 25 minutes in the draft and 30
  // chosen, 25 is sent; without minutes in the draft, Number gives NaN and 30 is sent. The sermon
  // and the category are those of now in either case.
  const request: ResearchWindowRequest = {
    kind,
    mode: useSection.getState().section === 'manual' ? 'manual' : 'ai',
    title: kind === 'ostrel' ? pickTexts(bigIdeaTexts).research : pickTexts(pericopeTexts).research,
    pericope: textOf(draft?.pericope) || pericope,
    userBrief: textOf(draft?.userBrief) || aiTopic.trim(),
    audience: draft?.audience,
    targetMinutes: Number(draft?.targetMinutes) || targetMinutes,
    initialDraft: draft,
    sermonId,
    category,
  };
  // No host gives undefined, and so does a failed call once it is logged. Anything but an answer
  // with `ok: true` therefore leads to the window in the page.
  const answer = await getIpcRenderer()
    ?.invoke('research-window:open', request)
    .catch((error) => console.warn('[ResearchWindow] Native window open failed; using in-app window.', error));
  if (!isPlainObject(answer) || answer.ok !== true) useMethodResearch.setState({ wizard: request });
}

/**
 * The project comes in unchecked from a result, so it is normalized before the draft is built from
 * it. A missing `approved` counts as nothing approved.
 */
function workingDraft({ project, approved = {} }: Omit<MethodResult, 'method'>, pericope: string): string {
  const locale = getAppLocale();
  return toKoreanSectionTags(
    buildBigIdeaDraftHtml(normalizeBigIdeaProject(project), approved, pericope, locale),
    locale,
  );
}

/** While writing by hand an approval goes into the sermon; otherwise it starts a generation. */
export async function approveResearch(
  kind: PreachingMethod,
  request: Partial<Record<keyof ResearchWindowRequest, unknown>>,
  result: Omit<MethodResult, 'method'>,
): Promise<void> {
  const { alerts } = pickTexts(sermonDraftingTexts);
  const pericope = textOf(request.pericope);
  if (request.mode === 'manual') {
    try {
      // Only 'ostrel' has a working draft to put in; for the other method the HTML stays
      // undefined.
      const draftHtml = kind === 'ostrel' ? workingDraft(result, pericope) : undefined;
      await applyMethodResearchResult({ ...result, method: kind, pericope, draftHtml }, textOf(request.sermonId));
      // Both follow the awaited save, so a failed one neither raises the version nor opens the
      // panel.
      noteResearchDraftSaved(kind);
      useMethodResearch.setState({ panel: kind });
    } catch (error) {
      // A save error that was already shown is not shown a second time.
      if (!isAlreadyReportedSaveError(error)) await showAlertDialog(alerts.draftSaveFailed);
    }
    return;
  }
  // Only the way into a generation is barred by a running job; the approval by hand above does not
  // ask.
  if (useAiJob.getState().job) return showAlertDialog(alerts.approvalWhileBusy);
  await generateSermonWith({
    bibleReference: pericope,
    sermonType: METHOD_TYPES[kind],
    userBrief: textOf(request.userBrief),
    category: textOf(request.category),
    approval: { ...result, method: kind },
  });
}

/**
 * Gives undefined for an unknown or missing kind, so the listeners can drop a message they do not
 * understand.
 */
const methodOf = (payload: unknown) =>
  (['ostrel', 'pellisand'] as const).find((kind) => kind === fieldsOf(payload).kind);

export function listenToResearchWindows(): () => void {
  // Kept as one list because removeListener needs the very functions that were given to `on`.
  const listeners = Object.entries({
    'research-window:draft-saved'(_: unknown, payload: unknown) {
      const kind = methodOf(payload);
      if (kind) noteResearchDraftSaved(kind);
    },
    'research-window:approved'(_: unknown, payload: unknown) {
      const [kind, { init, result }] = [methodOf(payload), fieldsOf(payload)];
      const { project, approved } = fieldsOf(result);
      // An approval without a known method, a project or an approved part is dropped before
      // anything starts.
      if (kind && isPlainObject(project) && isPlainObject(approved))
        inBackground('research approval', () => approveResearch(kind, fieldsOf(init), { project, approved }));
    },
  });
  // Taken once, so that the listeners leave the same host they were added to. Without a host both
  // loops do nothing.
  const host = getIpcRenderer();
  for (const [channel, listener] of listeners) host?.on(channel, listener);
  return () => {
    for (const [channel, listener] of listeners) host?.removeListener(channel, listener);
  };
}
