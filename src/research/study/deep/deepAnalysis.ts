import { create } from 'zustand';
import { aiErrorReason } from '../../../ai/errorGuide';
import { api, randomUuid } from '../../../api';
import { bibleTexts, studyGuideTexts } from '../../../i18n';
import { readRecord } from '../../../library/records';
import {
  errorMessage,
  fillTextPlaceholders,
  getAppLocale,
  hasErrorCode,
  holdPage,
  inBackground,
  isAbortError,
  notify,
  onAppEvent,
  pickTexts,
  textOf,
} from '../../../platform';
import { loadPassageTextForAnalysis } from '../../../reader';
import { formatReferenceParts, type PassageReference } from '../../../scripture/references';
import { registerBeforeExitHook, useNavigation } from '../../../shell';
import { usePassageReading } from '../passageReading';
import {
  type Analysis,
  findSavedAnalysis,
  hasAnalysisText,
  normalizedAnalysisKey,
  parseSavedAnalysis,
  readAnalysis,
} from '../savedStudies';

export interface OpenAnalysis {
  /** Its record's id, also while that isn't stored. */
  id: string;
  isStored: boolean;
  /** The AI didn't give all of it, which is why it isn't stored. */
  isPartial?: boolean;
  /** Another one is shown for its passage. */
  isAside?: boolean;
  fromHistory: boolean;
  /** Of the passage under which it is shown; of one that is set aside no passage's. */
  key: string;
  result: Analysis;
  /** What the user has typed under each illustration. */
  corrections: Readonly<Record<number, string>>;
}

interface DeepAnalysis {
  /** At most one for each passage: the one that is shown, and those that would be lost since they aren't stored. */
  open: readonly OpenAnalysis[];
  /** The passage whose saved analysis is being looked for. */
  checking: string | null;
  running: { key: string; reference: string; controller: AbortController } | null;
  drawing: { id: string; index: number; controller: AbortController } | null;
  failure: { key: string; message: string } | null;
}

export const useDeepAnalysis = create<DeepAnalysis>()(() => ({
  open: [],
  checking: null,
  running: null,
  drawing: null,
  failure: null,
}));
const { getState, setState } = useDeepAnalysis;

const shownKey = () => normalizedAnalysisKey(usePassageReading.getState().passage);
export const analysisOf = ({ open }: DeepAnalysis, key: string) => open.find((analysis) => analysis.key === key);

/** A stored analysis of another passage needn't be kept: its record opens again. */
function keep(analysis: Omit<OpenAnalysis, 'corrections'>): void {
  const isNeeded = ({ key, isStored }: Pick<OpenAnalysis, 'key' | 'isStored'>) => !isStored || key === shownKey();
  const replaced = analysisOf(getState(), analysis.key);
  const others = getState().open.filter((each) => each !== replaced);
  // A whole answer has all that a part of it had. Anything else stays until the store has taken it.
  const isSuperseded = replaced?.isPartial && !analysis.isPartial && !analysis.fromHistory;
  const aside = replaced && !replaced.isStored && !isSuperseded;
  if (aside) {
    const left = { ...replaced, isAside: true, key: `${replaced.key} ${replaced.id}` };
    others.push(left);
    inBackground('analysis', () => putAnalysis(left));
  }
  setState({ open: [...others, { ...analysis, corrections: {} }].filter(isNeeded) });
}

export const changeAnalysis = (id: string, change: (analysis: OpenAnalysis) => Partial<OpenAnalysis>): void =>
  setState(({ open }) => ({ open: open.map((each) => (each.id === id ? { ...each, ...change(each) } : each)) }));

/** Shows a record's analysis under the passage that is chosen now. */
export const showSavedAnalysis = (result: Analysis, recordId?: string): void =>
  keep({ id: recordId ?? randomUuid(), isStored: recordId !== undefined, fromHistory: true, key: shownKey(), result });

/** The library may correct a record, or throw it away, while its analysis is open here. */
export async function followRecord(id: string): Promise<void> {
  try {
    const result = parseSavedAnalysis(await readRecord(id));
    if (result) changeAnalysis(id, () => ({ result }));
  } catch (error) {
    if (!hasErrorCode(error, 'RECORD_GONE')) throw error;
    setState(({ open }) => ({ open: open.filter((each) => each.id !== id) }));
  }
}

/** Opens the saved analysis of a passage, if there is one; never asks the AI. */
export async function openSavedAnalysis(passage: PassageReference): Promise<boolean> {
  const key = normalizedAnalysisKey(passage);
  if (analysisOf(getState(), key)) return true;
  setState({ checking: key });
  const saved = await findSavedAnalysis(passage);
  if (saved && !analysisOf(getState(), key))
    keep({ id: saved.record.id, isStored: true, fromHistory: true, key, result: saved.result });
  if (getState().checking === key) setState({ checking: null });
  return saved !== null;
}

