// What the AI does with a manuscript in the analysis workspace. Each result is a new analysed sermon: none overwrites its source.
import { create } from 'zustand';
import { api, randomUuid, type SermonRecord } from '../../api';
import { sermonDraftingTexts } from '../../i18n';
import { isPlainObject, notify, pickTexts, showAlertDialog, textOf, trimmedTextOf } from '../../platform';
import { formatReferenceParts } from '../../scripture/references';
import type { SermonType } from '../documents';
import { DEFAULT_CATEGORIES, useChoices } from '../open/choices';
import { passageTextOf } from '../open/displayForm';
import { parseNestedJsonObject, readJsonList, readMainPoints } from '../open/jsonFields';
import { createNewSermonRecord, storeNewSermon } from '../open/lifeCycle';
import { openSermonOf, presentSermon } from '../open/openSermon';
import type { Fields } from '../records/sermonRow';
import { contentAsText, type LooseSermon } from '../text';
import { type AiJob, runAiJob } from './aiJob';
import { lookUpPassage, sermonOfAnswer } from './generation';

export const REBUILT_CATEGORIES = { 'one-point': '원포인트 재구성', 'multi-point': '대지 재구성' } as const;

/** What the user put into the analysis workspace; without a text, the open record's manuscript is taken. */
export const useAnalysisInput = create<{ text: string; lens: 'dual' | SermonType }>(() => ({ text: '', lens: 'dual' }));

export function isPlainAnalysedManuscript(record: LooseSermon): boolean {
  if (Object.values<string>(REBUILT_CATEGORIES).includes(trimmedTextOf(record.category))) return false;
  const hasParts =
    [record.introduction, record.conclusion, record.opening_prayer].some(trimmedTextOf) ||
    readMainPoints(record).length > 0;
  return !hasParts && record.sermon_type !== 'one-point' && record.sermon_type !== 'multi-point';
}

interface Source {
  sermon: SermonRecord | null;
  manuscript: string;
  bibleReference?: string;
  report: Fields | null;
}

const objectsOf = (value: unknown) => readJsonList(value).filter(isPlainObject);

async function runOnManuscript(
  kind: AiJob['kind'],
  work: (source: Source, signal: AbortSignal) => Promise<Fields | null>,
): Promise<void> {
  const t = pickTexts(sermonDraftingTexts);
  const sermon = presentSermon('analysis');
  const manuscript =
    useAnalysisInput.getState().text.trim() ||
    trimmedTextOf(sermon?.source_manuscript) ||
    contentAsText(sermon?.content).trim();
  if (!manuscript) return showAlertDialog(t.alerts.noManuscript);
  const { passage } = useChoices.getState();
  const bibleReference = (sermon && passageTextOf(sermon)) || (passage ? formatReferenceParts(passage) : undefined);
  await runAiJob({ kind, sermonId: sermon?.id }, async (signal) => {
    const fields = await work(
      { sermon, manuscript, bibleReference, report: parseNestedJsonObject(sermon?.analysis_report) },
      signal,
    );
    signal.throwIfAborted();
    if (!fields) return;
    const record = {
      ...createNewSermonRecord({ sermon_type: null, bible_reference: bibleReference }),
      ...fields,
      id: randomUuid(),
    };
    record.title = trimmedTextOf(record.title) || t.analysisTitle;
    const opens = () => openSermonOf('analysis')?.id === sermon?.id;
    if (opens()) useAnalysisInput.setState({ text: '' });
    await storeNewSermon('analysis', record, { opens });
  });
}

const copyOf = ({ sermon }: Source): Fields => ({
  ...sermon,
  category: trimmedTextOf(sermon?.category) || DEFAULT_CATEGORIES.analysis,
});

const bibleTextOf = async ({ bibleReference, sermon }: Source, signal: AbortSignal) =>
  (bibleReference && (await lookUpPassage(bibleReference, signal, { sermon })).text) || undefined;

export const analyzeManuscript = (): Promise<void> =>
  runOnManuscript('analysis', async (source, signal) => {
    const { manuscript, bibleReference, sermon } = source;
    const request = {
      manuscript,
      bibleReference,
      recordId: sermon?.id,
      analysisFramework: useAnalysisInput.getState().lens,
    };
    const { data } = await api.analyzeSermonManuscript(
      { ...request, bibleText: await bibleTextOf(source, signal) },
      { signal },
    );
    return { ...copyOf(source), source_manuscript: manuscript, analysis_report: parseNestedJsonObject(data)?.report };
  });

export async function reviseManuscript({
  actionItems,
  workflowSteps,
}: {
  actionItems?: Fields[];
  workflowSteps?: Fields[];
}): Promise<void> {
  const t = pickTexts(sermonDraftingTexts);
  if (!actionItems?.length && !workflowSteps?.length) return showAlertDialog(t.alerts.selectItems);
  await runOnManuscript('revision', async (source, signal) => {
    const { manuscript, bibleReference, report, sermon } = source;
    const request = {
      manuscript,
      bibleReference,
      analysisReport: report ?? undefined,
      actionItems,
      workflowSteps,
      recordId: sermon?.id,
    };
    const answer = parseNestedJsonObject((await api.reviseAnalysisSermon(request, { signal })).data);
    const revised = trimmedTextOf(answer?.revised_manuscript);
    if (!revised || signal.aborted) return null;
    notify({ type: 'success', title: t.revised, message: textOf(answer?.changes_summary).trim() });
    return { ...copyOf(source), source_manuscript: revised, content: revised };
  });
}

const openReport = () => parseNestedJsonObject(presentSermon('analysis')?.analysis_report);

const byPriority = (report: Fields | null) =>
  objectsOf(report?.priority_action_plan).toSorted((a, b) => Number(a.priority ?? 99) - Number(b.priority ?? 99));

export const applyRevisionWorkflow = () =>
  reviseManuscript({ workflowSteps: objectsOf(openReport()?.revision_workflow) });
export const applyRevisionStep = (step: Fields) => reviseManuscript({ workflowSteps: [step] });
export const applyActionItem = (index: number) =>
  reviseManuscript({ actionItems: byPriority(openReport()).slice(index, index + 1) });

/** `indexes` count in the order of priority; without them the report stays whole. */
export const filterReportActionItems = (report: Fields | null, indexes?: readonly number[]): Fields | null =>
  report && indexes
    ? { ...report, priority_action_plan: byPriority(report).filter((_, index) => indexes.includes(index)) }
    : report;

export const convertManuscript = (sermonType: SermonType, indexes?: readonly number[]): Promise<void> =>
  runOnManuscript('conversion', async (source, signal) => {
    const { manuscript, bibleReference } = source;
    const analysisReport = filterReportActionItems(source.report, indexes);
    const category = REBUILT_CATEGORIES[sermonType];
    const request = {
      manuscript,
      sermonType,
      bibleReference,
      analysisReport,
      category,
      includeBibleFullText: true,
      targetMinutes: useChoices.getState().targetMinutes,
    };
    const { data } = await api.convertAnalysisSermon(
      { ...request, bibleText: await bibleTextOf(source, signal) },
      { signal },
    );
    return sermonOfAnswer(data, {
      category,
      source_manuscript: manuscript,
      analysis_report: analysisReport,
      status: 'draft',
    });
  });