/** What the screen says itself needs no notice, which would lie over it. */
function tell(key: string, notice: Parameters<typeof notify>[0]): void {
  const { activeView, bibleMode } = useNavigation.getState();
  const isInSight = activeView === 'bible' && bibleMode === 'deep' && key === shownKey();
  if (!isInSight) notify(notice);
}

async function analyze(passage: PassageReference, reference: string, signal: AbortSignal): Promise<void> {
  const { notify: news } = pickTexts(bibleTexts);
  const { analysis: t } = pickTexts(studyGuideTexts);
  const key = normalizedAnalysisKey(passage);
  const told = (text: string) => fillTextPlaceholders(text, { query: reference });
  tell(key, { type: 'info', title: news.analyzeStart, message: told(news.analyzeStartMessage) });
  const bibleText =
    (await loadPassageTextForAnalysis(reference, { signal, language: getAppLocale() }))?.bible_text ?? '';
  if (!bibleText.trim() && (passage.verseRanges?.length ?? 0) > 1) throw new Error(t.rangesMissing);
  const { data, isStored, isPartial, failure } = await api.analyzeBible(reference, { signal, bibleText });
  const result = readAnalysis(data, reference);
  // It must not take the place of an analysis that says something.
  if (!hasAnalysisText(result)) throw new Error(t.empty);
  keep({
    id: textOf(result.id) || randomUuid(),
    isStored,
    isPartial,
    fromHistory: false,
    key,
    result,
  });
  if (isStored) tell(key, { type: 'success', title: news.analyzeDone, message: told(news.analyzeDoneMessage) });
  else {
    const reason = failure ? ` ${aiErrorReason(failure)}` : '';
    tell(key, { type: 'warning', title: reference, message: isPartial ? t.partial + reason : t.notStored });
  }
}

/** Has the chosen passage explained. Unless it is forced, a saved analysis opens instead. */
export async function runDeepAnalysis(force = false): Promise<void> {
  const { passage } = usePassageReading.getState();
  if (!passage) return;
  const key = normalizedAnalysisKey(passage);
  if (!force && (await openSavedAnalysis(passage))) return;
  if (getState().running || key !== shownKey()) return;
  const running = { key, reference: formatReferenceParts(passage, getAppLocale()), controller: new AbortController() };
  const { signal } = running.controller;
  setState({ running, failure: null });
  try {
    await analyze(passage, running.reference, signal);
  } catch (error) {
    if (signal.aborted || isAbortError(error)) return;
    const texts = pickTexts(bibleTexts);
    const message = errorMessage(error) || texts.errors.analyzeFailed;
    setState({ failure: { key, message } });
    tell(key, { type: 'error', title: texts.notify.analyzeFailed, message });
  } finally {
    if (getState().running === running) setState({ running: null });
  }
}

async function putAnalysis({ id, result, isPartial }: OpenAnalysis): Promise<void> {
  const content = JSON.stringify({ ...result, isPartial });
  await api.saveRecord({ id, type: 'bible_analyze', query: result.range, content });
  changeAnalysis(id, () => ({ isStored: true, fromHistory: false }));
}

/** Tries again to store an analysis that the store has refused. */
export const storeAnalysis = (analysis: OpenAnalysis): Promise<void> =>
  putAnalysis(analysis).catch((error) => notify({ type: 'error', message: errorMessage(error) }));

/** The answer was paid for, and is nowhere else. Whether to keep a part of one that is in sight is the user's choice. */
const isRefused = ({ isStored, isPartial, isAside }: OpenAnalysis): boolean => !isStored && (!isPartial || !!isAside);
useDeepAnalysis.subscribe(({ open }) => holdPage(useDeepAnalysis, open.some(isRefused)));
registerBeforeExitHook(() => Promise.all(getState().open.filter(isRefused).map(putAnalysis)));

export function cancelWork(work: 'running' | 'drawing'): void {
  getState()[work]?.controller.abort();
  setState({ [work]: null });
}

/** Keeps the open analyses in step with the rest of the app, until the returned function is called. */
export function listenForAnalyses(): () => void {
  function cancelTask({ file }: { file: string }) {
    const { tasks } = pickTexts(bibleTexts);
    if (file === tasks.analyze) cancelWork('running');
    if (file === tasks.visualize) cancelWork('drawing');
  }
  const stops = [
    onAppEvent('halvenmoor-task-cancel', cancelTask),
    onAppEvent('brindlewood-task-cancel', cancelTask),
    onAppEvent('halvenmoor-research-records-changed', () => {
      for (const { id, isStored } of getState().open) if (isStored) inBackground('analysis', () => followRecord(id));
    }),
    usePassageReading.subscribe((now, before) => {
      if (now.passage !== before.passage)
        setState(({ open }) => ({ open: open.filter(({ key, isStored }) => !isStored || key === shownKey()) }));
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
